import { limitBodyStream } from 'srvx/body-limit'

// Limits of request bodies. What is read whole and parsed has to be small; photos may be large.

const KIB = 1024
export const VISITORS_LIMIT = 64 * KIB
export const MEMBERS_LIMIT = 1024 * KIB

export const TOO_MUCH = 'This is too much to send at once.'
/** How long a refusal stays open (ms), so that clients still uploading can read it. */
const LINGERING = 500
/** Minimum length of a data URL that counts as a picture. */
const PICTURE = 1000

/**
 * Returns the largest size that the body may have. A chunked one doesn't say: a member's may have any size, a
 * visitor's is cut off at the limit.
 */
export function possibleSize({ method, headers }: Request): number {
  const length = headers.get('content-length')
  if (length !== null) return Number(length)
  // Browsers send other methods without a body, and then without its length.
  return /^(POST|PUT|PATCH)$/.test(method) && headers.has('authorization') ? Number.POSITIVE_INFINITY : 0
}

/**
 * Refuses a body over the limit: by its `content-length` before reading it, or a chunked one while reading.
 */
export function limitBody<T extends Request>(request: T, limit: number): T {
  if (Number(request.headers.get('content-length')) > limit) throw tooMuch()
  // With the header, the server reads no more than that. Merely accessing `body` would slow it down.
  if (request.headers.has('content-length') || !request.body) return request
  const { url, method, headers, signal } = request
  const body = limitBodyStream(request.body, limit, { createError: tooMuch })
  const limited = new Request(url, { method, headers, signal, body, duplex: 'half' } as RequestInit)
  return Object.assign(limited, { ip: (request as { ip?: string }).ip }) as unknown as T
}

const tooMuch = () => Object.assign(new Error(TOO_MUCH), { status: 413 })

/**
 * Closes the connection after a large body was refused, so that the client need not send the rest. That can't
 * be at once: a client still uploading would see a reset connection instead of the response.
 */
export async function endRefused(request: Request, answer: Response): Promise<Response> {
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

/** The size of a JSON text apart from its pictures, which are data URLs. */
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
