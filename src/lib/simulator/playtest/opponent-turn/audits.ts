// Every possible play or attack is checked against the unmodified rules, whatever the rules mode. The chosen
// one is then checked again by `aiCheck`, which applies the mode, unless it is an Event.
import { isRush } from '@/lib/dozad-ai/card-readers'
import type { AiProfileId } from '@/lib/dozad-ai/profile-table'
import type { AiStyle } from '@/lib/dozad-ai/views'
import { neverAttacks } from '@/lib/dozad-keywords'
import { isActionLegal, type RulesAction } from '@/lib/dozad-rules'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'
import { dataOf, type Fighter, nameOf } from '../card-data'
import { pushAudit } from '../commands/rules-gate'
import type { PlaytestState } from '../state'
import { boardOf, type Table, writeConsole } from '../table'
import { aiCostOf, enemyTurn } from './views'

/** State shared by the phases of one turn, which update its counters in place. */
export type AiTurn = {
  /** Like `style`, copied from the preferences when the turn begins. */
  readonly profile: AiProfileId
  readonly style: AiStyle
  legalActionsConsidered: number
  illegalActionsFiltered: number
}

export const AS_ENEMY = { actor: 'enemy', turnOwner: 'enemy' } as const

export function playAction(
  state: PlaytestState,
  card: BoardCard,
  destination: 'character' | 'stage',
): RulesAction {
  const board = state.boards.enemy
  return {
    type: 'playCard',
    ctx: {
      ...AS_ENEMY,
      phase: 'main',
      characterCount: board.character.length,
      stageCount: board.stage.length,
      activeDon: countActiveDon(board),
      cost: aiCostOf(state, card),
      destination,
    },
  }
}

export function restrictionOf({ cannotAttackUntil: restriction }: BoardCard): string | undefined {
  return restriction && `Restricted by ${restriction.sourceName || 'an effect'} (${restriction.duration})`
}

export function hasRush(state: PlaytestState, { card, zone }: Fighter): boolean {
  return zone === 'character' && isRush(dataOf(state, card))
}

export function attackAction(state: PlaytestState, attacker: Fighter, { fullStop = '.' } = {}): RulesAction {
  const { card, zone } = attacker
  const restriction = neverAttacks(dataOf(state, card)) ? 'Its text forbids it' : restrictionOf(card)
  return {
    type: 'attack',
    ctx: {
      ...AS_ENEMY,
      phase: 'main',
      turn: enemyTurn(state),
      attackerRested: card.rested,
      attackerIsLeader: zone === 'leader',
      attackerPlayedThisTurn: card.playedThisTurn,
      attackerHasRush: hasRush(state, attacker),
      cannotAttack: restriction ? { reason: restriction + fullStop } : null,
    },
  }
}

type ActionType = 'play card' | 'play event' | 'attack'

export function auditAiCandidate(
  table: Table,
  turn: AiTurn,
  { actionType, card, action }: { actionType: ActionType; card: BoardCard; action: RulesAction },
): boolean {
  const result = isActionLegal(action)
  const name = nameOf(table.state, card)
  const reason = [
    `Action Type: ${actionType}`,
    `Card: ${name}`,
    `Cost: ${action.type === 'playCard' ? action.ctx.cost : '—'}`,
    `Active DON: ${countActiveDon(boardOf(table, 'enemy'))}`,
    `Legal: ${result.allowed ? 'yes' : 'no'}`,
    `Reason: ${result.reason}`,
  ].join(' · ')
  pushAudit(table, `[ai-audit] ${actionType}:${name}`, { ...result, reason })
  if (result.allowed) turn.legalActionsConsidered++
  else turn.illegalActionsFiltered++
  return result.allowed
}

/**
 * Logs that the rules refused a chosen action. This happens only if a decision function returns something
 * that it wasn't offered.
 */
export function warnIllegalCandidateReachedScorer(
  table: Table,
  actionType: ActionType,
  card: BoardCard,
): void {
  const reason = `[AI-AUDIT] Illegal candidate reached scorer. Action Type: ${actionType} · Card: ${nameOf(table.state, card)}`
  writeConsole(table, 'warn', reason)
  pushAudit(table, '[AI-AUDIT]', { allowed: false, severity: 'warning', code: 'AI_SCORER_BYPASS', reason })
}
