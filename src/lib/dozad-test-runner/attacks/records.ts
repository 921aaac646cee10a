import type { HardLethalTelemetry, HardThreatTelemetry } from '@/lib/dozad-ai/hard/attack-telemetry'
import type { HardCounterDecisionTelemetry } from '@/lib/dozad-ai/hard/counter-telemetry'
import type { LethalCheck } from '@/lib/dozad-ai/lethal'
import type { Breakdown } from '@/lib/dozad-ai/score-sheet'
import type { BattleZone } from '@/lib/simulator/engine/board'

/**
 * One attack, or one attacker that the rules refused. The lethal check runs once per turn, so all attacks of
 * a turn share its result.
 */
export type SimAttackEval = LethalCheck & {
  attacker: string
  attackerCode: string
  target: BattleZone
  targetName?: string
  targetPower?: number
  /** False for a refused attacker, which has a `blockedReason` instead of the next four fields. */
  resolved: boolean
  targetHasBlocker?: boolean
  /** Score of the attack that the search picked, before a variant changed its DON!! or its target. */
  score?: number
  breakdown?: Breakdown
  /** All targets, including the chosen one, best first. */
  alternatives?: SimAttackAlternative[]
  blockedReason?: string
  /**
   * Whether the Leader was attacked because of a lethal line although the threat assessment favoured a
   * Character.
   */
  lethalOverrideTriggered: boolean
  estimatedCounterPower: number
  attackWouldConnect: boolean
  counterCardsConsumed: number
  expectedRemainingCounterPower: number
  attackOrderIndex: number
  counterBefore: number
  counterSpent: number
  counterAfter: number
  connectChance: number
  pressureValue: number
  lethalSetupValue: number
  donAvailable: number
  donAttached: number
  chosenDistribution: number
  attackPowerBase: number
  attackPowerWithDon: number
  pressureBaselineNoDon: number
  alternativeDistributions: SimDonDistribution[]
  expectedCounterDrain: number
  expectedLifeDamage: number
  expectedKOValue: number
  expectedDONEfficiency: number
  hardLethal?: HardLethalTelemetry
  hardThreat?: HardThreatTelemetry
  hardCounter?: HardCounterDecisionTelemetry
  /** Only set for attacks on the Leader. */
  lifeLost?: boolean
}

export type SimAttackAlternative = {
  target: BattleZone
  targetName: string
  score: number
  breakdown: Breakdown
  hasBlocker: boolean
}

/** The best target with a given number of DON!!. */
export type SimDonDistribution = { don: number; score: number; wouldConnect: boolean; pressureValue: number }

export type SimDonPhase = {
  donAvailable: number
  donSpent: number
  donWasted: number
  attackPowerBaseSum: number
  attackPowerWithDonSum: number
}
