/*
 * Checks how failures, absent cards and matches are told apart by the normal probe and the raw
 * one. The backend is a mock, while the public API is simulated at `fetch`, so the real lookup
 * code runs on the stubbed responses.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { getCardByCode } from '@/lib/dozad-cards.functions'
import { lookUpCard } from './look-up-card.server'
import { probeExternalRaw, probeSource } from './probe-source'

vi.mock('@/lib/dozad-cards.functions', () => ({ getCardByCode: vi.fn() }))
// Passes the search to the real `lookUpCard`, without a server in between.
vi.mock('@/lib/one-piece-cards.functions', () => ({
  getCardApiBase: async () => 'https://cards.test',
  searchOnePieceCards: ({ data }: { data: { cardCode: string } }) => lookUpCard(data),
}))
afterEach(() => vi.unstubAllGlobals())

/**
 * Builds a new `Response` per call, because a body can be read only once and the cases below fetch
 * twice.
 */
const apiAnswers = (status: number, body: string) =>
  vi.stubGlobal('fetch', async () => new Response(body, { status }))

test('a failing backend is distinguished from one that lacks the card', async () => {
  vi.mocked(getCardByCode).mockRejectedValueOnce(new Error('Offline')).mockResolvedValueOnce(null)
  // The same code is probed twice, which also shows that a failure isn't remembered as the answer.
  expect(await probeSource('backend', 'OP01-001')).toMatchObject({ outcome: 'failed', message: 'Offline' })
  expect(await probeSource('backend', 'OP01-001')).toMatchObject({ outcome: 'not_found' })
})

// The empty record `{}` still counts as a printing, hence `variantCount` 2. An object instead of
// an array is "empty" to the raw probe, which keeps the body.
test.each([
  [
    200,
    '[{"card_name":"Zoro","set_id":"OP-01"},{}]',
    'found',
    { status: 'active', name: 'Zoro', setName: 'OP-01', variantCount: 2 },
  ],
  [200, '{"a":1}', 'not_found', { status: 'empty', raw: { a: 1 } }],
  [404, '', 'not_found', { status: 'no_match', raw: null }],
  [503, '', 'failed', { status: 'http_503', raw: { http_status: 503 } }],
])('the response %i %s of the public API counts as "%s"', async (status, body, outcome, raw) => {
  apiAnswers(status, body)
  expect(await probeSource('external', 'OP01-001')).toMatchObject({ outcome })
  expect(await probeExternalRaw('OP01-001')).toMatchObject(raw)
})

test('the raw probe escapes the code, and reports a response that is not JSON', async () => {
  // The status is 200, so it's the JSON parsing that fails. The slash in "a/b" must become "%2F",
  // or it would split the path.
  apiAnswers(200, '<html>')
  expect(await probeExternalRaw('a/b')).toMatchObject({
    status: 'fetch_error',
    endpoint: 'https://cards.test/api/sets/card/a%2Fb/',
  })
})
