import { createClient } from '@supabase/supabase-js'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { createUser } from '../auth/users.ts'
import { startTestBackend, type TestBackend } from '../testing/start-test-backend.ts'

let backend: TestBackend
beforeAll(async () => {
  backend = await startTestBackend()
})
afterAll(() => backend.stop())

const pick = (page: string, fields: Record<string, string>, headers = {}) =>
  fetch(page, { method: 'POST', body: new URLSearchParams(fields), redirect: 'manual', headers })
const ana = { name: 'Ana <b>Reyes', email: 'ana@gmail.test' }

test('gives the phone app a code that works once and only with its secret', async () => {
  const { auth } = createClient(backend.url, backend.publishableKey, {
    auth: { flowType: 'pkce', persistSession: true, autoRefreshToken: false },
  })
  const signIn = async (fields: Record<string, string>) => {
    const { data } = await auth.signInWithOAuth({
      provider: 'google',
      options: { redirectTo: 'holvane://auth/callback', skipBrowserRedirect: true },
    })
    const { url: page } = await fetch(data.url!)
    return new URL((await pick(page, fields)).headers.get('location')!)
  }

  const cancelled = await signIn({ cancel: '1' })
  expect(cancelled.searchParams.get('error_description')).toBe('Google sign-in was cancelled.')

  const stolen = (await signIn(ana)).searchParams.get('code')!
  const callback = await signIn(ana)
  expect(callback.href).toMatch(/^holvane:\/\/auth\/callback\?code=/)
  expect((await auth.exchangeCodeForSession(stolen)).error?.code).toBe('bad_code_verifier')
  const code = (await signIn(ana)).searchParams.get('code')!
  const { data } = await auth.exchangeCodeForSession(code)
  expect(data.user?.email).toBe(ana.email)
  const { rows } = await backend.database.query('select display_name from public.profiles')
  expect(rows).toEqual([{ display_name: ana.name }])

  await signIn(ana)
  expect((await auth.exchangeCodeForSession(code)).error?.code).toBe('flow_state_not_found')
})

test('gives the site a session in the fragment, or in a message that only the site can read', async () => {
  const page = `${backend.url}/platform/google?redirect_uri=${encodeURIComponent('http://localhost:3000/sell')}`
  const target = (await pick(page, ana)).headers.get('location')
  expect(target).toMatch(/^http:\/\/localhost:3000\/sell#access_token=/)

  const popup = await (await pick(`${page}&response_mode=web_message`, ana)).text()
  expect(popup).toMatch(
    /postMessage\(\{"type":"brenvik:oauth","tokens":\{.+\}\}, "http:\/\/localhost:3000"\)/,
  )
})

test.each(['', '&code_challenge='])('sends no session to the app without PKCE (%#)', async (challenge) => {
  const page = `${backend.url}/platform/google?redirect_uri=holvane://auth/callback${challenge}`
  expect((await pick(page, ana)).headers.get('location')).toMatch(/^http:\/\/localhost:3000\/#access_token=/)
})

test('rejects requests from another site', async () => {
  const page = `${backend.url}/platform/google?redirect_uri=`
  expect((await pick(page, ana, { origin: 'https://evil.example' })).status).toBe(403)
  expect((await pick(page, ana, { origin: backend.url })).status).toBe(303)
})

test('refuses accounts that were not created through Google', async () => {
  const email = 'admin@example.com'
  await backend.database.asOwner((query) =>
    createUser(query, { email, isConfirmed: true, provider: 'email', metadata: {} }),
  )
  const answer = await pick(`${backend.url}/platform/google`, { name: 'Thief', email: ' ADMIN@example.com' })
  expect(answer.headers.get('location')).toMatch(/#error=access_denied&error_description=[^&]+$/)
})

test.each([
  ['forwarded', 'for=203.0.113.9'],
  ['x-forwarded-for', '203.0.113.9'],
  ['x-forwarded-host', 'holvane.example'],
  ['x-real-ip', '203.0.113.9'],
  ['via', '1.1 proxy'],
])('refuses what a proxy on this machine forwards with %s', async (name, value) => {
  expect((await pick(`${backend.url}/platform/google`, ana, { [name]: value })).status).toBe(403)
})
