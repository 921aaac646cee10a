/** For example "Price low -75%": how far a price lies from what is usual, when that is far enough to look into. */
export function describePriceAnomaly(score: number | null): string | null {
  if (score === null || (score > -0.6 && score < 2)) return null
  const percent = Math.round(score * 100)
  return score < 0 ? `Price low ${percent}%` : `Price high +${percent}%`
}
