import { afterAll, expect, onTestFinished, test, vi } from 'vitest'
import { listen } from '../testing/listen.ts'
import { startTestBackend } from '../testing/start-test-backend.ts'
import { connectApp } from './connect-app.ts'

const WITHIN_A_MINUTE = { timeout: 60_000 }
const backend = await startTestBackend()
const { database } = backend
const user = await backend.createUser()
afterAll(() => backend.stop())

const notify = `select private.notify(array['${user.id}'::uuid], 'message', 'Hi', null, null);`
const countStored = async () => (await database.query('select from net.http_request_queue')).rows.length

async function connectTo(handle: (request: Request) => Response | Promise<Response>) {
  const app = await listen(handle)
  const stop = await connectApp(backend, app.url)
  onTestFinished(() => stop().then(app.close))
}

test('a queued request waits until the app is reachable, and is not retried after an error', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const stop = await connectApp(backend, 'http://127.0.0.1:9')
  await database.exec(notify)
  await database.exec(`begin; ${notify} rollback;`)
  await stop()
  expect(await countStored()).toBe(1)

  const secrets: unknown[] = []
  await connectTo((request) => {
    secrets.push(request.headers.get('x-fanout-secret'))
    return new Response(null, { status: 500 })
  })
  await expect.poll(() => secrets, WITHIN_A_MINUTE).toEqual([backend.settings.fanoutSecret])
  expect(await countStored()).toBe(0)
})

test('a request that gets no response does not delay the others', async () => {
  let arrived = 0
  await connectTo(() => (++arrived === 1 ? new Promise(() => {}) : new Response()))
  await database.exec(notify.repeat(3))
  await expect.poll(() => arrived, WITHIN_A_MINUTE).toBe(3)
})

test("a member's requests without a response do not delay those of another member", async () => {
  const other = await backend.createUser()
  const arrived: unknown[] = []
  await connectTo(async (request) => {
    const { notification_id } = (await request.json()) as { notification_id: string }
    const { rows } = await database.query('select user_id from public.notifications where id = $1', [
      notification_id,
    ])
    arrived.push(rows[0]!.user_id)
    return rows[0]!.user_id === other.id ? new Response() : new Promise(() => {})
  })
  await database.exec(notify.repeat(300) + notify.replace(user.id, other.id))
  await expect.poll(() => arrived, { timeout: 10_000 }).toContain(other.id)
})

test('a notification is stored even if its request cannot be queued', async () => {
  await database.exec(
    'truncate public.notifications cascade; alter table net.http_request_queue rename to broken',
  )
  await database.exec(`${notify} alter table net.broken rename to http_request_queue`)
  expect((await database.query('select from public.notifications')).rows).toHaveLength(1)
})

test('new mails trigger the mail processor until the queue has no more batches', async () => {
  await connectTo(async ({ headers }) => {
    if (headers.get('authorization') !== `Bearer ${backend.serviceRoleKey}`)
      return new Response(null, { status: 403 })
    const batch = { queue_name: 'auth_emails', batch_size: 1, vt: 600 }
    const { data } = await backend.serviceClient.rpc('read_email_batch', batch).throwOnError()
    return Response.json({ processed: data.length })
  })
  await database.exec(`select public.enqueue_email('auth_emails', '{}') from generate_series(1, 4)`)
  const readCounts = async () => (await database.query('select read_ct from public.email_queue')).rows
  await expect.poll(readCounts, WITHIN_A_MINUTE).toEqual(Array(4).fill({ read_ct: 1 }))
})
