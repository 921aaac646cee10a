/*
 * Calculates the profit on a resale from form values typed as text. Each input becomes a finite
 * number of at least 0, the optional costs are turned into pesos, and the net profit, margin, ROI,
 * break-even price and status follow from these. The list of optional costs drives both the
 * accepted input keys and the calculation. The summary prints the finished result without
 * recalculating it.
 */
import { cleanAmount } from '@/lib/base/typed-amount'

/**
 * Compared with "less than", so a margin of exactly 10 % still counts as a profit.
 */
const LOW_MARGIN_PERCENT = 10

/** A fee in "%" is a share of the selling price. */
export const OPTIONAL_COSTS = [
  { key: 'platform', label: 'Platform fee', name: 'Platform fee', unit: '%' },
  { key: 'payment', label: 'Payment fee', name: 'Payment fee', unit: '%' },
  { key: 'shipping', label: 'Shipping cost', name: 'Shipping', unit: '₱' },
  { key: 'packaging', label: 'Packaging cost', name: 'Packaging', unit: '₱' },
  { key: 'grading', label: 'Grading fee', name: 'Grading', unit: '₱' },
  { key: 'customs', label: 'Customs / taxes', name: 'Customs / taxes', unit: '₱' },
  { key: 'insurance', label: 'Insurance', name: 'Insurance', unit: '₱' },
  { key: 'other', label: 'Other / misc', name: 'Other / misc', unit: '₱' },
] as const

export type ProfitField = 'product' | 'purchase' | 'selling' | (typeof OPTIONAL_COSTS)[number]['key']
/** The form's values, as typed. */
export type ProfitInputs = Partial<Record<ProfitField, string>>
export type ProfitStatus = 'idle' | 'profit' | 'low' | 'even' | 'loss'
export type Profit = ReturnType<typeof calculateProfit>

/**
 * Turns NaN from unreadable text and Infinity from overflowing amounts into 0, so neither can
 * spread through the later sums.
 */
const safe = (value: number) => (Number.isFinite(value) ? value : 0)
/** Of several amounts, the first one counts: a shipping cost of "150-200" is 150. */
const toNum = (text = '') => Math.max(0, safe(Number.parseFloat(cleanAmount(text))))
const clampPct = (text?: string) => Math.min(100, toNum(text))
const sum = (costs: { amount: number }[]) => costs.reduce((total, { amount }) => total + amount, 0)

/**
 * With "negative", an amount that rounds to zero from below, such as -0.001, is shown as 0 and not
 * as -0.
 */
const money = new Intl.NumberFormat('en-PH', { maximumFractionDigits: 2, signDisplay: 'negative' })

export const formatPHP = (amount: number) => `₱${money.format(amount)}`
export const formatPercent = (percent: number) => `${percent.toFixed(1)}%`

export function calculateProfit(inputs: ProfitInputs) {
  const purchase = toNum(inputs.purchase)
  const selling = toNum(inputs.selling)
  const costs = OPTIONAL_COSTS.map(({ key, name, unit }) => ({
    name,
    unit,
    amount: unit === '%' ? safe(selling * (clampPct(inputs[key]) / 100)) : toNum(inputs[key]),
  }))
  const totalFees = safe(sum(costs))
  // Leaves out the percentage fees, because they change with the selling price. With a purchase of
  // 1,000, shipping of 100 and a platform fee of 10 %, the basis is 1,100.
  const totalCostBasis = safe(purchase + sum(costs.filter(({ unit }) => unit === '₱')))
  const balance = safe(selling - totalFees - purchase)
  // In binary fractions, centavos may not cancel out exactly, which would turn breaking even into a loss.
  const netProfit = Math.abs(balance) < 1e-6 ? 0 : balance
  const marginPct = selling > 0 ? safe((netProfit / selling) * 100) : 0
  // Names the percentage costs by key, so another "%" entry in OPTIONAL_COSTS has to be added here
  // too. The break-even price p solves p - p * feeRate = totalCostBasis: 1,100 at a rate of 0.13
  // gives 1,264.37. At a rate of 1 no price would cover the costs and the division would be by 0,
  // so the basis itself is returned.
  const feeRate = (clampPct(inputs.platform) + clampPct(inputs.payment)) / 100
  // The status stays "idle" until both prices are above 0, but the figures are calculated anyway:
  // a selling price of 100 alone gives a margin of 100 %.
  return {
    purchase,
    selling,
    costs: costs.filter(({ amount }) => amount > 0),
    totalFees,
    totalCostBasis,
    netProfit,
    marginPct,
    roi: totalCostBasis > 0 ? safe((netProfit / totalCostBasis) * 100) : 0,
    breakEven: feeRate < 1 ? safe(totalCostBasis / (1 - feeRate)) : totalCostBasis,
    status: purchase > 0 && selling > 0 ? statusOf(netProfit, marginPct) : 'idle',
  }
}

/**
 * The exact comparison with 0 works because the caller has already set tiny remainders to 0.
 */
function statusOf(netProfit: number, marginPct: number): ProfitStatus {
  if (netProfit > 0) return marginPct < LOW_MARGIN_PERCENT ? 'low' : 'profit'
  return netProfit === 0 ? 'even' : 'loss'
}

/**
 * The whole block of costs, including its total, is left out if no optional cost is above 0.
 */
export function summarizeProfit(product: string | undefined, profit: Profit): string {
  const costLines = [
    'Optional Costs/Fees:',
    ...profit.costs.map(({ name, amount }) => `  - ${name}: ${formatPHP(amount)}`),
    `Total Fees/Costs: ${formatPHP(profit.totalFees)}`,
  ]
  return [
    'Profit Estimate:',
    ...(product ? [`Product: ${product}`] : []),
    `Purchase Cost: ${formatPHP(profit.purchase)}`,
    `Expected Selling Price: ${formatPHP(profit.selling)}`,
    ...(profit.costs.length > 0 ? costLines : []),
    `Net Profit: ${formatPHP(profit.netProfit)}`,
    `ROI: ${formatPercent(profit.roi)}`,
    `Profit Margin: ${formatPercent(profit.marginPct)}`,
    `Break-even Price: ${formatPHP(profit.breakEven)}`,
    '',
    'This is an estimate only.',
  ].join('\n')
}
