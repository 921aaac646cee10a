import { expect, test } from './page'

test('a visitor sees the frame, and a tab that needs an account leads to sign-in @desktop', async ({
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
  expect(await page.evaluate(() => document.documentElement.scrollWidth <= window.innerWidth)).toBe(true)

  await tabs.getByRole('link', { name: 'Portfolio' }).click()
  await expect(page).toHaveURL('/login?redirect=%2Fportfolio')
})

test('pages also open for people who block what sites store', async ({ page }) => {
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('Access is denied for this document.', 'SecurityError')
    }
    Object.defineProperty(window, 'localStorage', { get: refuse })
    Object.defineProperty(window, 'sessionStorage', { get: refuse })
  })
  await page.goto('/')
  await expect(page.getByRole('link', { name: 'Login' })).toBeVisible()
})

test.describe('when the app never arrives', () => {
  test.use({ expectedComplaints: /ERR_FAILED/ })

  test('the overlay of the start hides by itself', async ({ page }) => {
    await page.route('**/assets/*.js', (route) => route.abort())
    await page.goto('/', { waitUntil: 'commit' })
    const overlay = page.locator('#holvane-boot-loader')
    await expect(overlay).toBeVisible()
    await expect(overlay).toHaveCount(0, { timeout: 4000 })
  })
})
