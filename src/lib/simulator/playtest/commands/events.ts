import { TAG_PATTERNS } from '@/lib/dozad-keywords'
import { validatePayCost } from '@/lib/dozad-rules'
import { TIMING_MARKERS } from '@/lib/simulator/effect-text/timing'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'
import { costOf, dataOf, isOfType, nameOf } from '../card-data'
import { stepsForPlayer } from '../effects/player-steps'
import { boardOf, count, logBattle, moveCardSilently, notify, type Table } from '../table'
import { payCost } from './don'
import { moveCard } from './moves'
import { setView } from './view'

const findInHand = (table: Table, uid: string) => boardOf(table).hand.find((card) => card.uid === uid)

/** Plays any card according to its type, for controls with a single "Play" button. */
export function playByType(table: Table, { uid }: { uid: string }): void {
  const card = findInHand(table, uid)
  if (!card) return
  if (isOfType(table.state, card, 'event')) playEvent(table, { uid })
  else
    moveCard(table, { uid, from: 'hand', to: isOfType(table.state, card, 'stage') ? 'stage' : 'character' })
}

/**
 * Plays an Event. Bypasses the rules gate and does its own checks, which apply in every rules mode. The card
 * stays in the hand until its effect is resolved.
 */
export function playEvent(table: Table, { uid }: { uid: string }): void {
  const card = findInHand(table, uid)
  if (!card) return
  const { picker } = table.state.view
  const isPaid = picker?.uid === uid && picker.isPaid
  const cost = isPaid ? 0 : (costOf(table.state, card) ?? 0)
  const refusal = findRefusal(table, cost)
  if (refusal) {
    notify(table, 'error', refusal)
    return
  }
  const cardName = nameOf(table.state, card)
  payCost(table, { n: cost })
  count(table, 'cardsPlayed')
  logBattle(table, `Played Event: ${cardName}`, 'don')
  setView(table, { picker: null })

  const printed = dataOf(table.state, card)?.effect ?? ''
  const effectText = printed.replace(TAG_PATTERNS.MainEvent, '').trim()
  // Leaves out the [Trigger] and, for a [Main] Event, the [Counter]
  const [played = ''] = printed.split(TIMING_MARKERS.Trigger)
  const steps = stepsForPlayer(played, 'ActivateMain')
  const onResolved = { type: 'trashPlayedEvent', uid, cardName } as const
  if (steps.length > 0) {
    table.run({
      type: 'openResolution',
      request: { cardUid: uid, cardName, timing: '[Event]', effectText, steps, onResolved },
    })
    return
  }
  if (effectText)
    notify(table, 'info', `Resolve "${cardName}" manually`, { description: effectText.slice(0, 160) })
  table.run(onResolved)
}

function findRefusal(table: Table, cost: number): string | undefined {
  const active = countActiveDon(boardOf(table))
  if (table.state.turnOwner !== 'player') return 'Not your turn.'
  if (boardOf(table).phase !== 'main') return 'Events resolve in Main Phase.'
  return validatePayCost(active, cost).allowed ? undefined : `Need ${cost} active DON!! (have ${active}).`
}

export function trashPlayedEvent(table: Table, { uid, cardName }: { uid: string; cardName: string }): void {
  // The Event's own effect may have moved the card
  if (findInHand(table, uid)) moveCardSilently(table, 'player', uid, 'trash')
  logBattle(table, `${cardName} → Trash`, 'don')
}
