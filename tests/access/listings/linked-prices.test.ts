/*
 * Checks how the price of a market-linked listing is changed, held back and resumed, and who may
 * see its limits. Repricing runs as SQL under the database owner, resuming runs as a member, and
 * the limits are read through the table clients. Each test makes its own listing from the same
 * linked settings and overrides what it needs.
 */
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, other, makeListing, readListing, asOwner, as } = market
afterAll(() => market.stop())

const linked = {
  pricing_mode: 'market_linked',
  market_link_update_mode: 'live_auto_update',
  market_link_percentage: 90,
  market_link_min_floor: 500,
  market_reference_php: 1100,
  auto_pricing_status: 'active',
}

test('a repricing adds a history entry, and is skipped if the listing has changed since', async () => {
  const id = await makeListing(linked)
  // Reads the time as text, since a JavaScript date has no microseconds.
  const [listing] = await asOwner('select updated_at::text from listings where id = $1', [id])
  // The second argument is the updated_at the caller has seen. The first run changes the row, so a
  // second run with the same time finds it outdated and returns false.
  const reprice = `select apply_repricing($1, $2, _new_price => 1080, _new_reference => 1200) as done`
  await expect(as(seller, reprice, [id, listing!.updated_at])).rejects.toThrow('permission denied')
  expect(await asOwner(reprice, [id, listing!.updated_at])).toEqual([{ done: true }])
  expect(await asOwner(reprice, [id, listing!.updated_at])).toEqual([{ done: false }])
  expect(await readListing(id)).toMatchObject({ price: '1080.00', previous_price: '1000.00' })

  const history =
    'select old_price_php, new_price_php, reason from listing_price_history where listing_id = $1'
  const entry = { old_price_php: '1000.00', new_price_php: '1080.00', reason: 'auto_repriced' }
  // One entry, although the repricing ran twice: the skipped run leaves no trace. Another member
  // gets no rows instead of an error.
  expect((await as(seller, history, [id])).rows).toEqual([entry])
  expect((await as(other, history, [id])).rows).toEqual([])
})

test('a price set by hand stays until the seller resumes the repricing', async () => {
  const id = await makeListing(linked)
  await as(seller, 'update listings set price = 1500 where id = $1', [id])
  // Takes updated_at from the row itself, so it can't be outdated. The false below therefore comes
  // from the price set by hand, not from a changed listing.
  const reprice =
    'select apply_repricing(id, updated_at, _new_price => 1080) as done from listings where id = $1'
  expect(await asOwner(reprice, [id])).toEqual([{ done: false }])
  await as(seller, 'select resume_auto_pricing($1)', [id])
  expect(await asOwner(reprice, [id])).toEqual([{ done: true }])
})

// With a reference of 2000, the linked 90 percent gives 1800, well above the floor of 500. Without
// a reference there is nothing to compute from, so the price stays at 1000, yet the status becomes
// active in both cases.
test.each([
  ['accepts the price that was held back', 2000, '1800.00'],
  ['changes nothing if the market reference is gone', null, '1000.00'],
])('resuming after a large swing %s', async (_, market_reference_php, price) => {
  const id = await makeListing({ ...linked, market_reference_php, auto_pricing_status: 'price_swing_review' })
  await expect(as(other, 'select resume_auto_pricing($1)', [id])).rejects.toThrow('Only the seller')
  await as(seller, 'select resume_auto_pricing($1)', [id])
  expect(await readListing(id)).toMatchObject({ price, auto_pricing_status: 'active' })
})

test('the price of a sold item cannot follow the market', async () => {
  // Uses the status that can be resumed in the test above, so the refusal comes from the sale.
  const sold = { status: 'sold', sold_at: '2026-01-01', auto_pricing_status: 'price_swing_review' }
  const id = await makeListing({ ...linked, ...sold })
  await expect(as(seller, 'select resume_auto_pricing($1)', [id])).rejects.toThrow("can't follow the market")
})

test('floor, ceiling and pause reason are known to the seller and staff alone', async () => {
  const id = await makeListing({ ...linked, auto_pricing_pause_reason: 'No reference' })
  for (const column of ['market_link_min_floor', 'market_link_max_ceiling', 'auto_pricing_pause_reason']) {
    for (const user of [null, other]) {
      const listings = market.clientFor(user).from('listings')
      expect((await listings.select(column)).error?.code).toBe('42501')
      // A filter on a hidden column would reveal whether it is set, so it must fail just like
      // selecting it.
      expect((await listings.select('id').not(column, 'is', null)).error?.code).toBe('42501')
    }
  }
  // The limits have a source of their own: a visitor is refused outright, while a member who isn't
  // the seller gets an empty result.
  const read = (user: string | null) =>
    market.clientFor(user).from('listing_price_limits').select('market_link_min_floor').eq('listing_id', id)
  expect((await read(null)).error?.code).toBe('42501')
  expect((await read(other)).data).toEqual([])
  for (const user of [seller, market.moderator]) {
    expect((await read(user)).data).toEqual([{ market_link_min_floor: 500 }])
  }
})
