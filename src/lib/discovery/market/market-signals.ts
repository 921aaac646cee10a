/*
 * Turns the figures of one card's market into short labelled signals about a listing. The list is
 * built in a fixed order: supply, lowest price, last sale, demand, watchers. Supply and sale give
 * an entry even for an empty market; the other three appear only if their data suffices.
 */
import { formatPrice } from '@/lib/base/format-price'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { DAY } from '@/lib/base/time-units'

export type MarketContext = {
  /** The prices of the other listings that offer the card. */
  otherPrices: number[]
  /** Times of the card's sales, newest first. */
  saleTimes: string[]
  watchers: number
}

export type MarketSignal = {
  kind: 'scarce' | 'supply' | 'price' | 'sale' | 'demand' | 'watchers'
  label: string
  value: string
  tone: 'ok' | 'warn' | 'info'
}

/**
 * Returns what the market tells a buyer about a listing. `price` is `null` if the listing is no longer on
 * offer.
 */
export function deriveMarketSignals(
  context: MarketContext,
  price: number | null,
  now: number,
): MarketSignal[] {
  const { otherPrices, saleTimes, watchers } = context
  const signals = [describeSupply(otherPrices.length, price === null ? 0 : 1)]

  if (otherPrices.length > 0) {
    // A `price` of `null` becomes infinity and so leaves the minimum to the others, of which the
    // guard ensures at least one. A tie counts as lowest: 500 against 500 and 900 gives 'ok'.
    const lowest = Math.min(price ?? Number.POSITIVE_INFINITY, ...otherPrices)
    const tone = lowest === price ? 'ok' : 'info'
    signals.push({ kind: 'price', label: 'Lowest active', value: formatPrice(lowest), tone })
  }

  const lastSold = formatRelativeTime(saleTimes[0], now)
  signals.push(
    lastSold
      ? { kind: 'sale', label: 'Last sold', value: lastSold, tone: 'info' }
      : { kind: 'sale', label: 'No recent sales', value: 'Hard to find', tone: 'warn' },
  )

  // A sale exactly 30 days old no longer counts, so sales 2, 10 and 30 days ago make two and give
  // no demand signal.
  const sold = saleTimes.filter((time) => now - Date.parse(time) < 30 * DAY).length
  if (sold >= 3)
    signals.push({ kind: 'demand', label: 'Active demand', value: `${sold} sold · 30d`, tone: 'ok' })
  if (watchers >= 3)
    signals.push({ kind: 'watchers', label: 'Watched', value: `${watchers} watching`, tone: 'info' })
  return signals
}

function describeSupply(others: number, own: 0 | 1): MarketSignal {
  const value = own ? 'Only this one active' : 'None active'
  if (others === 0) return { kind: 'scarce', label: 'Rarely listed', value, tone: 'warn' }
  // The tone depends on the others alone, but the text includes the own listing: two others and
  // this one read "3 active" and are still low supply.
  const active = others + own
  if (others < 3) return { kind: 'scarce', label: 'Low supply', value: `${active} active`, tone: 'warn' }
  return { kind: 'supply', label: 'Active listings', value: `${active} on Holvane`, tone: 'info' }
}
