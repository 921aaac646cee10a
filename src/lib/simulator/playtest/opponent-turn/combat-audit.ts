// After a turn without an attack, checks whether one was possible.
import { isActionLegal } from '@/lib/dozad-rules'
import { missedOpportunityEntry } from '@/lib/simulator/attack-log/live-entries'
import { countActiveDon } from '@/lib/simulator/engine/don-operations'
import { type Fighter, fightersOn, getEffectivePower, nameOf, targetsOn } from '../card-data'
import { act, type Sequence } from '../sequence'
import type { PlaytestState } from '../state'
import { appendAiTrail, logBattle, type Table, writeConsole } from '../table'
import type { Combat } from './attacks'
import { attackAction, hasRush, restrictionOf } from './audits'
import { type AttackerProbe, explainNoAttack, formatRegressionAudit, type TargetProbe } from './combat-report'
import { enemyTurn } from './views'

export function* auditEmptyCombat(combat: Combat): Sequence {
  try {
    yield* act((table) => audit(table, combat))
  } catch (error) {
    yield* act((table) => writeConsole(table, 'error', '[ai-attack-phase] regression audit failed:', error))
  }
}

function audit(table: Table, combat: Combat): void {
  const { state } = table
  const probes = fightersOn(state.boards.enemy).map((attacker) => probe(state, attacker))
  const legal = probes.filter(({ legality }) => legality.allowed)
  const targets = targetsOn(state.boards.player).map((target) => probeTarget(state, target))
  if (legal.length === 0 || targets.length === 0) {
    const reason = `${explainNoAttack(probes, legal)} · loopExit=${combat.exitReason}`
    appendAiTrail(table, { phase: 'attack', action: 'attack phase ended without attack', reason })
    return
  }

  const turn = enemyTurn(state)
  const activeDon = countActiveDon(state.boards.enemy)
  const lines = formatRegressionAudit({ turn, activeDon, combat, probes, legal, targets })
  for (const line of lines) writeConsole(table, 'warn', line)
  appendAiTrail(table, {
    phase: 'attack',
    action: 'REGRESSION: AI skipped attack with legal attacker + valid target',
    reason: lines.join('\n'),
  })
  const finding = `[REGRESSION] AI ended combat with 0 attacks despite ${legal.length} legal attacker(s) and ${targets.length} valid target(s). See console.`
  logBattle(table, finding, 'phase', 'enemy')
  table.emit({
    kind: 'attackLog',
    entry: missedOpportunityEntry(legal, targets, { now: table.chance.now(), turn }),
  })
}

function probe(state: PlaytestState, attacker: Fighter): AttackerProbe {
  const { base, attached, effective } = getEffectivePower(state, attacker, state.boards.enemy)
  return {
    ...attacker,
    name: nameOf(state, attacker.card),
    hasRush: hasRush(state, attacker),
    basePower: base ?? 0,
    attachedDon: attached,
    power: effective,
    restriction: restrictionOf(attacker.card),
    legality: isActionLegal(attackAction(state, attacker, { fullStop: '' })),
  }
}

function probeTarget(state: PlaytestState, target: Fighter): TargetProbe {
  const power = getEffectivePower(state, target, state.boards.player).effective
  return { card: target.card, kind: target.zone, name: nameOf(state, target.card), power }
}
