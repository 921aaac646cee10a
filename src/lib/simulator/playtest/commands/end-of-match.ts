import { type BoardSide, otherSide } from '@/lib/dozad-rules'
import { applyLeaderDamage } from '@/lib/simulator/engine/battle'
import type { MatchEndReason } from '../state'
import { boardOf, count, logBattle, notify, setBoard, type Table } from '../table'
import { raiseTrigger } from './moves'

type Damage = {
  banish?: boolean
  /** The start of the line in the battle log. `tagText` follows the description of the damage. */
  source?: string
  tagText?: string
}

/**
 * Deals 1 damage. `lethal` means that there was no Life left to take. The caller decides whether that ends
 * the match.
 */
export function applyLeaderDamageToSide(
  table: Table,
  side: BoardSide,
  { banish, source = '', tagText = '' }: Damage,
): { lethal: boolean } {
  const { board, taken } = applyLeaderDamage(boardOf(table, side), { banish })
  if (!taken) return { lethal: true }
  setBoard(table, side, board)
  if (side === 'enemy') count(table, 'lifeDamageDealt')
  table.later(() => {
    const fate = banish ? ` — life card trashed${tagText} [Banish]` : ` (life → hand)${tagText}`
    logBattle(table, `${source}Leader took 1 damage${fate}`, 'life', side)
    if (!banish) raiseTrigger(table, side, taken.uid)
  })
  return { lethal: false }
}

export function enemyTakeLife(table: Table, { banish }: { banish?: boolean }): void {
  if (applyLeaderDamageToSide(table, 'enemy', { banish }).lethal) {
    notify(table, 'warning', 'Enemy has no life cards left.')
  }
}

const LAST_LINE = {
  player: 'Match won — Enemy Leader has no life remaining.',
  enemy: 'Match lost — Your Leader has no life remaining.',
}

/** Ends the match, and drops its open effect prompts. Does nothing if it already has a winner. */
export function declareWinner(table: Table, winner: BoardSide, given: MatchEndReason = 'life-zero'): void {
  if (table.state.matchWinner) return
  const loser = boardOf(table, otherSide(winner))
  const isDeckOut = given === 'life-zero' && loser.deck.length === 0 && loser.life.length > 0
  const reason = isDeckOut ? 'deck-out' : given
  const matchEndTurn = boardOf(table).turn
  table.set({ matchWinner: winner, matchEndReason: reason, matchEndTurn, effectPromptQueue: [] })
  if (reason === 'life-zero') logBattle(table, LAST_LINE[winner], 'ko', 'system')
}

export function closeResults(table: Table): void {
  table.set({ matchWinner: null })
}
