// The defending side of a battle on the practice board.
import {
  calculateCounterValue,
  calculateEffectivePower,
  evaluateCombat,
  type GetMeta,
} from '@/lib/dozad-keywords'
import { banishTopLife, type LifeMoveResult, takeLifeToHand } from '@/lib/dozad-prompts'
import type { Board, BoardCard } from './board'
import { discardCards, KOCharacter, restCharacter } from './card-operations'

/**
 * Searches the Character zone alone, so the uid of a Leader, a Stage or a card in hand finds
 * nothing.
 */
const findCharacter = (board: Board, uid: string) => board.character.find((card) => card.uid === uid)

/**
 * Goes through the hand rather than the uids: a uid that isn't in the hand adds nothing, and a
 * repeated one counts once.
 */
export function sumCounterValues(
  uids: readonly string[],
  hand: readonly BoardCard[],
  getMeta: GetMeta,
): number {
  return hand
    .filter(({ uid }) => uids.includes(uid))
    .reduce((sum, { name }) => sum + calculateCounterValue(getMeta(name)), 0)
}

export function consumeCounters(
  board: Board,
  uids: readonly string[],
): { board: Board; trashed: BoardCard[] } {
  const next = discardCards(board, uids)
  // `discardCards` puts the new cards at the start of the trash, so the growth in length tells how
  // many to take. If the trash grows from 3 to 5 cards, the first 2 are the counters; if nothing
  // was discarded, the list is empty.
  return { board: next, trashed: next.trash.slice(0, next.trash.length - board.trash.length) }
}

export function restBlocker(board: Board, uid: string): Board {
  const blocker = findCharacter(board, uid)
  return blocker && !blocker.rested ? restCharacter(board, uid) : board
}

/** Trashes a Character. Unlike `KOCharacter`, it ignores the uid of a Leader or a Stage. */
export function koCharacter(board: Board, uid: string): Board {
  return findCharacter(board, uid) ? KOCharacter(board, uid) : board
}

/**
 * `defendedPower` is the sum of the two values above it, and `ko` tells whether the attack
 * connects against that sum.
 */
export type BlockOutcome = {
  counterTotal: number
  blockerEffective: number
  defendedPower: number
  ko: boolean
}

/**
 * Only calculates. The counters must still be in the hand of `board`, or they would add 0.
 */
export function evaluateBlock(
  attackerPower: number,
  blocker: BoardCard,
  board: Board,
  counterUids: readonly string[],
  getMeta: GetMeta,
): BlockOutcome {
  const blockerEffective = calculateEffectivePower(blocker, board.dons, getMeta).effective
  const counterTotal = sumCounterValues(counterUids, board.hand, getMeta)
  const defendedPower = blockerEffective + counterTotal
  return {
    counterTotal,
    blockerEffective,
    defendedPower,
    ko: evaluateCombat(attackerPower, defendedPower).connects,
  }
}

export type BlockInput = {
  board: Board
  blockerUid: string
  counterUids?: readonly string[]
  attackerPower: number
  getMeta: GetMeta
}

/**
 * `blocker` is the card as it was before the block, so its `rested` flag can differ from the one
 * on `board`. `trashed` holds the counters only, even if the blocker is trashed too.
 */
export type BlockResult = {
  board: Board
  blocker: BoardCard | null
  trashed: BoardCard[]
  outcome: BlockOutcome
}

/** Resolves a block without checking whether the Character may block: callers offer only those that may. */
export function resolveBlock({
  board,
  blockerUid,
  counterUids = [],
  attackerPower,
  getMeta,
}: BlockInput): BlockResult {
  const blocker = findCharacter(board, blockerUid)
  // Without a blocker the block doesn't happen: the board is returned as it came and the counters
  // stay in the hand.
  if (!blocker) {
    const outcome = { counterTotal: 0, blockerEffective: 0, defendedPower: 0, ko: false }
    return { board, blocker: null, trashed: [], outcome }
  }
  // The outcome must be worked out on the original board, before the next line takes the counters
  // out of the hand.
  const outcome = evaluateBlock(attackerPower, blocker, board, counterUids, getMeta)
  // The counters are spent whether or not they save the blocker. A trashed blocker goes last and
  // so lies above them.
  const { board: defended, trashed } = consumeCounters(restBlocker(board, blockerUid), counterUids)
  return { board: outcome.ko ? koCharacter(defended, blockerUid) : defended, blocker, trashed, outcome }
}

export type LeaderDamage = {
  board: Board
  taken: BoardCard | null
  destination: LifeMoveResult['destination']
  lifeBefore: number
  lifeAfter: number
  /** Whether the Leader was hit with no Life left. */
  lethal: boolean
}

/** Deals 1 damage. The caller declares the winner and opens the [Trigger] window. */
export function applyLeaderDamage(board: Board, { banish }: { banish?: boolean } = {}): LeaderDamage {
  // `lifeBefore` is read from the old board after this move, which relies on boards never being
  // changed in place.
  const move = banish ? banishTopLife(board) : takeLifeToHand(board)
  return {
    board: move.board,
    taken: move.card,
    destination: move.destination,
    lifeBefore: board.life.length,
    lifeAfter: move.board.life.length,
    lethal: move.card === null,
  }
}
