/*
 * Runs the whole system in a child process, with a local push service in place of a browser
 * vendor's, and times what a user would wait for: a push after an insert, and a mail after a
 * sign-up. It also times reads while many notifications are being sent. Arrivals are seen by
 * polling, either the array that the push service fills or the outbox over HTTP. The bell's read
 * is measured last, on a separate test backend whose table can be emptied and refilled.
 */
import { spawn } from 'node:child_process'
import { randomUUID } from 'node:crypto'
import { once } from 'node:events'
import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as sleep } from 'node:timers/promises'
import { parseEnv } from 'node:util'
import { createClient, type SupabaseClient } from '@supabase/supabase-js'
import {
  type Browser,
  startPushService,
  trustNewCertificate,
} from '../../local-backend/testing/push-service.ts'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { findFreePortFrom } from '../ports.ts'
import { format, formatTime, makeBenchFolder, measureMedian } from './measure.ts'

const FLOOD = 1000

/**
 * Measures how soon notifications arrive in the system that `npm start` runs, and how the bell's read slows
 * down as its table grows.
 */
export async function benchNotifications(): Promise<string[]> {
  const certificate = await trustNewCertificate()
  const service = await startPushService(certificate)
  // The system needs the certificate from the start, because it sends its pushes to the service
  // over TLS.
  const { url, backend, stop } = await startSystem(certificate.cert)
  const lines = [...(await timePushes(backend, service.subscribe())), await timeSignUps(backend, url)]
  // Stops the system first, so that it doesn't compete with the bell's measurement for the
  // processor.
  await stop()
  service.close()
  return [...lines, await timeBell()]
}

async function startSystem(trusted: string) {
  const folder = makeBenchFolder()
  // Has to exist before the process starts, since Node reads `NODE_EXTRA_CA_CERTS` only once, at
  // startup.
  writeFileSync(join(folder, 'trusted.pem'), trusted)
  const env = {
    ...process.env,
    SCHEDULER: 'off',
    PORT: String(await findFreePortFrom(3189)),
    BACKEND_PORT: String(await findFreePortFrom(54189)),
    DATA_DIR: join(folder, 'data'),
    BUILD_DIR: join(folder, 'dist'),
    NODE_EXTRA_CA_CERTS: join(folder, 'trusted.pem'),
    PUSH_ALLOWED_ADDRESSES: '127.0.0.1',
  }
  const system = spawn(process.execPath, ['scripts/start.ts'], { env, stdio: ['ignore', 'pipe', 'inherit'] })
  process.once('exit', () => system.kill())
  for await (const line of createInterface(system.stdout)) if (line.startsWith('Holvane is ready')) break
  // Leaving the loop closes the line reader, which pauses the stream. Without resuming it, the
  // pipe could fill up and block the system's output.
  system.stdout.resume()
  const keys = parseEnv(readFileSync(join(env.DATA_DIR, 'backend.env'), 'utf8'))
  const url = keys.SUPABASE_URL!
  return {
    url,
    backend: createClient(url, keys.SUPABASE_SERVICE_ROLE_KEY!, { auth: { persistSession: false } }),
    // Resolves once the process has ended, not when the signal is sent.
    stop: () => system.kill() && once(system, 'exit'),
  }
}

async function timePushes(backend: SupabaseClient, { subscription, received }: Browser): Promise<string[]> {
  const { data } = await backend.auth.admin.createUser({
    email: 'pushed@mail.test',
    password: randomUUID(),
    email_confirm: true,
  })
  const user_id = data.user!.id
  await backend
    .from('push_subscriptions')
    .insert({ ...subscription, user_id })
    .throwOnError()
  // Sends all rows in one insert, so a flood is a single request.
  const notify = (count: number) =>
    backend
      .from('notifications')
      .insert(Array(count).fill({ user_id, type: 'message', title: 'Hi' }))
      .throwOnError()
  const readByKey = () => backend.from('profiles').select().eq('id', user_id).single().throwOnError()

  // Compares with the count from before the insert, and each run waits for its own push, so none
  // is left over for the next. Polling every millisecond limits the precision to about that.
  const push = await measureMedian(async () => {
    const before = received.length
    await notify(1)
    while (received.length === before) await sleep(1)
  })
  const idle = await measureMedian(readByKey, 1000)

  // Empties the array in place, because the push service keeps adding to this same one.
  received.length = 0
  const started = performance.now()
  await notify(FLOOD)
  const busy = await measureMedian(readByKey, 1000)
  // Tells how much of the flood was sent while the reads ran, since they can finish before or
  // after it.
  const sentMeanwhile = received.length
  // Waits for the rest, so that `seconds` spans from before the insert to the last push.
  while (received.length < FLOOD) await sleep(10)
  const seconds = (performance.now() - started) / 1000
  return [
    `From a notification's insert to its push: ${format(push)} ms`,
    `A read by key while ${format(FLOOD)} notifications fan out (${format(seconds)} s): ` +
      `${formatTime(busy)} during the first ${format(sentMeanwhile)}; idle ${formatTime(idle)}`,
  ]
}

async function timeSignUps(backend: SupabaseClient, url: string): Promise<string> {
  const time = await measureMedian(async () => {
    // A new address each time means that its outbox starts empty, so the first mail found belongs
    // to this sign-up.
    const email = `${randomUUID()}@mail.test`
    const { error } = await backend.auth.signUp({ email, password: randomUUID() })
    if (error) throw error
    while ((await (await fetch(`${url}/outbox.json?to=${email}`)).json()).length === 0) await sleep(5)
  })
  return `From sign-up to the outbox: ${format(time)} ms`
}

async function timeBell(): Promise<string> {
  const backend = await startTestBackend()
  const members = await Promise.all(Array.from({ length: 20 }, () => backend.createUser()))
  const { id } = members[0]!
  const client = backend.clientFor(id)
  const read = () =>
    client
      .from('notifications')
      .select()
      .eq('user_id', id)
      .order('created_at', { ascending: false })
      .order('id')
      .limit(30)
      .throwOnError()

  const times = []
  // Every profile gets an equal share, which is 100 and then 10,000 rows for each of the 20
  // members. The table is emptied first, so the sizes don't add up, and analyzed before the read
  // is timed.
  for (const rows of [2000, 200_000]) {
    await backend.database.exec(`
      truncate public.notifications cascade;
      insert into public.notifications (user_id, type, title, created_at)
      select p.id, 'message', 'Hi', now() - n * interval '1 minute'
      from public.profiles p, generate_series(1, ${rows / members.length}) as n;
      analyze public.notifications`)
    times.push(`${formatTime(await measureMedian(read, 200))} at ${format(rows)} rows`)
  }
  await backend.stop()
  return `The bell's read: ${times.join(', ')}`
}
