/*
 * Runs the enemy's refresh, draw and DON!! phases in order, each as one step followed by a pause.
 * The phase stored on the board doubles as a bookmark, so an interrupted turn can continue after
 * the phase it had reached. The draw and the DON!! gain are put to the rules first, and a refusal
 * is noted in the trail without stopping the turn.
 */
import type { PhaseKey } from '@/data/starter-decks'
import { drawCards } from '@/lib/simulator/engine/card-operations'
import { gainDon } from '../commands/don'
import { refreshField } from '../commands/phases'
import { aiCheck } from '../commands/rules-gate'
import { act, pause, type Sequence } from '../sequence'
import { appendAiTrail, boardOf, changeBoard, logBattle, patchBoard, type Table } from '../table'
import { AS_ENEMY } from './audits'
import { enemyTurn } from './views'

const REJECTED = 'rules engine rejected'

/**
 * Sets the phase in two places, which have to agree. The phases call this before their own work,
 * so the board names a phase as soon as it has begun.
 */
export function enterPhase(table: Table, phase: PhaseKey): void {
  table.set({ aiCurrentPhase: phase })
  patchBoard(table, 'enemy', { phase })
}

/**
 * The order of the entries decides where a turn resumes. With "draw" reached, the index 1 plus 1
 * leaves only the DON!! phase; with null, the index -1 plus 1 plays all three.
 */
const OPENING_PHASES = [
  { phase: 'refresh', play: refresh, ms: 350 },
  { phase: 'draw', play: draw, ms: 350 },
  { phase: 'don', play: takeDon, ms: 400 },
]

/**
 * Plays the remaining phases before the main phase. Whoever goes first, the enemy draws in every turn and
 * gains one DON!! in its first.
 */
export function* playOpeningPhases(reached: PhaseKey | null): Sequence {
  // An interrupted refresh phase is repeated: that is harmless, and a match starts in this phase before
  // anything was refreshed
  const position = reached === 'refresh' ? 0 : OPENING_PHASES.findIndex(({ phase }) => phase === reached) + 1
  for (const { play, ms } of OPENING_PHASES.slice(position)) {
    yield* act(play)
    yield* pause(ms)
  }
}

function refresh(table: Table): void {
  enterPhase(table, 'refresh')
  refreshField(table, { side: 'enemy' })
  logBattle(table, 'refreshed board', 'refresh', 'enemy')
}

function draw(table: Table): void {
  enterPhase(table, 'draw')
  // Counted before the draw, so the trail shows the deck size including the card that is drawn.
  const deckCount = boardOf(table, 'enemy').deck.length
  // A refusal leaves a trail entry, whereas a permitted draw from an empty deck passes without any
  // entry.
  if (!aiCheck(table, 'draw', { type: 'draw', ...AS_ENEMY, phase: 'draw', deckCount, n: 1 })) {
    appendAiTrail(table, { phase: 'draw', action: 'skip draw', reason: REJECTED })
  } else if (deckCount > 0) {
    changeBoard(table, 'enemy', (board) => drawCards(board, 1).board)
    logBattle(table, 'drew 1 card', 'draw', 'enemy')
    appendAiTrail(table, { phase: 'draw', action: 'draw 1', reason: `deck=${deckCount}` })
  }
}

function takeDon(table: Table): void {
  enterPhase(table, 'don')
  const currentDon = boardOf(table, 'enemy').dons.length
  const add = enemyTurn(table.state) <= 1 ? 1 : 2
  if (!aiCheck(table, 'addDon', { type: 'addDon', ...AS_ENEMY, phase: 'don', currentDon, add })) {
    appendAiTrail(table, { phase: 'don', action: 'skip DON', reason: REJECTED })
    return
  }
  // The gain can turn out to be 0, and then nothing is logged.
  const added = gainDon(table, 'enemy', add)
  if (added === 0) return
  logBattle(table, `added +${added} DON!!`, 'don', 'enemy')
  appendAiTrail(table, { phase: 'don', action: `+${added} DON!!`, reason: `current=${currentDon}` })
}
