// The four windows of an attack in a headless game. Each adds its counts to the given report.
import { type CardMeta, type CombatOutcome, evaluateCombat } from '@/lib/dozad-keywords'
import { hasTrigger, shouldOpenTriggerWindow } from '@/lib/dozad-prompts'
import type { BattleZone } from './board'
import type { BenchmarkParityReport } from './parity-report'

export function engineEvaluateCombat(
  attackerPower: number,
  defenderPower: number,
  report?: BenchmarkParityReport,
  target?: BattleZone,
): CombatOutcome {
  const outcome = evaluateCombat(attackerPower, defenderPower)
  if (report) {
    report.attacksExecuted++
    if (target === 'leader') report.leaderAttacks++
    if (target === 'character') report.characterAttacks++
    if (outcome.connects) report.effectsExecuted++
  }
  return outcome
}

export type CounterPeek = {
  wouldConnect: boolean
  cardsSpent: number[]
  powerSpent: number
  /**
   * The counter power that lifts the target above the attacker (the gap + 1), or 0 if the attacker is weaker.
   */
  needed: number
}

/**
 * Returns the counters that a defender would spend, taken from the start of a pool of counter values. It
 * spends none if they can't stop the attack.
 */
export function peekCounter(
  pool: readonly number[],
  attackerPower: number,
  targetPower: number,
): CounterPeek {
  if (attackerPower < targetPower) return { wouldConnect: false, cardsSpent: [], powerSpent: 0, needed: 0 }
  const needed = attackerPower - targetPower + 1
  let count = 0
  let powerSpent = 0
  while (powerSpent < needed && count < pool.length) powerSpent += pool[count++]!
  return powerSpent < needed
    ? { wouldConnect: true, cardsSpent: [], powerSpent: 0, needed }
    : { wouldConnect: false, cardsSpent: pool.slice(0, count), powerSpent, needed }
}

export type CounterSimulation = { attackWouldConnect: boolean; counterCardsConsumed: number; needed: number }

/**
 * Removes from the pool the counters that `peekCounter` returns. Leaders and Characters are defended alike.
 */
export function engineSimulateCounter(
  pool: number[],
  attackerPower: number,
  targetPower: number,
  report?: BenchmarkParityReport,
): CounterSimulation {
  const { wouldConnect, cardsSpent, needed } = peekCounter(pool, attackerPower, targetPower)
  pool.splice(0, cardsSpent.length)
  if (report) report.countersChecked++
  if (report && cardsSpent.length > 0) {
    report.countersUsed += cardsSpent.length
    report.counterUses++
    report.effectsExecuted++
  }
  return { attackWouldConnect: wouldConnect, counterCardsConsumed: cardsSpent.length, needed }
}

export type BlockerCandidate = { name: string; code: string }

/**
 * Lists the Characters that could block, without choosing one. `excludeName` is the Character under attack.
 */
export function engineEvaluateBlockerWindow(
  defenderCharacters: readonly (BlockerCandidate & { rested: boolean; hasBlocker: boolean })[],
  attackerUnblockable: boolean,
  excludeName?: string,
  report?: BenchmarkParityReport,
): BlockerCandidate[] {
  if (report) report.blockersChecked++
  if (attackerUnblockable) return []
  return defenderCharacters
    .filter((card) => card.hasBlocker && !card.rested && card.name !== excludeName)
    .map(({ name, code }) => ({ name, code }))
}

export type TriggerWindowResult = { opened: boolean; hasTrigger: boolean }

export function engineEvaluateTriggerWindow(
  meta: CardMeta,
  { banish }: { banish?: boolean } = {},
  report?: BenchmarkParityReport,
): TriggerWindowResult {
  const opened = shouldOpenTriggerWindow({ to: banish ? 'trash' : 'hand', banish })
  const triggers = opened && hasTrigger(meta)
  if (report) report.triggerWindowsEvaluated++
  if (report && opened) report.triggerActivations++
  if (report && triggers) {
    report.triggersResolved++
    report.lifeTriggerActivations++
    report.effectsExecuted++
  }
  return { opened, hasTrigger: triggers }
}
