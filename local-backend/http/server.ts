import type { Server as NodeServer } from 'node:http'
import type { Server } from 'srvx'
import { serve } from 'srvx/node'
import {
  closeRejectedRequest,
  limitBody,
  MEMBERS_LIMIT,
  possibleSize,
  TOO_MUCH,
  VISITORS_LIMIT,
} from '../../src/lib/backend/body-size.ts'
import type { Backend, Service } from '../backend.ts'
import type { Caller } from '../database/database.ts'
import { makeGroupedTaskQueue, makeTaskQueue } from '../task-queue.ts'
import { identifyCaller, limitKey, sharedAddressOf } from './caller.ts'
import { HttpError, json } from './responses.ts'

const FILES_LIMIT = 25 * 1024 * 1024
const UPLOAD = /^\/storage\/v1\/object\/(?!sign\/)/
// With the default of 5 seconds, a busy client's request may fail on a connection that is just being closed.
const KEEP_ALIVE_MS = 65_000
/**
 * How many new connections may wait. When an auction ends, all of its watchers send requests at the same
 * moment. With the default of 511, the system drops the others, which then take seconds or fail.
 */
const BACKLOG = 4096
// Limits concurrent large requests per caller, since each is kept in memory as a whole. Six slots leave room
// for retries: a phone that lost its network frees its slots only after minutes.
const takeLargeTurn = makeTaskQueue({ each: 6 })
/** Limits large requests per IP address, too, since many accounts together could also fill the memory. */
const inNeighboursTurn = makeGroupedTaskQueue({ atOnce: 20, each: 6, spare: 14 })

export async function startServer(backend: Backend, services: Record<string, Service>): Promise<Server> {
  const server = serve({
    hostname: backend.settings.host,
    port: backend.settings.port,
    silent: true,
    gracefulShutdown: false,
    node: { keepAliveTimeout: KEEP_ALIVE_MS, backlog: BACKLOG },
    fetch: async (request) =>
      withCors(await closeRejectedRequest(request, await answer(request, backend, services)), request),
  })
  await server.ready()
  return server
}

/** Returns the underlying Node server, which WebSocket connections need. */
export function nodeServerOf(server: Server): NodeServer {
  return server.node?.server as NodeServer
}

async function answer(
  request: Request,
  backend: Backend,
  services: Record<string, Service>,
): Promise<Response> {
  if (request.method === 'OPTIONS') return new Response(null, { status: 204 })
  // Uses the raw path, because decoding it here would let an encoded slash change which service is called.
  const { pathname } = new URL(request.url)
  const prefix = Object.keys(services).find((p) => pathname === p || pathname.startsWith(`${p}/`))
  if (!prefix) return json({ message: 'Not found' }, 404)
  try {
    const work = (limit: number) =>
      services[prefix]!(limitBody(request, limit), pathname.slice(prefix.length), backend)
    if (possibleSize(request) <= VISITORS_LIMIT) return await work(VISITORS_LIMIT)
    // Identifies the caller here, because most services read the body before they check who sent it.
    const caller = identifyCaller(request, backend.settings.jwtSecret)
    const limit = await limitOf(caller, request, pathname, backend)
    const sharer = limitKey(caller)
    return await inNeighboursTurn(sharedAddressOf(caller), sharer, () =>
      takeLargeTurn(sharer, () => work(limit)),
    )
  } catch (error) {
    if (error instanceof HttpError) return json(error.body, error.status)
    if ((error as { status?: number }).status === 413) return json({ message: TOO_MUCH }, 413)
    // The client disconnected, so nobody reads this response.
    if (request.signal.aborted && error === request.signal.reason) return new Response(null, { status: 499 })
    // Logs only the stack, because a database error also contains the values of its statement.
    console.error(
      `[backend] ${request.method} ${pathname} failed:`,
      error instanceof Error ? error.stack : error,
    )
    return json({ message: 'Internal error' }, 500)
  }
}

/**
 * Returns the size limit for a request's body. Uploaded files may be larger than the rows that members write,
 * and so may the results that admins store.
 */
async function limitOf(caller: Caller, request: Request, pathname: string, { database }: Backend) {
  if (caller.role === 'anon') return VISITORS_LIMIT
  if (caller.role === 'service_role' || UPLOAD.test(pathname)) return FILES_LIMIT
  if (possibleSize(request) <= MEMBERS_LIMIT) return MEMBERS_LIMIT
  const { rows } = await database.as(caller, (query) =>
    query<{ is_admin: boolean }>('select public.is_admin()'),
  )
  return rows[0]?.is_admin ? FILES_LIMIT : MEMBERS_LIMIT
}

/** Allows requests from pages of any origin: tokens are sent in headers, never in cookies. */
function withCors(response: Response, request: Request): Response {
  const headers = response.headers
  headers.set('access-control-allow-origin', '*')
  headers.set('access-control-expose-headers', 'content-range, content-location, x-total-count')
  if (request.method === 'OPTIONS') {
    headers.set('access-control-allow-methods', 'GET, HEAD, POST, PUT, PATCH, DELETE, OPTIONS')
    headers.set('access-control-allow-headers', request.headers.get('access-control-request-headers') ?? '*')
    headers.set('access-control-max-age', '3600')
  }
  return response
}
