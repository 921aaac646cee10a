/*
 * Checks the figures that `get_admin_analytics` computes in the database for the staff console.
 * Listings are created beforehand through the marketplace helper; the other rows are inserted in
 * the same transaction as the query, so their ages are exact against its fourteen-day window.
 */
import { afterAll, expect, test } from 'vitest'
import type { AdminAnalytics } from '../../../src/lib/staff/console/analytics-queries.ts'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, admin, makeListing } = market
afterAll(() => market.stop())

/** Runs everything in one transaction, so that now() is the same for all, even around midnight. */
const analyseAfter = (statements: string[]) =>
  market.database.asOwner(async (query) => {
    // The function sees the admin as the caller. The last argument limits the setting to this
    // transaction.
    await query(`select set_config('request.jwt.claims', $1, true)`, [JSON.stringify({ sub: admin })])
    for (const statement of statements) await query(statement)
    return (await query<{ all: AdminAnalytics }>('select get_admin_analytics() as all')).rows[0]!.all
  })

test('an empty marketplace has fourteen empty days and no rate but 0', async () => {
  const { totals, dauSeries, topCategories, topSearches, topSavedListings } = await analyseAfter([])
  // One set for all totals: a null or NaN among them would add a second member.
  expect(new Set(Object.values(totals))).toEqual(new Set([0]))
  expect(dauSeries.map(({ count }) => count)).toEqual(Array(14).fill(0))
  expect(dauSeries[0]!.date).toMatch(/^\d{4}-\d\d-\d\d$/)
  expect([topCategories, topSearches, topSavedListings]).toEqual([[], [], []])
})

test('the figures count all rows of everybody, and name nobody', async () => {
  // Creation dates long before the window keep these listings out of the new ones; one is moved to
  // today below.
  const old = { created_at: '2020-01-01' }
  const zoro = await makeListing({ ...old, title: 'Zoro', view_count: 5 })
  const ace = await makeListing({ ...old, title: 'Ace', status: 'sold', view_count: 70 })
  await makeListing({ ...old, category: 'slabs', status: 'pending' })
  await makeListing({ ...old, category: 'sealed' })
  const message = 'insert into messages (sender_id, recipient_id, body, created_at)'

  const analytics = await analyseAfter([
    `update listings set created_at = now() where id = '${zoro}'`,
    `${message} select '${buyer}', '${seller}', 'Secret', now() from generate_series(1, 1100)`,
    // Three messages: one in the window but before its first day, one before the window, and one from today.
    `${message} values ('${other}', '${seller}', 'Secret', now() - interval '336 hours'),
      ('${other}', '${seller}', 'Secret', now() - interval '337 hours'), ('${seller}', '${buyer}', 'Secret', now())`,
    `insert into offers (buyer_id, seller_id, amount, from_role, status)
      select '${buyer}', '${seller}', 1, 'buyer', unnest('{accepted,accepted,rejected,pending,countered}'::text[])`,
    `insert into search_events (query) select unnest(array['zoro', ' Luffy ', 'luffy', 'ace', ' '])`,
    `insert into wishlists (user_id, listing_id) values ('${buyer}', '${zoro}'), ('${other}', '${ace}')`,
  ])

  // Messages are 1100 plus the one from today plus the one exactly 336 hours old; 337 hours is too
  // old. One of four listings is sold, hence 25. Two of three decided offers were accepted, hence
  // 66.67, with pending and countered left out.
  expect(analytics.totals).toEqual({
    listingsCreated: 1,
    messagesSent: 1102,
    dauPeak: 2,
    savedListings: 2,
    conversionRate: 25,
    acceptanceRate: expect.closeTo(66.67),
    offerCount: 5,
  })
  // The message at the edge counts in the total of 1102 but lies on the day before the first one
  // shown, so today has 1101 and the rest 0.
  expect(analytics.messagesSeries.map(({ count }) => count)).toEqual([...Array(13).fill(0), 1101])
  expect(analytics.listingsSeries.at(-1)!.count).toBe(1)
  // The sold listing counts as a listing, but its 70 views do not.
  expect(analytics.topCategories).toEqual([
    { category: 'singles', listings: 2, views: 5 },
    { category: 'sealed', listings: 1, views: 0 },
    { category: 'slabs', listings: 1, views: 0 },
  ])
  // Searches are trimmed and put in lower case, so ' Luffy ' and 'luffy' make 2, and the blank one
  // is dropped. Equal counts follow the alphabet.
  expect(analytics.topSearches.map(({ query, count }) => `${query} ${count}`)).toEqual([
    'luffy 2',
    'ace 1',
    'zoro 1',
  ])
  expect(analytics.topSavedListings.map(({ listing }) => listing.title)).toEqual(['Ace', 'Zoro'])
  // Searching the serialized result covers nested fields too, wherever a message text or one of
  // these user ids might turn up.
  expect(JSON.stringify(analytics)).not.toMatch(new RegExp(`Secret|${buyer}|${other}`))
})
