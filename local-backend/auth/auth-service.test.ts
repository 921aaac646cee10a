import { createClient } from '@supabase/supabase-js'
import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { openLink, readOutbox } from '../testing/mail-links.ts'
import { startTestBackend, type TestBackend } from '../testing/start-test-backend.ts'
import { forgetMail } from './mail-limit.ts'

const SITE = 'http://localhost:3000'
const password = 'pikachu 151'

let backend: TestBackend
beforeAll(async () => {
  backend = await startTestBackend()
})
afterAll(() => backend.stop())

/** Returns a new client with its own storage, like another browser. */
function newDevice(flowType: 'implicit' | 'pkce' = 'implicit') {
  const stored = new Map<string, string>()
  const storage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
    removeItem: (key: string) => void stored.delete(key),
  }
  const auth = {
    storage,
    flowType,
    autoRefreshToken: false,
    persistSession: true,
    storageKey: crypto.randomUUID(),
  }
  return createClient(backend.url, backend.publishableKey, { auth }).auth
}

async function signUp(email: string) {
  const answer = await newDevice().signUp({
    email,
    password,
    options: { emailRedirectTo: `${SITE}/`, data: { display_name: '  Ana Reyes ' } },
  })
  const [mail] = await readOutbox(backend, email)
  return { ...answer, link: mail?.links[0] ?? '' }
}

async function confirmedUser(email: string) {
  await openLink((await signUp(email)).link)
  const device = newDevice()
  const { data } = await device.signInWithPassword({ email, password })
  return {
    device,
    session: data.session!,
    signInElsewhere: () => newDevice().signInWithPassword({ email, password }),
  }
}

const readProfiles = async (id?: string) =>
  (await backend.database.query('select username, display_name from public.profiles where id = $1', [id]))
    .rows

describe('sign-up', () => {
  test('creates a session and a profile once the mailed link is opened', async () => {
    const email = 'ana@example.com'
    const { data, error, link } = await signUp('Ana@Example.com')
    expect(error).toBeNull()
    expect(data).toMatchObject({ session: null, user: { email } })
    const early = await newDevice().signInWithPassword({ email, password })
    expect(await readProfiles(data.user?.id)).toEqual([])
    expect(early.error).toMatchObject({ message: 'Email not confirmed', code: 'email_not_confirmed' })

    const { page, fragment } = await openLink(link)
    expect(page).toBe(`${SITE}/`)
    expect(fragment).toMatchObject({ type: 'signup', token_type: 'bearer', expires_in: '3600' })
    const device = newDevice()
    const { access_token, refresh_token } = fragment as Record<'access_token' | 'refresh_token', string>
    const session = await device.setSession({ access_token, refresh_token })
    expect(session.data.user?.email).toBe(email)
    expect(await readProfiles(session.data.user?.id)).toEqual([
      { username: 'anareyes', display_name: 'Ana Reyes' },
    ])

    const again = await signUp(email)
    expect(again.error).toMatchObject({ status: 422, message: 'User already registered' })
  })

  test.each([
    ['first', 'the attacker knows', password],
    ['last', password, 'the attacker knows'],
    ['in between', password, 'the attacker knows', password],
  ])('drops all passwords if a stranger signed up %s with the email address', async (order, ...passwords) => {
    const email = `victim-${order.replace(' ', '-')}@example.com`
    for (const password of passwords) {
      const { data, error } = await newDevice().signUp({ email, password, options: { data: { password } } })
      expect([error, data.user?.user_metadata]).toEqual([null, { password }])
    }
    const mails = await readOutbox(backend, email)
    expect(mails).toHaveLength(1)
    const { page, fragment } = await openLink(mails[0]!.links[0]!)
    expect([page, fragment.type]).toEqual([`${SITE}/reset-password`, 'signup'])
    for (const password of passwords) {
      const { error } = await newDevice().signInWithPassword({ email, password })
      expect(error?.message).toBe('Invalid login credentials')
    }
  })

  test('uses the display name of the latest sign-up with an email address', async () => {
    const email = 'named@example.com'
    await newDevice().signUp({ email, password, options: { data: { display_name: 'Typo' } } })
    const { data, link } = await signUp(email)
    await openLink(link)
    expect(await readProfiles(data.user?.id)).toMatchObject([{ display_name: 'Ana Reyes' }])
  })

  test('sends one mail and keeps the password when submitted twice concurrently', async () => {
    const email = 'twice@example.com'
    await Promise.all([signUp(email), signUp(email)])
    const mails = await readOutbox(backend, email)
    expect(mails).toHaveLength(1)
    await openLink(mails[0]!.links[0]!)
    expect((await newDevice().signInWithPassword({ email, password })).error).toBeNull()
  })

  test('a recovery link confirms the email address, but discards the password from the sign-up', async () => {
    const email = 'recovers@example.com'
    await signUp(email)
    await newDevice().resetPasswordForEmail(email)
    await openLink((await readOutbox(backend, email))[0]!.links[0]!)
    const { error } = await newDevice().signInWithPassword({ email, password })
    expect(error?.message).toBe('Invalid login credentials')
  })

  test.each([
    ['not-an-address', password, 'Unable to validate email address: invalid format'],
    ['short@example.com', 'abc123', 'Password should be at least 8 characters.'],
  ])('refuses %s with the password %s', async (email, password, message) => {
    const { error } = await newDevice().signUp({ email, password })
    expect(error?.message).toBe(message)
  })
})

describe('password sign-in', () => {
  test('returns the same error for a wrong password and an unknown email address', async () => {
    await confirmedUser('guessed@example.com')
    for (const email of ['guessed@example.com', 'nobody@example.com']) {
      const { error } = await newDevice().signInWithPassword({ email, password: 'wrong' })
      expect(error?.message).toBe('Invalid login credentials')
    }
  })

  test("does not wait for another member's flood of password changes", async () => {
    const { device } = await confirmedUser('floods@example.com')
    const { signInElsewhere } = await confirmedUser('waits@example.com')
    let changed = 0
    const flood = Array.from({ length: 12 }, () => device.updateUser({ password }).then(() => changed++))
    expect((await signInElsewhere()).error).toBeNull()
    expect(changed).toBeLessThan(6)
    await Promise.all(flood)
  })

  test('sets a new password through a link that works once', async () => {
    const email = 'forgetful@example.com'
    const { device: other } = await confirmedUser(email)
    expect((await newDevice().resetPasswordForEmail('nobody@example.com')).error).toBeNull()
    for (let n = 0; n < 2; n++) {
      const { error } = await newDevice().resetPasswordForEmail(email, {
        redirectTo: `${SITE}/reset-password`,
      })
      expect(error).toBeNull()
    }
    const [mail, ...others] = await readOutbox(backend, email)
    expect(others.map(({ subject }) => subject)).toEqual(['Confirm your email for Holvane'])

    const { page, fragment } = await openLink(mail!.links[0]!)
    expect([page, fragment.type]).toEqual([`${SITE}/reset-password`, 'recovery'])
    const second = await openLink(mail!.links[0]!)
    expect(second.fragment).toMatchObject({ error: 'access_denied', error_code: 'otp_expired' })
    expect(second.fragment.access_token).toBeUndefined()

    const device = newDevice()
    const { access_token, refresh_token } = fragment as Record<'access_token' | 'refresh_token', string>
    await device.setSession({ access_token, refresh_token })
    expect((await device.updateUser({ password })).error?.message).toBe(
      'New password should be different from the old password.',
    )
    expect((await device.updateUser({ password: 'charizard 4' })).error).toBeNull()
    expect((await device.getUser()).error).toBeNull()
    expect((await other.getUser()).data.user).toBeNull()
    const signIn = (password: string) => newDevice().signInWithPassword({ email, password })
    expect((await signIn(password)).error?.message).toBe('Invalid login credentials')
    expect((await signIn('charizard 4')).error).toBeNull()
  })

  test('a recovery link still works after a newer one was sent, until one of them is used', async () => {
    const { email } = await backend.createUser()
    const askForLink = async () => {
      await newDevice().resetPasswordForEmail(email)
      return (await readOutbox(backend, email))[0]!.links[0]!
    }
    const first = await askForLink()
    forgetMail('recovery', email)
    const second = await askForLink()
    expect((await openLink(first)).fragment.access_token).toBeDefined()
    expect((await openLink(second)).fragment.error_code).toBe('otp_expired')
    expect((await openLink(await askForLink())).fragment.access_token).toBeDefined()
  })
})

describe('mail links', () => {
  test('expire', async () => {
    const { link } = await signUp('late@example.com')
    await backend.database.exec(`update auth.one_time_tokens set expires_at = now() - interval '1 second'`)
    expect((await openLink(link)).fragment.error_code).toBe('otp_expired')
  })

  test.each([
    ['http://127.0.0.1:3000/sell', 'http://127.0.0.1:3000/sell'],
    ['holvane://auth/callback', `${SITE}/`],
    ['https://evil.example/', `${SITE}/`],
    ['http://localhost:3000@evil.example/', `${SITE}/`],
    ['http://localhost:4000/', `${SITE}/`],
    ['holvane://evil/callback', `${SITE}/`],
    ['javascript:alert(1)', `${SITE}/`],
  ])('requested with the redirect %s lead to %s', async (wanted, page) => {
    const { email } = await backend.createUser()
    await newDevice().resetPasswordForEmail(email, { redirectTo: wanted })
    const [mail] = await readOutbox(backend, email)
    const link = new URL(mail!.links[0]!)
    expect((await openLink(link.href)).page).toBe(page)
    // Changing the redirect in the link itself has no effect, either.
    link.searchParams.set('redirect_to', wanted)
    expect((await openLink(link.href)).page).toBe(page)
  })
})

describe('sessions', () => {
  const refresh = (refresh_token: string) => newDevice().refreshSession({ refresh_token })

  test('rotate their refresh token once for concurrent tabs, and end when an old one is reused', async () => {
    const { session } = await confirmedUser('tabs@example.com')
    const [first, second] = await Promise.all([
      refresh(session.refresh_token),
      refresh(session.refresh_token),
    ])
    const next = first.data.session!.refresh_token
    expect(next).not.toBe(session.refresh_token)
    expect(second.data.session?.refresh_token).toBe(next)
    // As if the response got lost.
    expect((await refresh(next)).error).toBeNull()
    expect((await refresh(next)).error).toBeNull()

    expect((await refresh(session.refresh_token)).error?.message).toBe('Invalid Refresh Token: Already Used')
    expect((await refresh(next)).error?.message).toBe('Invalid Refresh Token: Refresh Token Not Found')
    expect((await refresh(session.access_token)).error?.code).toBe('refresh_token_not_found')
  })

  test('end on sign-out: this one, the others or all', async () => {
    const { device, signInElsewhere } = await confirmedUser('devices@example.com')
    const isOpen = async (token: string) => !(await newDevice().getUser(token)).error
    const [a, b] = (await Promise.all([signInElsewhere(), signInElsewhere()])).map(
      ({ data }) => data.session!.access_token,
    ) as [string, string]
    const own = (await device.getSession()).data.session!.access_token
    const open = async () => [await isOpen(own), await isOpen(a), await isOpen(b)]

    await newDevice().admin.signOut(a, 'local')
    expect(await open()).toEqual([true, false, true])
    await device.signOut({ scope: 'others' })
    expect(await open()).toEqual([true, false, false])
    const last = (await signInElsewhere()).data.session!.access_token
    await device.signOut()
    expect([await isOpen(own), await isOpen(last)]).toEqual([false, false])
  })

  test('require a valid access token', async () => {
    const { session } = await confirmedUser('claims@example.com')
    expect((await newDevice().getClaims(session.access_token)).data?.claims.sub).toBe(session.user.id)
    const forged = `${session.access_token.slice(0, -4)}AAAA`
    for (const token of [forged, session.refresh_token, backend.publishableKey]) {
      expect((await newDevice().getUser(token)).error?.code).toBe('bad_jwt')
    }
  })
})

test('only the service role adds an account without a mail', async () => {
  const account = { email: 'added@mail.test', password, email_confirm: true }
  expect((await newDevice().admin.createUser(account)).error?.status).toBe(403)
  expect((await backend.serviceClient.auth.admin.createUser(account)).error).toBeNull()
  expect((await newDevice().signInWithPassword(account)).error).toBeNull()
})
