import { expect, test } from 'vitest'
import { isLive, type ListingCardRow, mapListingRowToCard } from './listing-card-data'

const photo = (name: string, display_order?: number) => ({ image_url: name, display_order })

test.each<[rule: string, row: ListingCardRow, card: object]>([
  [
    'nothing selected',
    {},
    { id: '', price: 0, image_url: null, thumbnail_url: null, seller_verified: false },
  ],
  ['0 and empty text are values', { view_count: 0, language: '' }, { view_count: 0, language: '' }],
  [
    'the cover has the lowest order',
    { listing_images: [photo('c', 2), photo('a', 0), photo('b', 1)], image_url: 'own' },
    { image_url: 'a' },
  ],
  [
    'of equal orders the first counts, and no order is 0',
    { listing_images: [photo('z', 1), photo('a'), photo('b', 0)] },
    { image_url: 'a' },
  ],
  [
    'the listing has a thumbnail of its own',
    { thumbnail_url: 'own', listing_images: [{ image_url: 'a', thumbnail_url: 'small' }] },
    { image_url: 'a', thumbnail_url: 'own' },
  ],
  [
    'what the caller adds wins over the embedded seller',
    { seller_tier: 'trusted', profiles: { seller_tier: 'partner', verified: true } },
    { seller_tier: 'trusted', seller_verified: true },
  ],
  ['a hidden sold price', { status: 'sold', show_sold_price: false }, { hide_price: true }],
  ['a shown sold price', { status: 'sold', show_sold_price: null }, { hide_price: false }],
  ['only sold prices are hidden', { status: 'approved', show_sold_price: false }, { hide_price: false }],
])('%s', (_rule, row, card) => {
  expect(mapListingRowToCard(row)).toMatchObject(card)
})

test('overrides win, and the row is left as it was', () => {
  const row = { status: 'sold', show_sold_price: false, listing_images: [photo('b', 1), photo('a', 0)] }
  expect(mapListingRowToCard(row, { hide_price: false }).hide_price).toBe(false)
  expect(row.listing_images[0]?.image_url).toBe('b')
})

test.each([
  ['approved', null, true],
  ['reserved', null, true],
  ['approved', '2026-01-02T00:00:00Z', false],
  ['needs_review', null, false],
  ['sold', null, false],
])('%s with sold_at %s is live: %s', (status, sold_at, live) => {
  expect(isLive({ status, sold_at })).toBe(live)
})
