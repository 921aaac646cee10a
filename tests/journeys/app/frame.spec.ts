/*
 * Checks what surrounds the pages: navigation, footer links, the app download, the start overlay,
 * and how it all behaves with late data, blocked storage or no connection. Most tests first bend
 * the browser or the network, through routes, init scripts or offline mode, and then use the page
 * as a visitor would. Groups that cause errors on purpose declare the console complaints they
 * expect. The order of steps matters throughout, since a route or a listener only affects what
 * happens after it is set up.
 */
import { checkAccessibility, expect, failOnLayoutShifts, signIn, test } from '../page'

test('a visitor sees the navigation, and a tab that needs an account leads to sign-in @desktop', async ({
  page,
}) => {
  await page.goto('/')
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/Check TCG prices in PHP/)
  const tabs = page.getByRole('navigation', { name: 'Main' })
  await expect(tabs.getByRole('link')).toHaveText([
    'Home',
    'Market',
    'Card DB',
    'Sell',
    'Portfolio',
    'Inbox',
    'Download',
  ])
  await expect(tabs.getByRole('link', { name: 'Home' })).toHaveAttribute('aria-current', 'page')
  // A document wider than the window would scroll sideways.
  expect(await page.evaluate(() => document.documentElement.scrollWidth <= window.innerWidth)).toBe(true)

  await tabs.getByRole('link', { name: 'Portfolio' }).click()
  // The wanted path goes along in `redirect`, with its slash encoded as `%2F`.
  await expect(page).toHaveURL('/login?redirect=%2Fportfolio')
  await checkAccessibility(page)
})

test('lists that arrive late move nothing in sight', async ({ page }) => {
  await failOnLayoutShifts(page, 0.03)
  await page.route(/\/rest\/v1\/|_serverFn/, async (route) => {
    // Delays each request by 0 to 600 ms, depending on the length of its URL: 80 characters give
    // 80 % 7 = 3, so 300 ms. Lists thus arrive at different times, but the same URL waits equally
    // long in every run.
    await new Promise((resolve) => setTimeout(resolve, (route.request().url().length % 7) * 100))
    await route.fallback()
  })
  for (const [account, path, last] of [
    ['seller', '/profile', 'Notification settings'],
    ['buyer', '/profile', 'Notification settings'],
    ['buyer', '/portfolio', /^Portfolio intelligence is based on/],
  ] as const) {
    await signIn(page, account, path)
    await expect(page.getByRole('main').getByText(last)).toBeVisible()
    // Waits until no pulsing placeholder is left, so that the late content has taken its place
    // before the next round leaves the page.
    await expect(page.getByRole('main').locator('.animate-pulse')).toHaveCount(0)
  }
})

test('pages also open in browsers that block site storage', async ({ page }) => {
  // Init scripts run before the page's own scripts, so the app never gets to see working storage.
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError')
    }
    // The getter itself throws, so even reading `window.localStorage` fails, before any method
    // such as `getItem` is called.
    Object.defineProperty(window, 'localStorage', { get: refuse })
    Object.defineProperty(window, 'sessionStorage', { get: refuse })
  })
  await page.goto('/')
  await expect(page.getByRole('link', { name: 'Login' })).toBeVisible()
})

test.describe('the Android app', () => {
  test.use({ expectedComplaints: /status of 40\d/ })

  test('is downloaded, or said to be missing until there is a file', async ({ page }) => {
    await page.goto('/download')
    await page.getByRole('link', { name: 'Login' }).waitFor()
    const link = page.getByRole('link', { name: 'Download APK' })
    await link.click()
    await expect(page.getByText("The Android app isn't available yet.")).toBeVisible()
    await expect(page).toHaveURL('/download')

    const file = { contentType: 'application/octet-stream', body: 'the app' }
    // From here on, the same link finds a file. The header lets the page read the response even if
    // the file is on another origin.
    await page.route('**/apk/*', (route) =>
      route.fulfill({ ...file, headers: { 'access-control-allow-origin': '*' } }),
    )
    // Starts to wait before the click, because a download that begins earlier than the wait would
    // be missed.
    const download = page.waitForEvent('download')
    await link.click()
    expect((await download).suggestedFilename()).toBe('holvane-android-beta.apk')
  })
})

test.describe('without a connection', () => {
  test.use({ expectedComplaints: /ERR_INTERNET_DISCONNECTED|Failed to fetch/ })

  test('the navigation stays, and the next page opens once the connection is back', async ({
    page,
    context,
  }) => {
    await page.goto('/download', { waitUntil: 'networkidle' })
    // Waits for an active service worker before the connection is cut. `void` drops the
    // registration, which the test doesn't need back from the browser.
    await page.evaluate(async () => void (await navigator.serviceWorker.ready))
    await context.setOffline(true)
    await page.getByText('Official APK').click()
    await page.getByRole('link', { name: 'Login' }).click()
    await expect(page.getByRole('heading', { name: 'Something went wrong' })).toBeVisible()
    await expect(page.getByRole('navigation', { name: 'Main' })).toBeVisible()
    await context.setOffline(false)
    // The page has to notice the connection itself before the retry, or `Try again` could still
    // run into the offline state.
    await page.waitForFunction(() => navigator.onLine)
    await page.getByRole('button', { name: 'Try again' }).click()
    await expect(page.getByRole('heading', { name: 'Sign in to Holvane' })).toBeVisible()
  })

  test('a list says that there is no connection, and later loads by itself', async ({ page, context }) => {
    const posts = page.getByRole('tabpanel').getByRole('article')
    const notice = page.getByText('No connection.')
    await page.goto('/browse')
    await page.getByLabel('Sort by').selectOption('Highest price')
    // The changed URL proves that the app already reacts to input. Going offline before that would
    // test a page whose scripts may not have started.
    await expect(page).toHaveURL('/browse?sort=price_desc')
    await page.evaluate(async () => void (await navigator.serviceWorker.ready))
    await context.setOffline(true)
    await page.getByRole('tab', { name: 'Looking For' }).click()
    await expect(notice).toBeInViewport()
    await expect(posts).toHaveCount(0)
    await checkAccessibility(page)
    await context.setOffline(false)
    // Nothing is clicked after the connection returns, so the posts can only appear if the list
    // loads again on its own.
    await expect(posts.first()).toBeVisible()
    await expect(notice).toBeHidden()
  })
})

test.describe("when the app's scripts fail to load", () => {
  // Keeps the start overlay in place for this test, which is about the overlay itself.
  test.use({ expectedComplaints: /ERR_FAILED/, skipsStartOverlay: false })

  test('the start overlay hides by itself', async ({ page }) => {
    await page.route('**/assets/*.js', (route) => route.abort())
    // Returns as soon as the response starts, early enough to see the overlay before it goes away.
    await page.goto('/', { waitUntil: 'commit' })
    const overlay = page.locator('#holvane-boot-loader')
    await expect(overlay).toBeVisible()
    // A count of 0 means that the overlay has left the document, not just that it is invisible.
    await expect(overlay).toHaveCount(0)
  })
})

test('the links under every page open what they promise, and support can be written to', async ({ page }) => {
  await page.goto('/')
  const links = page.getByRole('navigation', { name: 'Help and policies' })
  for (const [link, heading] of [
    ['Privacy Policy', 'Privacy Policy'],
    ['Terms of Use', 'Terms of Use'],
    ['Marketplace Rules', 'Marketplace Rules'],
    ['Safety Guidelines', 'Trade with Confidence'],
    ['Data Deletion', 'Data Deletion'],
    ['Contact', 'Contact Holvane'],
  ] as const) {
    // The loop never goes back to the home page: each link is clicked on the page that the
    // previous one opened, which shows that the links are there too.
    await links.getByRole('link', { name: link }).click()
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(heading)
    // The click happens at the links under the page, so the new page must scroll up for its
    // heading to be in sight.
    await expect(page.getByRole('heading', { level: 1 })).toBeInViewport()
    await checkAccessibility(page)
  }

  // The whole card is a mail link, except for the link in its text.
  const main = page.getByRole('main')
  const mail = main.getByRole('link', { name: 'Email us: Data Deletion' })
  await expect(mail).toHaveAttribute('href', /^mailto:.+@.+\?subject=%5BData%20Deletion%5D%20$/)
  // Without `exact`, the name would also match the mail link `Email us: Data Deletion`, and the
  // click would fail on two matches.
  await main.getByRole('link', { name: 'Data Deletion', exact: true }).click()
  await expect(main.getByRole('link', { name: 'Open deletion request email' })).toHaveAttribute(
    'href',
    /&body=Hi%20Holvane%20team%2C%0A%0AI'd%20.*Username%20\(if%20any\)%3A%20%0A/,
  )
})
