import type { Page } from '@playwright/test'
import { connectAsService, createMember, listAsSeller } from '../backend'
import { delayResponses } from '../lose-response'
import { checkAccessibility, expect, signIn, submitSignIn, test } from '../page'
import { settings } from '../settings'

const OUTBOX = `http://localhost:${settings.BACKEND_PORT}/outbox.json`
const SUBJECTS = { signup: 'Confirm your Holvane account', recovery: 'Reset your Holvane password' }

// The browser logs an error when a sign-in is refused.
test.use({ expectedComplaints: /status of 400/ })

test('somebody new creates an account, confirms it, signs in and signs out @desktop', async ({ page }) => {
  const email = newAddress()
  await page.goto('/')
  await page.getByRole('link', { name: 'Login' }).click()
  await page.getByRole('link', { name: 'Create one' }).click()

  await signUp(page, 'Binder Ben', email, 'sleeved-4-life')
  await page.goto('/login?redirect=/profile')
  await submitSignIn(page, email, 'sleeved-4-life')
  await expect(page.getByText('Email not confirmed')).toBeVisible()

  await openMail(page, email, 'signup')
  await expect(page.getByRole('link', { name: 'Profile' })).toBeVisible()
  await expect(page).toHaveURL('/')
  await page.getByRole('link', { name: 'Profile' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Binder Ben')
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/login')

  await page.goto('/login?redirect=/profile')
  await submitSignIn(page, email, 'sleeved-4-lief')
  await expect(page.getByText('Invalid login credentials')).toBeVisible()
  await page.getByLabel('Password', { exact: true }).fill('sleeved-4-life')
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL('/profile')
  await expect(page.getByText('Welcome back!')).toBeVisible()
})

test('a member who signs up twice with different passwords chooses one after confirming the address', async ({
  page,
}) => {
  const email = newAddress()
  for (const password of ['sleeved-4-lief', 'sleeved-4-life']) {
    await page.goto('/signup')
    await signUp(page, 'Typing Tess', email, password)
  }
  await openMail(page, email, 'signup')
  await expect(page.getByText('Now choose your password.')).toBeVisible()
  await page.getByLabel('New password', { exact: true }).fill('sleeved-4-life')
  await page.getByLabel('Confirm new password').fill('sleeved-4-life')
  await page.getByRole('button', { name: 'Update Password' }).click()
  await expect(page.getByRole('heading', { name: 'Password updated' })).toBeVisible()
})

test('whoever switches to an account without a password is asked to choose one', async ({ page }) => {
  const email = newAddress()
  for (const password of ['sleeved-4-lief', 'sleeved-4-life']) {
    await page.goto('/signup')
    await signUp(page, 'Second Sam', email, password)
  }
  await signIn(page, await createMember(), '/profile')
  await openMail(page, email, 'signup')
  const question = page.getByRole('alertdialog', { name: 'Switch to another account?' })
  await expect(question).toBeVisible()
  await expect(page.getByText('Now choose your password.')).toHaveCount(0)
  await question.getByRole('button', { name: 'Switch account' }).click()
  await expect(page.getByText('Now choose your password.')).toBeVisible()
  await expect(page.getByText(`For the account ${email}`)).toBeVisible()
})

test('nobody waits for an email that Supabase sends to no existing account', async ({ page }) => {
  const user = { id: crypto.randomUUID(), identities: [] }
  await page.route('**/auth/v1/signup*', (route) => route.fulfill({ json: user }))
  await page.goto('/signup')
  await signUp(page, 'Ben', newAddress(), 'sleeved-4-life', 'Account already exists. Please sign in.')
})

test('a forgotten password is replaced through a link that works once', async ({ page }) => {
  const email = newAddress()
  await page.goto('/signup')
  await signUp(page, 'Forgetful Fe', email, 'sleeved-4-life')
  await page.goto('/forgot-password')
  await page.getByLabel('Email').fill(email)
  await page.getByRole('button', { name: 'Send Reset Link' }).click()
  await expect(page.getByRole('heading', { name: 'Check your inbox' })).toBeVisible()

  const link = await openMail(page, email, 'recovery')
  await expect(page).toHaveURL('/reset-password')
  await page.getByLabel('New password', { exact: true }).fill('Top-loaded-7')
  await page.getByLabel('Confirm new password').fill('Top-loaded-7')
  await page.getByRole('button', { name: 'Update Password' }).click()
  await expect(page.getByRole('heading', { name: 'Password updated' })).toBeVisible()
  await expect(page).toHaveURL('/')
  // No URL with the session stays in the browser's history.
  await page.goBack()
  expect(page.url()).not.toContain('access_token')

  await page.goto('/profile')
  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/login')
  await signIn(page, 'seller', '/profile')
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Kanto Cards PH')

  // The old link must not change the password of the account that is signed in now.
  await page.goto(link)
  await expect(page.getByRole('heading', { name: 'Link invalid or expired' })).toBeVisible()
  await expect(page.getByLabel('New password', { exact: true })).toHaveCount(0)
})

test('the profile can be edited again as soon as its form closes', async ({ page }) => {
  await signIn(page, await createMember(), '/profile')
  await page.getByRole('button', { name: 'Edit profile' }).click()
  await page.getByLabel('Bio').fill('Slabs only')
  await delayResponses(page, 'profiles')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByLabel('Bio')).toBeHidden()
  expect(await page.getByRole('main').innerText()).toContain('Slabs only')
})

test('the next account in the same browser sees nothing of the one before', async ({ page, context }) => {
  const seller = await createMember()
  const { id, title } = await listAsSeller(`Waits for approval ${Date.now()}`, seller)
  await signIn(page, seller, '/profile')
  await page.getByRole('listitem').filter({ hasText: title }).getByRole('link', { name: /Edit/ }).click()
  await expect(page.getByLabel('Title')).toHaveValue(title)

  // In another tab, the response about the first account arrives after the second one has signed in.
  const tab = await context.newPage()
  let answerLate = () => {}
  const secondIsThere = new Promise<void>((resolve) => {
    answerLate = resolve
  })
  await tab.route(
    /\/profiles\?/,
    async (route) => {
      const response = await route.fetch()
      await secondIsThere
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  const asked = tab.waitForRequest(/\/profiles\?/)
  await tab.goto('/')
  await asked

  await page.getByRole('link', { name: 'Profile' }).click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/login')
  await submitSignIn(page, 'buyer@holvane.test', settings.DEMO_PASSWORD)
  await expect(page).toHaveURL('/')
  // Without a response from the backend, the page could only show cached data.
  await page.route(/\/listings\?/, () => {})
  await page.evaluate(() => history.back())
  await expect(page).toHaveURL(`/listing/${id}/edit`)
  await expect(page.getByText('Loading the listing…')).toBeVisible()

  answerLate()
  await tab.getByRole('link', { name: 'Profile' }).click()
  await expect(tab.getByRole('heading', { level: 1 })).toHaveText('Miguel Tan')
})

const newAddress = () => `ben-${Math.random().toString(36).slice(2)}@mail.test`

/** Signs up with the keyboard alone. */
async function signUp(
  page: Page,
  name: string,
  email: string,
  password: string,
  answer = 'Account created! Check your email to verify.',
) {
  await page.getByLabel('Display name').focus()
  for (const text of [name, email, password, password]) {
    await page.keyboard.type(text)
    await page.keyboard.press('Tab')
  }
  await expect(page.getByRole('button', { name: 'Create account' })).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(page.getByText(answer)).toBeVisible()
}

/** Waits until this mail has passed the whole queue, opens the link in it, and returns the link. */
async function openMail(page: Page, to: string, kind: keyof typeof SUBJECTS): Promise<string> {
  const readLog = async () => {
    const log = connectAsService().from('email_send_log').select('status').order('created_at')
    return (await log.match({ recipient_email: to, template_name: kind }).throwOnError()).data
  }
  await expect.poll(readLog).toEqual([{ status: 'pending' }, { status: 'sent' }])
  const mails = await page.request.get(`${OUTBOX}?to=${encodeURIComponent(to)}`)
  const [{ subject, html, links }] = await mails.json()
  expect(subject).toBe(SUBJECTS[kind])
  expect(html).toContain('HOLVANE')
  await page.goto(links[0])
  return links[0]
}
