/*
 * Adds up what the AI did in each turn of many games, separately for the two sides, and turns the
 * totals into rates at the end. `collectAiDiagnostics` holds one record, which `add` updates and
 * `finish` completes; score sums and unused DON are kept beside it, since the record takes only
 * their averages. The key lists drive both the empty summaries and the adding, so the two stay in
 * step. `normalizeAiDiagnostics` fills the gaps of a partial record with empty parts.
 */
import { emptyHardCounterTurnTelemetry } from '@/lib/dozad-ai/hard/counter-telemetry'
import type { BoardSide } from '@/lib/dozad-rules'
import type { SimGameResult, SimTurnTrace } from '@/lib/dozad-test-runner/game-records'
import { ratio, zeros } from './figures'
import type { SideProfiles } from './play-matchups'
import { emptyAcc, emptySide, ingestTurn, normalizeSideDiagnostics } from './side-diagnostics'

const PLAY_COUNTS = [
  'charactersPlayed',
  'eventsPlayed',
  'stagesPlayed',
  'blockersPlayed',
  'rushPlayed',
  'removalUsedOnThreat',
  'removalAvoidedNoTarget',
] as const
/**
 * These are added up through `Number`, so a mark that is true counts as 1 and the sum is a number
 * of turns.
 */
const PLAY_MARKS = ['passedWithUsefulPlay', 'usefulPlayAvailable'] as const

const BLOCKER_COUNTS = {
  critical: 'opponentCriticalBlockersTargeted',
  standard: 'opponentStandardBlockersTargeted',
  disposable: 'opponentDisposableBlockersTargeted',
} as const

/**
 * Taken from an empty telemetry record, so a total that is added there is also summed and exported
 * here. `Object.keys` returns plain strings, hence the cast.
 */
const COUNTER_TOTALS = Object.keys(emptyHardCounterTurnTelemetry()) as (keyof NonNullable<
  SimTurnTrace['hardCounterDefense']
>)[]

export const emptyHardMainSummary = () =>
  zeros(['turnsEvaluated', ...PLAY_COUNTS, 'avgUnusedDON', ...PLAY_MARKS])

export const emptyHardBlockerSummary = () =>
  zeros([
    'decisions',
    'opponentBlockersTargeted',
    ...Object.values(BLOCKER_COUNTS),
    'opponentCriticalRemovalRate',
  ])

/** Which derived figures follow which total in the exported file. */
const DERIVED_AFTER: Record<
  string,
  ('counterEfficiency' | 'avgCounterWaste' | 'lethalDefenseSuccessRate')[]
> = {
  defendedPowerSpent: ['counterEfficiency', 'avgCounterWaste'],
  lethalDefenseFailures: ['lethalDefenseSuccessRate'],
}

/**
 * Puts each derived figure right after its total: `defendedPowerSpent` is followed by
 * `counterEfficiency` and `avgCounterWaste`. They stay 0 until `deriveRates` fills them in.
 */
export const emptyHardCounterSummary = () =>
  zeros(COUNTER_TOTALS.flatMap((total) => [total, ...(DERIVED_AFTER[total] ?? [])]))

/**
 * Calls `make` once for each side, so that the sides don't share a summary that is later updated
 * in place.
 */
const perSide = <Value>(make: (side: BoardSide) => Value) => ({
  player: make('player'),
  enemy: make('enemy'),
})

export type AiDiagnostics = ReturnType<typeof emptyDiagnostics>

function emptyDiagnostics(profiles: SideProfiles) {
  return {
    hardParticipated: profiles.player === 'hard' || profiles.enemy === 'hard',
    ...perSide((side) => emptySide(side, profiles[side])),
    hardMain: perSide(emptyHardMainSummary),
    hardBlocker: perSide(emptyHardBlockerSummary),
    hardCounter: perSide(emptyHardCounterSummary),
  }
}

/** Collects diagnostics game by game, so that the games needn't be kept in memory. */
export function collectAiDiagnostics(profiles: SideProfiles) {
  const record = emptyDiagnostics(profiles)
  const scores = perSide(emptyAcc)
  const unusedDon = perSide(() => 0)

  function addMainPhase({ activeSide, hardMain }: SimTurnTrace) {
    // Turns without an evaluation are skipped; counting them would distort the average of unused
    // DON, which is divided by `turnsEvaluated`.
    if (!hardMain?.mainPhaseEvaluationPerformed) return
    const summary = record.hardMain[activeSide]
    summary.turnsEvaluated++
    for (const key of [...PLAY_COUNTS, ...PLAY_MARKS]) summary[key] += Number(hardMain[key])
    unusedDon[activeSide] += hardMain.unusedDONAfterMain
  }

  function addBlockerTargets({ activeSide, attackEvals }: SimTurnTrace) {
    const summary = record.hardBlocker[activeSide]
    for (const { hardThreat } of attackEvals) {
      if (!hardThreat) continue
      summary.decisions++
      // Each attack with threat data is a decision, but only those that targeted a blocker enter
      // the divisor of the critical removal rate.
      if (hardThreat.opponentBlockerTargeted !== 0) summary.opponentBlockersTargeted++
      if (hardThreat.opponentBlockerClass) summary[BLOCKER_COUNTS[hardThreat.opponentBlockerClass]]++
    }
  }

  function addCounterDefense({ activeSide, hardCounterDefense }: SimTurnTrace) {
    if (!hardCounterDefense) return
    // The active side is the one attacking, so the counter figures of its turn belong to the other
    // side.
    const defender = record.hardCounter[activeSide === 'player' ? 'enemy' : 'player']
    for (const key of COUNTER_TOTALS) defender[key] += hardCounterDefense[key]
  }

  function deriveRates(side: BoardSide) {
    const { [side]: decisions, hardMain, hardBlocker, hardCounter } = record
    const [main, blocker, counter] = [hardMain[side], hardBlocker[side], hardCounter[side]]
    decisions.lethalSuccessRate = ratio(decisions.lethalSucceeded, decisions.lethalAttempts)
    decisions.avgLeaderPressureScore = ratio(scores[side].pressureSum, scores[side].pressureCount)
    decisions.avgThreatRemovalScore = ratio(scores[side].removalSum, scores[side].removalCount)
    main.avgUnusedDON = ratio(unusedDon[side], main.turnsEvaluated)
    blocker.opponentCriticalRemovalRate = ratio(
      blocker.opponentCriticalBlockersTargeted,
      blocker.opponentBlockersTargeted,
    )
    // Capped at 1: 2000 needed and 4000 spent give 0.5, but 3000 needed and 2000 spent would give
    // 1.5.
    counter.counterEfficiency = Math.min(1, ratio(counter.defendedPowerNeeded, counter.defendedPowerSpent))
    counter.avgCounterWaste = ratio(counter.counterPowerWasted, counter.decisions)
    counter.lethalDefenseSuccessRate = ratio(counter.lethalDefenseSuccesses, counter.lethalDefenseActivations)
  }

  return {
    add({ trace }: SimGameResult) {
      for (const turn of trace) {
        ingestTurn(record[turn.activeSide], scores[turn.activeSide], turn)
        addMainPhase(turn)
        addBlockerTargets(turn)
        addCounterDefense(turn)
      }
    },
    // Call this after the last game: the rates are derived only here, so games added later leave
    // them outdated until the next call. Calling it again is fine, since the rates are computed
    // anew from the totals. The result is the live record, not a copy.
    finish(): AiDiagnostics {
      deriveRates('player')
      deriveRates('enemy')
      return record
    },
  }
}

/**
 * A summary that is missing gets zeros for both sides, while one that is present is kept as it is.
 */
export function normalizeAiDiagnostics(raw: Partial<AiDiagnostics>): AiDiagnostics {
  return {
    hardParticipated: raw.hardParticipated ?? false,
    ...perSide((side) => normalizeSideDiagnostics(raw[side])),
    hardMain: raw.hardMain ?? perSide(emptyHardMainSummary),
    hardBlocker: raw.hardBlocker ?? perSide(emptyHardBlockerSummary),
    hardCounter: raw.hardCounter ?? perSide(emptyHardCounterSummary),
  }
}
