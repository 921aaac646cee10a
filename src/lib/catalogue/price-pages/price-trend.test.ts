/*
 * Checks the labels at the edges of their thresholds and one trend over a short, hand-made history
 * with a fixed time.
 */
import { expect, test } from 'vitest'
import { DAY } from '@/lib/base/time-units'
import { computeStatus, describeTrend } from './price-trend'

// In the first row, the price is at its high and its low at once, and the high wins. In the
// second, 730 is below 735 (1.05 × 700), which outweighs the rise of 6%.
test.each([
  [1000, 1000, 1000, null, 'Near Peak'],
  [730, 1200, 700, 6, 'Oversold'],
  [1000, 1200, 700, 6, 'Accumulating'],
  [1000, 1100, 700, 6, 'Stable'],
  [1000, 1200, 700, -5, 'Cooling'],
])('a price of %i between %i and %i, moved by %s percent, is "%s"', (current, high, low, change, label) => {
  expect(computeStatus(current, high, low, change).label).toBe(label)
})

test('a change starts from the price when its period began, and the first of equal highs counts', () => {
  const now = 100 * DAY
  const point = (days: number, price_yen: number) => ({
    captured_at: new Date(now - days * DAY).toISOString(),
    price_yen,
  })
  // A day ago, the point from two days ago still held, so 100 to 150 is +50%. The point exactly
  // seven days old counts for d7: 200 to 150 is -25%.
  expect(describeTrend(150, [point(7, 200), point(2, 100), point(0.5, 200)], now)).toMatchObject({
    action: { h24: 50, d7: -25, d30: null, d90: null },
    ath: { at: point(7, 200).captured_at },
    confidence: 'medium',
  })
})
