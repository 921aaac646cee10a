import { type Amount, readAmount, readPositive } from './external-price'

// Providers sometimes list a slab at a lower price than a worse grade of the same card. Pages mark such
// prices as doubtful.

type GradedPrice = {
  company?: string | null
  variant?: string | null
  grade?: string | null
  is_perfect?: boolean | null
  market_price?: Amount
}

type Step = { tier: number; price: number }

export type GradeAnomaly = { beatenByTier: number; beatenByPrice: number }

/** Returns a number that orders the grades of one company: a perfect designation adds half a step. */
export function gradeTier(grade: Amount, isPerfect: boolean | null | undefined): number | null {
  const number = readAmount(grade)
  return number === null ? null : number + (isPerfect ? 0.5 : 0)
}

function stepOf(row: GradedPrice): Step | null {
  const tier = gradeTier(row.grade, row.is_perfect)
  const price = readPositive(row.market_price)
  return tier === null || price === null ? null : { tier, price }
}

/** Returns the most expensive lower grade that costs more than this row. */
export function anomalyFor(row: GradedPrice, ladder: readonly Step[] | undefined): GradeAnomaly | null {
  const own = stepOf(row)
  if (!own || !ladder) return null
  const [dearest] = ladder
    .filter(({ tier, price }) => tier < own.tier && price > own.price)
    .sort((a, b) => b.price - a.price)
  return dearest ? { beatenByTier: dearest.tier, beatenByPrice: dearest.price } : null
}

const ladderKey = ({ company, variant }: GradedPrice) =>
  `${(company ?? '').trim().toUpperCase()}|${(variant ?? '').trim().toLowerCase()}`

/** Adds an `anomaly` to each graded price: the lower grade that costs more, or null. */
export function flagAnomalies<Row extends GradedPrice>(rows: readonly Row[]) {
  return rows.map((row) => {
    const ladder = rows.flatMap((other) => (ladderKey(other) === ladderKey(row) && stepOf(other)) || [])
    return { ...row, anomaly: anomalyFor(row, ladder) }
  })
}

const DESIGNATIONS = new Map([
  ['BGS', 'Black Label'],
  ['CGC', 'Pristine'],
])

/** Returns a company's name for its perfect grade, such as "Black Label". */
export const perfectDesignation = (company: string | null | undefined) =>
  DESIGNATIONS.get((company ?? '').trim().toUpperCase()) ?? null

/** Returns the label of a tier. Only a 10 can be perfect: 10.5 is a perfect 10, but 9.5 is a half grade. */
export function tierLabel(company: string | null | undefined, tier: number): string {
  return tier > 10 ? [Math.floor(tier), perfectDesignation(company)].filter(Boolean).join(' ') : String(tier)
}
