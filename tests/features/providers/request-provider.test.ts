import { afterAll, beforeEach, expect, test } from 'vitest'
import { requestProvider } from '@/lib/providers/request-provider.server'
import { startMock } from '../../../local-backend/providers/mock-provider.ts'

const provider = await startMock({
  settings: () => ({}),
  answer: (request) => new Response(`Unknown key ${request.headers.get('authorization')}`, { status: 401 }),
})
beforeEach(() => provider.reset())
afterAll(() => provider.stop())

const secretHeaders = { authorization: 'Bearer the-key' }

test('a key is not sent on after a redirect, and is hidden in responses and errors', async () => {
  await provider.addFault({ when: ['/moved'], answer: { status: 302, headers: { location: '/elsewhere' } } })
  expect(await requestProvider(`${provider.url}/moved`, { secretHeaders })).toMatchObject({ status: 302 })
  expect((await requestProvider(provider.url, { secretHeaders })).text).toBe('Unknown key Bearer [hidden]')
  expect(await provider.listRequests()).toEqual(['/moved', '/'])

  const failure = await requestProvider(provider.url, { secretHeaders: { key: 'the\nkey' } }).catch(String)
  expect(failure).toContain('[hidden]')
})

test.each(['silent', 'stalled'] as const)('the timeout ends a %s response', async (line) => {
  await provider.addFault({ when: [], line })
  await expect(requestProvider(provider.url, { timeoutMs: 200 })).rejects.toThrow(/No answer .* within 0.2 s/)
})

test('an incomplete body is discarded', async () => {
  await provider.addFault({ when: [], answer: { body: '1234' }, line: 'cut' })
  expect(await requestProvider(provider.url)).toMatchObject({ ok: true, isCut: true, text: '' })
})
