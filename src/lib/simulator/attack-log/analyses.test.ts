/*
 * Feeds small handmade entries to the analyses and checks a few figures of each report. One table
 * pins how a single attack is classified by both the outcome and the divergence code, and one
 * mixed log goes through all five reports.
 */
import { expect, test } from 'vitest'
import type { AttackDecisionEntry, AttackOutcome } from './attack-decision-log'
import { rowOf } from './divergence'
import { analyzeLeaderDamage } from './leader-damage-analysis'
import { analyzeAttackOutcomes, classifyOutcome } from './outcome-analysis'
import { analyzeCombatResolution } from './resolution-analysis'
import { analyzeAttackDecisions } from './score-analysis'
import { analyzeAttackValidation } from './validation-analysis'

/**
 * The outcome of an attack that resolved without any effect. Each case overrides just the fields
 * it is about.
 */
const NOTHING = { damageDealt: 0, counterForced: false, counterPowerSpent: 0, blocked: false, lethal: false }

/**
 * Builds an executed attack of 6000 against 5000, so the powers alone predict success. An empty
 * `outcome` therefore stands for a hit that should have worked but did nothing.
 */
const attack = (
  targetKind: 'leader' | 'character',
  outcome: Partial<AttackOutcome>,
): AttackDecisionEntry => ({
  ts: 0,
  source: 'ai-vs-ai',
  matchupLabel: 'A vs B',
  turn: 2,
  attacker: 'Zoro',
  attackerPower: 6000,
  target: 'Nami',
  targetKind,
  targetPower: 5000,
  score: -3,
  breakdown: {},
  reasons: [],
  alternativesConsidered: 0,
  executed: true,
  outcome: { resolved: true, ...NOTHING, ...outcome },
  reasonChosen: '',
})

// In the third case the counter lifts the target to 5000 + 2000 = 7000, above 6000. The missing
// K.O. is thus legal and its stage is "OK".
test.each([
  ['leader', { damageDealt: 1, lethal: true }, 'Leader damage', 'OK'],
  ['character', { lethal: true }, 'Character KO', 'OK'],
  ['character', { counterForced: true, counterPowerSpent: 2000 }, 'Counter drain only', 'OK'],
  ['character', {}, 'No effect', 'KO determination'],
  ['leader', {}, 'Life pressure only', 'Trigger execution'],
  ['leader', { resolved: false }, 'Unknown', 'Target acquisition'],
] as const)('an attack on a %s with %j is "%s", and diverges at "%s"', (kind, outcome, bucket, stage) => {
  expect(classifyOutcome(attack(kind, outcome)).bucket).toBe(bucket)
  expect(rowOf(attack(kind, outcome)).divergenceStage).toBe(stage)
})

test('the reports summarize a log, and skip invalid entries', () => {
  const validatorRejection = { code: 'ATTACKER_RESTED', reason: 'Rested.', source: 'rules' }
  const rejected = {
    ...attack('leader', {}),
    score: 0,
    executed: false,
    outcome: undefined,
    validatorRejection,
  }
  const entries = [
    attack('leader', { damageDealt: 1 }),
    attack('leader', {}),
    attack('character', {}),
    rejected,
  ]
  // `null` and 7 are not records, so `openLog` drops them and four entries remain.
  const log = [null, 7, ...entries] as AttackDecisionEntry[]

  // The average is (-3 - 3 - 3 + 0) / 4 = -2.25. `Math.round` takes halves upwards, so -22.5
  // tenths become -22. Damage was dealt by one of the three executed attacks.
  expect(analyzeAttackDecisions(log).totals).toMatchObject({ avgScore: -2.2, damageDealtPct: 33.3 })
  expect(analyzeAttackOutcomes(log).noEffectPatterns).toMatchObject([
    { signature: 'character Δ≥0 ctr0 noblk' },
  ])
  // The refused attack is analyzed too. Only the first entry matches its expectation, and the one
  // expected K.O. didn't happen.
  expect(analyzeCombatResolution(log).totals).toMatchObject({ analyzed: 4, matching: 1, koSuccessPct: 0 })
  // Two attacks on a leader were executed: one took life, the other is the lost hit.
  expect(analyzeLeaderDamage(log).totals).toMatchObject({ lostDamageBugs: 1, damageRate: 50 })
  expect(analyzeAttackValidation(log).totals).toMatchObject({ rejected: 1, rejectionRate: 25 })
})
