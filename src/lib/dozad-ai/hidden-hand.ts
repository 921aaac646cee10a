/**
 * Estimates the counter values in a hidden hand from its size, largest first: every fourth card has 2000, and
 * three in five of the others have 1000. The headless game reads real hands instead (`sim-side.ts`).
 */
export function estimateCounterPool(handSize: number): number[] {
  return Array.from({ length: handSize }, (_, place): number => {
    if (place % 4 === 3) return 2000
    return (7 * place) % 5 < 3 ? 1000 : 0
  })
    .filter((counter) => counter > 0)
    .sort((a, b) => b - a)
}
