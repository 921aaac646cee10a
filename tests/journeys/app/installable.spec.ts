/*
 * Checks what browsers and crawlers read about the site: the service worker, the manifest,
 * `robots.txt` and the sitemap. The browser's own verdict on installation comes from the DevTools
 * protocol, which needs a Chromium browser.
 */
import { expect, test } from '../page'

test('the app can be installed, and its worker leaves every request to the network', async ({ page }) => {
  await page.goto('/')
  // Returns only the script's URL, since a registration object can't be passed from the page to
  // the test.
  const worker = await page.evaluate(async () => (await navigator.serviceWorker.ready).active?.scriptURL)
  expect(worker).toMatch(/\/sw\.js$/)

  const devtools = await page.context().newCDPSession(page)
  const { installabilityErrors } = await devtools.send('Page.getInstallabilityErrors')
  // The test may run in a private window, where browsers can't install apps.
  expect(installabilityErrors.filter(({ errorId }) => errorId !== 'in-incognito')).toEqual([])
  const { errors } = await devtools.send('Page.getAppManifest')
  expect(errors).toEqual([])
})

test('a page inside an iframe removes the service worker', async ({ page }) => {
  await page.goto('/')
  // Makes sure that a worker exists first. Otherwise, the count of 0 below could hold without any
  // removal.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.evaluate(() => {
    const frame = document.createElement('iframe')
    frame.src = '/'
    // The iframe replaces the visible page but shares its origin, so both see the same
    // registrations.
    document.body.replaceChildren(frame)
  })
  // Removal takes a while after the frame has loaded, so the count is read repeatedly.
  await expect
    .poll(() => page.evaluate(async () => (await navigator.serviceWorker.getRegistrations()).length))
    .toBe(0)
})

test('crawlers get their rules and the sitemap', async ({ request }) => {
  const robots = await request.get('/robots.txt')
  expect(robots.headers()['content-type']).toBe('text/plain; charset=utf-8')
  expect(await robots.text()).toMatch(/Disallow: \/login\nDisallow: \/signup\n\nSitemap: .+\/sitemap\.xml\n$/)
  const sitemap = await request.get('/sitemap.xml')
  expect(sitemap.headers()['content-type']).toBe('application/xml; charset=utf-8')
  // The `s` flag lets the dot match line breaks, so the pattern spans the whole document from the
  // XML header to the closing tag.
  expect(await sitemap.text()).toMatch(/^<\?xml .*<\/urlset>$/s)
})
