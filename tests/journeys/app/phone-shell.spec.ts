import type { Page } from '@playwright/test'
import { createMember } from '../backend'
import { PHOTO, press } from '../community/steps'
import { expect, signIn, submitSignIn, test } from '../page'

/** Mocks what the Android app adds to its web view. The listeners and calls stay on `window` for the test. */
function pretendToBeInTheShell() {
  const calls: string[] = []
  const listeners: Record<string, (event: object) => void> = {}
  const call = (name: string) => async (value: unknown) => void calls.push(`${name} ${JSON.stringify(value)}`)
  const listen = (name: string) => async (listener: (event: object) => void) => {
    listeners[name] = listener
    return () => delete listeners[name]
  }
  Object.assign(window, {
    shell: { calls, listeners },
    androidBridge: {},
    NativeBridge: {
      isNativePlatform: () => true,
      isPluginAvailable: () => true,
      plugins: {
        App: {
          getInfo: async () => ({ version: '1.3.2', build: '132' }),
          exit: call('exit'),
          onBackPress: listen('back'),
          onUrlOpen: listen('url'),
        },
        Browser: { open: call('open'), close: call('close') },
        PushNotifications: {
          checkPermissions: async () => ({ receive: 'prompt' }),
          requestPermissions: async () => ({ receive: 'granted' }),
          register: call('register'),
          onRegistration: listen('token'),
          onRegistrationError: listen('no token'),
          onReceived: listen('message'),
          onTapped: listen('tap'),
        },
        StatusBar: {
          setStyle: () => Promise.reject(new Error('This phone has none')),
          setBackgroundColor: call('color'),
          setOverlaysPage: call('overlays'),
        },
        SplashScreen: { hide: call('splash') },
      },
    },
  })
}

declare global {
  interface Window {
    shell: { calls: string[]; listeners: Record<string, (event: object) => void> }
  }
}

const calls = (page: Page) => page.evaluate(() => window.shell.calls)
const pressBack = (page: Page, canGoBack = false) =>
  page.evaluate((canGoBack) => window.shell.listeners.back?.({ canGoBack }), canGoBack)

test.beforeEach(async ({ page }) => {
  await page.addInitScript(pretendToBeInTheShell)
  await page.goto('/')
  await expect.poll(() => calls(page)).toEqual(['color "#16181f"', 'overlays false', 'splash {"fadeMs":250}'])
})

test('the back button goes back through the pages and leaves the app from the first', async ({ page }) => {
  await page.getByRole('link', { name: 'Download' }).click()
  await expect(page.getByText('Installed Version')).toBeVisible()
  await expect(page.getByText('Update available')).toBeVisible()
  await pressBack(page, true)
  await expect(page).toHaveURL('/')
  await pressBack(page, true)
  expect((await calls(page)).at(-1)).toMatch(/^exit/)
})

test('a link that ends a sign-in is taken up, any other is ignored', async ({ page }) => {
  const openUrl = (url: string) => page.evaluate((url) => window.shell.listeners.url?.({ url }), url)
  await openUrl('holvane://auth/callbac?error=Other')
  await openUrl('holvane://auth/callback?error=access_denied&error_description=You+said+no')
  await expect(page.getByText('You said no')).toBeVisible()
  await expect(page.getByText('Other')).toHaveCount(0)
  expect((await calls(page)).at(-1)).toMatch(/^close/)
})

const touch = (page: Page, type: string, y: number) =>
  page.locator('h1').dispatchEvent(type, {
    [type === 'touchend' ? 'changedTouches' : 'touches']: [{ identifier: 0, clientX: 100, clientY: y }],
  })

async function pull(page: Page, distance: number) {
  await touch(page, 'touchstart', 200)
  await touch(page, 'touchmove', 200 + distance)
}

test('pulling the page down reloads it, also one with filters', async ({ page }) => {
  await page.goto('/price-history')
  await page.getByLabel('Set name').fill('Base')
  await expect(page).toHaveURL(/set=Base/)
  await pull(page, 79)
  await expect(page.getByText('Pull to refresh')).toBeInViewport()
  await touch(page, 'touchend', 279)
  await expect(page.getByText('Pull to refresh')).not.toBeInViewport()

  await pull(page, 80)
  await expect(page.getByText('Release to refresh')).toBeInViewport()
  const reloaded = page.waitForEvent('load')
  await touch(page, 'touchend', 280)
  await reloaded
})

test('a pull reloads no page under an unsaved text or photo, and does so again once they are stored', async ({
  page,
}) => {
  const [member, peer] = [await createMember(), await createMember()]
  await signIn(page, member, `/messages/${peer.userId}`)
  const indicator = page.getByText('Release to refresh')
  const message = page.getByLabel('Message', { exact: true })
  const preview = page.getByAltText('preview')
  for (const enter of [
    () => message.fill('Is it still there?'),
    () => page.locator('input[type=file]').setInputFiles(PHOTO),
  ]) {
    await enter()
    await expect(page.getByRole('button', { name: 'Send', exact: true })).toBeEnabled()
    await pull(page, 80)
    await expect(indicator).not.toBeInViewport()
    await press(page, 'Send')
    await expect(message).toHaveValue('')
    await expect(preview).toBeHidden()
    await pull(page, 80)
    await expect(indicator).toBeInViewport()
    await touch(page, 'touchcancel', 280)
  }
})

test('a member who opens the settings can switch the pushes on', async ({ page }) => {
  const member = await createMember()
  await signIn(page, member, '/profile/notifications')
  await page.getByRole('switch', { name: 'Messages' }).click()
  const readPrefs = () => member.client.from('notification_prefs').select('push_enabled, messages').single()
  await expect.poll(async () => (await readPrefs()).data).toEqual({ push_enabled: true, messages: true })
})

test('the phone gets the pushes of whoever is signed in, and a message opens its page', async ({ page }) => {
  const [first, second] = [await createMember(), await createMember()]
  const report = (name: string, event: object) =>
    page.evaluate(([name, event]) => window.shell.listeners[name]?.(event), [name, event] as const)
  const phonesOf = async ({ client }: typeof first) =>
    (await client.from('user_push_tokens').select('token, is_active').throwOnError()).data
  const token = `phone-of-${first.userId}`

  await signIn(page, first, '/')
  await expect.poll(() => calls(page)).toContain('register undefined')
  await report('token', { token })
  await expect.poll(() => phonesOf(first)).toEqual([{ token, is_active: true }])

  await report('tap', { notification: { data: { url: 'https://holvane.test/wishlist' } } })
  await expect(page).toHaveURL('/wishlist')
  await report('message', { title: 'Listing rejected', data: { url: '/profile?tab=listings' } })
  await page.getByRole('button', { name: 'Open', exact: true }).click()
  await expect(page).toHaveURL('/profile?tab=listings')

  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/login')
  await expect.poll(() => phonesOf(first)).toEqual([{ token, is_active: false }])
  await submitSignIn(page, second.email)
  await expect.poll(() => phonesOf(second)).toEqual([{ token, is_active: true }])
})
