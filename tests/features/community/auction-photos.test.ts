import type { SupabaseClient } from '@supabase/supabase-js'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { addAuctionPhotos } from '@/lib/community/auctions/start-auction'
import { type Marketplace, openMarketplace } from '../../marketplace.ts'

let market: Marketplace
let client: SupabaseClient
vi.mock('@/lib/backend/supabase', () => ({
  get supabase() {
    return client
  },
}))

beforeAll(async () => {
  market = await openMarketplace()
  client = market.clientFor(market.seller)
  await market.asOwner('update profiles set verified = true')
})
afterAll(() => market?.stop())

test.each([
  ['were stored, and only the answer was lost', true, null],
  ['are missing', false, 'The photos of an auction are fixed once somebody has bid.'],
])('after a bid, a seller whose photos %s still gets to the auction', async (_what, areStored, answer) => {
  const item = {
    title: 'Stitch',
    game: 'lorcana',
    category: 'singles',
    condition: 'near_mint',
    language: 'english',
  }
  const terms = { seller_id: market.seller, starting_bid: 500, ends_at: new Date(Date.now() + 3_600_000) }
  const auctions = client.from('auctions')
  const { data } = await auctions
    .insert({ ...item, ...terms })
    .select('id')
    .single()
    .throwOnError()
  const image_url = await market.storePhoto()
  const photos = ['front', 'back'].map((role, display_order) => ({
    image_url,
    thumbnail_url: image_url,
    role,
    display_order,
  }))
  if (areStored) await addAuctionPhotos({ id: data.id, photos })

  const bid = { auction_id: data.id, bidder_id: market.buyer, amount: 500 }
  await market.clientFor(market.buyer).from('bids').insert(bid).throwOnError()
  expect(await addAuctionPhotos({ id: data.id, photos })).toBe(answer)
})
