import { expect, test } from 'vitest'
import { type ListingCardRow, mapListingRowToCard } from './listing-card-data'
import { describeTile, type ListingTile } from './listing-tile'

const NOW = Date.parse('2026-03-10T12:00:00Z')
const hoursAgo = (hours: number) => new Date(NOW - hours * 3_600_000).toISOString()

const dropped = { price: 850, previous_price: 1000, price_dropped_at: hoursAgo(3) }
const soldTile = {
  ...dropped,
  status: 'sold',
  is_trending: true,
  bumped_at: hoursAgo(2),
  quantity_available: 3,
}

test.each<[rule: string, row: ListingCardRow, tile: Partial<ListingTile>]>([
  ['29 views are not trending', { view_count: 29 }, { mark: null, views: 29 }],
  ['30 views are', { view_count: 30 }, { mark: 'trending' }],
  [
    'a lowered price comes before trending',
    { ...dropped, is_trending: true },
    { mark: null, priceDrop: '−15%', previousPrice: '₱1,000', time: 'Price lowered 3 hours ago' },
  ],
  [
    'a bump comes before trending and dates the tile',
    { ...dropped, is_trending: true, bumped_at: hoursAgo(2) },
    { mark: 'bumped', priceDrop: '−15%', time: 'Bumped 2 hours ago' },
  ],
  [
    'a bump lasts a day',
    { bumped_at: hoursAgo(24), created_at: hoursAgo(72) },
    { mark: null, time: 'Listed 3 days ago' },
  ],
  ['a small drop still shows', { ...dropped, price: 996 }, { priceDrop: '−0%' }],
  [
    'a drop without its time does not',
    { ...dropped, price_dropped_at: null },
    { priceDrop: null, previousPrice: null },
  ],
  ['a raised price is no drop', { ...dropped, price: 1200 }, { priceDrop: null }],
  ['a sold tile carries no offers', soldTile, { priceDrop: null, mark: null, quantity: null, time: null }],
  ['a hidden price hides the old one', { ...dropped, hide_price: true }, { price: '—', previousPrice: null }],
  ['a slab shows its grade', { category: 'slabs', grading_company: 'PSA', grade: '10' }, { grade: 'PSA 10' }],
  ['one copy needs no count', { quantity_available: 1 }, { quantity: null }],
  ['more copies do', { quantity_available: 3 }, { quantity: '3× Available' }],
  ['a single names its language', { category: 'singles', language: 'japanese' }, { language: 'japanese' }],
  ['an accessory does not', { category: 'accessories', language: 'japanese' }, { language: null }],
  ['a tier', { seller_tier: 'partner' }, { sellerTier: 'partner' }],
  ['verified without a tier', { seller_verified: true }, { sellerTier: 'verified' }],
  ['verified and new', { seller_verified: true, seller_tier: 'new' }, { sellerTier: 'new' }],
  ['only new', { seller_tier: 'new' }, { sellerTier: null }],
  ["the caller's own time label", { ...soldTile, timestampLabel: 'Saved' }, { time: 'Saved' }],
])('%s', (_rule, row, tile) => {
  expect(describeTile(mapListingRowToCard(row), NOW)).toMatchObject(tile)
})

test.each([
  ['verified', ['Verified Sold']],
  ['rejected', ['Disputed']],
  ['pending', ['Sold · Pending', 'Buyer Confirmation']],
  [null, ['Sold']],
])('a sale that is %s reads %j', (sale_confirmation_status, lines) => {
  const card = mapListingRowToCard({ status: 'sold', sale_confirmation_status })
  expect(describeTile(card, NOW).sold?.lines).toEqual(lines)
})

test.each([
  [0.5, 'Just sold!'],
  [23, 'Sold today'],
  [30, 'Sold yesterday'],
  [72, 'Found buyer this week'],
  [240, 'Sold 10 days ago'],
])('sold %d hours ago reads "%s"', (hours, time) => {
  const card = mapListingRowToCard({ status: 'sold', sold_at: hoursAgo(hours) })
  expect(describeTile(card, NOW).time).toBe(time)
})

test('the first render does not depend on the clock', () => {
  const card = mapListingRowToCard({ bumped_at: hoursAgo(2), created_at: hoursAgo(3), is_trending: true })
  expect(describeTile(card, null)).toMatchObject({ mark: null, time: null })
})
