/*
 * Checks how reports, listing approvals, strikes, search logs and interest signals behave for
 * visitors, members, moderators and admins. All tests share one marketplace and their rows pile
 * up, so strike counts and log entries depend on the order of the tests. Many checks try a forged
 * or forbidden write first and then count the rows, which also shows that the refused write left
 * nothing behind.
 */
import { randomUUID } from 'node:crypto'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, moderator, admin, makeListing, asOwner, clientFor } = market
afterAll(() => market.stop())

test('members can report only under their own name, and only staff handle reports', async () => {
  const report = { listing_id: await makeListing(), reporter_id: buyer, reason: 'scam' }
  const reports = (user: string | null) => clientFor(user).from('reports')
  expect((await reports(other).insert(report)).error?.code).toBe('42501')
  expect((await reports(null).insert({ ...report, reporter_id: null })).error?.code).toBe('42501')
  expect((await reports(buyer).insert({ ...report, status: 'resolved' })).error?.code).toBe('42501')
  const hidden = await makeListing({ status: 'pending' })
  expect((await reports(buyer).insert({ ...report, listing_id: hidden })).error?.code).toBe('42501')
  // The same report that was refused in four altered forms now goes through, so each refusal was
  // due to the altered part: the sender, the status or the listing.
  expect((await reports(buyer).insert(report)).error).toBeNull()

  expect((await reports(seller).select()).data).toEqual([])
  // `single()` fails unless there is exactly one row, so this also confirms that none of the
  // refused inserts was stored.
  const { data } = await reports(moderator).select().single()
  expect(data).toMatchObject({ status: 'open', escalated: false })
  const escalation = { _report_id: data.id, _priority: 'high' }
  expect((await clientFor(buyer).rpc('escalate_report', escalation)).error?.message).toBe(
    'Staff access required',
  )
  expect((await clientFor(moderator).rpc('escalate_report', escalation)).error).toBeNull()
  // Resolving leaves the escalation in place, so the row still carries the flag and the high
  // priority afterwards.
  const resolved = await reports(moderator).update({ status: 'resolved' }).eq('id', data.id).select().single()
  expect(resolved.data).toMatchObject({ status: 'resolved', escalated: true, priority: 'high' })
})

test('staff cannot approve a listing that has changed since they read it', async () => {
  const listings = clientFor(moderator).from('listings')
  const id = await makeListing({ status: 'pending', approved_at: null })
  const look = async () => (await listings.select('id, updated_at').eq('id', id).single()).data!
  // `seen` holds the id and the `updated_at` that the moderator read, and the update has to match
  // both. Any change in between moves `updated_at`, so the update finds no row and returns an
  // empty list without an error.
  const approve = async (seen: object) =>
    (await listings.update({ status: 'approved' }).match(seen).select('status')).data

  const photo = { listing_id: id, image_url: await market.storePhoto(), role: 'front' }
  // Kept as functions so that each change happens after its own `look()`. The photo goes into
  // another table, so it must move the listing's `updated_at` too, or staff could approve a photo
  // they had not seen.
  for (const change of [
    () => clientFor(seller).from('listings').update({ description: 'Creased' }).eq('id', id),
    () => clientFor(seller).from('listing_images').insert(photo),
  ]) {
    const seen = await look()
    expect((await change()).error).toBeNull()
    expect(await approve(seen)).toEqual([])
  }
  // The refused attempts left the listing pending, so reading it afresh is enough to approve it.
  expect(await approve(await look())).toEqual([{ status: 'approved' }])
})

test('a strike counts on the seller and is signed by who gave it', async () => {
  const strike = { _seller_id: seller, _reason: 'No-show', _severity: 'minor' }
  for (const user of [null, seller]) {
    expect((await clientFor(user).rpc('add_seller_strike', strike)).error?.code).toBe('42501')
  }
  // The function returns the seller's running number of strikes: 1 after the moderator's, 2 after
  // the admin's.
  expect((await clientFor(moderator).rpc('add_seller_strike', strike)).data).toBe(1)
  expect((await clientFor(admin).rpc('add_seller_strike', strike)).data).toBe(2)

  const log = await clientFor(admin).from('moderation_logs').select('admin_id').eq('action', 'seller_strike')
  // The query takes the strikes of all sellers, so the retry test, which gives more of them, has
  // to stay below this one.
  expect(log.data?.map((row) => row.admin_id)).toEqual([moderator, admin])
  expect((await clientFor(moderator).from('moderation_logs').select()).data).toEqual([])
  // A member may call this function, but it refuses from within, hence a message of its own and
  // not the code 42501.
  const entry = { _action: 'x', _target_type: 'x', _target_id: null }
  expect((await clientFor(seller).rpc('log_admin_action', entry)).error?.message).toBe(
    'Staff access required',
  )
  // Admins can read the log but cannot write a row into it under another member's id.
  const forged = { admin_id: other, action: 'x', target_type: 'x' }
  expect((await clientFor(admin).from('moderation_logs').insert(forged)).error?.code).toBe('42501')
})

test('a strike that is retried counts once, and keeps its first reason', async () => {
  // The caller chooses the id of the strike, and the default makes a fresh one for each call. The
  // strikes go to `other`, who has none yet, so the count starts at 1.
  const give = async (_reason: string, _id = randomUUID()) =>
    clientFor(moderator).rpc('add_seller_strike', { _id, _seller_id: other, _severity: 'minor', _reason })
  const id = randomUUID()
  expect((await give('Late', id)).data).toBe(1)
  // A retry with the same id hits the primary key, and the key's name in the message lets the
  // caller tell it from other failures. The next strike returns 2 and not 3, so the retry was not
  // counted.
  expect((await give('No-show', id)).error?.message).toContain('"seller_strikes_pkey"')
  expect((await give('No-show')).data).toBe(2)
  const rows = await asOwner('select reason from seller_strikes where seller_id = $1 order by created_at', [
    other,
  ])
  expect(rows).toEqual([{ reason: 'Late' }, { reason: 'No-show' }])
})

test('searches are logged by anyone, never under another name, and read by admins', async () => {
  const events = (user: string | null) => clientFor(user).from('search_events')
  // The inserts ask for no row back. Members cannot read this table, not even their own searches,
  // as the checks below show.
  expect((await events(null).insert({ query: 'moonbreon', user_id: null })).error).toBeNull()
  expect((await events(buyer).insert({ query: 'luffy', user_id: buyer })).error).toBeNull()
  expect((await events(other).insert({ query: 'x', user_id: buyer })).error?.code).toBe('42501')
  expect((await events(buyer).select()).data).toEqual([])
  expect((await events(moderator).select()).data).toEqual([])
  // Two rows, because the search under a false name was refused.
  expect((await events(admin).select('query')).data).toHaveLength(2)
})

test('interests grow out of own signals, the strongest first', async () => {
  const signals = (user: string) => clientFor(user).from('user_interest_signals')
  const signal = (signal_type: string, game: string) => ({ user_id: buyer, signal_type, game })
  expect((await signals(other).insert(signal('view_listing', 'mtg'))).error?.code).toBe('42501')
  await signals(buyer).insert([
    signal('view_listing', 'pokemon'),
    signal('view_listing', 'pokemon'),
    signal('watch_card', 'one_piece'),
  ])
  const profile = await clientFor(buyer)
    .from('user_interest_profile')
    .select('top_games, total_signals')
    .single()
  // Pokémon has two signals and One Piece one, yet One Piece leads: a single watched card
  // outweighs two viewed listings.
  expect(profile.data).toEqual({ top_games: ['one_piece', 'pokemon'], total_signals: 3 })
  expect((await clientFor(other).from('user_interest_profile').select()).data).toEqual([])
  expect(await asOwner('select 1 from user_interest_signals')).toHaveLength(3)
})
