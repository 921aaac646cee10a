/*
 * Checks how many requests `queueByVisitor` starts at once for one address. The first test holds
 * every response open, counts what has started, then releases the responses one by one. The second
 * answers immediately, and checks that a flood is spread over several turns of the event loop.
 */
import { setImmediate as next } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { queueByVisitor } from './queue-by-visitor.ts'

/** Waits until everything that may start has started. */
const settle = async () => {
  // One turn isn't enough: a queued request itself waits for a `setImmediate` before it calls
  // `answer`.
  for (let turn = 0; turn < 4; turn++) await next()
}

test('only a flood of requests from one IP address has to wait', async () => {
  const started: string[] = []
  const finish: (() => void)[] = []
  const ask = (path: string, ip: string, headers = {}) => {
    const request = Object.assign(new Request(`http://holvane.test${path}`, { method: 'POST', headers }), {
      ip,
    })
    return queueByVisitor(request, () => {
      started.push(path)
      // The response stays pending until the test calls its `finish` entry, so the request keeps
      // its slot. The counts have to be taken before `LONGEST_TURN` frees it.
      return new Promise((resolve) => finish.push(() => resolve(new Response())))
    })
  }
  const proxied = { 'x-forwarded-for': '203.0.113.9' }
  const answers = [
    ...Array.from({ length: 6 }, () => ask('/flood', '198.51.100.7')),
    ...Array.from({ length: 6 }, () => ask('/api/public/push-fanout', '198.51.100.8')),
    // A proxy elsewhere forwards the requests of many people.
    ...Array.from({ length: 6 }, () => ask('/behind-a-proxy', '198.51.100.9', proxied)),
    ask('/somebody-else', '127.0.0.1', proxied),
    ...Array.from({ length: 6 }, () => ask('/pre-grade', '198.51.100.7', { 'content-length': '5000000' })),
    ...Array.from({ length: 6 }, () => ask('/huge', '198.51.100.7', { 'content-length': '99000000' })),
    ...Array.from({ length: 6 }, () => ask('/endless', '198.51.100.8', { authorization: 'Bearer' })),
  ]
  await settle()
  const count = (path: string) => started.filter((other) => other === path).length
  // Paths under `/api/` give up their slot without waiting for the response, so all six start,
  // while `/flood` stops at four.
  expect(['/flood', '/api/public/push-fanout', '/behind-a-proxy', '/somebody-else'].map(count)).toEqual([
    4, 6, 6, 1,
  ])
  // 5,000,000 bytes are below `HUGE_BODY` (8,388,608), so 16 slots apply, and 99,000,000 are above
  // it, so four do. `/flood` has the same address but doesn't use up these slots.
  expect(['/pre-grade', '/huge', '/endless'].map(count)).toEqual([6, 4, 4])
  // Each release can start a waiting request, which adds its own entry to `finish`. Without
  // `settle`, the loop could end early and leave answers pending.
  while (finish.length > 0) {
    finish.shift()!()
    await settle()
  }
  expect(await Promise.all(answers)).toHaveLength(37)
})

test.each(['/about', '/api/no-such-route'])(
  'a flood of requests for %s leaves time for other requests',
  async (path) => {
    const request = Object.assign(new Request(`http://holvane.test${path}`), { ip: '198.51.100.7' })
    let drawn = 0
    const draw = () => {
      drawn++
      return new Response()
    }
    const flood = Array.from({ length: 40 }, () => queueByVisitor(request, draw))
    await settle()
    // Four requests per turn make about 16 after the four turns of `settle`, out of 40.
    expect(drawn).toBeLessThan(20)
    await Promise.all(flood)
  },
)
