/*
 * Checks how the running marketplace limits request bodies by sender and path, how it makes large
 * ones wait, and how it treats forms with very many fields or headers. Complete requests go
 * through fetch or the storage client, while raw sockets serve where a body must be announced but
 * never sent. The tests share one marketplace and its users.
 */
import { once } from 'node:events'
import { connect } from 'node:net'
import { text } from 'node:stream/consumers'
import { setTimeout as sleep } from 'node:timers/promises'
import { afterAll, describe, expect, test } from 'vitest'
import { signToken } from '../../../local-backend/auth/jwt.ts'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())

const TABLE = '/rest/v1/saved_searches'
const FILE = `/storage/v1/object/avatars/${market.seller}/a.txt`
const KIB = 1024
const MIB = 1024 * KIB

async function send(path: string, content: string, user: string | undefined, inPieces: boolean) {
  const exp = Math.floor(Date.now() / 1000) + 600
  const claims = { role: 'authenticated', sub: user, exp }
  const token = user ? signToken(claims, market.settings.jwtSecret) : market.publishableKey
  const headers = { apikey: market.publishableKey, authorization: `Bearer ${token}` }
  // A stream has no known length, so fetch sends it in chunks and the server learns the size only
  // by counting. For such a body, fetch demands the "half" duplex option.
  const body = inPieces ? new Blob([content]).stream() : content
  const answer = await fetch(market.url + path, {
    method: 'POST',
    headers,
    body,
    duplex: 'half',
  } as RequestInit)
  // An answer without "too much" counts as read, even if it is an error from a later step, since
  // the callers care about the size check alone.
  return (await answer.text()).includes('too much') ? `refused with ${answer.status}` : 'read'
}

describe.each([
  ['whole', false],
  ['in chunks', true],
])('a body sent %s', (_, inPieces) => {
  // The JSON around the name adds 11 bytes, so the member's long row has 1,047,563 bytes, just
  // under 1 MiB.
  test.each([
    ['a little from a visitor', undefined, TABLE, 60 * KIB, 'read'],
    ['more from a visitor', undefined, TABLE, 70 * KIB, 'refused with 413'],
    ['a file from a visitor', undefined, FILE, 70 * KIB, 'refused with 413'],
    ['a long row from a member', market.seller, TABLE, MIB - KIB, 'read'],
    ['a huge row from a member', market.seller, TABLE, 2 * MIB, 'refused with 413'],
    ['a file from a member', market.seller, FILE, 2 * MIB, 'read'],
    ['the results of a run from an admin', market.admin, TABLE, 2 * MIB, 'read'],
  ])('%s', async (_, user, path, size, outcome) => {
    expect(await send(path, JSON.stringify({ name: 'x'.repeat(size) }), user, inPieces)).toBe(outcome)
  })

  test('is read when somebody signs in', async () => {
    const { email } = await market.createUser()
    const content = JSON.stringify({ email, password: 'wrong' })
    const headers = { apikey: market.publishableKey }
    const body = inPieces ? new Blob([content]).stream() : content
    const init = { method: 'POST', headers, body, duplex: 'half' }
    const answer = await fetch(`${market.url}/auth/v1/token?grant_type=password`, init)
    expect(await answer.json()).toMatchObject({ error_code: 'invalid_credentials' })
  })
})

test('a body that is too large is refused before it is sent, and the connection is closed', async () => {
  const socket = connect(Number(new URL(market.url).port), 'localhost')
  socket.write(`POST ${TABLE} HTTP/1.1\r\nhost: localhost\r\napikey: ${market.publishableKey}\r
content-length: ${24 * MIB}\r\n\r\n`)
  // The text is complete only when the server ends the connection, so if it stayed open, the test
  // would time out.
  expect(await text(socket)).toMatch(/^HTTP\/1.1 413 .*\r\nconnection: close\r\n/is)
})

test("a member's large bodies wait for each other, but not for those of others", async () => {
  const token = signToken(
    { role: 'authenticated', sub: market.other, exp: 4_000_000_000 },
    market.settings.jwtSecret,
  )
  // Each socket announces 100 KiB and sends none of it, so these six requests of one member stay
  // unfinished until the sockets are destroyed.
  const unfinished = Array.from({ length: 6 }, () => {
    const socket = connect(Number(new URL(market.url).port), 'localhost')
    socket.write(`POST ${TABLE} HTTP/1.1\r\nhost: localhost\r\nauthorization: Bearer ${token}\r
expect: 100-continue\r\ncontent-length: ${100 * KIB}\r\n\r\n`)
    return socket
  })
  // The server sends "100 Continue" when it starts to handle a request.
  await Promise.all(unfinished.map((socket) => once(socket, 'data')))
  const content = JSON.stringify({ name: 'x'.repeat(100 * KIB) })
  const answered: string[] = []
  const next = send(TABLE, content, market.other, false).then(() => answered.push('next'))
  await send(TABLE, content, market.buyer, false)
  // Gives the seventh request time to be answered if nothing holds it back. The buyer's equally
  // large one has already finished.
  await sleep(200)
  expect(answered).toEqual([])
  for (const socket of unfinished) socket.destroy()
  await next
})

test('a form with a thousand fields or headers is not parsed', async () => {
  const field = '--x\r\ncontent-disposition: form-data;name="a"\r\n\r\n\r\n'
  const file = '--x\r\ncontent-disposition: form-data; name="b"; filename="b"\r\n\r\nb\r\n--x--'
  const upload = async (before: string) => {
    const options = { contentType: 'multipart/form-data; boundary=x' }
    const avatars = market.clientFor(market.seller).storage.from('avatars')
    return (await avatars.upload(`${market.seller}/a.txt`, before + file, options)).error?.message
  }
  // After two fields, the file is still found and refused for its type. This shows that the next
  // two answers come from the thousand fields or headers, not from a file part that cannot be
  // read.
  expect(await upload(field.replace(';name', '; name').repeat(2))).toMatch(/mime type/)
  expect(await upload(field.repeat(1000))).toBe('The form holds no file')
  expect(await upload(`--x\r\n${'a: b\r\n'.repeat(1000)}\r\n`)).toBe('The form holds no file')
})
