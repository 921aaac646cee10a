import AxeBuilder from '@axe-core/playwright'
import { test as base, type ConsoleMessage, expect, type Page } from '@playwright/test'
import { connectAs, type DemoAccount, type Member } from './backend'
import { startSecondApp } from './second-app'
import { settings } from './settings'
import { skipStartOverlay } from './start-overlay'

interface Fixtures {
  expectedComplaints: RegExp | null
  skipsStartOverlay: boolean
  /** Opens another person's device: a page like `page` that shares no storage with it. */
  openDevice: () => Promise<Page>
  /** A page like those of `openDevice`, but served by another app process on the same backend. */
  deviceOnSecondApp: Page
  prepare: (page: Page) => Promise<Page>
}

/**
 * Fails a test when the browser console of one of its pages reports an error or a warning that the test
 * doesn't expect.
 */
export const test = base.extend<Fixtures>({
  expectedComplaints: [null, { option: true }],
  skipsStartOverlay: [true, { option: true }],
  prepare: async ({ expectedComplaints, skipsStartOverlay }, use) => {
    const complaints: string[] = []
    await use(async (page) => {
      page.on('pageerror', (error) => complaints.push(error.message))
      page.on('console', (message) => {
        if (isComplaint(message)) complaints.push(message.text())
      })
      // Keeps pages from prefetching the card databases, which would happen at an unpredictable moment.
      await page.addInitScript(() =>
        Object.defineProperty(navigator, 'connection', { value: { saveData: true } }),
      )
      await page.addInitScript(letClicksPassToasts)
      if (skipsStartOverlay) await skipStartOverlay(page)
      return page
    })
    expect(complaints.filter((text) => !expectedComplaints?.test(text))).toEqual([])
  },
  page: async ({ page, prepare }, use) => use(await prepare(page)),
  openDevice: async ({ browser, prepare }, use) => {
    const pages: Page[] = []
    await use(async () => {
      const page = await (await browser.newContext()).newPage()
      pages.push(page)
      return prepare(page)
    })
    for (const page of pages) await page.context().close()
  },
  deviceOnSecondApp: async ({ browser, prepare }, use) => {
    const app = await startSecondApp()
    const context = await browser.newContext({ baseURL: app.url })
    await use(await prepare(await context.newPage()))
    await context.close()
    app.child.kill()
  },
})

/**
 * Whether a console message fails the test. A warning about a preloaded picture doesn't: the browser had a
 * larger one already, and used that.
 */
export const isComplaint = (message: ConsoleMessage) =>
  ['error', 'warning'].includes(message.type()) &&
  !message.text().includes('was preloaded using link preload')

/** Lets clicks through toasts, which stay while the mouse is over them and could cover a button for good. */
function letClicksPassToasts() {
  const sheet = new CSSStyleSheet()
  sheet.replaceSync(`[data-sonner-toast] { pointer-events: none !important }
    [data-sonner-toast] :is(a, button) { pointer-events: auto !important }`)
  document.adoptedStyleSheets.push(sheet)
}

/** Expects a toast with this text. Toasts stay for a while, so use a text that no earlier step has shown. */
export const expectToast = (page: Page, text: string | RegExp) =>
  expect(page.locator('[data-sonner-toast]', { hasText: text }).first()).toBeAttached()

/** Makes the test fail on layout shifts above this score. */
export const failOnLayoutShifts = (page: Page, tolerated: number) =>
  page.addInitScript((limit) => {
    type Shift = PerformanceEntry & { value: number }
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries() as Shift[]) {
        if (entry.value > limit) console.error('The page has jumped:', window.scrollY, JSON.stringify(entry))
      }
    }).observe({ type: 'layout-shift', buffered: true })
  }, tolerated)

/** Opens a page as this account, without the sign-in form. */
export async function signIn(page: Page, account: DemoAccount | Member, path: string) {
  const { session } = await connectAs(account)
  // Any page of the site can write its storage; this one loads neither the app nor an icon.
  const blank = { contentType: 'text/html', body: '<link rel="icon" href="data:,">' }
  await page.route('/blank', (route) => route.fulfill(blank), { times: 1 })
  await page.goto('/blank')
  await page.evaluate(
    (text) => localStorage.setItem('sb-localhost-auth-token', text),
    JSON.stringify(session),
  )
  await page.goto(path)
}

/** Signs in on the open sign-in page, without a reload, so that the app keeps its cached data. */
export async function submitSignIn(page: Page, email: string, password = settings.DEMO_PASSWORD) {
  await page.getByLabel('Email').fill(email)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Sign in' }).click()
}

/** Fails if the open page violates the accessibility guidelines (WCAG 2.1, A and AA). */
export async function checkAccessibility(page: Page) {
  expect(await findAccessibilityFaults(page)).toEqual([])
}

export async function findAccessibilityFaults(page: Page) {
  // Waits for fading elements, whose text has too little contrast. Toasts are left out, since they may fade
  // at any moment.
  await page.waitForFunction(() =>
    document
      .getAnimations()
      .every((one) => one.playState !== 'running' || Number(one.effect?.getComputedTiming().endTime) > 2000),
  )
  const { violations } = await new AxeBuilder({ page })
    .setLegacyMode()
    .withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'])
    .exclude('[data-sonner-toast]')
    .analyze()
  const faults = violations.flatMap(({ id, nodes }) =>
    nodes.map((node) => `${id}: ${node.html.slice(0, 200)} ${node.any[0]?.message ?? ''}`),
  )
  return [...new Set(faults)]
}

export { expect }
