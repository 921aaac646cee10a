import type { SupabaseClient } from '@supabase/supabase-js'
import { QueryClient } from '@tanstack/react-query'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import {
  fetchListings,
  type ListingsFilter,
  platformMetricsQuery,
  recentlyViewedQuery,
} from '@/lib/discovery/home/home-queries'
import { startTestBackend, type TestBackend } from '../../../local-backend/testing/start-test-backend.ts'

let backend: TestBackend
let visitor: SupabaseClient
vi.mock('@/lib/backend/supabase', () => ({
  get supabase() {
    return visitor
  },
}))

const ago = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString()
const id = (place: number) => `00000000-0000-4000-8000-00000000000${place}`

beforeAll(async () => {
  backend = await startTestBackend()
  visitor = backend.clientFor(null)
  const seller = await backend.createUser()
  const rows = [
    { title: 'new', created_at: ago(1), view_count: 3, is_featured: true },
    { title: 'reserved', created_at: ago(2), view_count: 9, status: 'reserved', category: 'slabs' },
    { title: 'unseen', created_at: ago(3), bumped_at: ago(2), price_dropped_at: ago(80) },
    { title: 'old', created_at: ago(90), view_count: 50, bumped_at: ago(1), price_dropped_at: ago(1) },
    { title: 'just sold', created_at: ago(1), view_count: 99, sold_at: ago(1), is_featured: true },
    { title: 'sold', created_at: ago(99), status: 'sold', sold_at: ago(5) },
    { title: 'sold undated', created_at: ago(99), status: 'sold' },
    { title: 'pending', created_at: ago(1), status: 'pending', is_featured: true },
  ]
  await backend.database.asOwner((query) =>
    query(
      `insert into public.listings (id, seller_id, title, category, game, condition, price, status, created_at,
         view_count, is_featured, bumped_at, price_dropped_at, sold_at)
       select id, $2, title, coalesce(category, 'singles'), 'pokemon', 'near_mint', 100, coalesce(status, 'approved'),
         created_at, coalesce(view_count, 0), coalesce(is_featured, false), bumped_at, price_dropped_at, sold_at
       from jsonb_populate_recordset(null::public.listings, $1)`,
      [rows.map((row, place) => ({ id: id(place), ...row })), seller.id],
    ),
  )
})
afterAll(() => backend.stop())

test.each<[ListingsFilter, string[]]>([
  [{}, ['new', 'reserved', 'unseen', 'old']],
  [{ limit: 2 }, ['new', 'reserved']],
  [{ status: 'approved', createdSince: ago(24), excludeId: id(0) }, ['unseen']],
  [{ featured: true }, ['new']],
  [{ category: 'slabs' }, ['reserved']],
  [{ viewedSince: ago(24), orderBy: 'view_count' }, ['reserved', 'new']],
  [{ bumpedSince: ago(24), orderBy: 'bumped_at' }, ['old', 'unseen']],
  [{ priceDroppedSince: ago(24), orderBy: 'price_dropped_at' }, ['old']],
  [{ status: 'sold', orderBy: 'sold_at' }, ['sold', 'sold undated']],
])('%j shows %j', async (filter, titles) => {
  expect((await fetchListings(filter)).map((listing) => listing.title)).toEqual(titles)
})

test('recently viewed listings keep their order, without those that are hidden by now', async () => {
  const viewed = await new QueryClient().fetchQuery(recentlyViewedQuery([5, 7, 0, 9, 4].map(id)))
  expect(viewed.map((listing) => listing.title)).toEqual(['sold', 'new', 'just sold'])
})

test("the platform's figures count only listings on offer", async () => {
  expect(await new QueryClient().fetchQuery(platformMetricsQuery())).toEqual({
    publicDecks: 0,
    activeListings: 4,
  })
})
