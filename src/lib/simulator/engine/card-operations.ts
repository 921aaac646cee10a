// No operation checks turn, phase, cost or room: the rules do that. Only a second Leader is refused here. If
// there is no card to change, an operation returns the same board object.
import type { KeywordTag } from '@/lib/dozad-keywords'
import { type Board, type BoardCard, cardsIn, isFieldZone, type ListZone, locate, type Zone } from './board'
import { detachDon } from './don-operations'

/**
 * If `rejected` is set, `board` is the one that was passed in and no DON!! were released, but the
 * two field flags still describe the move that was asked for.
 */
export type MoveResult = {
  board: Board
  donReleased: number
  enteringField: boolean
  leavingField: boolean
  rejected?: 'leader_occupied'
}

export type MoveOptions = {
  /** Moves the card to the end of the list instead of its start. */
  bottom?: boolean
}

/**
 * Makes a copy, so `moveCard` can set a flag on the result without touching the card in earlier
 * boards.
 */
const upright = (card: BoardCard): BoardCard => ({ ...card, rested: false, revealed: false })

/** Moves a card that is in `from`. It arrives active and face down, and its DON!! are returned rested. */
export function moveCard(
  board: Board,
  card: BoardCard,
  from: Zone,
  to: Zone,
  { bottom }: MoveOptions = {},
): MoveResult {
  const enteringField = isFieldZone(to) && from === 'hand'
  // A move from one field zone to another sets neither flag.
  const leavingField = isFieldZone(from) && !isFieldZone(to)
  const released = detachDon(board, card.uid, { all: true, asRested: true })
  // `detachDon` returns the given board itself if the card has no DON!!, so without this copy the
  // assignments below would change the caller's board.
  const next = { ...released.board }
  // The card is taken out before it is put in, so a move within one zone reorders it instead of
  // doubling it.
  if (from === 'leader') next.leader = null
  else next[from] = next[from].filter(({ uid }) => uid !== card.uid)

  const placed = upright(card)
  if (enteringField) placed.playedThisTurn = true
  else if (!isFieldZone(to)) placed.playedThisTurn = false

  // `bottom` means nothing for the Leader's single place. If that place is taken, the original
  // board is returned, which drops the removal and the DON!! release already made on the copy.
  if (to !== 'leader') next[to] = bottom ? [...next[to], placed] : [placed, ...next[to]]
  else if (!next.leader) next.leader = placed
  else return { board, donReleased: 0, enteringField, leavingField, rejected: 'leader_occupied' }
  return { board: next, donReleased: released.removed, enteringField, leavingField }
}

/**
 * The uid may be in any zone; an unknown one changes nothing.
 */
function moveFromAnywhere(board: Board, uid: string, to: ListZone, options?: MoveOptions): Board {
  const found = locate(board, uid)
  return found ? moveCard(board, found.card, found.from, to, options).board : board
}

/**
 * Moves the cards one by one, so the last uid ends on top: trashing `a`, then `b` onto `x` gives
 * `b`, `a`, `x`.
 */
export function trashCards(board: Board, uids: readonly string[]): Board {
  return uids.reduce((current, uid) => moveFromAnywhere(current, uid, 'trash'), board)
}

/**
 * The card goes to the start of the hand, whereas drawn cards are added at its end.
 */
export function returnToHand(board: Board, uid: string): Board {
  return moveFromAnywhere(board, uid, 'hand')
}

export function returnToDeckTop(board: Board, uid: string): Board {
  return moveFromAnywhere(board, uid, 'deck')
}

export function returnToDeckBottom(board: Board, uid: string): Board {
  return moveFromAnywhere(board, uid, 'deck', { bottom: true })
}

/** Trashes any card on the field, even the Leader. */
export function KOCharacter(board: Board, uid: string): Board {
  const found = locate(board, uid)
  return found && isFieldZone(found.from) ? moveCard(board, found.card, found.from, 'trash').board : board
}

/**
 * Takes cards from the hand only. On either rejection the caller gets its own board back.
 */
export function playCard(
  board: Board,
  uid: string,
  to: Zone = 'character',
): { board: Board; placed: boolean; rejected?: 'not_in_hand' | 'leader_occupied' } {
  const card = board.hand.find((candidate) => candidate.uid === uid)
  if (!card) return { board, placed: false, rejected: 'not_in_hand' }
  const { board: next, rejected } = moveCard(board, card, 'hand', to)
  return rejected ? { board, placed: false, rejected } : { board: next, placed: true }
}

/**
 * The destination is the Character zone, so the Leader check in `moveCard` can't reject the move.
 */
export function playFromZone(board: Board, uid: string, from: ListZone): { board: Board; placed: boolean } {
  const card = board[from].find((candidate) => candidate.uid === uid)
  return card
    ? { board: moveCard(board, card, from, 'character').board, placed: true }
    : { board, placed: false }
}

export function topCards(cards: readonly BoardCard[], n: number): BoardCard[] {
  // A negative `n` must become 0, since `slice(0, -1)` would return all cards but the last. If `n`
  // exceeds the list, all its cards are returned.
  return cards.slice(0, Math.max(0, n))
}

export function drawCards(board: Board, n: number): { board: Board; drawn: BoardCard[] } {
  const drawn = topCards(board.deck, n)
  if (drawn.length === 0) return { board, drawn }
  // `drawn` can be shorter than `n`: drawing 5 from a deck of 2 gives 2, so the deck is cut by the
  // number actually drawn.
  return { board: { ...board, deck: board.deck.slice(drawn.length), hand: [...board.hand, ...drawn] }, drawn }
}

/**
 * `milled` is in deck order, but the trash gets the reverse: milling 2 from `a`, `b`, `c` leaves
 * `b` above `a`.
 */
export function mill(board: Board, n: number): { board: Board; milled: BoardCard[] } {
  const milled = topCards(board.deck, n)
  return {
    board: milled.reduce((current, card) => moveCard(current, card, 'deck', 'trash').board, board),
    milled,
  }
}

/** Puts the cards on top of the trash, in the order in which they were in the hand. */
export function discardCards(board: Board, uids: readonly string[]): Board {
  const discarded = board.hand.filter(({ uid }) => uids.includes(uid))
  if (discarded.length === 0) return board
  return {
    ...board,
    hand: board.hand.filter((card) => !discarded.includes(card)),
    trash: [...discarded.map(upright), ...board.trash],
  }
}

/**
 * The moved cards keep their order: with deck `a`, `b`, `c` and Life `x`, gaining 2 gives Life
 * `a`, `b`, `x`.
 */
export function gainLife(board: Board, n = 1): { board: Board; moved: BoardCard[] } {
  const moved = topCards(board.deck, n).map(upright)
  if (moved.length === 0) return { board, moved }
  return { board: { ...board, deck: board.deck.slice(moved.length), life: [...moved, ...board.life] }, moved }
}

/**
 * Takes from the top of Life and adds to the end of the hand. With too little Life it moves what
 * there is, and `moved` shows how many.
 */
export function loseLife(board: Board, n = 1): { board: Board; moved: BoardCard[] } {
  const moved = topCards(board.life, n).map(upright)
  if (moved.length === 0) return { board, moved }
  return { board: { ...board, life: board.life.slice(moved.length), hand: [...board.hand, ...moved] }, moved }
}

/** Applies `change` to the card if it is in one of the `zones`. */
export function changeCard(
  board: Board,
  uid: string,
  zones: Zone[],
  change: (card: BoardCard) => BoardCard,
): Board {
  const zone = zones.find((candidate) => cardsIn(board, candidate).some((card) => card.uid === uid))
  if (!zone) return board
  const cards = cardsIn(board, zone).map((card) => (card.uid === uid ? change(card) : card))
  // The zone was chosen because it holds the card, so the Leader's list can't be empty here.
  return zone === 'leader' ? { ...board, leader: cards[0]! } : { ...board, [zone]: cards }
}

/**
 * A card outside the field is left alone. A card on the field yields a new board even if its state
 * was already the wanted one.
 */
export function setCardRested(board: Board, uid: string, rested: boolean): Board {
  return changeCard(board, uid, ['leader', 'character', 'stage'], (card) => ({ ...card, rested }))
}

/**
 * Also works on a Leader or a Stage, despite the name.
 */
export function restCharacter(board: Board, uid: string): Board {
  return setCardRested(board, uid, true)
}

export function activeCharacter(board: Board, uid: string): Board {
  return setCardRested(board, uid, false)
}

/**
 * The set keeps a keyword from being listed twice.
 */
export function grantKeyword(
  board: Board,
  uid: string,
  keyword: KeywordTag,
): { board: Board; granted: boolean } {
  const next = changeCard(board, uid, ['leader', 'character'], (card) => ({
    ...card,
    grantedKeywords: [...new Set([...(card.grantedKeywords ?? []), keyword])],
  }))
  // `changeCard` returns the same object only if it didn't find the card, so `granted` is also
  // true for a card that already had the keyword.
  return { board: next, granted: next !== board }
}
