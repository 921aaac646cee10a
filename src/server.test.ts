import { createServerEntry } from '@tanstack/react-start/server'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  getServerEntry,
  markClientAborts,
  normalizeCatastrophicSsrResponse,
  record,
  redirectMalformedUrl,
} from './server'

const unhandled = { message: 'HTTPError', status: 500, unhandled: true }
const logged = vi.spyOn(console, 'error')

beforeEach(() => logged.mockReset().mockImplementation(() => {}))
afterEach(() => vi.useRealTimers())

function answer(body: unknown, status = 500, type = 'application/json') {
  return new Response(JSON.stringify(body), { status, headers: { 'content-type': type } })
}

test.each([
  ['the bare error', answer(unhandled), true],
  ['no status key', answer({ message: 'HTTPError', unhandled: true }, 503), true],
  ['a charset', answer(unhandled, 500, 'application/json; charset=utf-8'), true],
  ['another status inside', answer(unhandled, 502), false],
  ['a further key', answer({ ...unhandled, data: null }), false],
  ['"true" as text', answer({ ...unhandled, unhandled: 'true' }), false],
  ['a list', answer([unhandled]), false],
  ['null', answer(null), false],
  ['HTML', answer(unhandled, 500, 'text/html'), false],
  ['status 499', answer(unhandled, 499), false],
])('whether a response with %s is replaced by the branded page', async (_name, response, isReplaced) => {
  const result = await normalizeCatastrophicSsrResponse(response)
  if (isReplaced) {
    expect(result.status).toBe(500)
    expect(await result.text()).toContain("This page didn't load")
  } else {
    expect(result).toBe(response)
    expect(result.bodyUsed).toBe(false)
  }
})

test('the last uncaught error is logged as the cause, once and only while it is fresh', async () => {
  vi.useFakeTimers()
  const cause = new Error('the real cause')
  const logsAfter = async (ms: number) => {
    vi.advanceTimersByTime(ms)
    await normalizeCatastrophicSsrResponse(answer(unhandled))
    return logged.mock.lastCall?.[0]
  }
  record(cause)
  expect(await logsAfter(3000)).toBe(cause)
  expect(await logsAfter(0)).not.toBe(cause)
  record(cause)
  expect(await logsAfter(6000)).not.toBe(cause)
})

test('concurrent first requests load the handler once, and a failed load is retried', async () => {
  const handler = { fetch: async () => new Response() }
  const load = vi.fn().mockRejectedValueOnce(new Error('not yet')).mockResolvedValue(handler)
  await expect(Promise.all([getServerEntry(load), getServerEntry(load)])).rejects.toThrow('not yet')
  expect(load).toHaveBeenCalledTimes(1)
  expect(await getServerEntry(load)).toBe(handler)
  expect(await getServerEntry(load)).toBe(handler)
  expect(load).toHaveBeenCalledTimes(2)
})

test.each([
  ['/listing/%E0%A4%A?a=%20', '/listing/%25E0%25A4%25A?a=%20'],
  ['//other.test/%', '/other.test/%25'],
  ['/card/op01%2F001', undefined],
])('%s is sent on to %s', (path, location) => {
  expect(redirectMalformedUrl(new Request(`https://holvane.test${path}`))?.headers.get('location')).toBe(
    location,
  )
})

test('a client that disconnects is not logged, but other failures are', async () => {
  const connection = new AbortController()
  const request = new Request('http://site.test/', { signal: connection.signal })
  const failWith = (error: unknown) =>
    createServerEntry({ fetch: () => Promise.reject(error) }).fetch(request)
  markClientAborts(request)
  connection.abort(new Error('aborted'))

  await normalizeCatastrophicSsrResponse(await failWith(request.signal.reason))
  expect(logged).not.toHaveBeenCalled()
  await failWith(new Error('broken'))
  expect(logged).toHaveBeenCalledOnce()
})
