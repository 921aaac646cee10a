/*
 * Checks that saves, interest and saved searches stay private to their owner, and what remains of
 * them once a listing is deleted. Queries run as different users against one marketplace, opened
 * before the tests are registered so that its members can be unpacked at the top. Rows outlive a
 * test, and the last one counts whole tables, so earlier tests must clean up their saves.
 */
import { afterAll, expect, test } from 'vitest'
import { explainRefusal } from '@/lib/backend/require-row'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, moderator, makeListing, asOwner, clientFor } = market
afterAll(() => market.stop())

test.each(['wishlists', 'listing_interest'])('%s: own rows only, totals for everybody', async (table) => {
  const listing_id = await makeListing()
  const row = { user_id: buyer, listing_id }
  // The row names the buyer but is sent by another member, so it is refused.
  const forged = await clientFor(other).from(table).insert(row)
  expect(forged.error?.code).toBe('42501')
  // Here the owner is right, but the listing is still pending, which is reason enough to refuse.
  const hidden = await clientFor(buyer)
    .from(table)
    .insert({ user_id: buyer, listing_id: await makeListing({ status: 'pending' }) })
  expect(hidden.error?.code).toBe('42501')

  expect((await clientFor(buyer).from(table).insert(row)).error).toBeNull()
  // A second identical row breaks uniqueness (23505), which keeps the total below at 1.
  expect((await clientFor(buyer).from(table).insert(row)).error?.code).toBe('23505')
  for (const user of [other, seller, moderator]) {
    expect((await clientFor(user).from(table).select()).data).toEqual([])
    // A delete that matches no visible row returns an empty list, not an error. The total of 1
    // further down proves that the row survived.
    expect((await clientFor(user).from(table).delete().eq('listing_id', listing_id).select()).data).toEqual(
      [],
    )
  }
  const total = table === 'wishlists' ? 'saves' : 'interested'
  const totals = await clientFor(null)
    .from('listing_totals')
    .select(total)
    .eq('listing_id', listing_id)
    .single()
  expect(totals.data).toEqual({ [total]: 1 })

  // Besides checking the owner's delete, this empties wishlists for the count in the last test.
  await clientFor(buyer).from(table).delete().match(row)
  expect((await clientFor(buyer).from(table).select()).data).toEqual([])
})

test('a saved search belongs to its owner', async () => {
  const search = { user_id: buyer, name: 'Slabs', type: 'listing', filters: { category: 'slabs' } }
  expect((await clientFor(other).from('saved_searches').insert(search)).error?.code).toBe('42501')
  expect((await clientFor(buyer).from('saved_searches').insert(search)).error).toBeNull()
  const change = { notify: false }
  // The filter fits the buyer's search but doesn't mention its owner. The same change hits no row
  // for the other member and one for the buyer.
  expect(
    (await clientFor(other).from('saved_searches').update(change).eq('type', 'listing').select()).data,
  ).toEqual([])
  expect(
    (await clientFor(buyer).from('saved_searches').update(change).eq('type', 'listing').select()).data,
  ).toHaveLength(1)
})

test('deleting a listing also deletes its saves and photos, but not its reports and messages', async () => {
  const listing_id = await makeListing()
  await clientFor(buyer).from('wishlists').insert({ user_id: buyer, listing_id })
  await clientFor(buyer).from('reports').insert({ listing_id, reporter_id: buyer, reason: 'scam' })
  await clientFor(buyer)
    .from('messages')
    .insert({ sender_id: buyer, recipient_id: seller, listing_id, body: 'Hi' })
  await asOwner(`insert into listing_images (listing_id, image_url) values ($1, 'https://a.test/1.jpg')`, [
    listing_id,
  ])

  expect(
    (await clientFor(seller).from('listings').delete().eq('id', listing_id).select('id')).data,
  ).toHaveLength(1)
  // The report keeps its listing_id, while the message stays with a null one. The casts turn
  // bigint counts into plain integers for the comparison.
  const counts = await asOwner(`select
    (select count(*)::int from listing_images) as photos, (select count(*)::int from wishlists) as saves,
    (select count(*)::int from reports where listing_id is not null) as reports,
    (select count(*)::int from messages where listing_id is null) as messages`)
  expect(counts).toEqual([{ photos: 0, saves: 0, reports: 1, messages: 1 }])

  // Saving a listing that was just deleted fails, and the error must be one that explainRefusal
  // replaces with the given text.
  const late = await clientFor(buyer).from('wishlists').insert({ user_id: buyer, listing_id })
  expect(explainRefusal(late.error!, 'It is gone.').message).toBe('It is gone.')
})
