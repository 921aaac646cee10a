/*
 * Manages the DON!! of one side, each of which is active, rested or attached to a card. Most
 * changes of state go through `changeDons`, which picks entries by a condition, replaces them with
 * new objects and reports how many it changed. Attaching uses up active DON!!, and detaching
 * returns them active or rested as the caller asks. The order of the pool is kept, so a limited
 * change takes the earliest matches.
 */
import { MAX_DON } from '@/data/starter-decks'
import type { BattleZone, Board, DonCard } from './board'

export type IdFactory = () => string

/**
 * The counter keeps the ids of one factory apart even within the same millisecond: at time 1000
 * they are `don_1000_1`, then `don_1000_2`.
 */
export function defaultIdFactory(now: () => number = Date.now): IdFactory {
  let count = 0
  return () => `don_${now()}_${++count}`
}

export function countActiveDon(board: Board): number {
  return board.dons.filter((don) => don.state === 'active').length
}

export function addDonToPool(board: Board, n: number, nextId: IdFactory): { board: Board; added: number } {
  // Rested and attached DON!! count towards the maximum too. With room for 1, asking for 2 adds 1.
  const added = Math.min(n, MAX_DON - board.dons.length)
  if (added <= 0) return { board, added: 0 }
  const arrivals = Array.from({ length: added }, (): DonCard => ({ id: nextId(), state: 'active' }))
  return { board: { ...board, dons: [...board.dons, ...arrivals] }, added }
}

export function resetDonPool(board: Board): Board {
  return { ...board, dons: [] }
}

/**
 * Both helpers rebuild the entry from its id alone, which drops the attachment fields as `DonCard`
 * requires.
 */
const asActive = ({ id }: DonCard): DonCard => ({ id, state: 'active' })
const asRested = ({ id }: DonCard): DonCard => ({ id, state: 'rested' })

/** Changes the first `limit` DON!! that match. If none does, it returns the same board object. */
function changeDons(
  board: Board,
  fits: (don: DonCard) => boolean,
  change: (don: DonCard) => DonCard,
  limit = Number.POSITIVE_INFINITY,
): { board: Board; changed: number } {
  // The clamp matters because a negative limit would make `slice` count from the end.
  const chosen = board.dons.filter(fits).slice(0, Math.max(0, limit))
  if (chosen.length === 0) return { board, changed: 0 }
  const dons = board.dons.map((don) => (chosen.includes(don) ? change(don) : don))
  return { board: { ...board, dons }, changed: chosen.length }
}

export function restAllDon(board: Board): Board {
  return changeDons(board, (don) => don.state === 'active', asRested).board
}

/**
 * Attached DON!! stay on their cards; they must be detached first.
 */
export function activeAllDon(board: Board): Board {
  return changeDons(board, (don) => don.state === 'rested', asActive).board
}

/**
 * An id that is unknown, rested or attached leaves the board as it is.
 */
export function restDon(board: Board, id: string): Board {
  return changeDons(board, (don) => don.id === id && don.state === 'active', asRested).board
}

export function activeDon(board: Board, id: string): Board {
  return changeDons(board, (don) => don.id === id && don.state === 'rested', asActive).board
}

/** Attaches active DON!! to a card. The caller must ensure that the card is in `zone`. */
export function attachDon(
  board: Board,
  cardUid: string,
  zone: BattleZone,
  { count = 1 }: { count?: number } = {},
): { board: Board; taken: number } {
  // `taken` can be less than `count`: with 1 active DON!! and a count of 2, it is 1.
  const attached = changeDons(
    board,
    (don) => don.state === 'active',
    ({ id }) => ({ id, state: 'attached', attachedToCardUid: cardUid, attachedToZone: zone }),
    count,
  )
  return { board: attached.board, taken: attached.changed }
}

export type DetachOptions = { count?: number; all?: boolean; asRested?: boolean }

export function detachDon(
  board: Board,
  cardUid: string,
  options: DetachOptions = {},
): { board: Board; removed: number } {
  // `all` overrides `count`: the undefined limit falls back to infinity in `changeDons`. With
  // neither option, one is detached.
  const detached = changeDons(
    board,
    (don) => don.attachedToCardUid === cardUid,
    options.asRested ? asRested : asActive,
    options.all ? undefined : (options.count ?? 1),
  )
  return { board: detached.board, removed: detached.changed }
}

/**
 * Detaches all DON!! at the end of a turn, including those from old saves whose fields contradict each other.
 */
export function detachAllAttachedDon(dons: readonly DonCard[]): { dons: DonCard[]; detached: number } {
  // Either sign of attachment is enough, and `asRested` then clears both fields, so the result is
  // consistent.
  const isAttached = (don: DonCard) => don.state === 'attached' || Boolean(don.attachedToCardUid)
  return {
    dons: dons.map((don) => (isAttached(don) ? asRested(don) : don)),
    detached: dons.filter(isAttached).length,
  }
}
