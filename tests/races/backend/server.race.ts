import { randomUUID } from 'node:crypto'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { createClient } from '@supabase/supabase-js'
import pg from 'pg'
import { afterAll, expect, onTestFinished, test, vi } from 'vitest'
import type { Caller, Database } from '../../../local-backend/database/database.ts'
import { openServerDatabase } from '../../../local-backend/database/open-server-database.ts'
import { readSettings } from '../../../local-backend/settings.ts'
import { startBackend } from '../../../local-backend/start-backend.ts'
import { startPostgres } from '../../../scripts/postgres.ts'

const server = startPostgres()
afterAll(() => server.stop())

async function asAdministrator(database: string, ...statements: string[]) {
  const client = new pg.Client({ host: server.folder, user: 'postgres', database })
  await client.connect()
  for (const statement of statements) await client.query(statement)
  await client.end()
}

// Runs the documentation's own commands, which also tests them.
const [, commands] = readFileSync('docs/deploying.md', 'utf8').match(/```sql\n(create role anon.*?)```/s)!
await asAdministrator('postgres', ...commands!.split(/;\n/).filter(Boolean))
const address = (name = 'holvane') => `postgres://holvane:choose-one@/${name}?host=${server.folder}`

async function open(url: string, fill?: (database: Database) => Promise<void>) {
  const { database } = await openServerDatabase(url, fill)
  return database
}

test('a backend that cannot start on a database says why', async () => {
  await asAdministrator('postgres', 'create database taken owner holvane', 'create role stranger login')
  await asAdministrator('taken', 'create table invoices ()', 'create database empty')
  await expect(open(address('taken'))).rejects.toThrow('holds tables of something else')
  await expect(open(`postgres://stranger@/empty?host=${server.folder}`)).rejects.toThrow('lacks rights')
  await expect(open('postgres://holvane:choose-one@127.0.0.1:1/holvane')).rejects.toThrow('ECONNREFUSED')

  const database = await open(address())
  await expect(open(address())).rejects.toThrow('Another backend uses this database')
  await database.close()
  await expect(open(address(), async () => {})).rejects.toThrow('It holds real data')
})

test('the server ends what takes too long, sooner for a visitor', async () => {
  const database = await open(address())
  onTestFinished(() => database.close())
  const time = async (role: 'anon' | 'authenticated') => {
    const started = Date.now()
    await expect(
      database.as({ role, claims: {} }, (query) => query('select pg_sleep(20)')),
    ).rejects.toMatchObject({ code: '57014' })
    return Math.floor((Date.now() - started) / 1000)
  }
  const [visitor, member] = await Promise.all([time('anon'), time('authenticated')])
  expect(visitor).toBeGreaterThanOrEqual(3)
  expect(member).toBeGreaterThan(visitor)
})

const [school, elsewhere, cafe] = ['198.51.100.7', '203.0.113.9', '198.51.100.8']
const member = (address?: string) => ({
  role: 'authenticated' as const,
  claims: { sub: randomUUID() },
  address,
})
const visitor = (address: string) => ({ role: 'anon' as const, claims: {}, address })
const many = <T>(count: number, make: () => T) => Array.from({ length: count }, make)

// Reads without a caller come from the backend itself, for example when it signs somebody in.
test.each<[string, Caller[], number, (Caller | undefined)[]]>([
  [
    'a few callers keep nobody else',
    [...many(11, member), ...many(2, () => visitor(school)), ...many(2, () => visitor(cafe))],
    3,
    [member(), visitor(elsewhere)],
  ],
  ['five accounts keep none of their neighbours', many(5, () => member(school)), 3, [member(school)]],
  [
    'thirty accounts behind one address keep nobody elsewhere',
    many(30, () => member(school)),
    1,
    [member(elsewhere)],
  ],
  ['jobs keep no sign-in', many(10, () => ({ role: 'service_role', claims: {} })), 1, [undefined]],
])('the slow reads of %s waiting', async (_, callers, each, others) => {
  const database = await open(address())
  onTestFinished(() => database.close())
  const read = (caller: Caller | undefined, sql: string) =>
    caller ? database.as(caller, (query) => query(sql)) : database.query(sql)
  // Two seconds are enough to open all connections, even on a busy machine.
  const flood = many(each, () => callers)
    .flat()
    .map((caller) => read(caller, 'select pg_sleep(2)'))
  const started = Date.now()
  for (const other of others) await read(other, 'select')
  expect(Date.now() - started).toBeLessThan(1900)
  await Promise.all(flood)
})

/** Starts a backend with this database for one test. */
async function serve(database: Database) {
  const dataDir = mkdtempSync(join(tmpdir(), 'holvane-test-'))
  const settings = readSettings({ DATA_DIR: dataDir, BACKEND_PORT: '0' })
  const backend = await startBackend({ settings, database })
  onTestFinished(async () => {
    await backend.close()
    await database.close()
    rmSync(dataDir, { recursive: true, force: true })
  })
  return settings
}

test('reads whose clients have disconnected keep nobody waiting', async () => {
  const database = await open(address())
  await database.exec(`create function public.nap() returns void language sql stable as 'select pg_sleep(1)';
    grant execute on function public.nap to anon`)
  const { url, publishableKey } = await serve(database)
  const headers = { apikey: publishableKey, 'x-forwarded-for': school }
  const nap = (signal?: AbortSignal) => fetch(`${url}/rest/v1/rpc/nap`, { headers, signal })
  const leaving = new AbortController()
  const left = many(40, () => nap(leaving.signal))
  await sleep(500)
  leaving.abort()
  await Promise.allSettled(left)
  const started = Date.now()
  expect((await nap()).ok).toBe(true)
  expect(Date.now() - started).toBeLessThan(4000)
})

test('while Postgres restarts, requests get a 503; then reads, writes and live changes go on by themselves', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'log').mockReturnValue()
  const settings = await serve(await open(address()))
  const client = createClient(settings.url, settings.serviceRoleKey, { auth: { persistSession: false } })
  onTestFinished(async () => {
    await client.removeAllChannels()
  })
  const read = async () => (await client.from('app_settings').select()).status

  const heard: unknown[] = []
  let joined = 0
  client
    .channel('posts')
    .on('postgres_changes', { event: '*', schema: 'public', table: 'profiles' }, (event) => heard.push(event))
    .subscribe((status) => status === 'SUBSCRIBED' && joined++)
  await expect.poll(() => joined).toBe(1)

  const reads = Promise.all(Array.from({ length: 30 }, read))
  server.halt()
  await reads
  expect(await read()).toBe(503)
  server.resume()
  await expect.poll(read, { timeout: 20_000 }).toBe(200)

  // Pages refetch after they have rejoined a channel, since missed events are not repeated.
  await expect.poll(() => joined, { timeout: 30_000 }).toBe(2)
  const account = { email: 'ana@holvane.test', password: 'restart-Pass-1', email_confirm: true }
  expect((await client.auth.admin.createUser(account)).error).toBeNull()
  await expect.poll(() => heard.length).toBeGreaterThan(0)
})
