import { renderErrorPage } from '@/lib/app/shell/error-page'
import {
  closeRejectedRequest,
  limitBody,
  MEMBERS_LIMIT,
  TOO_MUCH,
  VISITORS_LIMIT,
} from '@/lib/backend/body-size'

/** The framework's request handler. The hosting runtime's environment and context pass through untouched. */
type RequestHandler = {
  fetch(request: Request, env?: unknown, ctx?: unknown): Response | Promise<Response>
}

// How long an uncaught error counts as the possible cause of a failed response.
const TTL_MS = 5000

let serverEntryPromise: Promise<RequestHandler> | undefined
let lastCapturedError: { error: unknown; at: number } | undefined

// Not every runtime has a global scope that emits events.
if (typeof globalThis.addEventListener === 'function') {
  globalThis.addEventListener('error', (event) => record((event as ErrorEvent).error ?? event))
  globalThis.addEventListener('unhandledrejection', (event) =>
    record((event as PromiseRejectionEvent).reason),
  )
}

export function record(error: unknown, now = Date.now()) {
  lastCapturedError = { error, at: now }
}

export function consumeLastCapturedError(now = Date.now()): unknown {
  const captured = lastCapturedError
  lastCapturedError = undefined
  return captured && now - captured.at <= TTL_MS ? captured.error : undefined
}

/** Loads the request handler. Concurrent first requests share one load; after a failure, the next retries. */
export function getServerEntry(load = loadRequestHandler): Promise<RequestHandler> {
  serverEntryPromise ??= load().catch((error) => {
    serverEntryPromise = undefined
    throw error
  })
  return serverEntryPromise
}

async function loadRequestHandler(): Promise<RequestHandler> {
  const entry: { default?: RequestHandler } = await import('@tanstack/react-start/server-entry')
  return entry.default ?? (entry as RequestHandler)
}

export function isCatastrophicSsrErrorBody(body: string, responseStatus: number): boolean {
  let value: unknown
  try {
    value = JSON.parse(body)
  } catch {
    return false
  }
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return false
  const { message, status, unhandled, ...others } = value as Record<string, unknown>
  return (
    Object.keys(others).length === 0 &&
    unhandled === true &&
    message === 'HTTPError' &&
    (status === undefined || status === responseStatus)
  )
}

/** Replaces the bare JSON of an unhandled error with the branded page. All other responses pass unchanged. */
export async function normalizeCatastrophicSsrResponse(response: Response): Promise<Response> {
  if (response.status < 500) return response
  if (!(response.headers.get('content-type') ?? '').includes('application/json')) return response
  const body = await response.clone().text()
  if (!isCatastrophicSsrErrorBody(body, response.status)) return response
  console.error(
    consumeLastCapturedError() ?? new Error(`The HTTP layer swallowed an error of server rendering: ${body}`),
  )
  return brandedErrorResponse()
}

export function brandedErrorResponse(): Response {
  return new Response(renderErrorPage(), {
    status: 500,
    headers: { 'content-type': 'text/html; charset=utf-8' },
  })
}

/**
 * Redirects a URL with an invalid escape, such as "/listing/%E0", which no route can read. In the new URL the
 * percent signs are escaped, and the page there says what was not found. Returns `null` for a valid URL.
 */
export function redirectMalformedUrl(request: Request): Response | null {
  const url = new URL(request.url)
  try {
    decodeURIComponent(url.pathname)
    return null
  } catch {
    // Two slashes at the start would redirect to another site.
    const location = url.pathname.replace(/^\/+/, '/').replaceAll('%', '%25') + url.search
    return new Response(null, { status: 308, headers: { location } })
  }
}

/**
 * Keeps clients that disconnect out of the error log. They end their request with an error, and the framework
 * logs every error without a status as a server failure. This gives it the status that proxies log for a
 * disconnect; nobody receives the response.
 */
export function markClientAborts({ signal }: Request) {
  const markClientAbort = () => {
    if (signal.reason instanceof Error) Object.assign(signal.reason, { status: 499 })
  }
  if (signal.aborted) markClientAbort()
  else signal.addEventListener('abort', markClientAbort, { once: true })
}

/** The largest legitimate input of a server function is a pre-grading with all its photos. */
const PHOTOS_LIMIT = 128 * 1024 * 1024

/**
 * Returns the size limit of a request's body. `start.ts` also checks who sends a large input, and whether it
 * is large only because of photos.
 */
function inputLimitOf({ url, headers }: Request): number {
  if (!new URL(url).pathname.startsWith('/_serverFn/')) return MEMBERS_LIMIT
  return headers.has('authorization') ? PHOTOS_LIMIT : VISITORS_LIMIT
}

export { renderErrorPage }

export default {
  async fetch(request: Request, env?: unknown, ctx?: unknown): Promise<Response> {
    try {
      const mended = redirectMalformedUrl(request)
      if (mended) return mended
      markClientAborts(request)
      const handler = await getServerEntry()
      const answer = await handler.fetch(limitBody(request, inputLimitOf(request)), env, ctx)
      return await closeRejectedRequest(request, await normalizeCatastrophicSsrResponse(answer))
    } catch (error) {
      if ((error as { status?: number }).status === 413)
        return closeRejectedRequest(request, new Response(TOO_MUCH, { status: 413 }))
      console.error(error)
      return brandedErrorResponse()
    }
  },
}
