/*
 * Checks the order, amounts and links of the merged feed with times relative to a fixed `now`. No
 * bids are passed, as kinds may be missing.
 */
import { expect, test } from 'vitest'
import { buildActivity } from './activity-items'
import type { ActivityRows } from './activity-queries'

const now = Date.parse('2026-06-01T00:00:00Z')
const at = (seconds: number) => new Date(now + seconds * 1000).toISOString()
const auction = (id: string, endsIn: number) => ({
  ...{ id, title: id, starting_bid: 100, current_bid: null },
  ...{ created_at: at(-60), ends_at: at(endsIn) },
})

test('auctions about to end come first, and everything else is sorted by age', () => {
  const rows = {
    posts: [{ id: 'post', title: 'Wanted', created_at: at(-5) }],
    listings: [{ id: 'card', title: 'Nami', price: 1500, created_at: at(-60) }],
    started: [auction('soon', 20)],
    ending: [auction('over', 0), auction('soon', 20), auction('later', 90)],
    sales: [{ id: 'sale', title: 'Zoro', final_price: 90, verified_at: at(-99), listing_id: null }],
  } as ActivityRows
  // The auction that ends exactly now is dropped. 20 seconds are shown as the minimum of 1m, and
  // 90 seconds round up to 2m. "Asoon" and "Lcard" are equally old, so they keep the order in
  // which the kinds are merged.
  expect(buildActivity(rows, now).map(({ key, amount, link }) => [key, amount, link.to])).toEqual([
    ['Esoon', '1m left', '/auctions/$id'],
    ['Elater', '2m left', '/auctions/$id'],
    ['Fpost', undefined, '/lf/$id'],
    ['Asoon', '₱100', '/auctions/$id'],
    ['Lcard', '₱1,500', '/listing/$id'],
    ['Ssale', '₱90', '/sold'],
  ])
  expect(buildActivity(rows, now, 5)).toHaveLength(5)
})
