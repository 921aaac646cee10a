import type { AiAttackCandidate, AiAttackDecision } from '@/lib/dozad-ai/attack-choice'
import { getAiProfile } from '@/lib/dozad-ai/profiles'
import { isActionLegal, ok } from '@/lib/dozad-rules'
import { declaredAttackEntry, rejectedAttackEntry } from '@/lib/simulator/attack-log/live-entries'
import { fightersOn, findFighter } from '../card-data'
import { aiCheck, pushAudit } from '../commands/rules-gate'
import { hasOpenEffect } from '../selectors'
import { act, pause, type Sequence, until } from '../sequence'
import { appendAiTrail, boardOf, type Table } from '../table'
import { describeChoice, describeNoChoice, formatReplay } from './attack-replay'
import { type AiTurn, attackAction, auditAiCandidate, warnIllegalCandidateReachedScorer } from './audits'
import { type Battle, fight, openBattle } from './battle'
import { enemyTurn, ownView, playerViewForAttacks } from './views'

const MAX_PASSES = 8

export type PassSnapshot = { iter: number; rankedLen: number; chosen: string | null; exitReason: string }

export type Combat = { declared: number; exitReason: string; passes: PassSnapshot[] }

/** One pass of the attack loop. If it has no `battle`, it is the last one. */
type Pass = Omit<PassSnapshot, 'iter'> & { battle?: Battle }

export function* playAttacks(turn: AiTurn): Sequence<Combat> {
  const combat: Combat = { declared: 0, exitReason: 'loop completed normally', passes: [] }
  for (let iter = 1; iter <= MAX_PASSES; iter++) {
    // The defence dialog must not cover an open effect, and the effect may change what is worth attacking
    yield* until((state) => !hasOpenEffect(state))
    const pass = yield* act((table) => playPass(table, turn))
    if (pass === 'refused') continue
    const { battle, ...snapshot } = pass
    combat.passes.push({ iter, ...snapshot })
    if (!battle) return { ...combat, exitReason: snapshot.exitReason }
    combat.declared++
    const hasWon = yield* fight(battle)
    yield* act((table) => table.set({ isUnderAttack: false }))
    if (hasWon) break
    yield* pause(450)
  }
  return combat
}

function playPass(table: Table, turn: AiTurn): Pass | 'refused' {
  const { chosen, ranked } = decide(table, turn)
  const rankedLen = ranked.length
  if (!chosen) {
    appendAiTrail(table, describeNoChoice(ranked))
    const exitReason =
      rankedLen === 0
        ? 'chooseAiAction returned 0 ranked candidates (no attackers OR no opponent leader)'
        : `chooseAiAction.chosen=null — all ${rankedLen} candidate(s) unconnectable`
    return { rankedLen, chosen: null, exitReason }
  }
  appendAiTrail(table, {
    phase: 'attack',
    action: 'ATTACK DECISION REPLAY',
    reason: formatReplay(chosen, ranked),
  })
  appendAiTrail(table, describeChoice(chosen, ranked))
  return declare(table, turn, chosen, ranked)
}

/** Lets the AI profile choose an attack, from only those attackers that the rules allow. */
function decide(table: Table, turn: AiTurn): AiAttackDecision {
  const { state } = table
  const approved = fightersOn(state.boards.enemy).filter((attacker) =>
    auditAiCandidate(table, turn, {
      actionType: 'attack',
      card: attacker.card,
      action: attackAction(state, attacker),
    }),
  )
  const isApproved = ({ uid }: { uid: string }) => approved.some(({ card }) => card.uid === uid)
  const own = ownView(state)
  const self = {
    ...own,
    leader: own.leader && isApproved(own.leader) ? own.leader : null,
    characters: own.characters.filter(isApproved),
  }
  const input = { self, opponent: playerViewForAttacks(state), style: turn.style }
  const decision = getAiProfile(turn.profile).chooseAttack(input)
  table.set({ lastAiDecision: decision })
  return decision
}

function declare(
  table: Table,
  turn: AiTurn,
  chosen: AiAttackCandidate,
  ranked: AiAttackCandidate[],
): Pass | 'refused' {
  const { attackerUid, attackerName, targetName } = chosen
  const rankedLen = ranked.length
  const attacker = findFighter(boardOf(table, 'enemy'), attackerUid)
  if (!attacker) {
    const exitReason = `chosen attacker uid=${attackerUid} (${attackerName}) not found on board — stale ref`
    return { rankedLen, chosen: attackerName, exitReason }
  }

  const plan = `score=${Math.round(chosen.score)} · ${chosen.reasons.join(' · ')}`
  pushAudit(table, `aiPlan:attack:${chosen.targetKind}`, ok('ai-plan', plan))
  const action = attackAction(table.state, attacker)
  const moment = { now: table.chance.now(), turn: enemyTurn(table.state) }
  if (!aiCheck(table, `attack:${attacker.zone}`, action)) {
    warnIllegalCandidateReachedScorer(table, 'attack', attacker.card)
    turn.illegalActionsFiltered++
    table.emit({
      kind: 'attackLog',
      entry: rejectedAttackEntry({ chosen, ranked }, isActionLegal(action), moment),
    })
    return 'refused'
  }
  table.emit({ kind: 'attackLog', entry: declaredAttackEntry({ chosen, ranked }, moment) })
  const battle = openBattle(table, attacker, chosen)
  return { rankedLen, chosen: `${attackerName} → ${targetName}`, exitReason: 'attack declared', battle }
}
