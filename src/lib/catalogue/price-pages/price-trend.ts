/*
 * Turns a print's price history and sales into the figures of a trend: changes in percent, the
 * highest and lowest price, a status label and a confidence. `describeTrend` settles the current
 * price first, since the changes and the status are measured from it. Nothing here reads the clock
 * or sorts: callers pass `now`, histories must run oldest first and sales newest first.
 */
import { DAY } from '@/lib/base/time-units'

export type PricePoint = { captured_at: string; price_yen: number }

export function pctChange(current: number, prior: number | null): number | null {
  // A missing or zero earlier price gives null, which also avoids a division by zero.
  return prior !== null && prior > 0 ? ((current - prior) / prior) * 100 : null
}

/** Returns the price at the given time. `history` is sorted oldest first. */
export function priceAt(history: readonly PricePoint[], cutoff: number): number | null {
  // If the history starts after the cutoff, this is null, so that no change is measured over a
  // shorter period than its name says.
  return history.findLast((point) => Date.parse(point.captured_at) <= cutoff)?.price_yen ?? null
}

/**
 * The order of the checks decides where several apply: closeness to the high or low comes before
 * the 30-day change. A price of 1000 with a high of 1100 and a rise of 6% is "Stable", since it is
 * neither at least 1045 nor below 990.
 */
export function computeStatus(current: number, ath: number, atl: number, d30Pct: number | null) {
  if (ath > 0 && current >= 0.95 * ath) {
    return { label: 'Near Peak', description: 'Price is within 5% of all-time high.' }
  }
  if (atl > 0 && current <= 1.05 * atl)
    return { label: 'Oversold', description: 'Price is near historical lows.' }
  if (d30Pct !== null && d30Pct >= 5 && current < 0.9 * ath) {
    return {
      label: 'Accumulating',
      description: 'Price trend remains positive over the last 30 days while still below historical highs.',
    }
  }
  if (d30Pct !== null && d30Pct <= -5)
    return { label: 'Cooling', description: 'Price has weakened over recent periods.' }
  return { label: 'Stable', description: 'Price movement remains within a normal range.' }
}

/**
 * Describes how the price of a print has changed. If Yuyu-tei's tile has no price, the newest one in the
 * history counts as current.
 */
export function describeTrend(tilePrice: number | null, history: readonly PricePoint[], now: number) {
  // A tile price of 0 is kept as the current price, since only null falls through to the history.
  const currentJpy = tilePrice ?? history.at(-1)?.price_yen ?? null
  const ath = findExtreme(history, Math.max)
  const atl = findExtreme(history, Math.min)
  const changeIn = (days: number) =>
    currentJpy === null ? null : pctChange(currentJpy, priceAt(history, now - days * DAY))
  const action = { h24: changeIn(1), d7: changeIn(7), d30: changeIn(30), d90: changeIn(90) }
  // Confidence depends on the age of the oldest point, not on how many points there are.
  const days = history[0] ? (now - Date.parse(history[0].captured_at)) / DAY : 0
  return {
    currentJpy,
    ath,
    atl,
    action,
    status:
      currentJpy !== null && ath && atl
        ? computeStatus(currentJpy, ath.price, atl.price, action.d30)
        : { label: 'Stable', description: 'Insufficient history to evaluate trend.' },
    confidence: days >= 30 ? ('high' as const) : days >= 7 ? ('medium' as const) : ('low' as const),
  }
}

/** Returns the highest or lowest point; of equal ones, the earliest. */
function findExtreme(history: readonly PricePoint[], pick: typeof Math.max) {
  // For an empty history, `pick` returns an infinity that matches no point, so the result is null.
  const price = pick(...history.map((point) => point.price_yen))
  const point = history.find(({ price_yen }) => price_yen === price)
  return point ? { price, at: point.captured_at } : null
}

/** `sales` are sorted newest first. */
export function describeSales(sales: readonly { price: number; at: string }[], now: number) {
  if (!sales[0]) return null
  const ofMonth = sales.filter(({ at }) => now - Date.parse(at) <= 30 * DAY)
  // This is null if even the newest sale is over 30 days old, while `last` and `recent` still show
  // such sales.
  const avg30 =
    ofMonth.length > 0 ? ofMonth.reduce((sum, { price }) => sum + price, 0) / ofMonth.length : null
  return { last: sales[0], avg30, recent: sales.slice(0, 5) }
}
