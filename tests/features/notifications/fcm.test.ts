import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { startFcmService } from '../../../local-backend/testing/fcm-service.ts'

let fcm: Awaited<ReturnType<typeof startFcmService>>
let sendFcmTo: typeof import('@/lib/notifications/push/fcm.server').sendFcmTo

beforeEach(async () => {
  fcm = await startFcmService()
  Object.assign(process.env, fcm.env)
  // The module caches its account and its access token.
  vi.resetModules()
  sendFcmTo = (await import('@/lib/notifications/push/fcm.server')).sendFcmTo
})
afterEach(() => fcm.close())

test('a message holds only what it was given, and a long one is shortened to what FCM takes', async () => {
  expect(await sendFcmTo('phone', { title: 'Hi', body: '' })).toEqual({ ok: true, status: 200 })
  await sendFcmTo('phone', { title: 'Hi', body: '🃏'.repeat(2000) })
  expect(fcm.messages[0]).toEqual({
    token: 'phone',
    notification: { title: 'Hi' },
    data: {},
    android: { priority: 'HIGH', notification: { click_action: 'FLUTTER_NOTIFICATION_CLICK' } },
  })
  expect(Buffer.byteLength(JSON.stringify(fcm.messages[1]))).toBeLessThanOrEqual(4096)
})

test.each([
  [3600, 1],
  [30, 2],
])('with access tokens that last %i seconds, two messages request %i of them', async (expiresIn, grants) => {
  fcm.expiresIn = expiresIn
  await sendFcmTo('phone', { title: 'One' })
  await sendFcmTo('phone', { title: 'Two' })
  expect([fcm.messages.length, fcm.grants.length]).toEqual([2, grants])
})

test.each([
  [404, '', true],
  [400, 'Invalid-Registration-Token', true],
  [500, 'Try later', false],
])('after %i "%s" the token is gone: %s', async (status, error, gone) => {
  fcm.refusals.set('phone', [status, error])
  expect(await sendFcmTo('phone', { title: 'Hi' })).toEqual({ ok: false, status, gone, error })
})

test.each([
  ['', '[fcm] FCM_SERVICE_ACCOUNT_JSON is not set'],
  ['{"private_key": "secret', '[fcm] FCM_SERVICE_ACCOUNT_JSON is not valid JSON'],
  ['{"project_id": "holvane"}', '[fcm] Service account JSON missing required fields'],
])('with the account %j nothing is sent', async (account, error) => {
  process.env.FCM_SERVICE_ACCOUNT_JSON = account
  expect(await sendFcmTo('phone', { title: 'Hi' })).toEqual({ ok: false, error })
  expect(fcm.grants).toEqual([])
})

test("another account's key gets no access", async () => {
  const other = await startFcmService()
  other.close()
  process.env.FCM_SERVICE_ACCOUNT_JSON = JSON.stringify({
    ...other.account,
    token_uri: fcm.account.token_uri,
  })
  expect(await sendFcmTo('phone', { title: 'Hi' })).toEqual({
    ok: false,
    error: '[fcm] token exchange failed: 400 invalid_grant',
  })
})
