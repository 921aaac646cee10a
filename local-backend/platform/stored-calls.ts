import { once } from 'node:events'
import { type ClientRequest, request } from 'node:http'
import { setTimeout as sleep } from 'node:timers/promises'
import type { Database } from '../database/database.ts'
import { limitUsage } from '../task-queue.ts'
import { oneAtATime } from './one-at-a-time.ts'

interface StoredCall {
  id: number
  url: string
  params: Record<string, string>
  headers: Record<string, string>
  body: string
  timeout_milliseconds: number
  /**
   * Id of the member to whose devices the app will send a notification; empty for other calls. Calls are
   * limited per member, because these devices' push services may respond slowly.
   */
  member: string
}

/**
 * The next call starts when the previous one has ended or has run this long (ms). So a slow call doesn't
 * delay others, and a flood of calls doesn't delay pages.
 */
const HEAD_START = 20
const MAX_UNDER_WAY = 256
const UNDER_WAY_FOR_A_MEMBER = 16
const WAIT_FOR_APP = 500

/**
 * Sends the calls that `net.http_post` has stored, oldest first and each at most once. Returns a function
 * that stops this.
 */
export async function sendStoredCalls(database: Database): Promise<() => Promise<void>> {
  const underWay = new Set<Promise<void>>()
  const members = limitUsage(UNDER_WAY_FOR_A_MEMBER)
  let isEnded = false

  async function start(call: StoredCall) {
    if (underWay.size >= MAX_UNDER_WAY) await Promise.race(underWay)
    // The row is deleted between connecting and sending. So a call is never lost while the app isn't
    // listening, and never repeated after the app has received it, even if this process is killed.
    const connection = await connect(call).catch((error: NodeJS.ErrnoException) => error)
    if (connection instanceof Error && connection.code === 'ECONNREFUSED') return 'not listening'
    await database.asOwner((query) => query('delete from net.http_request_queue where id = $1', [call.id]))
    if (connection instanceof Error) return report(call, connection.message)
    const sent = send(call, connection).finally(() => {
      underWay.delete(sent)
      const hasPassedOver = members.listFull().length > 0
      members.giveBack(call.member)
      if (hasPassedOver) wake()
    })
    underWay.add(sent)
    members.take(call.member)
    await Promise.race([sent, sleep(HEAD_START)])
  }

  const wake = oneAtATime('Sending stored calls', async () => {
    if (isEnded) return
    const calls = await readOldest(database, members.listFull())
    for (const call of calls) {
      if (isEnded) return
      if (members.listFull().includes(call.member)) continue
      if ((await start(call)) === 'not listening') {
        await sleep(WAIT_FOR_APP)
        break
      }
    }
    if (calls.length > 0) wake()
  })

  const stopListening = await database.listen('stored_calls', wake, wake)
  wake()
  return async () => {
    isEnded = true
    await stopListening()
  }
}

async function readOldest(database: Database, membersToPassOver: string[]): Promise<StoredCall[]> {
  const { rows } = await database.asOwner((query) =>
    query<StoredCall>(
      `select q.id, q.url, q.params, q.headers, q.body::text, q.timeout_milliseconds, coalesce(n.user_id::text, '') as member
       from net.http_request_queue q
       left join public.notifications n on n.id = (q.body ->> 'notification_id')::uuid
       where not $1::jsonb ? coalesce(n.user_id::text, '')
       order by q.id limit 50`,
      [membersToPassOver],
    ),
  )
  return rows
}

/** Returns a request that is connected, but has not sent anything yet. */
function connect(call: StoredCall): Promise<ClientRequest> {
  return new Promise((resolve, reject) => {
    const url = new URL(call.url)
    for (const [name, value] of Object.entries(call.params)) url.searchParams.set(name, value)
    const signal = AbortSignal.timeout(call.timeout_milliseconds)
    const outgoing = request(url, { method: 'POST', headers: call.headers, agent: false, signal })
    outgoing.on('error', reject)
    outgoing.once('socket', (socket) => socket.once('connect', () => resolve(outgoing)))
  })
}

async function send(call: StoredCall, outgoing: ClientRequest) {
  if (outgoing.destroyed) return report(call, 'the connection was closed')
  try {
    const [answer] = await once(outgoing.end(call.body), 'response')
    answer.resume()
    if (answer.statusCode >= 300) report(call, `status ${answer.statusCode}`)
  } catch (error) {
    report(call, (error as Error).message)
  }
}

function report({ url }: StoredCall, reason: string) {
  console.error(`[platform] The call to ${url} failed: ${reason}`)
}
