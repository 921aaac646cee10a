import { runAiTurn } from '../opponent-turn/turn'
import { boardOf, logBattle, notify, patchBoard, type Table } from '../table'
import { closeTurn, raiseEndOfTurn } from './close-turn'
import { runNextTurnSteps } from './phases'
import { openConfirm } from './questions'

/** `manual`: the player's turn has ended, but the enemy's turn hasn't been started. */
type EndOfTurn = 'blocked' | 'manual' | 'auto-dispatched'

export function handlePlayerEndTurn(
  table: Table,
  { source }: { source: 'phase-hud-end' | 'next-turn-button' },
): EndOfTurn {
  const report = (lastAutoAiDispatch: string, result: EndOfTurn) => {
    table.set({ lastEndActionAt: table.chance.now(), lastAutoAiDispatch })
    return result
  }
  if (table.state.turnOwner !== 'player') return report('blocked: activePlayer not player', 'blocked')
  if (table.state.aiThinking) return report('blocked: aiTurnRunning true', 'blocked')

  closeTurn(table, 'player')
  patchBoard(table, 'player', { firstTurnConsumed: true })
  logBattle(table, 'You ended turn', 'turn')
  raiseEndOfTurn(table, 'EndOfYourTurn')

  if (!table.state.preferences.autoAiAfterEnd) {
    notify(table, 'message', 'Auto AI is off.', {
      description: 'Press 🤖 AI Turn manually, or enable AI Auto.',
    })
    return report('blocked: autoAiAfterEnd false', 'manual')
  }
  if (!boardOf(table, 'enemy').leader) {
    notify(table, 'warning', 'Load an enemy deck and set its Leader to enable Auto AI Turn.')
    return report('blocked: no enemy deck loaded', 'blocked')
  }
  logBattle(table, 'AI started turn', 'turn', 'enemy')
  runAiTurn(table, { source })
  return report(`called (${source})`, 'auto-dispatched')
}

export function nextTurn(table: Table): void {
  const { autoRefresh, autoAddDon, confirmTurnSteps, turn } = boardOf(table)
  const steps = [autoRefresh && 'Refresh', 'Draw 1', autoAddDon && 'DON!! +2'].filter(Boolean)
  if (!confirmTurnSteps || steps.length === 1) {
    endTurnAndContinue(table)
    return
  }
  openConfirm(table, {
    title: `Start Turn ${turn + 1}?`,
    body: `Will run: ${steps.join(' → ')}.`,
    actionLabel: 'Run',
    onConfirm: { type: 'endTurnAndContinue' },
  })
}

export function endTurnAndContinue(table: Table): void {
  if (handlePlayerEndTurn(table, { source: 'next-turn-button' }) === 'manual') runNextTurnSteps(table)
}
