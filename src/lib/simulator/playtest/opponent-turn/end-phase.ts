/*
 * Closes the enemy's turn and leads the player into the next one. The enemy's side is synchronous,
 * while the way back to the player is a sequence with pauses, during which the player can act. The
 * draw and DON!! steps therefore look at the done flags on the board, which the refresh step has
 * reset, and do nothing if the player was quicker. In every mode but "auto-main" the sequence
 * stops after the refresh.
 */
import { MAX_DON } from '@/data/starter-decks'
import { closeTurn, raiseEndOfTurn } from '../commands/close-turn'
import { drawN } from '../commands/deck'
import { gainDon } from '../commands/don'
import { NO_PHASE_DONE, opensTheGame, refreshField } from '../commands/phases'
import { act, after, pause, type Sequence } from '../sequence'
import { appendAiTrail, boardOf, logBattle, notify, patchBoard, type Table } from '../table'
import { enemyTurn } from './views'

export function endEnemyTurn(table: Table): void {
  table.set({ aiCurrentPhase: 'end' })
  // The turn number is incremented first, so that a restriction from the player's last turn ends now
  patchBoard(table, 'enemy', { turn: enemyTurn(table.state) + 1 })
  closeTurn(table, 'enemy')
  logBattle(table, 'ended turn', 'turn', 'enemy')
  // The board is read after the turn was closed, so the trail shows the counts that the enemy ends
  // with.
  const { hand, character, dons } = boardOf(table, 'enemy')
  const reason = `hand=${hand.length} · chars=${character.length} · don=${dons.length}`
  appendAiTrail(table, { phase: 'end', action: 'end turn', reason })
  // Once the match has a winner, no end-of-turn effects are raised.
  if (!table.state.matchWinner) raiseEndOfTurn(table, 'EndOfOpponentsTurn')
}

/**
 * Starts the player's turn and runs it up to the main phase, unless the player has chosen to do that by hand.
 */
export function* handBack(): Sequence {
  yield* pause(300)
  yield* act(startPlayerTurn)
  const goesOn = yield* act(announcePlayerTurn)
  if (!goesOn) return
  yield* after(150, drawForPlayer)
  yield* after(150, givePlayerDon)
  yield* after(150, (table) => {
    patchBoard(table, 'player', { phase: 'main', firstTurnConsumed: true })
    logBattle(table, 'Your Main Phase.', 'turn')
  })
}

function startPlayerTurn(table: Table): void {
  table.set({ turnOwner: 'player' })
  refreshField(table, { side: 'player' })
  // The order of the spread matters: it clears the flags of the previous turn, and only then is
  // the refresh marked as done.
  patchBoard(table, 'player', {
    turn: boardOf(table).turn + 1,
    phase: 'refresh',
    ...NO_PHASE_DONE,
    refreshDone: true,
  })
}

function announcePlayerTurn(table: Table): boolean {
  logBattle(table, 'Your turn started.', 'turn')
  logBattle(table, 'Refresh complete.', 'refresh')
  if (table.state.preferences.afterAiMode === 'auto-main') return true
  notify(table, 'info', 'Your Refresh Phase — draw and DON!! manually.')
  return false
}

function drawForPlayer(table: Table): void {
  const board = boardOf(table)
  // During these pauses, the phone's phase buttons work, so the player may have drawn already
  if (board.drawDone) return
  if (board.skipFirstDraw && opensTheGame(board))
    logBattle(table, 'Draw skipped (first player, turn 1)', 'draw')
  else if (board.deck.length === 0) logBattle(table, 'Deck empty — no draw.', 'draw')
  else {
    drawN(table, { n: 1 })
    logBattle(table, 'You drew 1 card.', 'draw')
  }
  // The flag is set even if the draw was skipped or the deck was empty, so this step counts as
  // done in all three cases.
  patchBoard(table, 'player', { phase: 'draw', drawDone: true })
}

function givePlayerDon(table: Table): void {
  if (boardOf(table).donDone) return
  // The turn number was already raised in startPlayerTurn, so the check sees the new turn. The
  // result is what was really added, and 0 leads to the message about the cap.
  const added = gainDon(table, 'player', opensTheGame(boardOf(table)) ? 1 : 2)
  patchBoard(table, 'player', { phase: 'don', donDone: true })
  logBattle(table, added > 0 ? `You gained +${added} DON!!.` : `DON!! at cap ${MAX_DON}`, 'don')
}
