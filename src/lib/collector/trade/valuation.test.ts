/*
 * Tests how manual prices and a reference combine into an item's estimate, and which verdict two
 * sides lead to.
 */
import { expect, test } from 'vitest'
import { newItem, type TradeItem } from './trade-item'
import type { TradeReference } from './trade-reference'
import { coverage, itemEstimate, outlook, sideTotal } from './valuation'

/**
 * Holds just the fields that `itemEstimate` reads; the cast covers for the others.
 */
const ref = { referenceAvailable: true, lowPhp: 180, highPhp: 220 } as TradeReference

test.each<[Partial<TradeItem>, number | null, number | null, string]>([
  [{ manualLow: '300' }, 300, 300, 'manual'],
  [{ manualHigh: '400' }, 400, 400, 'manual'],
  [{ manualLow: '1.2.3' }, null, null, 'none'],
  [{ ref, manualLow: '250', manualOverride: true }, 250, 250, 'manual'],
  [{ ref, manualOverride: true }, 180, 220, 'reference'],
])('the estimate of %j', (seed, low, high, source) => {
  expect(itemEstimate(newItem(seed))).toEqual({ low, high, source })
})

// The tolerance is 8% of the larger side, which is 40 for 500. A gap of exactly 40 is still
// balanced, while 50 is not and gives a range of 45 to 55.
test.each([
  ['', '', { key: 'insufficient' }],
  ['500', '', { key: 'review' }],
  [
    '500',
    '460',
    { key: 'balanced', suggestedFrom: null, confidenceReason: '2 items use a manual estimate.' },
  ],
  ['500', '450', { key: 'favor-them', suggestedFrom: 'their', gapLow: 45, gapHigh: 55 }],
  ['450', '500', { key: 'favor-you', suggestedFrom: 'your' }],
])('₱%s against ₱%s', (yours, theirs, verdict) => {
  const sideOf = (manualLow: string) => ({ label: '', cash: '', items: [newItem({ manualLow })] })
  const your = sideOf(yours)
  const their = sideOf(theirs)
  expect(outlook(sideTotal(your), sideTotal(their), coverage(your, their))).toMatchObject(verdict)
})
