import type { SupabaseClient } from '@supabase/supabase-js'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import {
  addListingPhotos,
  uploadListingPhotos,
  uploadListingThumbnail,
} from '@/lib/listings/photos/store-listing-photos'
import { type Marketplace, openMarketplace } from '../../marketplace.ts'

let market: Marketplace
let client: SupabaseClient
vi.mock('@/lib/backend/supabase', () => ({
  get supabase() {
    return client
  },
}))
// Drawing a photo anew takes a browser.
vi.mock('@/lib/base/images/compress-image', () => ({ compressImage: async (file: File) => file }))

beforeAll(async () => {
  market = await openMarketplace()
})
afterAll(() => market?.stop())

test("a seller's photos are stored with their listing, and nobody else adds to it", async () => {
  const owner = { sellerId: market.seller, listingId: await market.makeListing({ status: 'pending' }) }
  const jpeg = await sharp({ create: { width: 40, height: 30, channels: 3, background: 'teal' } })
    .jpeg()
    .toBuffer()
  const file = new File([new Uint8Array(jpeg)], '../../odd name.svg', { type: 'image/jpeg' })
  const stamp = 1700000000000

  client = market.clientFor(market.seller)
  const uploaded = new Map()
  const rows = await uploadListingPhotos(owner, [{ file, role: 'front' }], { uploaded, stamp })
  await addListingPhotos(rows)
  // The answer was lost, so the seller submits again.
  expect(await uploadListingPhotos(owner, [{ file, role: 'front' }], { uploaded, stamp })).toEqual(rows)
  await addListingPhotos(rows)
  const { data: photos } = await client.from('listing_images').select('image_url, display_order, role')
  const folder = `${market.url}/storage/v1/object/public/listing-images/${owner.sellerId}/${owner.listingId}`
  expect(photos).toEqual([{ image_url: `${folder}/${stamp}-0.jpg`, display_order: 0, role: 'front' }])
  expect((await fetch(`${folder}/${stamp}-0.jpg`)).status).toBe(200)
  expect(await uploadListingThumbnail(owner, file, { stamp })).toBe(`${folder}/${stamp}-thumb.jpg`)

  client = market.clientFor(market.other)
  const [row] = rows
  await expect(addListingPhotos([{ ...row!, id: undefined, display_order: 1 }])).rejects.toThrow()
  await expect(
    uploadListingPhotos(owner, [{ file }], { uploaded: new Map(), stamp: stamp + 1 }),
  ).rejects.toThrow()
})
