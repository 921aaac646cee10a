/*
 * Turns the rows of the separate activity reads into uniform feed items with a title, a link and
 * mostly an amount. Each kind is mapped on its own, then all are sorted by time and cut to the
 * limit. Nothing here reads the clock, so the result depends only on the rows and the `now` that
 * is passed in.
 */
import { formatPrice } from '@/lib/base/format-price'
import { MINUTE } from '@/lib/base/time-units'
import { linkToSale } from '@/lib/discovery/market/public-sales'
import type { ActivityRows } from './activity-queries'

export type ActivityItem = {
  /**
   * The letter in front of the id keeps keys apart, since one auction can appear both as started
   * and as ending.
   */
  key: string
  /**
   * In milliseconds, and used for sorting. For an ending auction, it is not a real event time.
   */
  time: number
  kind: 'started' | 'listing' | 'sale' | 'ending' | 'bid' | 'lf'
  title: string
  amount?: string
  link: { to: string; params?: { id: string } }
}

const linkToAuction = (id: string) => ({ to: '/auctions/$id', params: { id } })

/**
 * Merges all kinds of activity into one list, newest first. Auctions that are about to end count as one
 * second old, and so come first.
 */
export function buildActivity(rows: ActivityRows, now: number, limit = 30): ActivityItem[] {
  // Kinds that are still loading are undefined and count as empty.
  const { started = [], listings = [], sales = [], ending = [], bids = [], posts = [] } = rows
  // Rows may be older than `now`, so auctions that have ended since the read are filtered out.
  const items: ActivityItem[] = [
    ...started.map(({ id, title, created_at, current_bid, starting_bid }) => ({
      key: `A${id}`,
      time: Date.parse(created_at),
      kind: 'started' as const,
      title,
      amount: formatPrice(current_bid ?? starting_bid),
      link: linkToAuction(id),
    })),
    ...listings.map(({ id, title, created_at, price }) => ({
      key: `L${id}`,
      time: Date.parse(created_at),
      kind: 'listing' as const,
      title,
      amount: formatPrice(price),
      link: { to: '/listing/$id', params: { id } },
    })),
    ...sales.map((sale) => ({
      key: `S${sale.id}`,
      time: Date.parse(sale.verified_at ?? ''),
      kind: 'sale' as const,
      title: sale.title,
      amount: formatPrice(sale.final_price),
      link: linkToSale(sale),
    })),
    ...ending
      .filter(({ ends_at }) => Date.parse(ends_at) > now)
      .map(({ id, title, ends_at }) => ({
        key: `E${id}`,
        time: now - 1000,
        kind: 'ending' as const,
        title,
        amount: `${Math.max(1, Math.round((Date.parse(ends_at) - now) / MINUTE))}m left`,
        link: linkToAuction(id),
      })),
    ...bids.map(({ id, created_at, amount, auction_id, auctions }) => ({
      key: `B${id}`,
      time: Date.parse(created_at),
      kind: 'bid' as const,
      title: auctions?.title ?? 'auction',
      amount: formatPrice(amount),
      link: linkToAuction(auction_id),
    })),
    ...posts.map(({ id, title, created_at }) => ({
      key: `F${id}`,
      time: Date.parse(created_at),
      kind: 'lf' as const,
      title,
      link: { to: '/lf/$id', params: { id } },
    })),
  ]
  // The sort is stable, so ending auctions, which share one time, stay in the order of their rows.
  // Cutting comes last, so that the limit drops the oldest items of whatever kind.
  return items.sort((a, b) => b.time - a.time).slice(0, limit)
}
