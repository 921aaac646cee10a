import type { SupabaseClient } from '@supabase/supabase-js'
import sharp from 'sharp'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { EditedListing } from '@/lib/listings/editor/edited-listing-queries'
import { prepareSave } from '@/lib/listings/editor/save-listing'
import { type Marketplace, openMarketplace } from '../../marketplace.ts'

let market: Marketplace
let client: SupabaseClient
vi.mock('@/lib/backend/supabase', () => ({
  get supabase() {
    return client
  },
}))
// Compressing a photo needs a browser.
vi.mock('@/lib/base/images/compress-image', () => ({ compressImage: async (file: File) => file }))

let photo: File
let opened: EditedListing
beforeAll(async () => {
  market = await openMarketplace()
  const picture = sharp({ create: { width: 40, height: 30, channels: 3, background: 'teal' } })
  photo = new File([new Uint8Array(await picture.jpeg().toBuffer())], '../../x.svg', { type: 'image/jpeg' })
})
afterAll(() => market?.stop())

beforeEach(async () => {
  client = market.clientFor(market.seller)
  const id = await market.makeListing({ thumbnail_url: await market.storePhoto() })
  const photos = ['front', 'back'].map(async (role, display_order) => {
    const image_url = await market.storePhoto()
    return { listing_id: id, display_order, role, image_url }
  })
  await market.serviceClient
    .from('listing_images')
    .insert(await Promise.all(photos))
    .throwOnError()
  opened = await read(id)
})

async function read(id: string): Promise<EditedListing> {
  const columns = `id, seller_id, title, price, quantity_available, thumbnail_url, status, edit_history,
    listing_images(id, image_url, display_order, role)`
  const order = { referencedTable: 'listing_images' }
  const { data } = await client
    .from('listings')
    .select(columns)
    .eq('id', id)
    .order('display_order', order)
    .single()
  return data as never
}

/** Returns the editor's photos after the cover was replaced with a new one. */
function replaceCover() {
  const [front, back] = opened.listing_images
  const photos = { kept: [back!], removed: [front!], added: [{ file: photo, display_order: 0 }] }
  return { photos, thumbnail: photo }
}
const { signal } = new AbortController()
const asOpened = () => {
  const { title, price, quantity_available, thumbnail_url } = opened
  return { title, price, quantity_available, thumbnail_url }
}

test('the photo that replaces the cover is the new cover', async () => {
  const save = prepareSave(opened)
  const { status } = await save({ columns: { ...asOpened(), title: 'Umbreon' }, ...replaceCover() }, signal)
  const stored = await read(opened.id)
  expect([status, stored.title, stored.edit_history]).toMatchObject([
    'needs_review',
    'Umbreon',
    [{ fields: ['title', 'photos'], major: true }],
  ])
  const folder = `/storage/v1/object/public/listing-images/${market.seller}/${opened.id}/`
  expect(stored.listing_images).toMatchObject([
    { display_order: 0, role: null, image_url: expect.stringMatching(`${folder}\\d+-0.jpg$`) },
    opened.listing_images[1],
  ])
  expect(stored.thumbnail_url).toMatch(new RegExp(`${folder}\\d+-thumb.jpg$`))
  expect((await fetch(stored.listing_images[0]!.image_url)).status).toBe(200)
})

test.each([
  ['never arrived', false],
  ['was stored, though its response was lost', true],
])('an edit that %s can be taken back', async (_, isStored) => {
  const save = prepareSave(opened)
  const changed = { title: 'Umbreon', price: 100, quantity_available: 9 }
  const real = client
  const rpc = (...args: Parameters<SupabaseClient['rpc']>) => ({
    single: () => ({
      throwOnError: async () => {
        if (isStored) await real.rpc(...args).throwOnError()
        throw new TypeError('Failed to fetch')
      },
    }),
  })
  client = { storage: real.storage, rpc } as never
  await expect(save({ columns: { ...asOpened(), ...changed }, ...replaceCover() }, signal)).rejects.toThrow()
  client = real
  expect(await read(opened.id)).toMatchObject(isStored ? changed : asOpened())

  const photos = { kept: opened.listing_images, removed: [], added: [] }
  await save({ columns: asOpened(), photos, thumbnail: null }, signal)
  expect(await read(opened.id)).toMatchObject({ ...asOpened(), listing_images: opened.listing_images })
})

test('two devices leave a listing at least one photo, and one cover', async () => {
  const [front, back] = opened.listing_images
  const remove = (kept: typeof front, removed: typeof front) =>
    prepareSave(opened)(
      { columns: {}, photos: { kept: [kept!], removed: [removed!], added: [] }, thumbnail: null },
      signal,
    )
  await remove(back, front)
  await expect(remove(front, back)).rejects.toThrow('At least one photo is required')
  for (let device = 0; device < 2; device++) {
    await prepareSave(opened)({ columns: {}, ...replaceCover() }, signal)
  }
  expect((await read(opened.id)).listing_images.map((one) => one.display_order)).toEqual([0, 1, 2])
})

test("nobody saves somebody else's listing", async () => {
  client = market.clientFor(market.other)
  const photos = { kept: opened.listing_images, removed: [], added: [] }
  const save = prepareSave(opened)({ columns: { price: 1 }, photos, thumbnail: null }, signal)
  await expect(save).rejects.toThrow("You can't change this listing.")
  const removed = opened.listing_images
  await expect(
    prepareSave(opened)({ columns: {}, photos: { kept: [], removed, added: [] }, thumbnail: null }, signal),
  ).rejects.toThrow()
  expect(await read(opened.id)).toEqual(opened)
})
