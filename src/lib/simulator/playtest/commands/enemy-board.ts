// Moves of the enemy's cards: by hand, by an effect or by the player's attack.
import { MAX_CHARACTERS } from '@/data/starter-decks'
import { cardsIn, type Zone } from '@/lib/simulator/engine/board'
import { changeCard } from '@/lib/simulator/engine/card-operations'
import { nameOf } from '../card-data'
import { boardOf, changeBoard, logLater, moveCardSilently, notify, type Table } from '../table'

/**
 * Trashes a card if it is still in `zone`, and returns whether it was. Its [On K.O.] effect is not raised.
 */
export function enemyTrash(table: Table, { uid, zone }: { uid: string; zone: Zone }): boolean {
  if (!cardsIn(boardOf(table, 'enemy'), zone).some((card) => card.uid === uid)) return false
  moveCardSilently(table, 'enemy', uid, 'trash')
  logLater(table, "card K.O.'d → Trash", 'ko', 'enemy')
  return true
}

export function enemyPlayFromHand(
  table: Table,
  { uid, to }: { uid: string; to: 'character' | 'stage' | 'trash' },
): void {
  const { hand, character, stage } = boardOf(table, 'enemy')
  const card = hand.find((candidate) => candidate.uid === uid)
  if (!card) return
  if (to === 'character' && character.length >= MAX_CHARACTERS) {
    notify(table, 'warning', 'Enemy character area full.')
    return
  }
  if (to === 'stage') for (const old of stage) moveCardSilently(table, 'enemy', old.uid, 'trash')
  moveCardSilently(table, 'enemy', uid, to, { bottom: to === 'character' })
  // A card that the player puts down for the enemy doesn't count as played this turn
  changeBoard(table, 'enemy', (board) =>
    changeCard(board, uid, [to], (placed) => ({ ...placed, playedThisTurn: false })),
  )
  logLater(table, `played ${nameOf(table.state, card)} → ${to}`, undefined, 'enemy')
}
