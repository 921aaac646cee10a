/*
 * Estimates what a partly filled order means in units and pesos, from form values typed as text.
 * The text is first turned into numbers that can't be negative, then the received and cut units
 * are derived, and the amounts of money follow from those two. The result feeds the text summary,
 * which only formats and calculates nothing itself.
 */
import { readAmount } from '@/lib/catalogue/cards/external-price'

/** The form's initial values; numbers are text, as typed. */
export const DEFAULTS = {
  product: '',
  ordered: '',
  allocationPct: '',
  fullPrice: '',
  downpayment: '',
  processingFeePct: '',
  feeRefundable: true,
}

export type AllocationInputs = typeof DEFAULTS
export type AllocationStatus = 'Stable' | 'Limited' | 'Heavy Allocation Risk'
export type Allocation = ReturnType<typeof calculateAllocation>

/**
 * Text without a readable amount counts as 0, and so does a negative such as "-5", so the
 * calculation needs no checks for null or for values below 0.
 */
const toNum = (text: string) => Math.max(0, readAmount(text) ?? 0)
const clampPct = (text: string) => Math.min(100, toNum(text))

const numbers = new Intl.NumberFormat('en-PH', { maximumFractionDigits: 2 })
const money = new Intl.NumberFormat('en-PH', { style: 'currency', currency: 'PHP' })

export const formatNum = (value: number) => (Number.isFinite(value) ? numbers.format(value) : '—')
export const formatPHP = (amount: number) => (Number.isFinite(amount) ? money.format(amount) : '—')

export function calculateAllocation(inputs: AllocationInputs) {
  // Only whole units can be ordered: "10.9" counts as 10.
  const ordered = Math.floor(toNum(inputs.ordered))
  const allocPct = clampPct(inputs.allocationPct)
  const fullPrice = toNum(inputs.fullPrice)
  const downpayment = toNum(inputs.downpayment)
  // Corrects rounding errors: 18.4 % of 375 units is calculated as 68.99999999999999 instead of 69.
  const received = Math.floor(Number(((ordered * allocPct) / 100).toPrecision(15)))
  // The cut takes up what rounding down leaves over: 80 % of 3 units is 2.4, so 2 are received and
  // 1 is cut. The fulfillment rate is then 66.7 %, and the status follows that rate, not the typed
  // 80 %.
  const cut = Math.max(0, ordered - received)
  const fulfillmentPct = ordered > 0 ? (received / ordered) * 100 : 0
  // Only the downpayment on cut units is exposed. With 80 units cut at 1,000 each that is 80,000;
  // a non-refundable fee of 3 % keeps 2,400 of it, which leaves a net refund of 77,600.
  const refundExposure = cut * downpayment
  const keptFee = inputs.feeRefundable ? 0 : (refundExposure * clampPct(inputs.processingFeePct)) / 100
  return {
    ordered,
    allocPct,
    received,
    cut,
    fulfillmentPct,
    totalOrderValue: ordered * fullPrice,
    totalDownpayment: ordered * downpayment,
    downpaymentApplied: received * downpayment,
    refundExposure,
    netRefund: Math.max(0, refundExposure - keptFee),
    status: ordered > 0 && allocPct > 0 ? statusOf(fulfillmentPct) : null,
    hasInputs: [ordered, allocPct, fullPrice, downpayment].some((value) => value > 0),
  }
}

/**
 * Both limits are inclusive: exactly 80 is "Stable" and exactly 50 is "Limited".
 */
function statusOf(fulfillmentPct: number): AllocationStatus {
  if (fulfillmentPct >= 80) return 'Stable'
  return fulfillmentPct >= 50 ? 'Limited' : 'Heavy Allocation Risk'
}

export function summarizeAllocation(product: string, allocation: Allocation): string {
  return [
    'Allocation Estimate:',
    ...(product ? [`Product: ${product}`] : []),
    `Quantity Ordered: ${formatNum(allocation.ordered)}`,
    `Expected Allocation: ${formatNum(allocation.allocPct)}%`,
    `Estimated Received: ${formatNum(allocation.received)}`,
    `Estimated Cut: ${formatNum(allocation.cut)}`,
    `Fulfillment Rate: ${formatNum(allocation.fulfillmentPct)}%`,
    `Total Order Value: ${formatPHP(allocation.totalOrderValue)}`,
    `Total Downpayment Paid: ${formatPHP(allocation.totalDownpayment)}`,
    `Estimated Refund Exposure: ${formatPHP(allocation.refundExposure)}`,
    `Estimated Net Refund: ${formatPHP(allocation.netRefund)}`,
    ...(allocation.status ? [`Status: ${allocation.status}`] : []),
    '',
    'This is an estimate only and final allocation may change.',
  ].join('\n')
}
