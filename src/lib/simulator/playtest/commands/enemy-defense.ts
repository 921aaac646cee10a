// The computer's defence against an attack. It is decided on `table.start`, the state before the attack.
import { pluralize } from '@/lib/base/pluralize'
import { type AiDefenseDecision, type AiDefenseInput, chooseDefense } from '@/lib/dozad-ai/defense'
import { chooseDefenseHard, type HardDefenseDecision } from '@/lib/dozad-ai/hard/defense'
import { effectivePower } from '@/lib/dozad-ai/views'
import { ok } from '@/lib/dozad-rules'
import { consumeCounters, restBlocker, sumCounterValues } from '@/lib/simulator/engine/battle'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { fightersOn, metaReader, nameOf } from '../card-data'
import { ownView, toView } from '../opponent-turn/views'
import { appendAiTrail, changeBoard, logBattle, notify, type Table } from '../table'
import {
  type Attack,
  describeHardBlocker,
  describeIncoming,
  formatDefenseCheck,
  formatDefenseValue,
  type Verdict,
} from './defense-report'
import { enemyTrash } from './enemy-board'
import { pushAudit } from './rules-gate'
import { setView } from './view'

/** Lets the computer defend, and returns whether it stopped the attack. */
export function resolveAiDefense(table: Table, attack: Attack): boolean {
  const { start } = table
  const mode = start.preferences.aiCounterMode
  if (mode !== 'auto') {
    const reason = `aiCounterMode=${mode} — enemy AI defense disabled by toggle`
    const skipReason = `aiCounterMode toggle = "${mode}" (planner only runs when set to "auto")`
    appendAiTrail(table, { phase: 'defense', action: 'accept hit (manual mode)', reason })
    logCheck(table, attack, { decision: 'accept', reason, prevented: false, skipReason })
    return false
  }

  const plan = planDefense(table, attack)
  const { character, hand } = start.boards.enemy
  const blocker = character.find(({ uid }) => uid === plan.blockerUid)
  const total = sumCounterValues(plan.counterUids, hand, metaReader(start))
  const cards = pluralize(plan.counterUids.length, 'card')
  const decisions = {
    block: `block with ${blocker ? nameOf(start, blocker) : '?'}`,
    counter: `counter +${total} (${cards})`,
    accept: 'accept hit',
  }
  explainPlan(table, attack, plan, decisions[plan.action])

  if (plan.action === 'block' && blocker) blockWith(table, blocker, attack)
  else if (plan.action === 'counter' && plan.counterUids.length > 0) {
    changeBoard(table, 'enemy', (board) => consumeCounters(board, plan.counterUids).board)
    logBattle(
      table,
      `used +${total} counter (${cards}). ${attack.attackerName}'s attack blocked.`,
      'counter',
      'enemy',
    )
    notify(table, 'info', `Enemy blocked your attack (+${total})`)
  } else return false
  return true
}

type Plan = AiDefenseDecision & Partial<HardDefenseDecision>

function planDefense(table: Table, { power, flags, target, targetPower }: Attack): Plan {
  const { start } = table
  const input: AiDefenseInput = {
    self: ownView(start),
    attackerPower: power,
    attackerIsUnblockable: flags.isUnblockable,
    attackerIsDoubleAttack: flags.hasDoubleAttack,
    attackerIsBanish: flags.hasBanish,
    targetKind: target.zone,
    targetEffectivePower: targetPower,
    style: start.preferences.aiStyle,
    targetCharacter: target.zone === 'character' ? toView(start, target.card, 'enemy') : null,
  }
  if (start.preferences.aiProfile !== 'hard') return chooseDefense(input)

  const readyAttackers = fightersOn(start.boards.player).filter(({ card }) => !card.rested).length
  const side = { oppCanLethalNextTurn: readyAttackers > start.boards.enemy.life.length }
  // Copied because `chooseDefenseHard` updates it in place
  const telemetry = { ...table.state.hardBlockerTelemetry }
  const plan = chooseDefenseHard(input, { side, telemetry })
  table.set({ hardBlockerTelemetry: telemetry })
  return plan
}

function explainPlan(table: Table, attack: Attack, plan: Plan, decision: string): void {
  const { reason, valuation, hardBlocker } = plan
  const prevented = plan.action !== 'accept'
  pushAudit(table, `aiPlan:defense:${plan.action}`, ok('ai-plan', reason))
  appendAiTrail(table, {
    phase: 'defense',
    action: decision,
    reason: describeIncoming(table.start, attack, reason),
  })
  if (hardBlocker) {
    appendAiTrail(table, {
      phase: 'defense',
      action: `hard:m4:${hardBlocker.deviation}`,
      reason: describeHardBlocker(hardBlocker, table.state.hardBlockerTelemetry),
    })
  }
  if (valuation) logBattle(table, formatDefenseValue(attack, valuation), prevented ? 'counter' : 'phase')
  logCheck(table, attack, { decision, reason, prevented, valuation })
}

function logCheck(table: Table, attack: Attack, verdict: Verdict): void {
  logBattle(table, formatDefenseCheck(table.start, attack, verdict), verdict.prevented ? 'counter' : 'phase')
  setView(table, { logCollapsed: false })
}

function blockWith(table: Table, blocker: BoardCard, { power }: Attack): void {
  const name = nameOf(table.start, blocker)
  const blockerPower = effectivePower(toView(table.start, blocker, 'enemy'))
  const powers = `${blockerPower} vs ${power}`
  changeBoard(table, 'enemy', (board) => restBlocker(board, blocker.uid))
  if (power >= blockerPower) {
    enemyTrash(table, { uid: blocker.uid, zone: 'character' })
    logBattle(table, `${name} blocked and was K.O.'d (${powers}).`, 'ko', 'enemy')
    notify(table, 'info', `Enemy blocker K.O.'d (${powers})`)
  } else {
    logBattle(table, `${name} blocked and survived (${powers}).`, 'counter', 'enemy')
    notify(table, 'info', `Enemy ${name} blocked your attack`)
  }
}
