import { afterAll, beforeEach, expect, test } from 'vitest'
import { expandSearch, formsToFind } from '@/lib/discovery/browse/expand-search'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, moderator, admin, makeListing, asOwner, clientFor } = market
afterAll(() => market.stop())
beforeEach(() => asOwner('truncate notifications, saved_searches cascade'))

const names = new Map(
  Object.entries({ seller, buyer, other, moderator, admin }).map(([name, id]) => [id, name]),
)
/** Returns who got which notification, as "name: type". */
async function told() {
  const rows = await asOwner<{ user_id: string; type: string }>('select user_id, type from notifications')
  return rows.map((row) => `${names.get(row.user_id)}: ${row.type}`).sort()
}
const update = (user: string, id: string, change: object) =>
  clientFor(user).from('listings').update(change).eq('id', id).throwOnError()

test('staff are notified of a pending listing, and its seller of their decision', async () => {
  const id = await makeListing({ status: 'pending', approved_at: null })
  expect(await told()).toEqual(['admin: admin_pending_listing', 'moderator: admin_pending_listing'])
  await asOwner('truncate notifications cascade')
  await update(moderator, id, { status: 'rejected', rejection_reason: 'Blurry photos' })
  await update(moderator, id, { status: 'approved' })
  await clientFor(seller).rpc('reserve_listing', { _id: id, _hours: 1 })
  await clientFor(seller).rpc('unreserve_listing', { _id: id })
  expect(await told()).toEqual(['seller: listing_approved', 'seller: listing_rejected'])
})

test('a saved search tells its owner once, when a listing first becomes public', async () => {
  const suspended = (await market.createUser()).id
  await asOwner('update profiles set banned = true where id = $1', [suspended])
  const searches: [string, object, boolean?][] = [
    [buyer, { q: 'vmax umbreon', game: 'pokemon', min: 0, max: 1000 }],
    [buyer, { category: 'singles' }],
    [seller, { q: 'umbreon' }],
    [other, { min: 'cheap' }],
    [moderator, { q: '%' }],
    [admin, { max: 999 }],
    [admin, { game: 'pokemon' }, false],
    [suspended, { game: 'pokemon' }],
  ]
  for (const [user_id, filters, notify = true] of searches) {
    await asOwner(
      `insert into saved_searches (user_id, name, type, filters, notify) values ($1, 'Mine', 'listing', $2, $3)`,
      [user_id, filters, notify],
    )
  }
  const id = await makeListing({ status: 'rejected', approved_at: null })
  await update(moderator, id, { status: 'approved' })
  await update(seller, id, { title: 'Umbreon V' })
  await update(moderator, id, { status: 'approved' })
  const matches = (await told()).filter((line) => line.endsWith('saved_search_listing'))
  expect(matches).toEqual(['buyer: saved_search_listing'])
})

const cardIds = Array.from({ length: 25 }, (_, n) => `base1-${n + 1}`).join(' ')
test.each([
  ['breon', 'Umbreon VMAX', true],
  ['moonbreon', 'Umbreon VMAX', true],
  ['Pokémon umbreon', 'Umbreon VMAX', true],
  ['Lorcana umbreon', 'Umbreon VMAX', false],
  ['game', 'Umbreon VMAX', false],
  ['single strike urshifu', 'Rapid Strike Urshifu', false],
  ['sar', 'Special Illustration Rare Mew', true],
  ['sar', 'Special Illustration Mew, rare', false],
  ["\\ ' :* | !", 'Umbreon VMAX', false],
  [cardIds, cardIds, true],
  ['Supercalifragilisticexpialidocious', 'Supercalifragilistic expialidocious', false],
])('a saved search finds what the browse page finds (%#)', async (q, description, isTold) => {
  const search = { user_id: buyer, name: 'Mine', type: 'listing', filters: { q }, notify: true }
  await clientFor(buyer)
    .from('saved_searches')
    .insert({ ...search, word_forms: formsToFind(expandSearch(q)) })
    .throwOnError()
  const id = await makeListing({ title: 'x', description, status: 'pending', approved_at: null })
  await update(moderator, id, { status: 'approved' })
  expect((await told()).includes('buyer: saved_search_listing')).toBe(isTold)
})

test('members who saved a listing are notified of one price drop of 1 % or more a day, and of the sale', async () => {
  const listing_id = await makeListing()
  await clientFor(buyer).from('wishlists').insert({ user_id: buyer, listing_id })
  for (const price of [995, 1100, 900, 899]) await update(seller, listing_id, { price })
  expect(await told()).toEqual(['buyer: price_drop'])
  const [drop] = await asOwner('select body, link from notifications')
  // The drop is measured from the price before the raise.
  expect(drop).toEqual({ body: 'Umbreon VMAX · ₱995 → ₱900', link: `/listing/${listing_id}` })

  // The admin has saved the listing, too, but buys it, and so knows that it was sold.
  await clientFor(admin).from('wishlists').insert({ user_id: admin, listing_id })
  const terms = { final_price: 899, transaction_type: 'meetup' }
  const sale = { listing_id, seller_id: seller, buyer_id: admin, ...terms }
  await clientFor(seller).from('verified_sales').insert(sale).throwOnError()
  expect((await told()).filter((line) => line.endsWith('listing_sold'))).toEqual(['buyer: listing_sold'])
})

test.each([
  ['approve', 'sell', 'confirm'],
  ['sell', 'approve', 'confirm'],
  ['sell', 'confirm', 'approve'],
])('both sides of a sale are told what to do next: %s, %s, %s', async (...steps) => {
  const listing_id = await makeListing({ status: 'pending', approved_at: null })
  const sale = { listing_id, seller_id: seller, buyer_id: buyer, title: '', game: '', category: '' }
  const sales = (user: string) => clientFor(user).from('verified_sales')
  const run: Record<string, () => PromiseLike<unknown>> = {
    approve: () => update(moderator, listing_id, { status: 'approved' }),
    sell: () =>
      sales(seller)
        .insert({ ...sale, final_price: 1, transaction_type: 'meetup' })
        .throwOnError(),
    confirm: () => sales(buyer).update({ buyer_confirmed: true }).eq('listing_id', listing_id).throwOnError(),
  }
  for (const step of steps) await run[step]!()
  expect((await told()).filter((line) => /: (sale|review)_/.test(line))).toEqual([
    'buyer: review_available',
    'buyer: sale_confirm_request',
    'seller: review_available',
    'seller: sale_confirmed',
  ])
})

test("no member's name or title makes a notification look like one from Holvane", async () => {
  const name = 'Your account is suspended'
  const profile = clientFor(seller).from('profiles')
  for (const claimed of ['Holvane Support', 'Ｈｏｌ-vane', 'HoIvane'])
    expect((await profile.update({ display_name: claimed }).eq('id', seller)).error?.message).toBe(
      'Only our team can be called Holvane.',
    )
  await profile.update({ display_name: name }).eq('id', seller).throwOnError()
  expect((await profile.update({ display_name: 'Another' }).eq('id', seller)).error?.message).toContain(
    'once every 30 days',
  )
  await market.insert(seller, 'messages', { sender_id: seller, recipient_id: buyer, body: 'Hi' })

  const listing_id = await makeListing({ title: name, status: 'pending', approved_at: null })
  const terms = { final_price: 5, transaction_type: 'meetup' }
  await market.insert(seller, 'verified_sales', { listing_id, seller_id: seller, buyer_id: buyer, ...terms })
  expect(
    await asOwner(
      'select title, body, listing_id from notifications where user_id = $1 order by created_at',
      [buyer],
    ),
  ).toEqual([
    { title: `Message from ${name}`, body: 'Hi', listing_id: null },
    { title: 'Did you buy this?', body: `From ${name} · ₱5`, listing_id: null },
  ])
})

test('sellers are notified of queues and messages, and staff of reports', async () => {
  const listing_id = await makeListing()
  // A notification of the same type that another member sends themselves must not replace the seller's.
  const decoy = { user_id: other, type: 'listing_interest', title: 'x', listing_id, related_user_id: buyer }
  await clientFor(other).from('notifications').insert(decoy).throwOnError()
  const queue = clientFor(buyer).from('listing_interest')
  for (let time = 0; time < 2; time++) {
    await queue.insert({ user_id: buyer, listing_id }).throwOnError()
    await queue.delete().eq('listing_id', listing_id).throwOnError()
  }
  await clientFor(buyer)
    .from('reports')
    .insert({ listing_id, reporter_id: buyer, reason: 'scam' })
    .throwOnError()
  await clientFor(buyer)
    .from('messages')
    .insert({ sender_id: buyer, recipient_id: seller, body: 'Hi' })
    .throwOnError()
  expect(await told()).toEqual([
    'admin: admin_open_report',
    'moderator: admin_open_report',
    'other: listing_interest',
    'seller: listing_interest',
    'seller: message',
  ])
})

test('a blocked member causes no notifications, except for answers that the recipient waits for', async () => {
  const [listing, saved] = [await makeListing(), await makeListing({ seller_id: other })]
  const sold = {
    title: 'Mew',
    game: 'pokemon',
    category: 'singles',
    final_price: 5,
    transaction_type: 'meetup',
  }
  const wish = { title: 'LF Mew', game: 'pokemon', category: 'single' }
  const rows: [string, object][] = [
    ['blocked_users', { blocker_id: seller, blocked_id: other }],
    ['saved_searches', { user_id: seller, name: 'Mine', type: 'lf', filters: {} }],
    ['wishlists', { user_id: seller, listing_id: saved }],
    ['seller_follows', { user_id: seller, seller_id: other }],
    ['breaker_follows', { user_id: seller, breaker_id: other }],
    ['lf_posts', { user_id: other, ...wish }],
    ['verified_sales', { seller_id: other, buyer_id: seller, ...sold }],
    ['verified_sales', { seller_id: seller, buyer_id: other, ...sold }],
    ['listing_interest', { user_id: other, listing_id: listing }],
    ['seller_updates', { seller_id: other, body: 'News' }],
    [
      'breaks',
      {
        breaker_id: other,
        title: 'Live',
        platform: 'twitch',
        stream_url: 'https://a.test',
        ends_at: '2999-01-01',
      },
    ],
  ]
  for (const [table, row] of rows) await market.serviceClient.from(table).insert(row).throwOnError()
  await update(other, saved, { price: 900 })
  await clientFor(other)
    .from('verified_sales')
    .update({ buyer_rejected: true })
    .eq('buyer_id', other)
    .throwOnError()
  expect((await told()).filter((line) => line.startsWith('seller'))).toEqual(['seller: sale_rejected'])
})

test("a deleted member's messages leave the bell of others, but not the report that they made", async () => {
  const { id } = await market.createUser()
  const listing_id = await makeListing()
  for (const [table, row] of [
    ['messages', { sender_id: id, recipient_id: seller, body: 'Hi' }],
    ['reports', { reporter_id: id, listing_id, reason: 'scam' }],
  ] as const)
    await clientFor(id).from(table).insert(row).throwOnError()
  await asOwner('delete from auth.users where id = $1', [id])
  expect(await told()).toEqual(['admin: admin_open_report', 'moderator: admin_open_report'])
})

test.each([
  ['LF posts', 5, 'lf_posts', { title: 'LF Mew', game: 'pokemon', category: 'single' }],
  [
    'sales',
    20,
    'verified_sales',
    { title: 'x', game: 'pokemon', category: 'singles', final_price: 5, transaction_type: 'meetup' },
  ],
])("of one member's %s, another gets at most %i notifications an hour", async (_what, times, table, row) => {
  const [author, reader] = [(await market.createUser()).id, (await market.createUser()).id]
  const search = { user_id: reader, name: 'Mine', type: 'lf', filters: {} }
  await market.serviceClient.from('saved_searches').insert(search).throwOnError()
  const parties = table === 'lf_posts' ? { user_id: author } : { seller_id: author, buyer_id: reader }
  await market.serviceClient
    .from(table)
    .insert(Array(times).fill({ ...parties, ...row }))
    .throwOnError()
  await market.serviceClient
    .from(table)
    .insert({ ...parties, ...row })
    .throwOnError()
  expect(await asOwner('select from notifications where user_id = $1', [reader])).toHaveLength(times)
})

test('members can read and mark only their own notifications', async () => {
  const notifications = (user: string) => clientFor(user).from('notifications')
  const row = { user_id: buyer, type: 'message', title: 'Test', link: '/debug/push' }
  expect((await notifications(other).insert(row)).error?.code).toBe('42501')
  expect((await notifications(buyer).insert({ ...row, link: '//evil.test' })).error?.code).toBe('23514')
  expect((await notifications(buyer).insert(row)).error).toBeNull()
  const read = { read_at: new Date().toISOString() }
  expect((await notifications(other).select()).data).toEqual([])
  expect((await notifications(other).update(read).eq('user_id', buyer).select()).data).toEqual([])
  expect((await notifications(buyer).update(read).eq('user_id', buyer).select()).data).toHaveLength(1)
  expect((await notifications(buyer).update({ title: 'x' }).eq('user_id', buyer)).error?.code).toBe('42501')
})
