import type { ServerRequest } from 'srvx'
import { Refusal } from './responses.ts'

/** Up to here a body is read in no time, whatever it holds. */
const SMALL_BODY = 1024 * 1024
const MAX_PARTS = 3_000_000
/** What stands between the parts of JSON and of forms. */
const isSeparator = new Uint8Array(256)
for (const byte of Buffer.from(',[{&\n')) isSeparator[byte] = 1

export function hasLargeBody({ headers }: Request): boolean {
  return headers.has('transfer-encoding') || Number(headers.get('content-length')) > SMALL_BODY
}

/**
 * Cuts off a body that consists of countless small parts. What makes an honest one large are pictures; the values of a
 * hundred megabytes of "[]," would keep the server from everybody for a minute, and fill its memory.
 */
export function limitParts(request: ServerRequest): ServerRequest {
  const { method, headers } = request
  if (!hasLargeBody(request) || !request.body) return request
  let parts = 0
  const counted = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, controller) {
      for (const byte of chunk) parts += isSeparator[byte]!
      if (parts <= MAX_PARTS) controller.enqueue(chunk)
      else controller.error(new Refusal(413, { message: 'This is too much to send at once.' }))
    },
  })
  const body = request.body.pipeThrough(counted)
  const init = { method, headers, signal: request.signal, body, duplex: 'half' }
  return Object.assign(new Request(request.url, init), { ip: request.ip })
}
