// Explains why an attack was chosen, for the decision trail of the turn.
import type { AiAttackCandidate } from '@/lib/dozad-ai/attack-choice'
import { type Breakdown, highest } from '@/lib/dozad-ai/score-sheet'
import type { AiTrailEntry } from '../state'

const AXES = [
  'life pressure',
  'threat removal',
  'blocker removal',
  'future damage prevented',
  'counter tax',
  'lethal bonus',
]
const DISQUALIFIED = -999

export const signed = (value: number) => (value >= 0 ? `+${value}` : `${value}`)

const axesOf = (breakdown: Breakdown) =>
  AXES.map((axis) => `${axis}=${signed(breakdown[axis] ?? 0)}`).join(' | ')

function componentsOf(breakdown: Breakdown, leftOut: string[] = []): string {
  return Object.entries(breakdown)
    .filter(([key, value]) => value !== 0 && !leftOut.includes(key))
    .map(([key, value]) => `${key}=${signed(value)}`)
    .join(', ')
}

const extrasOf = (breakdown: Breakdown) => componentsOf(breakdown, AXES) || '—'

const pairingOf = (pair: AiAttackCandidate) =>
  `${pair.attackerName}(${pair.attackerPower}) → ${pair.targetName}(${pair.targetEffectivePower})`

const targetOf = (pair: AiAttackCandidate) =>
  `${pair.targetName} [${pair.targetKind}] (${pair.targetEffectivePower})`

function othersThan(chosen: AiAttackCandidate, ranked: readonly AiAttackCandidate[]): AiAttackCandidate[] {
  return ranked.filter(
    (pair) => pair.attackerUid !== chosen.attackerUid || pair.targetUid !== chosen.targetUid,
  )
}

export function describeChoice(
  chosen: AiAttackCandidate,
  ranked: readonly AiAttackCandidate[],
): AiTrailEntry {
  return {
    phase: 'attack',
    action: `${chosen.attackerName} → ${chosen.targetName} · score=${chosen.score} · ${axesOf(chosen.breakdown)}`,
    reason: chosen.reasons.join(' · ') || '—',
    score: chosen.score,
    alternatives: othersThan(chosen, ranked)
      .slice(0, 5)
      .map((pair) => ({
        action: `${pairingOf(pair)} · ${axesOf(pair.breakdown)} · extras{${componentsOf(pair.breakdown)}}`,
        score: pair.score,
      })),
  }
}

export function describeNoChoice(ranked: readonly AiAttackCandidate[]): AiTrailEntry {
  if (ranked.length === 0) {
    return { phase: 'attack', action: 'no legal attack', reason: 'no attackers or no opponent leader' }
  }
  return {
    phase: 'attack',
    action: 'no productive attack',
    reason: `all ${ranked.length} candidate(s) filtered as unconnectable (attacker power < defender power)`,
    alternatives: ranked.slice(0, 6).map((pair) => ({ action: pairingOf(pair), score: pair.score })),
  }
}

export function formatReplay(chosen: AiAttackCandidate, ranked: readonly AiAttackCandidate[]): string {
  const rejected = othersThan(chosen, ranked).filter(
    (pair) => pair.attackerUid === chosen.attackerUid && pair.score > DISQUALIFIED,
  )
  const rejectedLines = rejected.flatMap((pair) => [
    `║   • ${targetOf(pair)}  total=${pair.score}`,
    `║       axes  : ${axesOf(pair.breakdown)}`,
    `║       extras: ${extrasOf(pair.breakdown)}`,
  ])
  const bestCharacter = highest(
    rejected.filter((pair) => pair.targetKind === 'character'),
    (pair) => pair.score,
  )
  return [
    '',
    `╔══ ATTACK DECISION REPLAY ${'═'.repeat(38)}`,
    `║ Chosen attacker : ${chosen.attackerName} (${chosen.attackerPower})`,
    `║ Chosen target   : ${targetOf(chosen)}`,
    `║ Final score     : ${chosen.score}`,
    `║   axes  : ${axesOf(chosen.breakdown)}`,
    `║   extras: ${extrasOf(chosen.breakdown)}`,
    `╠── Rejected targets (same attacker) ${'─'.repeat(28)}`,
    ...(rejected.length > 0 ? rejectedLines : ['║   (none — only one connectable target)']),
    ...(chosen.targetKind === 'leader' && bestCharacter ? whyLeaderWon(chosen, bestCharacter) : []),
    `╚${'═'.repeat(64)}`,
  ].join('\n')
}

function whyLeaderWon(leader: AiAttackCandidate, character: AiAttackCandidate): string[] {
  const deltas = Object.keys({ ...leader.breakdown, ...character.breakdown }).flatMap((key) => {
    const [own, other] = [leader.breakdown[key] ?? 0, character.breakdown[key] ?? 0]
    return own === other ? [] : `${key} Δ=${signed(own - other)} (L=${own},C=${other})`
  })
  return [
    `╠── WHY_LEADER_WON ${'─'.repeat(46)}`,
    `║   Leader chosen over best character target: ${character.targetName} (${character.targetEffectivePower})`,
    `║   Score diff : Leader ${leader.score} − Character ${character.score} = ${signed(leader.score - character.score)}`,
    `║   Axis deltas: ${deltas.join('; ') || '(identical breakdowns?)'}`,
  ]
}
