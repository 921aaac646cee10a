import type { Zone } from '@/lib/simulator/engine/board'
import { findFighter, isOfType } from '../card-data'
import { boardOf, type Table } from '../table'
import { attachDon, detachDon, setDonState } from './don'
import { playEvent } from './events'
import { moveCard } from './moves'

export type DragItem = { kind: 'card'; uid: string; from: Zone } | { kind: 'don'; donId: string }

const CARD_TARGETS = new Map<string, Zone>([
  ['zone:character', 'character'],
  ['zone:stage', 'stage'],
  ['zone:trash', 'trash'],
  ['zone:hand', 'hand'],
])

const DON_TARGETS = new Map<string, 'active' | 'rested'>([
  ['zone:don-active', 'active'],
  ['zone:don-rested', 'rested'],
])

/** The start of a drop target's id if the target is a Leader or a Character. The card's uid follows. */
const ON_CARD = 'card:'

/** Whether a card or a DON!! can be dropped on the target. Valid targets are highlighted during the drag. */
export function isValidDrop(target: string, kind: DragItem['kind']): boolean {
  return kind === 'card' ? CARD_TARGETS.has(target) : target.startsWith(ON_CARD) || DON_TARGETS.has(target)
}

export function dropItem(table: Table, { item, target }: { item: DragItem; target: string }): void {
  const to = CARD_TARGETS.get(target)
  if (item.kind === 'don') dropDon(table, item.donId, target)
  else if ((to === 'character' || to === 'stage') && isEventInHand(table, item.uid)) playEvent(table, item)
  else if (to) moveCard(table, { uid: item.uid, from: item.from, to })
}

function isEventInHand(table: Table, uid: string): boolean {
  return boardOf(table).hand.some((card) => card.uid === uid && isOfType(table.state, card, 'event'))
}

function dropDon(table: Table, donId: string, target: string): void {
  const don = boardOf(table).dons.find(({ id }) => id === donId)
  if (!don) return
  const free = (state: 'active' | 'rested') => {
    if (don.state === 'attached') detachDon(table, { donId, asRested: state === 'rested' })
    else setDonState(table, { donId, state })
  }

  const state = DON_TARGETS.get(target)
  const uid = target.startsWith(ON_CARD) ? target.slice(ON_CARD.length) : ''
  if (state) free(state)
  else if (findFighter(boardOf(table), uid) && don.attachedToCardUid !== uid) {
    free('active')
    attachDon(table, { uid, donId })
  }
}
