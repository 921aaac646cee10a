/*
 * Checks how a listing is held for a buyer, released, and bumped, and that none of this makes a
 * listing live that wasn't. The SQL functions run as a chosen user, and the row is then read back
 * to see what they stored. Each test makes its own listings, so holds and bumps don't carry over.
 */
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, other, makeListing, readListing, asOwner, as } = market
afterAll(() => market.stop())

const reserve = (user: string | null, id: string, hours: number | string = 24) =>
  as(user, 'select reserve_listing($1, $2, false, $3, $4)', [id, hours, ' @ash ', ' '])

test('the seller holds and releases a live listing', async () => {
  const id = await makeListing()
  // The first two lie just outside the range. PostgreSQL accepts NaN as a numeric value, so the
  // type alone doesn't stop it and the range check must.
  for (const hours of [0.5, 169, 'NaN']) {
    await expect(reserve(seller, id, hours)).rejects.toThrow('between 1 and 168 hours')
  }
  await expect(reserve(other, id)).rejects.toThrow('Only the seller')
  // Without a user the call itself is denied, whereas a signed-in member gets as far as the
  // function's own check.
  await expect(reserve(null, id)).rejects.toThrow('permission denied')

  await reserve(seller, id, 1.5)
  const held = await readListing(id)
  expect(held).toMatchObject({
    status: 'reserved',
    reserved_for_username: 'ash',
    reserved_note: null,
    allow_backup_inquiries: false,
  })
  // 1.5 hours are 90 minutes. Rounding absorbs the moment that passes between the hold and this
  // line.
  const minutes = ((held.reserved_until as Date).getTime() - Date.now()) / 60_000
  expect(Math.round(minutes)).toBe(90)

  await expect(as(other, 'select unreserve_listing($1)', [id])).rejects.toThrow('Only the seller')
  await as(seller, 'select unreserve_listing($1)', [id])
  expect(await readListing(id)).toMatchObject({
    status: 'approved',
    reserved_until: null,
    reserved_for_username: null,
  })
})

test.each([
  ['listing_interest', (listing_id: string): object => ({ user_id: other, listing_id })],
  ['messages', (): object => ({ sender_id: other, recipient_id: seller, body: 'Hi' })],
])('a hold may name a buyer as the chat does, who is known from %s', async (table, contact) => {
  const id = await makeListing()
  expect((await market.clientFor(other).from(table).insert(contact(id))).error).toBeNull()
  // The hold below spells this display name in lower case, yet the listing must end up with the
  // username.
  const [member] = await asOwner(
    `update profiles set display_name = 'Ash K.' where id = $1 returning username`,
    [other],
  )
  await as(seller, `select reserve_listing($1, 24, true, 'ash k.')`, [id])
  expect(await readListing(id)).toMatchObject({ reserved_for_username: member?.username })
})

test.each(['pending', 'rejected', 'needs_review', 'sold'])(
  'neither a hold nor its release makes a %s listing live',
  async (status) => {
    const id = await makeListing({ status })
    await expect(reserve(seller, id)).rejects.toThrow('Only a live listing')
    await expect(as(seller, 'select unreserve_listing($1)', [id])).rejects.toThrow("isn't reserved")
    // Both calls failed, so the status must be exactly what it was.
    expect((await readListing(id)).status).toBe(status)
  },
)

test('a listing whose hold has expired can be bumped', async () => {
  const id = await makeListing({
    status: 'reserved',
    reserved_until: '2026-01-01',
    reserved_note: 'Awaiting',
  })
  // This hold still runs, and bumping the other listing must not end it.
  const running = await makeListing({ status: 'reserved', reserved_until: '2099-01-01' })
  await as(seller, 'select bump_listing($1)', [id])
  expect(await readListing(id)).toMatchObject({
    status: 'approved',
    reserved_until: null,
    reserved_note: null,
  })
  expect((await readListing(running)).status).toBe('reserved')
})

test('a listing is bumped once in 24 hours', async () => {
  const id = await makeListing()
  const bump = (user = seller) => as(user, 'select bump_listing($1)', [id])
  // The calls compete for one bump. allSettled waits for all three, where Promise.all would reject
  // at the first refusal.
  const results = await Promise.allSettled([bump(), bump(), bump()])
  expect(results.filter((result) => result.status === 'fulfilled')).toHaveLength(1)
  await expect(bump()).rejects.toThrow(/^too_soon: You can bump/)
  // Moves the last bump back by the full wait, so the refusal that follows is about the member and
  // not the time. The seller's bump then shows that the failed attempt didn't use up the turn.
  await asOwner(`update listings set bumped_at = now() - interval '24 hours' where id = $1`, [id])
  await expect(bump(other)).rejects.toThrow(/^not_seller: /)
  await bump()
})
