import type { LegalityResult } from '@/lib/dozad-rules'
import type { BattleZone, BoardCard } from '@/lib/simulator/engine/board'
import type { Fighter } from '../card-data'
import type { Combat } from './attacks'

export type AttackerProbe = Fighter & {
  name: string
  hasRush: boolean
  basePower: number
  attachedDon: number
  power: number
  restriction?: string
  legality: LegalityResult
}

export type TargetProbe = { card: BoardCard; kind: BattleZone; name: string; power: number }

const rejectionOf = ({ legality }: AttackerProbe) =>
  legality.allowed ? undefined : `validator: ${legality.code} — ${legality.reason}`

export function explainNoAttack(probes: AttackerProbe[], legal: AttackerProbe[]): string {
  // An attacker was available, so the player must have had neither a Leader nor a rested Character
  if (legal.length > 0) return 'no valid targets (opp leader=MISSING, rested opp chars=0)'
  const rejections = probes.map((probe) => `${probe.name}=${rejectionOf(probe)}`)
  return `no legal attackers (${probes.length} probed: ${rejections.join('; ') || 'none on board'})`
}

type Findings = {
  turn: number
  activeDon: number
  combat: Combat
  probes: AttackerProbe[]
  legal: AttackerProbe[]
  targets: TargetProbe[]
}

export function formatRegressionAudit({
  turn,
  activeDon,
  combat,
  probes,
  legal,
  targets,
}: Findings): string[] {
  const leaders = targets.filter(({ kind }) => kind === 'leader').length
  const heading = (title: string) => `╠── ${title} `.padEnd(65, '─')
  return [
    '',
    `╔══ AI ATTACK PHASE REGRESSION AUDIT ${'═'.repeat(27)}`,
    `║ Turn (enemy)          : ${turn}`,
    `║ Active DON            : ${activeDon}`,
    `║ Attacks made          : ${combat.declared}`,
    `║ Loop exit reason      : ${combat.exitReason}`,
    `║ Loop iterations       : ${combat.passes.length}`,
    `║ Legal attackers found : ${legal.length} / ${probes.length} candidates`,
    `║ Valid targets found   : ${targets.length} (leader=${leaders}, rested chars=${targets.length - leaders})`,
    heading('Attacker probes'),
    ...probes.map(describeAttacker),
    heading('Target probes'),
    ...targets.map(
      ({ kind, name, card, power }) =>
        `║   [${kind}] ${name} uid=${card.uid.slice(0, 6)} pow=${power} rested=${card.rested}`,
    ),
    heading('(attacker × target) connectivity matrix'),
    ...legal.flatMap((attacker) => targets.map((target) => describePairing(attacker, target))),
    heading('Iteration snapshots'),
    ...combat.passes.map(
      ({ iter, rankedLen, chosen, exitReason }) =>
        `║   iter#${iter} ranked=${rankedLen} chosen=${chosen} → ${exitReason}`,
    ),
    `╚${'═'.repeat(64)}`,
  ]
}

function describeAttacker(probe: AttackerProbe): string {
  const { card, legality } = probe
  return [
    `║   [${probe.zone}] ${probe.name} uid=${card.uid.slice(0, 6)}`,
    `rested=${card.rested} played=${Boolean(card.playedThisTurn)} rush=${probe.hasRush}`,
    `pow=${probe.basePower}+${probe.attachedDon}=${probe.power}`,
    `cannotAttack=${probe.restriction ?? '—'}`,
    `legal=${legality.allowed ? 'true' : `false(${legality.code}:${legality.reason})`}`,
    `reject=${rejectionOf(probe) ?? '—'}`,
  ].join(' ')
}

function describePairing(attacker: AttackerProbe, target: TargetProbe): string {
  const gap = attacker.power - target.power
  const verdict = gap >= 0 ? 'CONNECTS' : `unconnectable (Δ=${gap})`
  return `║  • ${attacker.name}[${attacker.zone}] (${attacker.power}) → ${target.name}[${target.kind}] (${target.power}) — ${verdict}`
}
