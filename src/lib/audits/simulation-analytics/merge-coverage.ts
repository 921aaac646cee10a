/*
 * Combines the coverage reports of several card sets into one report of the same shape. Plain
 * numbers are summed, and the percentage is computed again from the sums. Lists are joined and
 * then grouped by a key in `mergeBy`, which `addCounts` extends for entries with a count. The
 * given reports are left unchanged.
 */
import { groupBy } from '@/lib/base/group-by'
import { sumOf } from '@/lib/base/sum-of'
import type { CoverageReport } from '@/lib/simulator/effect-text/coverage'
import { ratio } from './figures'

/**
 * Merges reports. The sums count a card once for each report that contains it, the lists have no duplicates.
 */
export function mergeCoverageReports(reports: readonly CoverageReport[], now: Date): CoverageReport | null {
  // No report gives null. A single one is returned as it is, so it keeps its own `computedAt` and
  // its lists aren't merged.
  if (reports.length < 2) return reports[0] ?? null
  // The percentage comes from both sums, as an average of percentages would give a small report
  // too much weight. 9 of 10 and 10 of 90 clauses make 19%, not about 51%. It is rounded to one
  // decimal, so 2 of 3 become 66.7.
  const totalClauses = sumOf(reports, (report) => report.totalClauses)
  const parsedClauses = sumOf(reports, (report) => report.parsedClauses)
  const families = reports.flatMap((report) => report.knownFamilies)
  const timings = reports.flatMap((report) => report.timingBreakdown)
  const unknown = reports.flatMap((report) => report.unknownFamilies)
  const manual = reports.flatMap((report) => report.cardsRequiringManualReview)
  // Already sorted by count, which is why the first ten can serve as the most common step kinds.
  const knownFamilies = addCounts(families, ({ family }) => family)
  return {
    computedAt: now.getTime(),
    totalClauses,
    parsedClauses,
    unknownClauses: sumOf(reports, (report) => report.unknownClauses),
    autoResolved: sumOf(reports, (report) => report.autoResolved),
    choiceResolved: sumOf(reports, (report) => report.choiceResolved),
    triggerResolved: sumOf(reports, (report) => report.triggerResolved),
    statusResolved: sumOf(reports, (report) => report.statusResolved),
    coveragePct: Math.round(ratio(parsedClauses, totalClauses) * 1000) / 10,
    knownFamilies,
    unknownFamilies: mergeBy(unknown, ({ cardCode, timing }) => `${cardCode} ${timing}`),
    timingBreakdown: addCounts(timings, ({ timing }) => timing),
    mostCommonStepKinds: knownFamilies.slice(0, 10).map(({ family, count }) => ({ kind: family, count })),
    cardsInspected: sumOf(reports, (report) => report.cardsInspected),
    newParserMatches: [],
    cardsRequiringManualReview: mergeBy(
      manual,
      ({ cardCode }) => cardCode,
      (cards) => ({ timings: [...new Set(cards.flatMap((card) => card.timings))] }),
    ),
  }
}

/** Returns the first item of each key, with the fields that `combine` returns for all items of that key. */
function mergeBy<Item>(items: Item[], keyOf: (item: Item) => string, combine?: (same: Item[]) => object) {
  // The spread makes a new object, so no item of a source report is changed. Fields from `combine`
  // come last and replace those of the first item. Without `combine`, later duplicates are simply
  // dropped.
  return [...groupBy(items, keyOf).values()].map((same): Item => ({ ...same[0]!, ...combine?.(same) }))
}

function addCounts<Item extends { count: number }>(items: Item[], keyOf: (item: Item) => string) {
  // Entries for one key with counts of 3 and 4 become one entry with 7.
  const merged = mergeBy(items, keyOf, (same) => ({ count: sumOf(same, ({ count }) => count) }))
  // Sorting in place is harmless to the reports, since `mergeBy` has made a new array.
  return merged.sort((a, b) => b.count - a.count)
}
