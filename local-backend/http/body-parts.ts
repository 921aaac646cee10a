import { setTimeout as sleep } from 'node:timers/promises'
import type { ServerRequest } from 'srvx'
import { mayExceed } from '../../src/lib/backend/input-size.ts'
import { limitHoldings, takeTurns } from '../fair-shares.ts'
import { clientAddressOf } from './loopback.ts'
import { Refusal } from './responses.ts'

const MAX_PARTS = 3_000_000
/** So many bytes, or parts, are parsed in no time. */
const FEW = 100_000
/** Slow enough to leave more than half of the time for others. */
const PARTS_A_MILLISECOND = 1000
const takeTurn = takeTurns({ atOnce: 1, each: 1 })
/** Bodies stay in memory while they wait, even if their senders have left. */
const waiting = limitHoldings(20)

/** What stands between the parts of JSON and of forms. */
const isSeparator = new Uint8Array(256)
for (const byte of Buffer.from(',[{&\n')) isSeparator[byte] = 1

/**
 * Cuts off a body that consists of countless small parts. What makes an honest one large are pictures; the values of a
 * hundred megabytes of "[]," would keep the server from everybody for a minute, and fill its memory. Bodies of many
 * parts end one after the other, because nobody is heard while one is parsed.
 */
export function limitParts(request: ServerRequest): ServerRequest {
  const { method, headers } = request
  if (!mayExceed(FEW, request) || !request.body) return request
  let parts = 0
  const counted = new TransformStream<Uint8Array, Uint8Array>({
    transform(chunk, controller) {
      for (const byte of chunk) parts += isSeparator[byte]!
      if (parts <= MAX_PARTS) controller.enqueue(chunk)
      else controller.error(new Refusal(413, { message: 'This is too much to send at once.' }))
    },
    flush: () => (parts > FEW ? waitToBeParsed(clientAddressOf(request), parts) : undefined),
  })
  const body = request.body.pipeThrough(counted)
  const init = { method, headers, signal: request.signal, body, duplex: 'half' }
  return Object.assign(new Request(request.url, init), { ip: request.ip })
}

/** Others are heard in the rest of its turn. */
function waitToBeParsed(sender: string, parts: number): Promise<void> {
  if (!waiting.take(sender)) throw new Refusal(429, { message: 'This is too much to send at once.' })
  return new Promise((resolve) => {
    void takeTurn(sender, () => {
      waiting.giveBack(sender)
      resolve()
      return sleep(parts / PARTS_A_MILLISECOND)
    })
  })
}
