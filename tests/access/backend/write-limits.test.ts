import { randomUUID } from 'node:crypto'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, clientFor, asOwner } = market
afterAll(() => market.stop())

const many = <Row>(row: Row) => Array<Row>(2000).fill(row)
const AT_ONCE = 'That is too much at once. Please do it in smaller steps.'
const AN_HOUR = 'You have done this too often in the last hour. Please try again later.'
const countOf = async (table: string) => (await asOwner(`select from ${table}`)).length

test.each([
  ['messages', { sender_id: buyer, recipient_id: seller, body: 'Hi' }, buyer],
  ['user_interest_signals', { user_id: buyer, signal_type: 'view_listing' }, buyer],
  ['search_events', { query: 'Mew' }, null],
])('one request cannot fill %s', async (table, row, caller) => {
  expect((await clientFor(caller).from(table).insert(many(row))).error?.message).toBe(AT_ONCE)
  expect(await countOf(table)).toBe(0)
  await clientFor(caller).from(table).insert([row, row]).throwOnError()
  await market.serviceClient.from(table).insert(many(row).slice(0, 30)).throwOnError()
  expect(await countOf(table)).toBe(32)
})

test('one request cannot change or delete a whole shop', async () => {
  for (let count = 0; count < 21; count++) await market.makeListing()
  const own = clientFor(seller).from('listings')
  expect((await own.update({ price: 5 }).eq('seller_id', seller)).error?.message).toBe(AT_ONCE)
  expect((await own.delete().eq('seller_id', seller)).error?.message).toBe(AT_ONCE)
  expect(await asOwner('select from listings where price = 1000')).toHaveLength(21)
})

test('a seller can create at most 100 listings an hour', async () => {
  const listing = {
    seller_id: other,
    title: 'Mew',
    category: 'singles',
    game: 'pokemon',
    condition: 'near_mint',
  }
  const errors = []
  for (const size of [20, 20, 20, 20, 20, 1]) {
    const rows = Array.from({ length: size }, (_, place) => ({ ...listing, price: place + 1 }))
    errors.push((await clientFor(other).from('listings').insert(rows)).error?.message)
  }
  expect(errors).toEqual([...Array(5).fill(undefined), AN_HOUR])
})

test('one request can mark a long conversation as read', async () => {
  await asOwner(
    `insert into messages (sender_id, recipient_id, body) select $1, $2, 'Hi' from generate_series(1, 200)`,
    [other, seller],
  )
  const marked = await clientFor(seller)
    .from('messages')
    .update({ read_at: '2026-01-01' })
    .eq('sender_id', other)
    .select('id')
  expect(marked.data).toHaveLength(200)
})

test('an hour’s rows are counted for each member, also those that a function writes for them', async () => {
  await asOwner(`update private.write_limits set rows_an_hour = 2 where table_name = 'offers'`)
  const listing = await market.makeListing()
  let price = 900
  const offer = (user: string) =>
    clientFor(user).rpc('make_offer', { _listing_id: listing, _amount: price++ })
  const errors = []
  for (const user of [buyer, buyer, buyer, other]) errors.push((await offer(user)).error?.message)
  expect(errors).toEqual([undefined, undefined, AN_HOUR, undefined])
  await asOwner(`update private.hourly_writes set since = since - interval '1 hour'`)
  expect((await offer(buyer)).error).toBeNull()
})

test.each([
  ['card_watches', (n: number) => ({ card_key: `card ${n}` })],
  ['saved_searches', () => ({ name: 'Mine', type: 'listing', filters: {} })],
  ['lf_posts', () => ({ title: 'LF Mew', game: 'pokemon', category: 'single' })],
])('a member keeps only so many %s, and can always delete some', async (table, makeRow) => {
  await asOwner(
    'update private.write_limits set rows_in_all = 2 where table_name = $1 and rows_in_all is not null',
    [table],
  )
  const add = async (user: string, n: number) =>
    (
      await clientFor(user)
        .from(table)
        .insert({ user_id: user, ...makeRow(n) })
    ).error?.message
  expect([await add(buyer, 1), await add(buyer, 2)]).toEqual([undefined, undefined])
  expect(await add(buyer, 3)).toBe('You can keep at most 2 of these.')
  expect(await add(other, 1)).toBeUndefined()
  await clientFor(buyer).from(table).delete().eq('user_id', buyer).throwOnError()
  expect(await add(buyer, 3)).toBeUndefined()
})

test('of LF posts, only the open ones count, also when they are opened again', async () => {
  await asOwner(`update private.write_limits set rows_in_all = 1 where table_name = 'lf_posts'`)
  const post = async (id: string) =>
    (
      await clientFor(seller)
        .from('lf_posts')
        .insert({ id, user_id: seller, title: 'LF Mew', game: 'pokemon', category: 'single' })
    ).error?.message
  const setStatus = async (id: string, status: string) =>
    (await clientFor(seller).from('lf_posts').update({ status }).eq('id', id)).error?.message
  const [first, second] = [randomUUID(), randomUUID()]
  const FULL = 'You can keep at most 1 of these.'
  expect([await post(first), await post(second)]).toEqual([undefined, FULL])
  expect([await setStatus(first, 'found'), await post(second)]).toEqual([undefined, undefined])
  expect(await setStatus(first, 'open')).toBe(FULL)
  expect([await setStatus(second, 'closed'), await setStatus(first, 'open')]).toEqual([undefined, undefined])
})

test('searches of visitors are counted for the network that they come from', async () => {
  await asOwner(`update private.write_limits set rows_an_hour = 2 where table_name = 'visitor_searches'`)
  const search = (address: string) =>
    market.database
      .as({ role: 'anon', claims: { role: 'anon' }, address }, (query) =>
        query(`insert into search_events (query) values ('mew')`),
      )
      .then(
        () => 'ok',
        (error: Error) => error.message,
      )
  const verdicts = []
  for (const address of ['203.0.113.9', '::ffff:203.0.113.9', '203.0.113.9:5678', '::ffff:203.0.113.10']) {
    verdicts.push(await search(address))
  }
  expect(verdicts).toEqual(['ok', 'ok', AN_HOUR, 'ok'])
  const home = ['2001:db8::1', '2001:db8::2', '2001:db8:0:1::1', '2001:db8:1::1']
  expect([
    await search(home[0]!),
    await search(home[1]!),
    await search(home[2]!),
    await search(home[3]!),
  ]).toEqual(['ok', 'ok', AN_HOUR, 'ok'])
})

test('uploads are counted, and so are their bytes', async () => {
  const upload = async (user: string, name: string, size: number) => {
    const photo = new Blob([Buffer.from('ffd8ff'.padEnd(2 * size, '0'), 'hex')], { type: 'image/jpeg' })
    const files = clientFor(user).storage.from('avatars')
    return (await files.upload(`${user}/${name}.jpg`, photo)).error?.message
  }
  await asOwner(`update private.write_limits set rows_an_hour = 100 where table_name = 'uploaded_bytes'`)
  expect(await upload(other, 'large', 101)).toBe(AN_HOUR)
  expect(await upload(other, 'small', 60)).toBeUndefined()
  await asOwner(`update private.write_limits set rows_an_hour = 1 where table_name = 'objects'`)
  expect(await upload(buyer, 'first', 30)).toBeUndefined()
  expect(await upload(buyer, 'second', 30)).toBe(AN_HOUR)
  // The hosted backend stores a member's file with the rights of the service role.
  const storeFor = (member: string, name: string) =>
    market.database.as({ role: 'service_role', claims: { role: 'service_role' } }, (query) =>
      query(
        `insert into storage.objects (bucket_id, name, owner_id, version) values ('avatars', $1, $2, gen_random_uuid())`,
        [name, member],
      ),
    )
  await expect(storeFor(buyer, 'third.jpg')).rejects.toMatchObject({ code: '42501', message: AN_HOUR })
  await storeFor(seller, 'first.jpg')
  expect(await asOwner(`select from storage.objects where owner_id = $1`, [buyer])).toHaveLength(1)
})
