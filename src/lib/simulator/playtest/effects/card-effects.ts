// The operations that effects perform on cards. They don't check whether the chosen card is a legal target,
// and return whether they changed anything.
import { MAX_CHARACTERS, MAX_STAGE } from '@/data/starter-decks'
import { type BoardSide, otherSide } from '@/lib/dozad-rules'
import type { End, Side } from '@/lib/simulator/effect-text/steps'
import { type AttackRestriction, type BoardCard, type ListZone, locate } from '@/lib/simulator/engine/board'
import { changeCard, gainLife, topCards } from '@/lib/simulator/engine/card-operations'
import { findFighter, isOfType } from '../card-data'
import { drawN } from '../commands/deck'
import { enemyTrash } from '../commands/enemy-board'
import { countPlay, doMove, toggleRest } from '../commands/moves'
import { boardOf, changeBoard, moveCardSilently, notify, patchBoard, setBoard, type Table } from '../table'

type Count = { n: number }
type Card = { uid: string }
/** Whose card it is, from the point of view of the side that resolves the effect. */
type Whose = { whose: Side }
type AtEnd = { end: End }

/**
 * `whose` is relative: while the enemy resolves an effect, `owner` gives the enemy and the other
 * value gives the player.
 */
const sideOf = (resolving: BoardSide, whose: Side) => (whose === 'owner' ? resolving : otherSide(resolving))

const findIn = (table: Table, side: BoardSide, zone: ListZone, uid: string | undefined) =>
  boardOf(table, side)[zone].find((card) => card.uid === uid)

/**
 * Finds the side from the card itself, so callers needn't know it. The result is `undefined` if
 * neither board has the card as a fighter.
 */
function holderOf(table: Table, uid: string): BoardSide | undefined {
  return (['enemy', 'player'] as const).find((side) => findFighter(boardOf(table, side), uid))
}

/** Moves a card. It arrives active and face down, unless `flags` says otherwise. */
function place(
  table: Table,
  side: BoardSide,
  card: BoardCard | undefined,
  { to, end, flags }: { to: ListZone; end: End; flags?: Partial<BoardCard> },
): boolean {
  // Callers pass the result of a lookup straight in, so a card that wasn't found ends here with
  // `false` and no change.
  if (!card) return false
  moveCardSilently(table, side, card.uid, to, { bottom: end === 'bottom' })
  // This has to follow the move, because it addresses the card in its new zone. The flags are
  // spread last and so win over whatever state the move left.
  changeBoard(table, side, (board) => changeCard(board, card.uid, [to], (moved) => ({ ...moved, ...flags })))
  return true
}

const FACE_UP = { revealed: true }

export function drawCards(table: Table, side: BoardSide, { n }: Count): boolean {
  return drawN(table, { side, n }) > 0
}

export function deckTopToLife(table: Table, side: BoardSide, { n }: Count): boolean {
  const { board, moved } = gainLife(boardOf(table, side), n)
  setBoard(table, side, board)
  return moved.length > 0
}

export function trashTopLife(table: Table, side: BoardSide, { n, whose }: Count & Whose): boolean {
  const owner = sideOf(side, whose)
  // The cards are picked before the first one moves, so the selection can't shift during the loop.
  // With `n` = 2 and one Life card, one is trashed and the result is still `true`.
  const trashed = topCards(boardOf(table, owner).life, n)
  for (const { uid } of trashed) moveCardSilently(table, owner, uid, 'trash')
  return trashed.length > 0
}

export function revealTopLife(table: Table, side: BoardSide, { n }: Count): boolean {
  // Index 0 is the top: with `n` = 2 and three Life cards, the first two turn face up and the
  // third keeps its state.
  const life = boardOf(table, side).life.map((card, index) => (index < n ? { ...card, ...FACE_UP } : card))
  patchBoard(table, side, { life })
  return life.length > 0
}

export type DeckDestination = 'hand' | 'deckTop' | 'deckBottom'

export function routeDeckCard(
  table: Table,
  side: BoardSide,
  { uid, to }: Card & { to: DeckDestination },
): boolean {
  // Both deck destinations move the card within the deck. Only `deckTop` puts it on top; a card
  // for the hand goes to the end of the hand.
  return place(table, side, findIn(table, side, 'deck', uid), {
    to: to === 'hand' ? 'hand' : 'deck',
    end: to === 'deckTop' ? 'top' : 'bottom',
  })
}

/** Takes a Life card to the hand without raising its [Trigger]. */
export function takeLifeToHand(table: Table, side: BoardSide, { end }: AtEnd): boolean {
  // Index 0 is the top and -1 the bottom. An empty Life gives `undefined`, which `place` answers
  // with `false`.
  const card = boardOf(table, side).life.at(end === 'top' ? 0 : -1)
  // Passing the card as its own flags restores the state it had before the move, so a revealed
  // Life card stays revealed in the hand.
  return place(table, side, card, { to: 'hand', end: 'bottom', flags: card })
}

export function handToLife(table: Table, side: BoardSide, { uid, end }: Card & AtEnd): boolean {
  const card = findIn(table, side, 'hand', uid)
  return place(table, side, card, { to: 'life', end, flags: card })
}

/** Trashes a Character of either side, no matter whose effect is being resolved. */
export function koCharacter(table: Table, _side: BoardSide, { uid }: Card): boolean {
  // The second command runs only if the first one reports no success, so the card is trashed once,
  // whichever side it is on.
  return (
    enemyTrash(table, { uid, zone: 'character' }) || doMove(table, { uid, from: 'character', to: 'trash' })
  )
}

export function restCharacter(table: Table, side: BoardSide, { uid, whose }: Card & Whose): boolean {
  const owner = sideOf(side, whose)
  const card = findFighter(boardOf(table, owner), uid)?.card
  // The check must come before the toggle, which would otherwise turn a rested card active again.
  if (!card || card.rested) return false
  toggleRest(table, { side: owner, uid })
  return true
}

export function moveCharacterToLife(
  table: Table,
  side: BoardSide,
  { uid, whose, end }: Card & Whose & AtEnd,
): boolean {
  const owner = sideOf(side, whose)
  const card = findFighter(boardOf(table, owner), uid)?.card
  // The card goes to the Life of the side that holds it, not of the side resolving the effect, and
  // lies there face up.
  return place(table, owner, card, { to: 'life', end, flags: FACE_UP })
}

export function bounceToHand(table: Table, side: BoardSide, { uid, whose }: Card & Whose): boolean {
  const owner = sideOf(side, whose)
  return place(table, owner, findFighter(boardOf(table, owner), uid)?.card, { to: 'hand', end: 'bottom' })
}

export function returnCharacterToDeck(table: Table, _side: BoardSide, { uid, end }: Card & AtEnd): boolean {
  const owner = holderOf(table, uid)
  // The side that holds the card decides which deck it enters, so the resolving side is ignored. A
  // card that neither board holds gives `false`.
  return owner !== undefined && moveCardSilently(table, owner, uid, 'deck', { bottom: end === 'bottom' })
}

export function disableAttacker(
  table: Table,
  _side: BoardSide,
  {
    uid,
    duration,
    expiresAt,
    sourceName,
  }: Card & Omit<AttackRestriction, 'ownerSide' | 'appliedAtOwnerTurn'>,
): boolean {
  const ownerSide = holderOf(table, uid)
  if (!ownerSide) return false
  // The turn number is read from the board of the restricted card, not from that of the side whose
  // effect restricts it.
  const appliedAtOwnerTurn = boardOf(table, ownerSide).turn
  const cannotAttackUntil = { ownerSide, appliedAtOwnerTurn, sourceName, duration, expiresAt }
  changeBoard(table, ownerSide, (board) =>
    changeCard(board, uid, ['leader', 'character'], (card) => ({ ...card, cannotAttackUntil })),
  )
  return true
}

type Play = Card & { rested?: boolean }

/** A card without data counts as a Character. */
const areaOf = (table: Table, card: BoardCard) =>
  isOfType(table.state, card, 'stage') ? 'stage' : 'character'

/**
 * Only answers the question, without a toast, so the enemy's planning can call it before deciding
 * on a step. `findRoom` is the variant that informs the player.
 */
export function hasRoomFor(table: Table, side: BoardSide, card: BoardCard): boolean {
  const area = areaOf(table, card)
  return boardOf(table, side)[area].length < (area === 'stage' ? MAX_STAGE : MAX_CHARACTERS)
}

/** Returns the area in which the card is played. If that is full, shows a toast and returns `undefined`. */
function findRoom(table: Table, side: BoardSide, card: BoardCard): 'character' | 'stage' | undefined {
  const to = areaOf(table, card)
  if (hasRoomFor(table, side, card)) return to
  notify(table, 'error', to === 'stage' ? 'Stage area full.' : 'Character area full.')
  return undefined
}

/** Plays a card from the trash without raising its [On Play]. */
export function playFromTrash(table: Table, side: BoardSide, { uid, rested = false }: Play): boolean {
  const card = findIn(table, side, 'trash', uid)
  // `to` is empty both when the card isn't in the trash and when its area is full, so the next
  // line covers both cases. Only a full area shows a toast.
  const to = card && findRoom(table, side, card)
  if (!to) return false
  // Only the player's plays are counted, and only once it is certain that there is a card and room
  // for it.
  if (side === 'player') countPlay(table, to)
  return place(table, side, card, { to, end: 'bottom', flags: { rested, playedThisTurn: true } })
}

/** Plays the effect's own card, or one from the hand, without paying its cost. */
export function playThisCard(table: Table, side: BoardSide, { uid, rested = false }: Play): boolean {
  const found = locate(boardOf(table, side), uid)
  // A card that `locate` doesn't find takes this path too, and ends with `false` unless the trash
  // holds it.
  if (!found || found.from === 'trash') return playFromTrash(table, side, { uid, rested })
  const to = findRoom(table, side, found.card)
  // The enemy's card is placed directly, and its [On Play] is queued afterwards, when the card is
  // already in its area. The player's card goes through `doMove` below instead.
  if (to && side === 'enemy') {
    place(table, side, found.card, { to, end: 'bottom', flags: { rested, playedThisTurn: true } })
    table.run({ type: 'enqueueEffectPrompt', timing: 'OnPlay', uid, side })
    return true
  }
  // Reached by the player, and by either side when the area is full. A move that `doMove` refuses
  // also counts as no change.
  if (!to || !doMove(table, { uid, from: found.from, to, bottom: true })) return false
  // The rested state is set after the move, since the card is looked up in the area where it has
  // just arrived.
  changeBoard(table, side, (board) => changeCard(board, uid, [to], (card) => ({ ...card, rested })))
  return true
}

/**
 * Unlike `handToLife`, which keeps the card's former state, this always adds the card face up.
 */
export function addFromTrashToLife(table: Table, side: BoardSide, { uid, end }: Card & AtEnd): boolean {
  return place(table, side, findIn(table, side, 'trash', uid), { to: 'life', end, flags: FACE_UP })
}

export function addFromTrashToHand(table: Table, side: BoardSide, { uid }: Card): boolean {
  return place(table, side, findIn(table, side, 'trash', uid), { to: 'hand', end: 'bottom' })
}

/**
 * `whose` selects the hand, and the card lands on top of the trash of that same side.
 */
export function trashFromHand(table: Table, side: BoardSide, { uid, whose }: Card & Whose): boolean {
  const owner = sideOf(side, whose)
  return place(table, owner, findIn(table, owner, 'hand', uid), { to: 'trash', end: 'top' })
}
