import type { Server as NodeServer } from 'node:http'
import type { Server } from 'srvx'
import { serve } from 'srvx/node'
import { hasLargeBody } from '../../src/lib/backend/input-size.ts'
import type { Backend, Service } from '../backend.ts'
import { takeTurns } from '../fair-shares.ts'
import { limitParts } from './body-parts.ts'
import { identifyCaller, sharerOf } from './caller.ts'
import { json, Refusal } from './responses.ts'

// A browse filter may name 500 ids in one address: 20,000 characters, where Node allows 16,384.
const MAX_HEADER_SIZE = 256 * 1024
const MAX_BODY_SIZE = 25 * 1024 * 1024
// With the usual 5 seconds, a busy caller uses an idle connection just as it is closed, and its request fails.
const KEEP_ALIVE_MS = 65_000
// They are kept in memory as a whole. The places of a phone that lost its network are only free after minutes, and its
// next photos must not wait that long.
const takeLargeTurn = takeTurns({ each: 6 })

export async function startServer(backend: Backend, services: Record<string, Service>): Promise<Server> {
  const server = serve({
    hostname: backend.settings.host,
    port: backend.settings.port,
    silent: true,
    gracefulShutdown: false,
    maxRequestBodySize: MAX_BODY_SIZE,
    node: { maxHeaderSize: MAX_HEADER_SIZE, keepAliveTimeout: KEEP_ALIVE_MS },
    fetch: async (request) => withCors(await answer(limitParts(request), backend, services), request),
  })
  await server.ready()
  return server
}

/** The socket below, for connections that are upgraded to a WebSocket. */
export function nodeServerOf(server: Server): NodeServer {
  return server.node?.server as NodeServer
}

async function answer(
  request: Request,
  backend: Backend,
  services: Record<string, Service>,
): Promise<Response> {
  if (request.method === 'OPTIONS') return new Response(null, { status: 204 })
  // The raw path: decoding it here would let an encoded slash change which service answers.
  const { pathname } = new URL(request.url)
  const prefix = Object.keys(services).find((p) => pathname === p || pathname.startsWith(`${p}/`))
  if (!prefix) return json({ message: 'Not found' }, 404)
  try {
    const work = () => services[prefix]!(request, pathname.slice(prefix.length), backend)
    if (!hasLargeBody(request)) return await work()
    // Most services read a body before they ask who sends it.
    const caller = identifyCaller(request, backend.settings.jwtSecret)
    if (caller.role === 'anon') throw new Refusal(413, { message: 'Sign in to send this much at once.' })
    return await takeLargeTurn(sharerOf(caller), work)
  } catch (error) {
    if (error instanceof Refusal) return json(error.body, error.status)
    if ((error as { code?: string }).code === 'ERR_BODY_TOO_LARGE')
      return json({ message: `A request can have at most ${MAX_BODY_SIZE / 1024 ** 2} MiB.` }, 413)
    // A caller who left in the middle of an upload reads no answer.
    if (request.signal.aborted && error === request.signal.reason) return new Response(null, { status: 499 })
    // Only the stack: an error of the database carries the values of its statement along.
    console.error(
      `[backend] ${request.method} ${pathname} failed:`,
      error instanceof Error ? error.stack : error,
    )
    return json({ message: 'Internal error' }, 500)
  }
}

/** Pages of any origin may call: tokens travel in headers, never in cookies. */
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
