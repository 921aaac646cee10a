/*
 * Checks the two calculators with text as a user would type it, including separators, currency
 * signs, ranges and negative numbers. The tables compare only the fields they list, so a new
 * result field doesn't break them.
 */
import { expect, test } from 'vitest'
import { calculateAllocation, DEFAULTS } from './allocation'
import { calculateProfit, summarizeProfit } from './profit'

test('the summary of a deal lists its costs', () => {
  // The fees are 150 + 45 + 100 = 295, which leaves 205. ROI divides that by 1,100, the purchase
  // plus shipping, and the break-even price is 1,100 / 0.87.
  const profit = calculateProfit({
    purchase: '1,000',
    selling: '1500',
    platform: '10',
    payment: '3',
    shipping: '100',
  })
  expect(summarizeProfit('', profit)).toContain(
    '  - Shipping: ₱100\nTotal Fees/Costs: ₱295\nNet Profit: ₱205\nROI: 18.6%\nProfit Margin: 13.7%\nBreak-even Price: ₱1,264.37',
  )
})

// Margins of 10 % and 9 % lie on either side of the "low" limit. A platform fee of "150" is capped
// at 100 %, so it takes the whole 1,500 and the loss equals the purchase.
test.each([
  [{ purchase: '90', selling: '100' }, { status: 'profit' }],
  [{ purchase: '91', selling: '100' }, { status: 'low' }],
  [{ purchase: '0.1', shipping: '0.2', selling: '0.3' }, { status: 'even' }],
  [{ purchase: '6.5k', selling: '7,200', shipping: '150-200', payment: '-3' }, { netProfit: 550 }],
  [
    { purchase: '₱', selling: 'PHP 100' },
    { status: 'idle', marginPct: 100 },
  ],
  [
    { purchase: '1000', selling: '1500', platform: '150' },
    { status: 'loss', netProfit: -1000, breakEven: 1000 },
  ],
])('the profit of %j', (inputs, profit) => {
  expect(calculateProfit(inputs)).toMatchObject(profit)
})

test.each([
  [
    { ordered: '100', allocationPct: '20', downpayment: '1000', processingFeePct: '3', feeRefundable: false },
    { cut: 80, netRefund: 77_600, status: 'Heavy Allocation Risk' },
  ],
  [
    { ordered: '3', allocationPct: '80' },
    { received: 2, status: 'Limited' },
  ],
  [
    { ordered: '375', allocationPct: '18.4' },
    { received: 69, cut: 306 },
  ],
  [
    { ordered: '10.9', allocationPct: '85' },
    { ordered: 10, status: 'Stable' },
  ],
  [
    { ordered: '-5', processingFeePct: '3' },
    { hasInputs: false, status: null },
  ],
])('the allocation of %j', (inputs, allocation) => {
  expect(calculateAllocation({ ...DEFAULTS, ...inputs })).toMatchObject(allocation)
})
