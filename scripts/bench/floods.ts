import { fork } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { on, once } from 'node:events'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { createClient } from '@supabase/supabase-js'
import sharp from 'sharp'
import { WebSocket } from 'ws'
import type { Settings } from '../../local-backend/settings.ts'
import { findFreePort } from '../ports.ts'
import { format, makeBenchFolder } from './measure.ts'

const SECONDS = 6
const PASSWORD = 'a long enough password'
const FLOODER = '198.51.100.7'
const NEIGHBOUR = '203.0.113.9'

interface Site {
  url: string
  app: string
  key: string
  /** Id of the member who sends the floods. */
  id: string
  token: string
  listing: string
}

/** Floods of requests that one member, or one visitor, can send. */
const FLOODS: Record<string, (site: Site) => Promise<unknown>> = {
  passwords: (site) =>
    many(300, () => send(site, 'PUT', '/auth/v1/user', JSON.stringify({ password: PASSWORD }))),
  pictures: (site) =>
    many(60, (n) => send(site, 'GET', `${renditionOf(site.id, 'vast.avif')}?width=${n + 1}`)),
  uploads: (site) => {
    const photo = new Blob([Buffer.from('ffd8ff'.padEnd(40_000_000, '0'), 'hex')], { type: 'image/jpeg' })
    return many(16, (n) => send(site, 'POST', `/storage/v1/object/listing-images/${site.id}/${n}.jpg`, photo))
  },
  queries: (site) =>
    many(300, () =>
      send(site, 'GET', '/rest/v1/browse_listings?select=*&search_text=ilike.*q*z*&order=title'),
    ),
  'live events': async (site) => {
    await many(100, () => joinChannels(site))
    const edit = (n: number) => JSON.stringify({ price: n + 1 })
    await many(20, (n) => send(site, 'PATCH', `/rest/v1/listings?id=eq.${site.listing}`, edit(n)))
  },
  'large bodies': async ({ app, token }) => {
    const headers = {
      'content-type': 'application/json',
      'x-forwarded-for': FLOODER,
      // Sends this as a member, because a visitor's body would be refused before it is read.
      authorization: `Bearer ${token}`,
    }
    const body = `{"t":{"t":9,"i":0,"a":[${Array(500_000).fill('{"t":0,"s":1}')}]},"f":31,"m":[]}`
    const call = { method: 'POST', headers: { ...headers, 'sec-fetch-site': 'same-origin' }, body }
    for (let round = 0; round < 10; round++)
      await many(16, async () => (await fetch(`${app}/_serverFn/getPublicShare`, call)).arrayBuffer())
  },
}

/** Measures the longest time that others wait for a response while one member sends these floods in turn. */
export async function benchFloods(settings: Settings): Promise<string> {
  const app = await startApp(settings)
  const site = { ...(await prepareSite(settings)), app }
  const waits = { read: 0, 'sign-in': 0, thumbnail: 0, page: 0 }
  for (const name of Object.keys(FLOODS)) {
    // Each flood has its own process, so that the responses to it don't distort the measured times.
    const flood = fork(import.meta.filename, [name, JSON.stringify(site)])
    await once(flood, 'message')
    await measureWaits(site, waits)
    if (flood.exitCode) throw new Error(`The flood of ${name} failed`)
    flood.kill()
  }
  const longest = Object.entries(waits).map(([what, time]) => `${format(time)} ms for a ${what}`)
  return `While one member floods ${Object.keys(FLOODS).join(', ')}, another waits at most ${longest.join(', ')}`
}

async function measureWaits({ url, app, key, id }: Site, waits: Record<string, number>) {
  const headers = { apikey: key, 'x-forwarded-for': NEIGHBOUR }
  const account = JSON.stringify({ email: 'neighbour@mail.test', password: PASSWORD })
  const asks: Record<string, () => Promise<Response>> = {
    read: () => fetch(`${url}/rest/v1/profiles?select=id&limit=1`, { headers }),
    'sign-in': () =>
      fetch(`${url}/auth/v1/token?grant_type=password`, { method: 'POST', headers, body: account }),
    thumbnail: () => fetch(`${url}${renditionOf(id, 'photo.jpg')}?width=${200 + drawn++}`, { headers }),
    page: () => fetch(`${app}/about`, { headers }),
  }
  const end = performance.now() + SECONDS * 1000
  await Promise.all(
    Object.entries(asks).map(async ([what, ask]) => {
      while (performance.now() < end) {
        const started = performance.now()
        const answer = await ask()
        await answer.arrayBuffer()
        if (!answer.ok) throw new Error(`The ${what} was refused with status ${answer.status}`)
        waits[what] = Math.max(waits[what]!, performance.now() - started)
      }
    }),
  )
}
let drawn = 0

const many = (count: number, run: (n: number) => Promise<unknown>) =>
  Promise.all(Array.from({ length: count }, (_, n) => run(n)))

const renditionOf = (owner: string, name: string) =>
  `/storage/v1/render/image/public/listing-images/${owner}/${name}`

async function send({ url, key, token }: Site, method: string, path: string, body?: BodyInit) {
  const headers = { apikey: key, authorization: `Bearer ${token}`, 'x-forwarded-for': FLOODER }
  const answer = await fetch(url + path, { method, body, headers })
  const text = await answer.text()
  // A flood is supposed to hit the limits, but invalid requests would flood nothing.
  if ([400, 403, 404].includes(answer.status)) throw new Error(text)
}

/** Joins 100 channels on one connection. Each receives all changes of listings. */
async function joinChannels({ url, key, token }: Site) {
  const address = `${url.replace('http', 'ws')}/realtime/v1/websocket?apikey=${key}&vsn=2.0.0`
  const socket = new WebSocket(address, { headers: { 'x-forwarded-for': FLOODER } })
  await once(socket, 'open')
  const changes = [{ event: '*', schema: 'public', table: 'listings' }]
  const payload = { access_token: token, config: { postgres_changes: changes } }
  for (let n = 0; n < 100; n++) socket.send(JSON.stringify(['1', '1', `${n}`, 'phx_join', payload]))
  let unanswered = 100
  for await (const _ of on(socket, 'message')) if (--unanswered === 0) break
}

/** Starts the built app beside this backend, and returns its URL. */
async function startApp({ url, publishableKey, serviceRoleKey }: Settings): Promise<string> {
  const env = {
    ...process.env,
    PORT: String(await findFreePort()),
    BUILD_DIR: join(makeBenchFolder(), 'dist'),
    SUPABASE_URL: url,
    SUPABASE_PUBLISHABLE_KEY: publishableKey,
    SUPABASE_SERVICE_ROLE_KEY: serviceRoleKey,
  }
  const app = fork('scripts/start.ts', { env, stdio: ['ignore', 'ignore', 'inherit', 'ipc'] })
  process.once('exit', () => app.kill())
  const address = `http://localhost:${env.PORT}`
  while (!(await fetch(address).catch(() => null))?.ok) {
    if (app.exitCode !== null) throw new Error(`The app ended with code ${app.exitCode}`)
    await sleep(100)
  }
  return address
}

async function prepareSite({
  url,
  publishableKey: key,
  serviceRoleKey,
}: Settings): Promise<Omit<Site, 'app'>> {
  const options = { auth: { persistSession: false } }
  const service = createClient(url, serviceRoleKey, options)
  for (const email of ['flooder@mail.test', 'neighbour@mail.test']) {
    const { error } = await service.auth.admin.createUser({ email, password: PASSWORD, email_confirm: true })
    if (error) throw error
  }
  const account = { email: 'flooder@mail.test', password: PASSWORD }
  const { data, error } = await createClient(url, key, options).auth.signInWithPassword(account)
  if (error) throw error
  const { id } = data.user

  const listing = randomUUID()
  const single = { category: 'singles', game: 'pokemon', condition: 'near_mint', status: 'approved' }
  await service
    .from('listings')
    .insert({ ...single, id: listing, seller_id: id, title: 'Mew', description: 'x'.repeat(5000), price: 5 })
    .throwOnError()

  const draw = (side: number) =>
    sharp({ create: { width: side, height: side, channels: 3, background: 'teal' } })
  for (const [name, picture, contentType] of [
    ['vast.avif', draw(5000).avif({ effort: 0 }), 'image/avif'],
    ['photo.jpg', draw(1600).jpeg(), 'image/jpeg'],
  ] as const) {
    const photos = service.storage.from('listing-images')
    const { error } = await photos.upload(`${id}/${name}`, await picture.toBuffer(), { contentType })
    if (error) throw error
  }
  return { url, key, id, token: data.session.access_token, listing }
}

if (process.argv[1] === import.meta.filename) {
  const [name, site] = process.argv.slice(2)
  process.send!('started')
  await FLOODS[name!]!(JSON.parse(site!))
}
