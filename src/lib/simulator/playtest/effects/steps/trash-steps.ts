/*
 * Builds the dialogs that play, recover or trash cards from the hand and the trash. Where a filter
 * applies, `filterTargets` keeps rejected cards in the list with a reason, so `hasEligible`, not
 * the list's length, decides whether there is anything to choose. Playing from the trash can take
 * several picks: each one is an answer of its own, and `picksMade` from the progress tells how
 * many are left.
 */
import { capitalize } from '@/lib/base/capitalize'
import { pluralize } from '@/lib/base/pluralize'
import { PLAYED_FROM, sourceOf } from '@/lib/simulator/effect-text/describe'
import type { EffectHost } from '../host'
import { type DialogOf, executed, noted, nothingToChoose, oneButton, type StepAction } from './step-dialog'
import { costLabel, filterTargets, hasEligible } from './targets'

const isAreaFull = (host: EffectHost) => host.characterAreaCount >= host.maxCharacterArea

export const PlayFromTrashStep: DialogOf<'playFromTrash'> = (step, host, { picksMade }) => {
  const { upTo, filter, rested, enterState } = step
  const source = sourceOf(step)
  // Offered after the first pick, so that a player who stops early still ends the step as
  // executed.
  const done = picksMade > 0 ? [{ label: 'Done', answer: noted('executed') }] : []
  // A full area blocks only steps whose filter asks for Characters; other filters go on to the
  // list.
  if (isAreaFull(host) && filter.cardType === 'character') {
    const empty = `Character area is full (${host.maxCharacterArea}). Trash a Character first.`
    // Once a card has been played, there is a "Done" button: skipping would record the step as not executed
    return { form: 'buttons', empty, buttons: done }
  }
  // A source other than `trash` or `hand` lists both places, the hand first.
  const cards = [...(source === 'trash' ? [] : host.yourHand), ...(source === 'hand' ? [] : host.yourTrash)]
  const targets = filterTargets(cards, filter)
  // This can also happen after earlier picks, once the remaining cards no longer fit the filter.
  if (!hasEligible(targets)) {
    const none = `No valid ${PLAYED_FROM[source]} targets.`
    return nothingToChoose(none, noted('executed', none))
  }

  // An `upTo` below 1 still allows one pick. With `upTo` 3 and 1 pick made, 2 are left, so the
  // next answer keeps the step open; the one after it finds 1 left and ends the step.
  const picksLeft = Math.max(1, upTo) - picksMade
  const how = enterState === 'default' ? '' : ` ${enterState}`
  return {
    form: 'pick',
    intro: upTo > 1 ? `Select up to ${upTo} — ${picksLeft} remaining.` : undefined,
    targets,
    buttons: done,
    answerFor: ({ uid, name }) => {
      // A row doesn't tell which place its card came from, so the hand is searched by uid. The
      // result selects both the operation and the wording of the log.
      const isInHand = host.yourHand.some((card) => card.uid === uid)
      const from = PLAYED_FROM[isInHand ? 'hand' : 'trash']
      // `outcome` must come after the spread, because it replaces the `executed` outcome set
      // there. `undefined` keeps the step open.
      return {
        ...executed(
          { name: isInHand ? 'playThisCard' : 'playFromTrash', uid, rested },
          `Selected ${name} from ${from}.`,
          `Played ${name} from ${from}${how}.`,
        ),
        outcome: picksLeft > 1 ? undefined : 'executed',
      }
    },
  }
}

export const PlayThisCardStep: DialogOf<'playThisCard'> = ({ state }, { thisCard }) => {
  if (!thisCard) return nothingToChoose('This card is in play already.')
  // `as const` keeps the name a literal type, which the operation's type needs.
  const play = { name: 'playThisCard', uid: thisCard.uid, rested: state === 'rested' } as const
  return oneButton(`Play ${thisCard.name}`, executed(play, `Played ${thisCard.name}.`))
}

export const AddFromTrashStep: DialogOf<'addCardFromTrashToHand'> = ({ filter }, host) => {
  const targets = filterTargets(host.yourTrash, filter)
  if (!hasEligible(targets)) return nothingToChoose('No eligible targets in Trash.')
  return {
    form: 'pick',
    targets,
    answerFor: ({ uid, name }) =>
      executed({ name: 'addFromTrashToHand', uid }, `Added ${name} from Trash to hand.`),
  }
}

export const SelectFromTrashPlayOrLifeStep: DialogOf<'selectFromTrashPlayOrLife'> = (step, host) => {
  const end = step.lifePosition
  const targets = filterTargets(host.yourTrash, step.filter)
  if (!hasEligible(targets)) return nothingToChoose('No eligible trash targets.')
  return {
    form: 'pickThenPlace',
    intro: `Pick a Character from Trash. You'll then choose: Play, or add to ${end} of Life face-up.`,
    targets,
    backLabel: '← Pick a different card',
    // Worked out for the picked card. A full Character area disables only the Play button, so
    // adding the card to Life remains possible.
    placesFor: (target) => ({
      facts: [costLabel(target)],
      intro: 'Choose destination:',
      buttons: [
        {
          label: 'Play to Character Area',
          disabled: isAreaFull(host),
          answer: executed({ name: 'playFromTrash', uid: target.uid }, `Played ${target.name} from Trash.`),
        },
        {
          label: `Add to ${capitalize(end)} Life`,
          answer: executed(
            { name: 'addFromTrashToLife', uid: target.uid, end },
            `Added ${target.name} from Trash to ${end} of Life face-up.`,
          ),
        },
      ],
      note: isAreaFull(host)
        ? 'Character Area full. Choose a Character to trash first, or send to Life.'
        : undefined,
    }),
  }
}

export const TrashFromHandStep: DialogOf<'trashFromHand'> = ({ n, targetSide }, host) => {
  // The opponent's hand isn't changed from here: the answer only logs the line and ends the step.
  if (targetSide === 'opponent') {
    return {
      ...oneButton('Mark Resolved', noted('executed', `Opponent trashes ${n} card(s) from hand (manual).`)),
      intro: `Opponent trashes ${pluralize(n, 'card')} from hand (hand: ${host.opponentHandCount}). Resolve on opponent's side.`,
    }
  }
  if (host.yourHand.length === 0) return nothingToChoose('Your hand is empty.')
  // Trashing 2 with 1 card in hand asks for 1; without the cap, the confirm button could never be
  // enabled.
  const limit = Math.min(n, host.yourHand.length)
  return {
    form: 'toggle',
    intro: `Pick ${pluralize(limit, 'card')} from your hand to trash.`,
    cards: host.yourHand,
    limit,
    chosenTag: '→ trash',
    confirm(chosen) {
      const stepActions = chosen.map(
        ({ uid, name }): StepAction => ({
          operation: { name: 'trashFromHand', uid, whose: 'owner' },
          lines: [`Trashed ${name} from your hand.`],
        }),
      )
      const label = `Confirm Trash (${chosen.length}/${limit})`
      // The number must match exactly, unlike in the deck search, where fewer cards may be chosen.
      return { label, disabled: chosen.length !== limit, answer: { stepActions, outcome: 'executed' } }
    },
  }
}
