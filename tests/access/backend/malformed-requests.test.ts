/*
 * Sends broken HTTP requests and WebSocket traffic to a running backend and checks after each one
 * that an ordinary request still gets its answer. The bytes are generated by fast-check, either as
 * one request or as an upgrade followed by frames. They go over a raw socket, because an HTTP
 * client would refuse to produce many of them. One backend serves all runs, so lasting damage
 * shows in the follow-up request of the same run or a later one.
 */
import { once } from 'node:events'
import { connect } from 'node:net'
import { setTimeout as sleep } from 'node:timers/promises'
import * as fc from 'fast-check'
import { afterAll, expect, test } from 'vitest'
import { startTestBackend } from '../../../local-backend/testing/start-test-backend.ts'

const backend = await startTestBackend()
afterAll(() => backend.stop())
const { port } = new URL(backend.url)
const apikey = backend.publishableKey

const SOCKET = `/realtime/v1/websocket?vsn=2.0.0&apikey=${apikey}`
const UPGRADE = `host: localhost\r\nconnection: Upgrade\r\nupgrade: websocket\r\nsec-websocket-version: 13\r
sec-websocket-key: dGhlIHNhbXBsZSBub25jZQ==`
const FORM =
  '--x\r\ncontent-disposition: form-data; name="file"; filename="a.png"\r\ncontent-type: image/png\r\n\r\n'

const methods = 'GET HEAD POST PUT PATCH DELETE OPTIONS CONNECT NONSENSE'.split(' ')
const targets =
  `// * http:// /% /rest/v1/%ff /rest/v1/rpc/ /rest/v1/listings /outbox /platform/google?redirect_uri=//
  /auth/v1/signup /auth/v1/token?grant_type=password /auth/v1/verify?type=signup&redirect_to=http:// ${SOCKET}
  /storage/v1/object/avatars/a.png /storage/v1/render/image/public/card-images/a?width=-1`.split(/\s+/)
const headers = `host: a b|content-length: -1|content-length: 999|transfer-encoding: chunked|range: bytes=9-1
  |content-type: multipart/form-data; boundary=x|content-type: multipart/form-data|prefer: count=exact
  |expect: 100-continue|authorization: Bearer ${apikey}|accept: nothing`.split(/\s*\|/)

const request = fc
  .record({
    method: fc.constantFrom(...methods),
    target: fc.oneof(
      fc.constantFrom(...targets),
      fc.webQueryParameters().map((query) => `/rest/v1/listings?${query}`),
    ),
    first: fc.constantFrom('host: localhost', UPGRADE),
    others: fc.uniqueArray(fc.constantFrom(...headers), { maxLength: 3 }),
    body: fc.oneof(fc.json(), fc.constantFrom('', FORM, `${FORM}picture\r\n--x--`, 'ff\r\nhalf a chunk')),
  })
  .map(({ method, target, first, others, body }) => {
    // A length is added only if the chosen headers set none, so a wrong one such as -1 or 999
    // arrives without a correct one beside it. With chunked encoding, the body that starts with
    // "ff" announces 255 bytes, of which 12 follow.
    const length = others.some((header) => /length|chunked/.test(header))
      ? []
      : [`content-length: ${body.length}`]
    const lines = [`${method} ${target} HTTP/1.1`, first, `apikey: ${apikey}`, ...others, ...length, '', body]
    return Buffer.from(lines.join('\r\n'))
  })

/** A short WebSocket frame as browsers send it, with a mask of zeros, which leaves the bytes as they are. */
const frame = (firstByte: number, content: string) => {
  const bytes = Buffer.from(content).subarray(0, 65_535)
  // The value 126 says that the length follows in the next two bytes; the last four are the mask.
  // Two bytes hold at most 65,535, hence the cut above. Content of 300 bytes gives 1 and 44 at
  // offset 2.
  const head = Buffer.from([firstByte, 0x80 | 126, 0, 0, 0, 0, 0, 0])
  head.writeUInt16BE(bytes.length, 2)
  return Buffer.concat([head, bytes])
}
const event = fc.constantFrom('phx_join', 'phx_leave', 'access_token', 'heartbeat', 'broadcast')
const join = fc.record({
  access_token: fc.option(fc.string()),
  config: fc.record({
    postgres_changes: fc.array(
      fc.record({
        event: fc.constantFrom('*', 'INSERT'),
        schema: fc.constant('public'),
        table: fc.constantFrom('listings', 'profiles', '__proto__'),
        filter: fc.oneof(
          fc.string(),
          fc.string().map((text) => `id=in.(${text})`),
        ),
      }),
    ),
  }),
})
/**
 * Version 2.0.0 of the Phoenix protocol writes a message as an array of join reference, reference,
 * topic, event and payload.
 */
const message = fc.tuple(
  fc.constantFrom('1', null),
  fc.string(),
  fc.string(),
  event,
  fc.oneof(join, fc.jsonValue()),
)
const frames = fc.array(
  fc
    .tuple(
      fc.constantFrom(0x81, 0x82, 0x88, 0x89, 0x01, 0xff),
      fc.oneof(
        fc.json(),
        message.map((m) => JSON.stringify(m)),
      ),
    )
    .map(([firstByte, content]) => frame(firstByte, content)),
)
const upgradeTo = (target: string) => Buffer.from(`GET ${target} HTTP/1.1\r\n${UPGRADE}\r\n\r\n`)
/**
 * The frames follow the upgrade request at once, without waiting for the server's reply.
 */
const conversation = frames.map((frames) => Buffer.concat([upgradeTo(SOCKET), ...frames]))

test('the backend still responds after malformed requests, upgrades and socket frames', async () => {
  const ending = fc.constantFrom('end', 'destroy', 'resetAndDestroy')
  await fc.assert(
    fc.asyncProperty(
      fc.oneof(request, conversation),
      fc.double({ min: 0, max: 1, noNaN: true }),
      ending,
      async (bytes, cut, ending) => {
        // Without an error listener, a connection reset by the server would throw in the test
        // process.
        const socket = connect(Number(port), '127.0.0.1').on('error', () => {})
        await once(socket, 'connect')
        // The upper half of the range sends everything, the lower half a prefix: 0.7 sends all
        // bytes, 0.25 sends 200 of 400.
        socket.write(bytes.subarray(0, cut > 0.5 ? undefined : cut * 2 * bytes.length))
        await sleep(2)
        socket[ending as 'end']()
        const answer = await fetch(`${backend.url}/rest/v1/listings?select=id`, { headers: { apikey } })
        expect(await answer.json()).toEqual([])
        socket.destroy()
      },
    ),
    { numRuns: 500, examples: [[upgradeTo('//'), 1, 'end']] },
  )
})
