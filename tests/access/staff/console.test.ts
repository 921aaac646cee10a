/*
 * Signs in as visitors, members and each rank of staff in turn, and checks which console
 * functions, tables and columns the database opens to them. The rows are seeded once above the
 * tests and stay for the whole run, so tests that expect exact counts have to come before those
 * that add accounts, listings and log rows. A refusal shows in two ways: as an error, often with
 * PostgreSQL's code 42501 for a missing privilege, or as an empty result where the rows are hidden
 * from the caller.
 */
import { randomUUID } from 'node:crypto'
import { afterAll, describe, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, moderator, admin, makeListing, asOwner, clientFor } = market
/**
 * The sixth account, after the five taken from `market`. The statistics below expect exactly six
 * users.
 */
const { id: superAdmin } = await market.createUser({ staffRole: 'super_admin' })
afterAll(() => market.stop())

// Rows for the counts and lists of the console.
const listing = await makeListing({ is_suspicious: true })
await makeListing({ status: 'needs_review' })
// Each waiting queue gets one entry. The review can take its sale from `verified_sales` without a
// filter because the table holds a single sale at this point. That sale is both rejected by its
// buyer and rated with one star, and the disputes queue still has to count 1.
await market.database.exec(`
  insert into reports (listing_id, reporter_id, reason) values ('${listing}', '${buyer}', 'scam');
  insert into seller_verifications (user_id, id_type, government_id_url, selfie_url, social_link, legal_age_confirmed)
  values ('${other}', 'Passport', 'id', 'me', 'me', true);
  insert into breaker_applications (user_id, breaker_name, platform, profile_url, games, bio)
  values ('${other}', 'Rip City', 'tiktok', 'https://streams.test', '{pokemon}', 'Case breaks every Friday night.');
  insert into breaker_access (user_id) values ('${seller}');
  insert into verified_sales (seller_id, buyer_id, title, game, category, final_price, transaction_type, buyer_rejected)
  values ('${seller}', '${buyer}', 'Mew', 'pokemon', 'singles', 100, 'meetup', true);
  insert into transaction_reviews (sale_id, reviewer_id, reviewee_id, reviewer_role, stars)
  select id, buyer_id, seller_id, 'buyer', 1 from verified_sales;
`)
// Calling the function, and not inserting a strike directly, also leaves the one row in
// `moderation_logs` that the admin is expected to read below.
await clientFor(moderator).rpc('add_seller_strike', {
  _seller_id: seller,
  _reason: 'Late',
  _severity: 'minor',
})

test('all staff get the true counts, and nobody else', async () => {
  const staff = clientFor(moderator)
  // Of the two listings, the one in `needs_review` is the pending one and the suspicious one is
  // the flagged one.
  expect((await staff.rpc('get_admin_stats').single()).data).toEqual({
    users: 6,
    listings: 2,
    pending: 1,
    sold: 0,
    flagged: 1,
    open_reports: 1,
  })
  for (const _queue of ['seller-verifications', 'breaker-applications', 'disputes']) {
    expect((await staff.rpc('count_waiting', { _queue })).data).toBe(1)
  }
  // `null` gives a client that is not signed in. It is refused with the same code as a signed-in
  // member without a staff role.
  for (const user of [null, seller]) {
    expect((await clientFor(user).rpc('get_admin_stats')).error?.code).toBe('42501')
    expect((await clientFor(user).rpc('count_waiting', { _queue: 'disputes' })).error?.code).toBe('42501')
  }
  for (const user of [null, seller, moderator]) {
    expect((await clientFor(user).rpc('get_admin_analytics')).error?.code).toBe('42501')
  }
})

test.each(['seller_strikes', 'moderation_logs', 'seller_verifications', 'breaker_applications'])(
  'admins read %s, moderators do not',
  async (table) => {
    // The moderator gets an empty list and no error, since an error would leave `data` null. The
    // admin's single row in the next check proves that there was something to hide.
    expect((await clientFor(moderator).from(table).select()).data).toEqual([])
    expect((await clientFor(admin).from(table).select()).data).toHaveLength(1)
  },
)

test.each<[table: string, patch: object, row: Record<string, string>]>([
  ['profiles', { banned: true }, { id: buyer }],
  ['profiles', { seller_tier: 'partner', verified: true }, { id: buyer }],
  ['profiles', { shadow_banned: true, successful_deals_override: 0 }, { id: buyer }],
  ['listings', { showcase_priority: 100 }, { id: listing }],
  ['transaction_reviews', { hidden: true }, { reviewer_id: buyer }],
  ['breaker_access', { verified: true }, { user_id: seller }],
  ['breaker_applications', { status: 'rejected' }, { user_id: other }],
  ['seller_verifications', { status: 'rejected' }, { user_id: other }],
])('only an admin changes %s with %j', async (table, patch, row) => {
  // Selects just the patched columns, so a change that went through returns the patch itself: `{
  // seller_tier: 'partner', verified: true }` selects `seller_tier,verified`. An update that
  // reaches no row gives an empty list, and the fallback turns an outright error into the same, so
  // either kind of refusal passes for the moderator.
  const change = async (user: string) =>
    (await clientFor(user).from(table).update(patch).match(row).select(Object.keys(patch).join())).data ?? []
  expect(await change(moderator)).toEqual([])
  expect(await change(admin)).toEqual([patch])
})

test('an admin cannot change the standing of their own account', async () => {
  const own = (patch: object) => clientFor(admin).from('profiles').update(patch).eq('id', admin)
  // The refusal depends on the column and not on the row: the same admin may still edit the bio of
  // the same profile.
  expect((await own({ verified: true })).error?.code).toBe('42501')
  expect((await own({ bio: 'Runs the shop.' })).error).toBeNull()
})

test('a decision is signed by who made it, and its notes go out only with a rejection or a suspension', async () => {
  const decide = (patch: object) =>
    clientFor(admin).from('seller_verifications').update(patch).eq('user_id', other).select().single()
  // The signature cannot be handed to a colleague. The loop below sends no `reviewed_by`, and
  // finds the admin filled in.
  expect((await decide({ status: 'approved', reviewed_by: moderator })).error?.code).toBe('42501')
  // The notes repeat the status, so the text of a notification tells which decision sent it. The
  // row is already `rejected` from the table of changes above, so starting with `approved` makes
  // every step a real change of status.
  for (const status of ['approved', 'pending', 'suspended', 'rejected']) {
    const { data } = await decide({ status, review_notes: status })
    expect(data).toMatchObject({ reviewed_by: admin, reviewed_at: expect.any(String) })
  }
  const { data: told } = await clientFor(other)
    .from('notifications')
    .select('body')
    .in('body', ['approved', 'pending', 'suspended', 'rejected'])
    .order('body')
  // Sorted by text, so `rejected` comes first although the suspension was sent before it.
  expect(told).toEqual([{ body: 'rejected' }, { body: 'suspended' }])
})

test('suspended staff have the rights of any suspended member', async () => {
  const suspend = async (staffRole: 'super_admin' | 'admin') => {
    const { id } = await market.createUser({ staffRole })
    // The ban is set after the role was given, so the account keeps its staff role and loses the
    // rights that come with it.
    await asOwner('update profiles set banned = true where id = $1', [id])
    return id
  }
  const [former, founder] = [await suspend('admin'), await suspend('super_admin')]
  const client = clientFor(former)
  const id = await makeListing()
  // A query of the Supabase client is sent when it is awaited, so these two writes start inside
  // the loop, after `select('id')` has been added to show which rows they reached.
  for (const write of [
    client.from('profiles').update({ banned: true }).eq('id', buyer),
    client.from('listings').delete().eq('id', id),
  ]) {
    expect((await write.select('id')).data).toEqual([])
  }
  expect((await client.rpc('get_admin_stats')).error?.message).toBe('Staff access required')
  // `is_admin` answers false for a suspended admin, where `get_admin_stats` raises an error.
  expect((await client.rpc('is_admin')).data).toBe(false)
  expect((await client.from('user_roles').select()).data).toEqual([])
  const demote = { _target_user_id: moderator, _new_role: 'user' }
  expect((await clientFor(founder).rpc('set_user_role', demote)).error?.message).toContain('Super Admin')
  await clientFor(buyer).from('reports').insert({ listing_id: id, reporter_id: buyer, reason: 'scam' })
  expect(await asOwner('select 1 from notifications where user_id = $1', [former])).toEqual([])
})

test('the last super admin cannot be suspended', async () => {
  const suspend = (id: string) => clientFor(admin).from('profiles').update({ banned: true }).eq('id', id)
  const { id: second } = await market.createUser({ staffRole: 'super_admin' })
  expect((await suspend(second)).error).toBeNull()
  // Three accounts hold the role by now, but the founder of the previous test and `second` are
  // both suspended. Suspended holders therefore do not count, and `superAdmin` is the last one.
  // The refusal also keeps that account usable for the role tests below.
  expect((await suspend(superAdmin)).error?.message).toBe("The last super admin can't be suspended.")
})

describe('roles', () => {
  // Without `_notes` the value is undefined and drops out of the JSON request, so the database
  // function uses its own default. A null role, in contrast, is sent as null.
  const setRole = (
    caller: string | null,
    _target_user_id: string,
    _new_role: string | null,
    _notes?: string,
  ) => clientFor(caller).rpc('set_user_role', { _target_user_id, _new_role, _notes })

  // The visitor is stopped by the database's own permission check, the others by messages of the
  // function. The random id belongs to no account.
  test.each([
    ['permission denied', null, seller, 'moderator'],
    ['Super Admin access required', seller, seller, 'admin'],
    ['Super Admin access required', admin, seller, 'moderator'],
    ["can't change your own role", superAdmin, superAdmin, 'user'],
    ['Choose a role', superAdmin, seller, 'owner'],
    ['Choose a role', superAdmin, seller, null],
    ['no longer exists', superAdmin, randomUUID(), 'admin'],
  ])('a change is refused with "%s"', async (message, caller, target, role) => {
    expect((await setRole(caller, target, role)).error?.message).toContain(message)
  })

  test('a change leaves exactly the new role, one log row and one notification', async () => {
    const { id: member } = await market.createUser({ displayName: 'Lea', staffRole: 'admin' })
    const roles = () => asOwner('select role, assigned_by from user_roles where user_id = $1', [member])
    await setRole(superAdmin, member, 'moderator', ' Weekends only ').throwOnError()
    // Giving the same role again succeeds but changes nothing: its note appears neither in the log
    // nor among the notifications checked below.
    await setRole(superAdmin, member, 'moderator', 'Given already').throwOnError()
    // The member started as an admin, so a single row here means that the new role replaced the
    // old one.
    expect(await roles()).toEqual([{ role: 'moderator', assigned_by: superAdmin }])
    // The note was sent with blanks around it and is stored trimmed, behind the member's handle
    // and the name of the role.
    expect(
      await asOwner('select admin_id, notes from moderation_logs where target_id = $1', [member]),
    ).toEqual([{ admin_id: superAdmin, notes: '@lea → Moderator: Weekends only' }])
    expect((await clientFor(member).from('notifications').select('type, body')).data).toEqual([
      { type: 'staff_role_changed', body: 'Weekends only' },
    ])
    await setRole(superAdmin, member, 'user').throwOnError()
    // Being a plain user is stored as having no row at all.
    expect(await roles()).toEqual([])
  })
})
