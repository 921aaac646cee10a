import { limitBodyStream } from 'srvx/body-limit'

// Limits of request bodies, in bytes. Text that is parsed as a whole has to be small; photos may be large.

const KIB = 1024
export const VISITORS_LIMIT = 64 * KIB
export const MEMBERS_LIMIT = 1024 * KIB

export const TOO_MUCH = 'This is too much to send at once.'
/** How long a refusal stays open (ms), so that clients still uploading can read it. */
const LINGERING = 500
/** Minimum length of a data URL that counts as a picture. */
const PICTURE = 1000

/**
 * Returns the body's size. A chunked body doesn't state it: a member's counts as infinite, and a visitor's as
 * 0, since it is cut off at the limit.
 */
export function possibleSize({ method, headers }: Request): number {
  const length = headers.get('content-length')
  if (length !== null) return Number(length)
  // Browsers send other methods without a body and without `content-length`.
  return /^(POST|PUT|PATCH)$/.test(method) && headers.has('authorization') ? Number.POSITIVE_INFINITY : 0
}

/**
 * Rejects a body over the limit: before reading it if it has a `content-length`, otherwise while reading it.
 */
export function limitBody<T extends Request>(request: T, limit: number): T {
  if (Number(request.headers.get('content-length')) > limit) throw tooMuch()
  // The server reads no more than `content-length` bytes, and merely accessing `body` would slow it down.
  if (request.headers.has('content-length') || !request.body) return request
  const { url, method, headers, signal } = request
  const body = limitBodyStream(request.body, limit, { createError: tooMuch })
  const limited = new Request(url, { method, headers, signal, body, duplex: 'half' } as RequestInit)
  return Object.assign(limited, { ip: (request as { ip?: string }).ip }) as unknown as T
}

const tooMuch = () => Object.assign(new Error(TOO_MUCH), { status: 413 })

/**
 * Closes the connection after a large body was rejected, so that the client doesn't send the rest. It waits a
 * moment: otherwise, a client still uploading would see a reset connection instead of the response.
 */
export async function closeRejectedRequest(request: Request, answer: Response): Promise<Response> {
  const isRefused = answer.status === 413 || (answer.status >= 400 && possibleSize(request) > VISITORS_LIMIT)
  if (!isRefused) return answer
  const text = new Uint8Array(await answer.arrayBuffer())
  const headers = new Headers(answer.headers)
  headers.set('connection', 'close')
  headers.set('content-length', String(text.length))
  let timer: ReturnType<typeof setTimeout>
  const body = new ReadableStream({
    start(output) {
      output.enqueue(text)
      timer = setTimeout(() => output.close(), LINGERING)
    },
    cancel: () => clearTimeout(timer),
  })
  return new Response(body, { status: answer.status, headers })
}

/** Returns the length of a JSON text without its pictures, which are data URLs. */
export function sizeWithoutPictures(json: string): number {
  let size = json.length
  let start = json.indexOf('"data:image/')
  while (start >= 0) {
    const end = json.indexOf('"', start + 1)
    if (end < 0) break
    if (end - start > PICTURE) size -= end - start
    start = json.indexOf('"data:image/', end)
  }
  return size
}
