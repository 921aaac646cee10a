import { setImmediate as afterOtherWork } from 'node:timers/promises'
import type { WebSocket } from 'ws'
import { z } from 'zod'
import type { Backend } from '../backend.ts'
import { callerOf, limitKey } from '../http/caller.ts'
import { HttpError } from '../http/responses.ts'
import { makeTaskQueue } from '../task-queue.ts'
import { type Binding, isExpired, type Listener, type LiveChanges } from './live-changes.ts'
import { readFilter } from './published-tables.ts'

// Limits the filters of a channel: every change is checked against each filter, and parsing one takes a
// query.
const MAX_BINDINGS = 20
/** More than enough for a hundred ids. */
const MAX_FILTER_LENGTH = 5000

const FRAME = z.tuple([z.string().nullish(), z.string().nullish(), z.string(), z.string(), z.unknown()])

const JOIN = z.object({
  access_token: z.string().nullish(),
  config: z.object({
    private: z.literal(false, { error: 'Private channels are not supported' }).optional(),
    postgres_changes: z
      .array(
        z.strictObject({
          event: z.enum(['*', 'INSERT', 'UPDATE', 'DELETE']),
          schema: z.literal('public'),
          table: z.string(),
          filter: z.string().max(MAX_FILTER_LENGTH).optional(),
        }),
      )
      .max(MAX_BINDINGS),
  }),
})
const ACCESS_TOKEN = z.object({ access_token: z.string().nullish() })

// A client that falls this far behind is disconnected. It then reconnects and refetches its page.
const MAX_UNSENT_BYTES = 1024 * 1024
/** A page joins only a few channels, but one network read may contain thousands of tiny messages. */
const MAX_WAITING_MESSAGES = 200

/** Limits each IP address: otherwise, the messages of a hundred connections could keep this process busy. */
const takeTurn = makeTaskQueue({ each: 4 })

/** Serves one browser's socket, through which it joins and leaves channels and renews its token. */
export function serveSocket(
  socket: WebSocket,
  { apiKey, address }: { apiKey: string; address: string },
  changes: LiveChanges,
  { database, settings }: Backend,
) {
  const channels = new Map<string, Listener>()
  let lastId = 0

  const send = (text: string) => {
    if (socket.bufferedAmount > MAX_UNSENT_BYTES) socket.terminate()
    else socket.send(text)
  }

  const leave = async (topic: string) => {
    const listener = channels.get(topic)
    if (!listener) return
    listener.isReady = false
    channels.delete(topic)
    await changes.remove(listener)
  }

  const join = async (topic: string, joinRef: string, payload: unknown) => {
    const { access_token, config } = read(JOIN, payload)
    const viewer = callerOf(access_token ?? apiKey, settings.jwtSecret)
    const bindings: Binding[] = []
    for (const { event, table: name, filter } of config.postgres_changes) {
      const table = changes.tables.get(name)
      if (!table) throw new HttpError(400, { message: `The changes of ${name} are not published` })
      const read = filter === undefined ? undefined : await readFilter(filter, table, viewer.role, database)
      bindings.push({ id: ++lastId, event, table, filter: read })
    }
    const frame = JSON.stringify([joinRef, null, topic, 'postgres_changes']).slice(0, -1)
    const listener: Listener = {
      bindings,
      viewer,
      sharer: limitKey({ ...viewer, address }),
      isReady: false,
      send: (ids, data) => send(`${frame},{"ids":${JSON.stringify(ids)},"data":${data}}]`),
    }
    // Joining a topic again replaces its channel.
    await leave(topic)
    const isHeard = changes.add(listener)
    channels.set(topic, listener)
    await isHeard
    // The client compares this with its request, and saves the ids.
    return {
      postgres_changes: config.postgres_changes.map((asked, n) => ({ id: bindings[n]!.id, ...asked })),
    }
  }

  const renewToken = (topic: string, payload: unknown) => {
    const listener = channels.get(topic)
    if (!listener) return
    // Changes since the expiry were not sent. The browser reconnects, and then refetches its page.
    if (listener.viewer && isExpired(listener.viewer)) return socket.close(1012)
    // If the new token is unusable, `callerOf` throws. The channel then has no viewer, so it receives no
    // changes.
    listener.viewer = undefined
    listener.viewer = callerOf(read(ACCESS_TOKEN, payload).access_token ?? apiKey, settings.jwtSecret)
  }

  const answer = async (topic: string, event: string, ref: string, payload: unknown) => {
    switch (event) {
      case 'heartbeat':
        return {}
      case 'phx_join':
        return join(topic, ref, payload)
      case 'phx_leave':
        await leave(topic)
        return {}
      case 'access_token':
        renewToken(topic, payload)
        return {}
      default:
        throw new HttpError(400, {
          message: `"${event}" is not supported: channels carry database changes only`,
        })
    }
  }

  const receive = async (text: string) => {
    const [joinRef, ref, topic, event, payload] = read(FRAME, parse(text))
    const reply = (status: 'ok' | 'error', response: object) =>
      send(JSON.stringify([joinRef, ref, topic, 'phx_reply', { status, response }]))
    try {
      reply('ok', await answer(topic, event, ref ?? '', payload))
      const listener = channels.get(topic)
      if (listener) listener.isReady = true
    } catch (error) {
      if (!(error instanceof HttpError)) throw error
      reply('error', { reason: error.message })
    }
  }

  // Handles one message after the other: a leave must not overtake a join that still waits for the database.
  let work: Promise<unknown> = Promise.resolve()
  const inTurn = (task: () => Promise<unknown>) => {
    work = work.then(task).catch((error) => {
      if (!(error instanceof HttpError)) console.error('[realtime] A message could not be answered:', error)
      socket.close(1011)
    })
  }
  let waiting = 0
  const readOn = () => {
    if (--waiting === 0) socket.resume()
  }
  socket.on('message', (data) => {
    if (waiting === MAX_WAITING_MESSAGES) return socket.terminate()
    waiting++
    // Reads nothing more from the network until the received messages are handled: they would fill the
    // memory.
    socket.pause()
    const answerNext = () => receive(data.toString()).finally(afterOtherWork)
    inTurn(() => takeTurn(address, answerNext).finally(readOn))
  })
  socket.on('close', () => inTurn(() => Promise.all([...channels.keys()].map(leave))))
  socket.on('error', () => socket.terminate())
}

function read<T>(schema: z.ZodType<T>, value: unknown): T {
  const { data, error } = schema.safeParse(value)
  if (error) throw new HttpError(400, { message: z.prettifyError(error) })
  return data as T
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
