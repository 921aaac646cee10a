// Extracts the figures for the runner's report from a batch.

import { groupBy } from '@/lib/base/group-by'
import { pluralize } from '@/lib/base/pluralize'
import type { BoardSide } from '@/lib/dozad-rules'
import type { SimGameResult, SimIssue, SimOutcome } from '@/lib/dozad-test-runner/game-records'
import type { BatchResult } from '@/lib/dozad-test-runner/run-batch'

/**
 * The helpers below ask only for the games, so they also work without the batch's totals.
 */
type Games = Pick<BatchResult, 'games'>

/** Returns the wins as a percentage of the games that had a winner. */
export function winRate(
  wins: number,
  { playerWins, enemyWins }: Pick<BatchResult, 'playerWins' | 'enemyWins'>,
): string {
  // The floor of 1 avoids 0 / 0 when no game had a winner, giving "0.0" instead of "NaN". With 3
  // wins and 1 loss the result is "75.0".
  return ((100 * wins) / Math.max(1, playerWins + enemyWins)).toFixed(1)
}

export function collect({ games }: Games, kind: SimIssue['kind']): SimIssue[] {
  return games.flatMap(({ issues }) => issues.filter((issue) => issue.kind === kind))
}

/**
 * Keeps the first issue for each combination of kind, card and reason. An issue without a card is
 * grouped under a blank name.
 */
export function dedupe(issues: SimIssue[]): SimIssue[] {
  const alike = groupBy(issues, ({ kind, card = '', reason }) => `${kind}|${card}|${reason}`)
  // A group exists only once an issue has been put in it, so `first` is defined.
  return [...alike.values()].map(([first]) => first!)
}

/**
 * Typed as a `Record`, so a new outcome without a text here fails to compile.
 */
const OUTCOMES: Record<SimOutcome | 'manual_block', string> = {
  player_won: 'Player won',
  enemy_won: 'Enemy won',
  deck_out_player: 'Player decked out — Enemy won',
  deck_out_enemy: 'Enemy decked out — Player won',
  max_turns: 'Stalemate (turn ceiling reached)',
  illegal_state: 'Illegal state — aborted',
  manual_block: 'Manual effect blocked the game',
}

export const describeOutcome = ({ outcome }: SimGameResult) => OUTCOMES[outcome]

/** The first four fields count turns: from the second on, each counts a subset of the previous one. */
export type HardLethalSummary = {
  lethalCheckPerformed: number
  lethalAvailable: number
  lethalAttempted: number
  lethalSucceeded: number
  /** How often each reason occurred among the attempts that weren't resolved. */
  lethalFailedReason: Map<string, number>
}

/**
 * Follows one side's turns through a funnel: checked, lethal found, attempted, succeeded. The
 * winner is carried along with each turn because success also depends on how the game ended.
 */
export function aggregateHardLethal({ games }: Games, side: BoardSide): HardLethalSummary {
  // A turn counts as checked if at least one attack was evaluated in it. Only its first attack
  // with lethal detected is kept, so a turn with two such attacks still counts once.
  const checked = games.flatMap(({ trace, winner }) =>
    trace
      .filter(({ activeSide, attackEvals }) => activeSide === side && attackEvals.length > 0)
      .map(({ attackEvals }) => ({ winner, lethal: attackEvals.find((attack) => attack.lethalDetected) })),
  )
  const available = checked.filter(({ lethal }) => lethal)
  const attempted = available.filter(({ lethal }) => lethal?.lethalOverrideTriggered)
  // An attempt that resolved in a game the side didn't win is neither a success nor listed here,
  // so successes and reasons may add up to less than the attempts. Lower case merges reasons that
  // differ only in capitals, and a blank reason gets the fallback.
  const failed = groupBy(
    attempted.filter(({ lethal }) => !lethal?.resolved),
    ({ lethal }) => (lethal?.blockedReason || 'trigger_changed_state').toLowerCase(),
  )
  return {
    lethalCheckPerformed: checked.length,
    lethalAvailable: available.length,
    lethalAttempted: attempted.length,
    lethalSucceeded: attempted.filter(({ lethal, winner }) => lethal?.resolved && winner === side).length,
    lethalFailedReason: new Map([...failed].map(([reason, attempts]) => [reason, attempts.length])),
  }
}

const NAMED_WARNINGS = 3

/** Recommends what to fix first: the most serious kind of problem. */
export function recommendFix(batch: BatchResult): string {
  // The order of the checks below is the ranking: illegal states come before cards to look at by
  // hand, then missing patterns, and warnings last. Moving a check changes which advice wins.
  const { unknownClauses, cardsRequiringManualReview: toReview } = batch.coverage
  if (batch.totalIllegal > 0) return batch.topSuggestion
  if (toReview[0]) {
    const { card, cardCode, timings } = toReview[0]
    const gap = `${pluralize(unknownClauses, 'unknown clause')}, ${pluralize(toReview.length, 'card')}`
    return `Coverage gap: ${gap} need manual review — start with ${card} (${cardCode}) [${timings.join(', ')}].`
  }
  if (batch.uniqueMissingPatterns.length > 0 || unknownClauses > 0 || batch.totalManual > 0)
    return batch.topSuggestion

  // Issues without a card vanish here, because `flatMap` flattens the empty array away. The set
  // then names each card once, in order of first appearance.
  const warned = [...new Set(collect(batch, 'partial_effect_warning').flatMap(({ card }) => card || []))]
  if (warned.length === 0)
    return 'No blocking parser issues detected. Review parser warnings or expand deck coverage.'
  // Four cards A to D give "A, B, C…", and exactly three give no ellipsis.
  return `Review parser warnings: ${warned.slice(0, NAMED_WARNINGS).join(', ')}${warned.length > NAMED_WARNINGS ? '…' : ''}.`
}
