/*
 * Builds the app for production with an extra server function, then sends requests straight to its
 * `fetch` handler, to check how sessions, settings and input sizes are judged, and in which order.
 * The tests share one backend and one loaded app, so the build runs only once. What differs is the
 * environment: `connectTo` stubs the Supabase settings, and the stubs are removed after each test.
 * Callers get tokens signed with the backend's own secret, without a login.
 */
import { spawnSync } from 'node:child_process'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { signToken } from '../../local-backend/auth/jwt'
import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend'
import { loadApp } from '../../scripts/serve'

let backend: TestBackend
let app: Awaited<ReturnType<typeof loadApp>>

beforeAll(async () => {
  backend = await startTestBackend()
  const BUILD_DIR = 'node_modules/.cache/server-functions'
  const config = ['--config', 'tests/server-functions/vite.config.ts', '--logLevel', 'error']
  const build = ['node_modules/vite/bin/vite.js', 'build', ...config]
  const env = { ...process.env, NODE_ENV: 'production', BUILD_DIR }
  // Waits for the build to end, and stops here if it failed. A build killed by a signal has the
  // status null, which fails too.
  expect(spawnSync(process.execPath, build, { env, stdio: 'inherit' }).status).toBe(0)
  app = await loadApp(BUILD_DIR)
}, 120_000)
afterAll(() => backend.stop())
afterEach(() => vi.unstubAllEnvs())

/**
 * Defaults only replace undefined, so `{ key: '' }` keeps the backend's URL and leaves the key
 * empty, which the app reports as missing.
 */
function connectTo({ url = backend.url, key = backend.publishableKey }) {
  vi.stubEnv('SUPABASE_URL', url)
  vi.stubEnv('SUPABASE_PUBLISHABLE_KEY', key)
}

/**
 * Signs a token that is valid for 600 seconds. The claims are spread last, so `exp: 1` replaces
 * that expiry with a time in 1970.
 */
const makeToken = (claims: object, secret = backend.settings.jwtSecret) => {
  const exp = Math.floor(Date.now() / 1000) + 600
  return signToken({ role: 'authenticated', aud: 'authenticated', exp, ...claims }, secret)
}

async function callWhoAmI(authorization?: string) {
  const headers = { 'sec-fetch-site': 'same-origin', ...(authorization && { authorization }) }
  return app.fetch(new Request('http://localhost/_serverFn/whoAmI', { headers }))
}

test('a call without a valid session is refused with a reason in plain text', async () => {
  connectTo({})
  const { id } = await backend.createUser()
  // The third token is valid in itself: only the lower-case scheme gets it refused. The later ones
  // have the right scheme, but no valid session behind it.
  const refusals: [string | undefined, string][] = [
    [undefined, 'No authorization header provided'],
    ['Basic YTpi', 'Only Bearer tokens are supported'],
    [`bearer ${makeToken({ sub: id })}`, 'Only Bearer tokens are supported'],
    ['Bearer abc', 'Invalid token'],
    [`Bearer ${makeToken({ sub: id, exp: 1 })}`, 'Invalid token'],
    [`Bearer ${makeToken({ sub: id }, 'the secret of somebody else')}`, 'Invalid token'],
    [`Bearer ${backend.publishableKey}`, 'Invalid token'],
  ]
  for (const [authorization, reason] of refusals) {
    const answer = await callWhoAmI(authorization)
    expect([answer.status, await answer.text()]).toEqual([401, `Unauthorized: ${reason}`])
  }
})

test('missing settings are reported before the caller is checked', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const settings: [Parameters<typeof connectTo>[0], string][] = [
    [{ url: '', key: '' }, 'SUPABASE_URL, SUPABASE_PUBLISHABLE_KEY'],
    [{ key: '' }, 'SUPABASE_PUBLISHABLE_KEY'],
  ]
  for (const [setting, names] of settings) {
    connectTo(setting)
    // Sends no token, so the answer would be 401 if the caller were checked first.
    const answer = await callWhoAmI()
    const message = `Missing Supabase environment variable(s): ${names}. Connect Supabase in Brenvik Cloud.`
    expect([answer.status, await answer.text()]).toEqual([500, message])
    expect(log).toHaveBeenLastCalledWith(`[Supabase] ${message}`)
  }
})

test('two callers at once each act as themselves', async () => {
  connectTo({})
  const users = await Promise.all([backend.createUser(), backend.createUser()])
  const rows = users.map(({ id }) => ({ user_id: id }))
  // Works whether or not the rows exist already, so that each user has one to read.
  await backend.serviceClient.from('notification_prefs').upsert(rows).throwOnError()
  // The calls overlap, so an identity kept in state shared between requests could show up in the
  // wrong answer.
  const answers = await Promise.all(users.map(({ id }) => callWhoAmI(`Bearer ${makeToken({ sub: id })}`)))
  expect(await Promise.all(answers.map((answer) => answer.json()))).toEqual(
    users.map(({ id }) => ({ userId: id, role: 'authenticated', readable: [id] })),
  )
})

test('input that shared references make endless is refused first of all', async () => {
  // The wire format of a list that contains the same list twice, nested 40 times.
  let list: object = { t: 9, i: 1, a: [], o: 0 }
  // Each round doubles the expanded size, while the JSON grows by a few characters: list 2 holds
  // list 1 twice, and list 40 would hold 2^39 copies of it.
  for (let i = 2; i <= 40; i++) list = { t: 9, i, a: [list, { t: 4, i: i - 1 }], o: 0 }
  const input = {
    t: { t: 10, i: 0, p: { k: ['data'], v: [list] }, o: 0 },
    f: 63,
    m: Array.from(Array(40).keys()),
  }
  const address = `http://localhost/_serverFn/whoAmI?payload=${encodeURIComponent(JSON.stringify(input))}`
  const answer = await app.fetch(new Request(address, { headers: { 'sec-fetch-site': 'same-origin' } }))
  expect(answer.status).toBe(413)
})

test('a large input is not even read before its sender has signed in', async () => {
  connectTo({})
  const { id } = await backend.createUser()
  const send = async (token: string) => {
    const headers = {
      'sec-fetch-site': 'same-origin',
      'content-type': 'application/json',
      'content-length': '7000000',
      authorization: `Bearer ${token}`,
    }
    let isRead = false
    const body = new ReadableStream(
      {
        // Runs only once something reads the body. With the default `highWaterMark` of 1, the
        // stream would pull on its own at construction, and `isRead` would be true even for a
        // refused caller.
        pull(input) {
          isRead = true
          input.close()
        },
      },
      { highWaterMark: 0 },
    )
    // Node demands `duplex` for a request whose body is a stream.
    const call = { method: 'POST', headers, body, duplex: 'half' }
    const { status } = await app.fetch(new Request('http://localhost/_serverFn/getPublicShare', call))
    return [status === 401, isRead]
  }
  expect(await send('abc')).toEqual([true, false])
  expect(await send(makeToken({ sub: id }))).toEqual([false, true])
})

test("input limits depend on the caller, and are higher for a member's photo", async () => {
  connectTo({})
  const [member, admin] = await Promise.all([
    backend.createUser(),
    backend.createUser({ staffRole: 'admin' }),
  ])
  const text = 'x'.repeat(2_000_000)
  // The text lengths enclose the limits: a visitor's lies between 60,000 and 70,000 characters, a
  // member's between 900,000 and 2,000,000. The same 2,000,000 pass as a member's photo or from an
  // admin.
  const inputs: [string, string | null, string, number][] = [
    ['a text from a visitor', null, 'x'.repeat(60_000), 200],
    ['a long text from a visitor', null, 'x'.repeat(70_000), 413],
    ['a long text from a member', member.id, 'x'.repeat(900_000), 200],
    ['an endless text from a member', member.id, text, 413],
    ['a photo from a member', member.id, `data:image/png;base64,${text}`, 200],
    ['an endless text from an admin', admin.id, text, 200],
  ]
  const statuses = inputs.map(async ([name, sub, s]) => {
    const headers = new Headers({ 'sec-fetch-site': 'same-origin', 'content-type': 'application/json' })
    if (sub) headers.set('authorization', `Bearer ${makeToken({ sub })}`)
    // Without a `content-length`, as from a proxy that forwards bodies in chunks.
    const body = JSON.stringify({ t: { t: 1, s }, f: 63, m: [] })
    const call = { method: 'POST', headers, body }
    return [name, (await app.fetch(new Request('http://localhost/_serverFn/getPublicShare', call))).status]
  })
  expect(await Promise.all(statuses)).toEqual(inputs.map(([name, , , status]) => [name, status]))
})
