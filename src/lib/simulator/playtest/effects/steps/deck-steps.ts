/*
 * Turns draw, look and search steps on the deck into dialogs. The two dialogs that handle several
 * cards show the `lookedAt` cards from the step's progress and convert the player's choices,
 * through `route`, into one `routeDeckCard` action per card. Those actions go out together in a
 * single answer, in the order of `lookedAt`, and that answer ends the step.
 */
import { pluralize } from '@/lib/base/pluralize'
import type { DeckDestination } from '../card-effects'
import type { EffectTargetView } from '../host'
import { type DialogOf, executed, noted, nothingToChoose, oneButton, type StepAction } from './step-dialog'

const PLACES: Record<DeckDestination, string> = {
  hand: 'hand',
  deckTop: 'top of deck',
  deckBottom: 'bottom of deck',
}

function route({ uid, name }: EffectTargetView, to: DeckDestination, fullStop = ''): StepAction {
  return { operation: { name: 'routeDeckCard', uid, to }, lines: [`${name} → ${PLACES[to]}${fullStop}`] }
}

export const DrawStep: DialogOf<'drawCards'> = ({ n }) =>
  oneButton(`Draw ${n}`, executed({ name: 'drawCards', n }, `Drew ${pluralize(n, 'card')}.`))

/** The cards are placed one by one, top card first, so those sent to the top end up in reverse order. */
export const DeckLookStep: DialogOf<'deckLook'> = ({ mode }, _host, { lookedAt }) => {
  // An empty deck ends this step as `no_valid_targets`, whereas the search step below records
  // `executed`.
  if (lookedAt.length === 0) return nothingToChoose('Deck is empty.', noted('no_valid_targets'))
  return {
    form: 'placeEach',
    intro: `${mode === 'reveal' ? 'Revealed' : 'Looking at'} top ${lookedAt.length}. Send each card to a destination.`,
    cards: lookedAt,
    confirm(destinations) {
      // Cards without a destination yet are left out, and the shorter list keeps the button
      // disabled: with 3 of 5 cards placed, 3 < 5.
      const stepActions = lookedAt.flatMap((card) => {
        const to = destinations.get(card.uid)
        return to ? [route(card, to)] : []
      })
      return {
        label: 'Apply Placements',
        disabled: stepActions.length < lookedAt.length,
        answer: { stepActions, outcome: 'executed' },
      }
    },
  }
}

/** The step's filter is shown in its heading but not enforced: the player must follow it. */
export const SearchDeckToHandStep: DialogOf<'searchDeckToHand'> = ({ addUpTo }, _host, { lookedAt }) => {
  if (lookedAt.length === 0) return nothingToChoose('Deck is empty.', noted('executed'))
  return {
    form: 'toggle',
    intro: `Top ${lookedAt.length} of deck. Pick up to ${addUpTo} to add to your hand. Remaining go to the bottom of your deck.`,
    cards: lookedAt,
    limit: addUpTo,
    chosenTag: '→ hand',
    unchosenTag: '→ bottom',
    confirm(chosen) {
      const isChosen = (card: EffectTargetView) => chosen.some(({ uid }) => uid === card.uid)
      // Maps over `lookedAt`, not `chosen`, so that the unchosen cards are sent to the bottom too.
      // Choosing none is allowed and sends them all there.
      const stepActions = lookedAt.map((card) => route(card, isChosen(card) ? 'hand' : 'deckBottom', '.'))
      return {
        label: `Confirm (${chosen.length}/${addUpTo} chosen)`,
        answer: { stepActions, outcome: 'executed' },
      }
    },
  }
}
