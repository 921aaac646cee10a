import { readFileSync } from 'node:fs'
import { type Browser, startPushService } from '../../../local-backend/testing/push-service.ts'
import { connectAs, connectAsService, createMember, listAsSeller, type Member } from '../backend'
import { delayResponses } from '../lose-response.ts'
import { test as base, checkAccessibility, expect, signIn, submitSignIn } from '../page'
import { JOURNEY_CERTIFICATE } from '../settings'

/**
 * Mocks the push manager, since the test browser has no push service. Its subscription points to the test's
 * own service.
 */
function replacePushManager({ endpoint, ...keys }: Browser['subscription']) {
  const subscription = {
    endpoint,
    toJSON: () => ({ endpoint, keys }),
    unsubscribe: async () => localStorage.removeItem('subscribed-to'),
  }
  Object.assign(PushManager.prototype, {
    getSubscription: async () => (localStorage.getItem('subscribed-to') ? subscription : null),
    subscribe: async ({ applicationServerKey }: { applicationServerKey: Uint8Array }) => {
      localStorage.setItem('subscribed-to', btoa(String.fromCharCode(...applicationServerKey)))
      return subscription
    },
  })
}

const test = base.extend<{ received: Browser['received'] }>({
  received: async ({ page }, use) => {
    const service = await startPushService(JSON.parse(readFileSync(JOURNEY_CERTIFICATE, 'utf8')))
    const { subscription, received } = service.subscribe()
    await page.addInitScript(replacePushManager, subscription)
    await use(received)
    service.close()
  },
})

async function listAndApprove(title: string, seller: Member): Promise<string> {
  const { id } = await listAsSeller(title, seller)
  const { client } = await connectAs('moderator')
  await client.from('listings').update({ status: 'approved' }).eq('id', id).throwOnError()
  return id
}

const readBrowsers = async ({ userId }: Member) =>
  (await connectAsService().from('push_subscriptions').select().eq('user_id', userId).throwOnError()).data

test('a seller who asks for it is pushed an approval, and nothing once the category is off', async ({
  page,
  context,
  received,
}) => {
  const seller = await createMember()
  await signIn(page, seller, '/profile')
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.getByRole('link', { name: 'Notification settings' }).click()
  await expect(page.getByText('Notification permission (default)')).toBeVisible()
  const marketplace = page.getByRole('switch', { name: 'Marketplace updates' })
  await marketplace.check()
  await expect(page.getByText('Last save status: success')).toBeVisible()
  await context.grantPermissions(['notifications'])
  await page.getByRole('button', { name: 'Enable on this device' }).click()
  await expect(page.getByText('This device is now subscribed.')).toBeVisible()
  await checkAccessibility(page)

  const id = await listAndApprove('Pushed Pikachu', seller)
  const bell = page.getByRole('button', { name: 'Notifications' })
  await expect(bell).toHaveAccessibleDescription('1 unread')
  const subscribedTo = await page.evaluate(() => localStorage.getItem('subscribed-to'))
  await expect
    .poll(() => received)
    .toMatchObject([
      {
        signedBy: Buffer.from(subscribedTo!, 'base64').toString('base64url'),
        message: { title: 'Your listing is live', body: 'Pushed Pikachu', url: `/listing/${id}` },
      },
    ])
  await bell.click()
  await page.getByRole('button', { name: 'Pushed Pikachu' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Pushed Pikachu')

  await page.goBack()
  await marketplace.uncheck()
  await expect(page.getByText('Last save status: success')).toBeVisible()
  await listAndApprove('Quiet Quagsire', seller)
  await expect(bell).toHaveAccessibleDescription('1 unread')
  await page.getByRole('button', { name: 'Send test' }).click()
  await expect(page.getByText('Sent test push to 1 device(s)')).toBeVisible()
  expect(received.map(({ message }) => message.title)).toEqual(['Your listing is live', 'Holvane'])
})

test('a browser with the permission subscribes by itself whenever its member signs in, until they disable push', async ({
  page,
  context,
  received: _received,
}) => {
  const member = await createMember()
  await context.grantPermissions(['notifications'])
  await signIn(page, member, '/profile/notifications')
  await expect(page.getByText('This device is subscribed.')).toBeVisible()
  await expect.poll(() => readBrowsers(member)).toHaveLength(1)
  await page.getByRole('link', { name: 'Back to profile' }).click()
  await page.getByRole('button', { name: 'Sign out' }).click()
  await expect(page).toHaveURL('/login')
  await expect.poll(() => readBrowsers(member)).toEqual([])
  await submitSignIn(page, member.email)
  await expect.poll(() => readBrowsers(member)).toHaveLength(1)

  // The app is still saving the subscription again when the member clicks.
  await delayResponses(page, 'savePushSubscription')
  const saving = page.waitForRequest(/savePushSubscription/)
  await page.goto('/profile/notifications')
  const saved = (await saving).response()
  await page.getByRole('button', { name: 'Disable on this device' }).click()
  await expect(page.getByText('Push notifications disabled')).toBeVisible()
  await saved
  expect(await readBrowsers(member)).toEqual([])
  const prefs = () => connectAsService().from('notification_prefs')
  const { data } = await prefs().select().eq('user_id', member.userId)
  expect(data).toMatchObject([{ push_enabled: false }])

  // Enabling push notifications on another device changes nothing here.
  await prefs().update({ push_enabled: true }).eq('user_id', member.userId).throwOnError()
  await page.reload({ waitUntil: 'networkidle' })
  await expect(page.getByRole('button', { name: 'Enable on this device' })).toBeEnabled()
  expect(await readBrowsers(member)).toEqual([])
})

test('every button of the diagnostics gives a true answer in a browser', async ({ page }) => {
  const member = await createMember()
  await signIn(page, member, '/debug/push')
  // The bell is only rendered in the browser, so once it is there, the buttons work.
  await expect(page.getByRole('button', { name: 'Notifications' })).toBeVisible()
  const main = page.getByRole('main')
  for (const button of await main.getByRole('button').all()) await button.click()

  for (const answer of [
    '[push] initNativePush skipped — not native',
    member.email,
    'HolvanePushDebugNative bridge is unavailable',
    'flow threw',
    'notification inserted id=',
    '"tokensFound": 0',
    '"status": 200',
  ]) {
    await expect(main).toContainText(answer)
  }
  await checkAccessibility(page)
})
