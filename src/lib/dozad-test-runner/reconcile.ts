import type { CoverageReport } from '@/lib/simulator/effect-text/coverage'
import type { Chance } from '@/lib/simulator/engine/chance'
import type { SimGameResult, SimIssue } from './game-records'

/**
 * Demotes a `missing_pattern` issue to a warning unless the coverage report lists its card for review, so
 * that the two never contradict each other on one page. A game's suggestion stays unchanged.
 */
export function reconcileWithCoverage(
  games: readonly SimGameResult[],
  { cardsRequiringManualReview: unread }: CoverageReport,
  warn: Chance['warn'],
): SimGameResult[] {
  const codes = new Set(unread.map(({ cardCode }) => cardCode))
  const names = new Set(unread.map(({ card }) => card))
  const isStale = ({ kind, card, cardCode }: SimIssue) =>
    kind === 'missing_pattern' && !(cardCode && codes.has(cardCode)) && !(card && names.has(card))
  return games.map((game) => ({
    ...game,
    issues: game.issues.map((issue) => (isStale(issue) ? demote(issue, warn) : issue)),
    missingPatternCards: game.missingPatternCards.filter((name) => names.has(name)),
  }))
}

function demote(issue: SimIssue, warn: Chance['warn']): SimIssue {
  const { card, cardCode, debug } = issue
  warn('[AI Runner] Demoting stale missing_pattern → partial_effect_warning', {
    card,
    code: cardCode,
    sourceFn: debug?.sourceFn ?? 'runBatch.reconcile',
    finalStepKinds: debug?.finalStepKinds,
    acceptedKinds: debug?.acceptedKinds,
    recognizedCount: debug?.recognizedCount,
  })
  return {
    ...issue,
    kind: 'partial_effect_warning',
    patternType: 'Coverage-Reconciled',
    reason: `Coverage Report recognized this card; demoted from missing_pattern. ${issue.reason}`,
  }
}
