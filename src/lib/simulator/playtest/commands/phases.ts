import type { PhaseKey } from '@/data/starter-decks'
import { block, otherSide } from '@/lib/dozad-rules'
import type { Board, BoardCard } from '@/lib/simulator/engine/board'
import { fieldOf } from '../card-data'
import { after } from '../sequence'
import { boardOf, logBattle, logLater, notify, type OnSide, patchBoard, type Table } from '../table'
import { leavePlayerTurn } from './close-turn'
import { drawN } from './deck'
import { activeAllDon, gainDon } from './don'
import { openConfirm } from './questions'
import { pushAudit } from './rules-gate'

export const NO_PHASE_DONE = { refreshDone: false, drawDone: false, donDone: false }

/**
 * Whether this is the first player's first turn, which has no draw (unless that rule is switched off) and
 * only one DON!!.
 */
export const opensTheGame = (board: Board) => board.firstPlayer && !board.firstTurnConsumed

/** Sets all cards on the field and all DON!! active, and detaches the DON!!. Attack restrictions stay. */
export function refreshField(table: Table, { side = 'player' }: OnSide): void {
  const { leader, character, stage, dons } = boardOf(table, side)
  const ready = (card: BoardCard) => ({ ...card, rested: false, playedThisTurn: false })
  patchBoard(table, side, {
    leader: leader && ready(leader),
    character: character.map(ready),
    stage: stage.map(ready),
    dons: dons.map(({ id }) => ({ id, state: 'active' })),
  })
}

export function setPhase(table: Table, { phase }: { phase: PhaseKey }): void {
  patchBoard(table, 'player', { phase })
}

const ALREADY_DONE = {
  refresh: 'Refresh already completed this turn.',
  draw: 'Draw already completed this turn.',
  don: 'DON!! phase already completed this turn.',
}

function refuseRepeat(table: Table, phase: keyof typeof ALREADY_DONE): boolean {
  if (!boardOf(table)[`${phase}Done`]) return false
  notify(table, 'error', ALREADY_DONE[phase])
  logBattle(table, ALREADY_DONE[phase], phase)
  pushAudit(table, `${phase}Phase`, block('PHASE_ALREADY_DONE', ALREADY_DONE[phase]))
  return true
}

export function askRefreshPhase(table: Table): void {
  openConfirm(table, {
    title: 'Refresh Phase',
    body: 'Set all rested cards active and return attached DON!! to the cost area?',
    actionLabel: 'Refresh',
    onConfirm: { type: 'refreshPhase' },
  })
}

export function refreshPhase(table: Table): void {
  if (refuseRepeat(table, 'refresh')) return
  refreshPlayer(table)
  notify(table, 'success', 'Refresh Phase complete. → Draw')
}

function refreshPlayer(table: Table): void {
  const cards = fieldOf(boardOf(table)).filter((card) => card.rested).length
  const dons = boardOf(table).dons.filter((don) => don.state !== 'active').length
  if (cards + dons > 0) {
    logBattle(table, `Refresh — ${cards} card(s) untapped, ${dons} DON!! returned active`, 'refresh')
  }
  refreshField(table, { side: 'player' })
  patchBoard(table, 'player', { phase: 'draw', refreshDone: true })
}

export function drawPhase(table: Table): void {
  if (refuseRepeat(table, 'draw')) return
  if (boardOf(table).skipFirstDraw && opensTheGame(boardOf(table))) {
    notify(table, 'info', 'First player does not draw on their first turn.')
    logBattle(table, 'Draw skipped (first player, turn 1)', 'draw')
  } else if (drawForTurn(table)) notify(table, 'success', 'Drew 1. → DON!!')
  patchBoard(table, 'player', { phase: 'don', drawDone: true })
}

function drawForTurn(table: Table): boolean {
  const hasDrawn = drawN(table, { n: 1 }) > 0
  if (hasDrawn) logBattle(table, 'Drew 1 card', 'draw')
  return hasDrawn
}

export function donPhase(table: Table): void {
  if (refuseRepeat(table, 'don')) return
  const isFirst = opensTheGame(boardOf(table))
  const added = gainDonForTurn(table, isFirst)
  if (added === 0) notify(table, 'warning', 'Standard DOZAD maximum is 10 DON!!.')
  else notify(table, 'success', `DON!! Phase: +${added}${isFirst ? ' (first turn)' : ''}. → Main`)
  setPhase(table, { phase: 'main' })
}

function gainDonForTurn(table: Table, isFirst: boolean): number {
  const added = gainDon(table, 'player', isFirst ? 1 : 2)
  if (added > 0) logLater(table, `DON!! Phase +${added}`, 'don')
  patchBoard(table, 'player', { donDone: true })
  return added
}

/** Starts the player's next turn when there is no computer turn in between. */
export function runNextTurnSteps(table: Table): void {
  const shown = table.start.boards.player
  // A board set up by hand has turn 0, so its first turn begins now; in a started match, it has just ended
  const isFirst = shown.turn === 0 && opensTheGame(shown)
  const turn = shown.turn + 1
  patchBoard(table, 'player', { turn, phase: 'refresh', firstTurnConsumed: true, ...NO_PHASE_DONE })
  logBattle(table, `— Turn ${turn} —`, 'turn')

  table.later(() => {
    if (shown.autoRefresh) refreshPlayer(table)
    else if (shown.autoActivateDon) activeAllDon(table, { side: 'player' })
    if (shown.skipFirstDraw && isFirst) notify(table, 'info', 'First player skipped first-turn draw.')
    else drawForTurn(table)
    patchBoard(table, 'player', { phase: 'draw', drawDone: true })
    if (shown.autoAddDon && gainDonForTurn(table, isFirst) > 0) setPhase(table, { phase: 'don' })
    table.emit({ kind: 'sequence', sequence: after(30, (next) => setPhase(next, { phase: 'main' })) })
  })
}

/** Passes the turn to the other side, for games in which the player plays both sides. */
export function switchTurnOwner(table: Table): void {
  const turnOwner = otherSide(table.state.turnOwner)
  table.set({ turnOwner })
  if (turnOwner === 'player') {
    patchBoard(table, 'player', { turn: boardOf(table).turn + 1, phase: 'refresh', ...NO_PHASE_DONE })
  } else {
    leavePlayerTurn(table)
    patchBoard(table, 'enemy', { phase: 'end' })
    if (boardOf(table, 'enemy').autoRefresh) refreshField(table, { side: 'enemy' })
  }
  const whose = turnOwner === 'player' ? 'Your' : 'Enemy'
  logBattle(table, `— Turn ${boardOf(table).turn} · ${whose} side —`, 'turn', 'system')
}
