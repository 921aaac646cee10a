import { limitBodyStream } from 'srvx/body-limit'

// How much one request may send. What is read whole and parsed has to be small; photos may be large.

const KIB = 1024
export const VISITORS_LIMIT = 64 * KIB
export const MEMBERS_LIMIT = 1024 * KIB

export const TOO_MUCH = 'This is too much to send at once.'
/** So long an answer stays open, for whoever is still sending. */
const LINGERING = 500
/** Nothing but a picture is one text of this length. */
const PICTURE = 1000

/**
 * How long a body can turn out to be. One that comes in pieces doesn't say: it may have any size from a member, and is cut
 * off where it gets too long for a visitor.
 */
export function possibleSize({ method, headers }: Request): number {
  const length = headers.get('content-length')
  if (length !== null) return Number(length)
  // Browsers send other methods without a body, and then without its length.
  return /^(POST|PUT|PATCH)$/.test(method) && headers.has('authorization') ? Number.POSITIVE_INFINITY : 0
}

/** Refuses a body that says it is too long before any of it is read, and one in pieces where it gets too long. */
export function limitBody<T extends Request>(request: T, limit: number): T {
  if (Number(request.headers.get('content-length')) > limit) throw tooMuch()
  // With the header, the server reads no more than that. Merely asking for the stream would make it slower to read.
  if (request.headers.has('content-length') || !request.body) return request
  const { url, method, headers, signal } = request
  const body = limitBodyStream(request.body, limit, { createError: tooMuch })
  const limited = new Request(url, { method, headers, signal, body, duplex: 'half' } as RequestInit)
  return Object.assign(limited, { ip: (request as { ip?: string }).ip }) as unknown as T
}

const tooMuch = () => Object.assign(new Error(TOO_MUCH), { status: 413 })

/**
 * Ends the connection after a large body was refused, so that nobody has to send the rest of it. That can't be at once:
 * whoever is still sending would see a reset connection in place of the answer.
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
