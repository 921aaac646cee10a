/*
 * Runs the whole Google sign-in of the phone shell against a test backend. The app opens a page
 * through the browser plugin, the test submits that page's form itself, and the address it is sent
 * back to is handed to the app to finish the session. The environment and `window` are stubbed
 * first, and the app's modules are imported inside the tests, because a static import would load
 * them before `beforeAll` has run.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { startTestBackend, type TestBackend } from '../../../local-backend/testing/start-test-backend.ts'

const CALLBACK = 'holvane://auth/callback'
const stored = new Map<string, string>()
const Browser = { open: vi.fn(async (_url: string) => {}), close: vi.fn(async () => {}) }
let backend: TestBackend

beforeAll(async () => {
  backend = await startTestBackend()
  vi.stubEnv('VITE_SUPABASE_URL', backend.url)
  vi.stubEnv('VITE_SUPABASE_PUBLISHABLE_KEY', backend.publishableKey)
  const localStorage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
  }
  const NativeBridge = { isPluginAvailable: (name: string) => name === 'Browser', plugins: { Browser } }
  vi.stubGlobal('window', { localStorage, androidBridge: {}, NativeBridge })
})
afterAll(() => backend.stop())

test('the phone shell signs in through the browser above the app', async () => {
  const { startNativeGoogleSignIn, completeNativeOAuthFromUrl } = await import(
    '@/lib/accounts/auth/native-google-auth'
  )
  const { supabase } = await import('@/lib/backend/supabase')

  expect(await startNativeGoogleSignIn()).toEqual({})
  // `fetch` follows redirects, so `page` is the address where the opened link ends.
  const { url: page } = await fetch(Browser.open.mock.calls[0]![0])
  const body = new URLSearchParams({ name: 'Ana Reyes', email: 'ana@gmail.test' })
  // The answer redirects to the app's own scheme, which `fetch` cannot follow, so the address is
  // read from the header.
  const callback = (await fetch(page, { method: 'POST', body, redirect: 'manual' })).headers.get('location')!
  expect(callback).toMatch(/^holvane:\/\/auth\/callback\?/)

  expect(await completeNativeOAuthFromUrl(callback)).toEqual({})
  expect((await supabase.auth.getSession()).data.session?.user.email).toBe('ana@gmail.test')
  expect(stored.has('holvane-google')).toBe(false)
  // A callback works once; using it again gives an error.
  expect((await completeNativeOAuthFromUrl(callback)).error?.message).toBeTruthy()
  await supabase.auth.stopAutoRefresh()
})

test.each([
  [`${CALLBACK}?error=access_denied&error_description=Cancelled`, 'Cancelled'],
  [`${CALLBACK}?error=access_denied`, 'access_denied'],
  [CALLBACK, 'Missing auth code in callback'],
])('%s ends in the error %j', async (url, message) => {
  const { completeNativeOAuthFromUrl } = await import('@/lib/accounts/auth/native-google-auth')
  // Calls from earlier tests would otherwise satisfy the check that this failure closes the
  // browser too.
  Browser.close.mockClear()
  expect((await completeNativeOAuthFromUrl(url)).error?.message).toBe(message)
  expect(Browser.close).toHaveBeenCalled()
})
