// The operations that effects perform on DON!!. They don't check the rules, and return whether they changed
// anything.
import { MAX_DON } from '@/data/starter-decks'
import type { BoardSide } from '@/lib/dozad-rules'
import type { CardState, StepOfKind } from '@/lib/simulator/effect-text/steps'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'
import { attachDon, spendDon } from '../commands/don'
import { boardOf, patchBoard, type Table } from '../table'

export function giveRestedDon(
  table: Table,
  _side: BoardSide,
  { uid, n }: { uid: string; n: number },
): boolean {
  return attachDon(table, { uid, count: n, state: 'rested' })
}

/**
 * Returns the state in which the DON!! are added. The step's own `state` doesn't reflect a following "and
 * rest it".
 */
export const stateOfNewDon = ({ state, raw }: StepOfKind<'attachDon'>): CardState =>
  /deck and rest (?:it|them)/i.test(raw) ? 'rested' : state

export function attachDonFromPool(
  table: Table,
  side: BoardSide,
  { n, state }: { n: number; state: CardState },
): boolean {
  const { dons } = boardOf(table, side)
  const length = Math.min(n, MAX_DON - dons.length)
  if (length <= 0) return false
  const arrivals = Array.from({ length }, () => ({ id: table.chance.nextId(), state }))
  patchBoard(table, side, { dons: [...dons, ...arrivals] })
  return true
}

export function restDon(table: Table, side: BoardSide, { n }: { n: number }): boolean {
  const hadActive = countActiveDon(boardOf(table, side)) > 0
  spendDon(table, side, n)
  return hadActive
}

/**
 * Returns DON!! to the DON!! deck: attached ones first, then rested ones, then active ones. With
 * `sparesAttached`, attached ones stay, and the others are returned in their current order.
 */
export function returnDon(
  table: Table,
  side: BoardSide,
  { n, sparesAttached }: { n: number; sparesAttached?: boolean },
): boolean {
  const { dons } = boardOf(table, side)
  const inOrder = sparesAttached
    ? dons.filter(({ state }) => state !== 'attached')
    : ['attached', 'rested', 'active'].flatMap((state) => dons.filter((don) => don.state === state))
  const returned = inOrder.slice(0, n)
  patchBoard(table, side, { dons: dons.filter((don) => !returned.includes(don)) })
  return returned.length > 0
}
