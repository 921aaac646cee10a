/** Describes how far a price is from the usual one, such as "Price low -75%"; null if not suspicious. */
export function describePriceAnomaly(score: number | null): string | null {
  if (score === null || (score > -0.6 && score < 2)) return null
  const percent = Math.round(score * 100)
  return score < 0 ? `Price low ${percent}%` : `Price high +${percent}%`
}
