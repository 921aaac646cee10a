import { once } from 'node:events'
import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { WebSocket } from 'ws'
import { changesBesideViews } from '../../src/lib/discovery/activity/use-live-market.ts'
import { signToken } from '../auth/jwt.ts'
import { startTestBackend, type TestBackend, type TestUser } from '../testing/start-test-backend.ts'

type Event = { eventType: string; table: string; new: Record<string, unknown>; old: Record<string, unknown> }
type Asked = { event?: string; table: string; filter?: string }

let backend: TestBackend
let ana: TestUser
let ben: TestUser
let carl: TestUser

beforeAll(async () => {
  backend = await startTestBackend()
  ana = await backend.createUser()
  ben = await backend.createUser()
  carl = await backend.createUser()
})
afterAll(() => backend?.stop())

const listening = new Set<SupabaseClient>()

/** Joins a channel, and returns the list in which its events are collected. */
async function listen(client: SupabaseClient, ...asked: Asked[]): Promise<Event[]> {
  const heard: Event[] = []
  listening.add(client)
  // A new client doesn't know its token yet, and joining doesn't wait for it.
  await client.realtime.setAuth()
  const channel = client.channel(`test-${Math.random()}`)
  for (const changes of asked)
    channel.on('postgres_changes' as 'system', { event: '*', schema: 'public', ...changes }, (event) =>
      heard.push(event as Event),
    )
  await new Promise<void>((resolve, reject) =>
    channel.subscribe((status, error) => (status === 'SUBSCRIBED' ? resolve() : reject(error ?? status))),
  )
  return heard
}

/** Makes a change and waits for its event: by then, all earlier changes were delivered to everybody. */
async function settle() {
  const client = backend.serviceClient
  const heard = await listen(client, { table: 'profiles' })
  await client
    .from('profiles')
    .update({ bio: `${Math.random()}` })
    .eq('id', carl.id)
  await expect.poll(() => heard.length).toBe(1)
}

const write = (from: TestUser, to: TestUser, body: string) =>
  backend.clientFor(from.id).from('messages').insert({ sender_id: from.id, recipient_id: to.id, body })

test('both parties hear of a message, and nobody else does', async () => {
  const [sender, recipient, stranger, visitor] = await Promise.all(
    [ana.id, ben.id, carl.id, null].map((id) => listen(backend.clientFor(id), { table: 'messages' })),
  )
  const long = '₱"\\ '.repeat(1200)
  expect((await write(ana, ben, long)).error).toBeNull()
  await backend.clientFor(ben.id).from('messages').update({ read_at: new Date() }).eq('recipient_id', ben.id)
  await backend.serviceClient.from('messages').delete().eq('sender_id', ana.id)
  await settle()

  for (const heard of [sender!, recipient!]) {
    expect(heard.map(({ eventType }) => eventType)).toEqual(['INSERT', 'UPDATE', 'DELETE'])
    expect(heard[0]!.new).toMatchObject({ body: long, recipient_id: ben.id, read_at: null })
    // The event of a deletion contains only the key.
    expect(heard[2]!.old).toEqual({ id: heard[0]!.new.id })
  }
  expect([stranger, visitor]).toEqual([[], []])
})

test('a channel hears only the tables, events and rows it asked for', async () => {
  const client = backend.clientFor(ana.id)
  const heard = await listen(
    client,
    { table: 'profiles', event: 'UPDATE', filter: `id=eq.${ana.id.toUpperCase()}` },
    { table: 'messages', event: 'DELETE' },
  )
  await write(ana, ben, 'hello')
  for (const user of [ana, ben])
    await backend.clientFor(user.id).from('profiles').update({ location: 'Cebu' }).eq('id', user.id)
  await settle()
  expect(heard.map(({ table, new: row }) => [table, row.id])).toEqual([['profiles', ana.id]])

  await expect(listen(client, { table: 'user_roles' })).rejects.toThrow('not published')
  await expect(listen(client, { table: 'profiles', filter: 'id=eq.x' })).rejects.toThrow('uuid')
})

test('a filter matches deleted rows of a table with full replica identity', async () => {
  const photo = `${ana.id}/1.jpg`
  const application = {
    user_id: ana.id,
    id_type: 'Passport',
    government_id_url: photo,
    selfie_url: photo,
    social_link: 'ana',
    legal_age_confirmed: true,
  }
  const asked = { table: 'seller_verifications', event: 'DELETE', filter: `user_id=eq.${ana.id}` }
  const [owner, stranger] = await Promise.all(
    [ana, ben].map(({ id }) => listen(backend.clientFor(id), asked)),
  )
  const table = backend.serviceClient.from('seller_verifications')
  expect((await table.insert(application)).error).toBeNull()
  await table.delete().eq('user_id', ana.id)
  await settle()
  expect(owner!.map(({ old }) => old.id_type)).toEqual(['Passport'])
  expect(stranger).toEqual([])
})

test('visitors receive changes of a listing, but no events for its views alone', async () => {
  const heard = await listen(backend.clientFor(null), ...changesBesideViews('listings'))
  const listings = backend.serviceClient.from('listings')
  const card = {
    seller_id: ana.id,
    title: 'Mew',
    category: 'singles',
    game: 'pokemon',
    condition: 'near_mint',
  }
  const { data } = await listings
    .insert({ ...card, price: 5, status: 'approved' })
    .select('id')
    .single()
    .throwOnError()
  await backend.clientFor(null).rpc('increment_listing_views', { _listing_id: data.id }).throwOnError()
  await backend.database.exec('select private.add_listing_views()')
  await listings.update({ price: 4 }).eq('id', data.id).throwOnError()
  await listings.delete().eq('id', data.id).throwOnError()
  await settle()
  expect(heard.map(({ eventType, new: row }) => [eventType, row.price, row.view_count])).toEqual([
    ['INSERT', 5, 0],
    ['UPDATE', 4, 1],
    ['DELETE', undefined, undefined],
  ])
})

test('several updates of a row in one transaction cause a single event with the newest version', async () => {
  const heard = await listen(backend.clientFor(null), ...changesBesideViews('listings'))
  const listing = `(seller_id, title, category, game, condition, price, status, approved_at)
    values ('${ana.id}', 'Mew', 'singles', 'pokemon', 'near_mint', 1, 'approved', now())`
  await backend.database.exec(`do $$ declare mew uuid; begin
    insert into listings ${listing} returning id into mew;
    for peso in 2..9 loop update listings set price = peso where id = mew; end loop;
    update listings set view_count = 1 where id = mew;
  end $$`)
  await settle()
  expect(heard.map(({ eventType, new: row }) => [eventType, row.price])).toEqual([
    ['INSERT', 1],
    ['UPDATE', 9],
  ])
})

test.each([
  ['a message in thousands of pieces', 1, 5000],
  ['thousands of messages at once', 5000, 1],
])('%s ends the connection', async (_, messages, pieces) => {
  const address = `${backend.url.replace('http', 'ws')}/realtime/v1/websocket?vsn=2.0.0&apikey=`
  const socket = new WebSocket(address + backend.publishableKey)
  await once(socket, 'open')
  for (let message = 0; message < messages; message++)
    for (let piece = 1; piece <= pieces; piece++) socket.send(' ', { fin: piece === pieces })
  await once(socket, 'close')
})

test('an open channel receives private messages only while its token is valid', async () => {
  let token = backend.publishableKey
  const client = createClient(backend.url, backend.publishableKey, { accessToken: async () => token })
  const heard = await listen(client, { table: 'messages' })
  const switchToken = async (secondsLeft: number) => {
    const claims = { sub: ben.id, role: 'authenticated', exp: Math.floor(Date.now() / 1000) + secondsLeft }
    token = signToken(claims, backend.settings.jwtSecret)
    await client.realtime.setAuth()
    // Messages are handled in order: once this join is refused or accepted, the token has arrived.
    await listen(client).catch(() => {})
  }
  await write(ana, ben, 'signed out')
  await settle()
  await switchToken(60)
  await write(ana, ben, 'signed in')
  await settle()
  await switchToken(-1)
  await write(ana, ben, 'expired')
  await settle()
  expect(heard.map(({ new: row }) => row.body)).toEqual(['signed in'])
})

test('a member can join at most 200 channels over all connections', async () => {
  const join = (client: SupabaseClient, count: number) =>
    Promise.allSettled(Array.from({ length: count }, () => listen(client, { table: 'profiles' })))
  const { id } = await backend.createUser()
  const [first, second] = [backend.clientFor(id), backend.clientFor(id)]
  const joined = [...(await join(first, 150)), ...(await join(second, 150))]
  expect(joined.filter(({ status }) => status === 'fulfilled')).toHaveLength(200)
  expect(await join(backend.clientFor(ben.id), 1)).toMatchObject([{ status: 'fulfilled' }])
  await Promise.all([first, second].map((client) => client.removeAllChannels()))
})

test('changes that nobody listens to are not announced at all', async () => {
  const parts = () => backend.database.query<{ last_value: number }>('select last_value from realtime.part')
  await Promise.all([...listening].map((client) => client.removeAllChannels()))
  const before = (await parts()).rows
  await write(ana, ben, 'unheard')
  expect((await parts()).rows).toEqual(before)
})

test('row-level security can be checked for single rows of every published table', async () => {
  const { rows } = await backend.database.query<{ name: string }>(
    'select name from realtime.published_tables',
  )
  for (const { name } of rows)
    for (const role of ['anon', 'authenticated', 'service_role'])
      await backend.database.asOwner((query) =>
        query('select * from realtime.readable_rows($1, $2, $3, $4)', [name, role, [{ sub: ana.id }], [{}]]),
      )
  expect(rows.map(({ name }) => name)).toContain('messages')
})
