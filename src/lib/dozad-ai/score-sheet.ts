// Most scores of the computer opponent are sums of named terms. Panels, trails and the attack log show the
// labels unchanged, and mostly in the order of the tables.

/**
 * A row of a scorer's table. It counts unless `applies` is false; a row that counts is recorded even at 0
 * points.
 */
export type Term = readonly [label: string, points: number, applies?: boolean, ...notes: unknown[]]

export type Breakdown = Record<string, number>
export type ScoreBreakdown = { total: number; breakdown: Breakdown }

export function applies(term: Term | undefined): term is Term {
  return term !== undefined && term[2] !== false
}

/** Returns the first row that counts, for rows that exclude each other. */
export function firstOf<const Row extends Term>(...rows: Row[]): Row | undefined {
  return rows.find(applies)
}

/** Adds up the terms in order, on top of `start` if given. */
export function addTerms(terms: readonly (Term | undefined)[], start?: ScoreBreakdown): ScoreBreakdown {
  let total = start?.total ?? 0
  const breakdown = { ...start?.breakdown }
  for (const term of terms) {
    if (!applies(term)) continue
    total += term[1]
    breakdown[term[0]] = term[1]
  }
  return { total, breakdown }
}

function describeTerm([label, points]: [string, number]): string {
  return `${label} ${points >= 0 ? '+' : ''}${points}`
}

/** Adds up the terms, and returns a reason for each one that counts. */
export function explainTerms(terms: readonly (Term | undefined)[]): { score: number; reasons: string[] } {
  const { total, breakdown } = addTerms(terms)
  return { score: total, reasons: Object.entries(breakdown).map(describeTerm) }
}

/** Describes the terms that changed the score, such as "life pressure +8" and "don cost -2". */
export function reasonsOf(breakdown: Breakdown): string[] {
  return Object.entries(breakdown)
    .filter(([, points]) => points !== 0)
    .map(describeTerm)
}

export function sum(values: readonly number[]): number {
  return values.reduce((total, value) => total + value, 0)
}

/** Returns the item with the highest value; among equals, the first. */
export function highest<Item>(items: readonly Item[], value: (item: Item) => number): Item | undefined {
  let best: Item | undefined
  for (const item of items) if (best === undefined || value(item) > value(best)) best = item
  return best
}
