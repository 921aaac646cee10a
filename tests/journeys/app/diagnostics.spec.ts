/*
 * Follows a debug overlay through page loads, a route change and a reload, reading its counters
 * from the text it shows. The second test covers the default, in which neither session storage nor
 * the requests may show a trace of the diagnostics.
 */
import { expect, test } from '../page'

test.describe('switched on by the URL', () => {
  test.use({ expectedComplaints: /^\[holvane-debug\]/ })

  test('the diagnostics count page loads and route changes, and show no query string', async ({ page }) => {
    await page.goto('/?debugRuntime&code=secret')
    const overlay = page.getByRole('complementary', { name: 'Runtime debug' })
    // Label and number follow each other without a space in the overlay's text, so `doc loads1` is
    // the label with the count 1.
    await expect(overlay).toContainText('doc loads1 (navigate)')
    await page.getByRole('link', { name: 'Download' }).click()
    await expect(overlay).toContainText('/download')
    await expect(overlay).toContainText('route changes2')
    // The count must outlive the reload: it goes on from 1 to 2 instead of starting again.
    await page.reload()
    await expect(overlay).toContainText('doc loads2 (reload)')
    await expect(overlay).not.toContainText('secret')

    await page.goto('/?debugRuntime=0')
    // Waits for the new page first, because an overlay count of 0 would also hold on a page that
    // is still empty.
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
    await expect(overlay).toHaveCount(0)
  })
})

test('switched off, they store nothing and load nothing', async ({ page }) => {
  const scripts: string[] = []
  // Listens before the page opens, so that the first requests are recorded too.
  page.on('request', (request) => scripts.push(request.url()))
  await page.goto('/', { waitUntil: 'networkidle' })
  expect(
    await page.evaluate(() => Object.keys(sessionStorage).filter((key) => /debug|count/.test(key))),
  ).toEqual([])
  expect(scripts.filter((url) => /recorder|DiagnosticsOverlay|NativeShell/.test(url))).toEqual([])
})
