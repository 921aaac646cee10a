/*
 * Builds the dialogs that move cards into or out of Life, or reveal them there. Where a step asks
 * for a number of cards, it is first capped at what the deck or the Life area holds, and the
 * capped number goes into both the operation and the log line. An empty source either disables the
 * button with a note or leaves a choice that moves nothing.
 */
import { capitalize } from '@/lib/base/capitalize'
import { pluralize } from '@/lib/base/pluralize'
import type { End } from '@/lib/simulator/effect-text/steps'
import { type DialogOf, executed, noted, nothingToChoose, oneButton } from './step-dialog'
import { rowsOf } from './targets'

const NO_LIFE = 'No Life cards remaining.'

/**
 * A count of 1 gives "top Life card", 3 gives "top Life cards (3)".
 */
const topLife = (count: number) => (count === 1 ? 'top Life card' : `top Life cards (${count})`)

export const LifeToHandStep: DialogOf<'lifeToHand'> = ({ allowTop, allowBottom }, { yourLifeCount }) => {
  const button = (end: End) => ({
    label: `${capitalize(end)} Life → Hand`,
    answer: executed({ name: 'takeLifeToHand', end }, `Added ${end} Life to hand.`),
    disabled: yourLifeCount === 0,
  })
  return {
    form: 'buttons',
    buttons: [...(allowTop ? [button('top')] : []), ...(allowBottom ? [button('bottom')] : [])],
    note: yourLifeCount === 0 ? 'No life cards remaining.' : undefined,
  }
}

export const HandToLifeStep: DialogOf<'handToLife'> = ({ destination: end }, { yourHand }) => {
  // Passing an answer gives the player a button that ends the step as `no_valid_targets`, instead
  // of leaving only the skip.
  if (yourHand.length === 0) {
    return nothingToChoose('No cards in hand.', noted('no_valid_targets'), 'No valid targets — continue')
  }
  return {
    form: 'pick',
    intro: `Pick 1 card from hand → ${end} of Life`,
    targets: rowsOf(yourHand),
    hidesUnknownCost: true,
    answerFor: ({ uid, name }) =>
      executed({ name: 'handToLife', uid, end }, `Sent "${name}" from hand → ${end} of Life.`),
  }
}

export const DeckTopToLifeStep: DialogOf<'deckTopToLife'> = (step, { yourDeckCount }) => {
  const count = Math.min(step.n, yourDeckCount)
  const obstacle = yourDeckCount === 0 ? 'Deck is empty.' : undefined
  if (!step.allowUpTo) {
    const answer = executed(
      { name: 'deckTopToLife', n: count },
      `Moved top ${pluralize(count, 'card')} of deck → Life.`,
    )
    return oneButton(`Confirm: Top Deck → Life${step.n > 1 ? ` (×${count})` : ''}`, answer, obstacle)
  }
  // The extra entry is the choice of 0: with n = 3 and 2 cards in the deck, the buttons are "Add
  // 0", "Add 1" and "Add 2".
  const buttons = Array.from({ length: count + 1 }, (_, n) => {
    const line = `Moved ${pluralize(n, 'card')} from Deck to Life.`
    // Adding 0 changes nothing, and lines that come with an operation are logged only if it
    // changes something. `noted` sends no operation, so the line still reaches the log.
    const answer = n > 0 ? executed({ name: 'deckTopToLife', n }, line) : noted('executed', line)
    return { label: `Add ${n}`, answer }
  })
  return { form: 'buttons', buttons, note: obstacle }
}

export const LifeTopToTrashStep: DialogOf<'lifeTopToTrash'> = (step, host) => {
  const whose = step.targetSide
  // The cap follows the side whose Life is trashed: n = 2 against an opponent with 1 Life trashes
  // 1.
  const n = Math.min(step.n, whose === 'opponent' ? host.opponentLifeCount : host.yourLifeCount)
  const answer = executed({ name: 'trashTopLife', n, whose }, `Trashed ${topLife(n)}.`)
  return oneButton('Trash Top Life', answer, n === 0 && NO_LIFE)
}

export const RevealTopLifeStep: DialogOf<'revealTopLife' | 'lifeToFaceUp'> = (step, host) => {
  const n = Math.min(step.n, host.yourLifeCount)
  const answer = executed({ name: 'revealTopLife', n }, `Revealed ${topLife(n)}.`)
  return oneButton('Reveal Top Life', answer, n === 0 && NO_LIFE)
}
