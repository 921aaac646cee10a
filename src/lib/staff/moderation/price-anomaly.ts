/**
 * Describes a suspicious price: "Price low -75%" for a quarter of the usual price. Returns null if the price
 * isn't suspicious.
 */
export function describePriceAnomaly(score: number | null): string | null {
  if (score === null || (score > -0.6 && score < 2)) return null
  const percent = Math.round(score * 100)
  return score < 0 ? `Price low ${percent}%` : `Price high +${percent}%`
}
