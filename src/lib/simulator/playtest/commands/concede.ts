import { breakOffAiTurn } from '../opponent-turn/turn'
import type { Table } from '../table'
import { declareWinner } from './end-of-match'

export function concede(table: Table): void {
  declareWinner(table, 'enemy', 'concede')
  if (table.state.aiThinking) breakOffAiTurn(table)
}
