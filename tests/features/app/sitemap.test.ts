/*
 * Fills the backend with more listings than one response can carry, then checks that reading them
 * page by page loses and repeats none, and that the sitemap lists them by latest change.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { readPublicListings, renderSitemap } from '@/lib/app/search-engines/sitemap'
import { startTestBackend, type TestBackend } from '../../../local-backend/testing/start-test-backend.ts'

let backend: TestBackend

beforeAll(async () => {
  backend = await startTestBackend()
  const { id } = await backend.createUser()
  await backend.database.asOwner(async (query) => {
    // Keeps the table's triggers from touching the given status and dates.
    await query('alter table listings disable trigger user')
    // More rows than one response of the backend contains, most of them with the same updated_at.
    await query(
      `insert into listings (seller_id, title, category, game, condition, price, status, updated_at)
       select $1, 'Card', 'singles', 'pokemon', 'near_mint', 1,
         case when n <= 3 then (array['pending', 'needs_review', 'rejected'])[n]
           else (array['approved', 'reserved', 'sold'])[1 + n % 3] end,
         case when n <= 900 then timestamptz '2026-01-31 23:30:00.123456+00' else '2026-02-01' end
       from generate_series(1, 1103) n`,
      [id],
    )
  })
})
afterAll(() => backend.stop())

test('every public listing is in the sitemap once, the latest change first', async () => {
  const listings = await readPublicListings(backend.clientFor(null))
  // Of 1103 rows, the first three have a status that is not public.
  expect(listings).toHaveLength(1100)
  // 897 public rows share one `updated_at`, so paging by that date alone could repeat some and
  // skip others.
  expect(new Set(listings.map(({ id }) => id)).size).toBe(1100)

  const lines = renderSitemap(listings).split('\n')
  expect(lines.slice(2, 7).join()).toMatch(/\/<.*\/browse<.*\/sold<.*\/safety<.*\/conditions</)
  expect(lines[7]).toMatch(/^<url><loc>.*\/listing\/[\w-]+<\/loc><lastmod>2026-02-01<\/lastmod><\/url>$/)
  // 23:30 UTC is already February in zones further east, so the day has to be taken in UTC.
  expect(lines.at(-2)).toContain('<lastmod>2026-01-31</lastmod>')
})
