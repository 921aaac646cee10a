/*
 * Checks which `apikey` and `x-apikey` headers pass for a given secret, stubbing the environment
 * before each call because the secret is read per request.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { isSchedulerCall } from './scheduler-secret.server'

afterEach(() => vi.unstubAllEnvs())

// An empty `apikey` falls through to `x-apikey`, but a wrong one doesn't.
test.each([
  ['s3cret', { apikey: 's3cret' }, true],
  ['s3cret', { 'x-apikey': 's3cret' }, true],
  ['s3cret', { apikey: '', 'x-apikey': 's3cret' }, true],
  ['s3cret', { apikey: 's3cret', 'x-apikey': 'other' }, true],
  ['s3cret', { apikey: 'other', 'x-apikey': 's3cret' }, false],
  ['s3cret', { apikey: 's3cre' }, false],
  ['s3cret', {}, false],
  ['', { apikey: '' }, false],
  [undefined, { apikey: 'undefined' }, false],
])('with the secret %j the headers %j are accepted: %s', (secret, headers, isAccepted) => {
  vi.stubEnv('SYNC_HOOK_SECRET', secret)
  expect(isSchedulerCall(new Request('http://localhost', { headers }))).toBe(isAccepted)
})
