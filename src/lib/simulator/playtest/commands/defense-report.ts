// Formats the messages that explain how the computer defended.
import { pluralize } from '@/lib/base/pluralize'
import type { DefenseValuation } from '@/lib/dozad-ai/defense'
import type { HardBlockerTelemetry, HardDefenseDecision } from '@/lib/dozad-ai/hard/defense'
import { sum } from '@/lib/dozad-ai/score-sheet'
import { type CombatFlags, evaluateCombat } from '@/lib/dozad-keywords'
import { type Fighter, nameOf } from '../card-data'
import { findActiveBlockers, findCounterCards } from '../defense-options'
import type { PlaytestState } from '../state'

/** An attack of the player; both powers include DON!!. */
export type Attack = {
  attackerName: string
  power: number
  flags: CombatFlags
  target: Fighter
  targetLabel: string
  targetPower: number
}

const mark = (applies: boolean, text: string) => (applies ? text : '')
const costText = (cost: number | null) => (cost === null ? 'n/a' : Math.round(cost))

function surveyDefenses(state: PlaytestState) {
  const board = state.boards.enemy
  const counters = findCounterCards(state, board)
  const blockers = findActiveBlockers(state, board).map((card) => nameOf(state, card))
  return { counters, total: sum(counters.map(({ value }) => value)), blockers: blockers.join(', ') || 'none' }
}

export function describeIncoming(state: PlaytestState, attack: Attack, planReason: string): string {
  const { attackerName, power, flags, targetLabel, targetPower } = attack
  const { counters, total, blockers } = surveyDefenses(state)
  return [
    `incoming ${attackerName} (${power}) → ${targetLabel} (${targetPower})`,
    flags.isUnblockable && 'Unblockable',
    flags.hasDoubleAttack && 'DoubleAttack',
    flags.hasBanish && 'Banish',
    `blockers=[${blockers}]`,
    `counter pool=${total} (${pluralize(counters.length, 'card')})`,
    planReason,
  ]
    .filter(Boolean)
    .join(' · ')
}

export function describeHardBlocker(
  { chosenBlockerClass, notes }: HardDefenseDecision['hardBlocker'],
  seen: HardBlockerTelemetry,
): string {
  return [
    `chosenClass=${chosenBlockerClass ?? 'none'}`,
    ...notes,
    `seen(C/S/D)=${seen.criticalBlockersSeen}/${seen.standardBlockersSeen}/${seen.disposableBlockersSeen}`,
    `preserved=${seen.criticalBlockersPreserved} sacrificed=${seen.blockersSacrificed}`,
    `savedLife=${seen.blockerSavedLife} preventedLethal=${seen.blockerPreventedLethal}`,
  ].join(' · ')
}

export function formatDefenseValue(attack: Attack, valuation: DefenseValuation): string {
  const { chosen } = valuation
  return [
    '[defense value]',
    `target: ${attack.targetLabel}`,
    `attacker: ${attack.attackerName} (${attack.power}) vs defender (${attack.targetPower})`,
    '',
    `life_before: ${valuation.lifeBefore}`,
    `life_after_if_hit: ${valuation.lifeAfterIfHit}${mark(valuation.lethal, ' (LETHAL)')}`,
    '',
    `accept_value: cost ${costText(valuation.acceptCost)} — ${valuation.acceptDetail}`,
    `counter_value: cost ${costText(valuation.counterCost)} — ${valuation.counterDetail}`,
    `block_value: cost ${costText(valuation.blockCost)} — ${valuation.blockDetail}`,
    '',
    `decision: ${chosen}`,
    `reason: chose lowest cost (${chosen}=${costText(valuation[`${chosen}Cost`])} pts)`,
    `engine: ${valuation.engine}`,
  ].join('\n')
}

export type Verdict = {
  decision: string
  reason: string
  prevented: boolean
  valuation?: DefenseValuation
  /** Set if the planner did not run. */
  skipReason?: string
}

export function formatDefenseCheck(state: PlaytestState, attack: Attack, verdict: Verdict): string {
  const { power, flags, target, targetPower } = attack
  const { valuation, skipReason } = verdict
  const { life, hand } = state.boards.enemy
  const { counters, total, blockers } = surveyDefenses(state)
  const counterList = counters.map(({ name, value }) => `${name} (+${value})`).join(', ') || 'none'
  const whyNone = hand.length === 0 ? 'enemy hand is empty' : 'no card in hand has a counter value > 0'
  const keywords =
    mark(flags.hasDoubleAttack, ' (DoubleAttack ×2 dmg)') +
    mark(flags.isUnblockable, ' · Unblockable') +
    mark(flags.hasBanish, ' · Banish')
  const { connects, delta } = evaluateCombat(power, targetPower)
  const isLethal = target.zone === 'leader' && connects && life.length <= (flags.hasDoubleAttack ? 2 : 1)
  return [
    '[enemy defense check]',
    `target: ${attack.targetLabel}`,
    `enemy life: ${life.length}`,
    `attacker: ${attack.attackerName}`,
    `attacker power: ${power}${keywords}`,
    `defender power: ${targetPower}`,
    '',
    `enemy hand count: ${hand.length}`,
    `counter cards detected: ${counterList} (${pluralize(counters.length, 'card')})`,
    `total counter value: +${total}`,
    ...(counters.length === 0 ? [`no counters available: ${whyNone}`] : []),
    `counter needed: +${Math.max(0, delta + 1000)}`,
    '',
    `blockers detected: ${blockers}`,
    '',
    `decision: ${verdict.decision}`,
    `reason: ${verdict.reason}`,
    ...(valuation ? [`score calculation: ${compareCosts(valuation)}`] : []),
    '',
    `lethal threatened? ${isLethal ? 'YES' : 'no'}`,
    `damage prevented: ${verdict.prevented ? 'yes' : 'no'}`,
    `defense planner executed: ${skipReason ? 'no' : 'yes'}`,
    skipReason ? `planner skip reason: ${skipReason}` : '',
  ].join('\n')
}

function compareCosts({ acceptCost, counterCost, blockCost, chosen }: DefenseValuation): string {
  return `accept=${costText(acceptCost)} · counter=${costText(counterCost)} · block=${costText(blockCost)} → pick ${chosen}`
}
