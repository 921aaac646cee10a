import { checkAccessibility, expect, test } from '../page'

test('a newcomer is welcomed once, and finds rows of listings that lead on and back @desktop', async ({
  page,
}) => {
  await page.goto('/')
  await expect(page.getByText('Active Listings').locator('..')).toContainText(/\d+\+/)
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Dismiss welcome' }).click()
  await page.reload()
  await expect(page.getByRole('region', { name: 'Featured' }).getByRole('listitem').first()).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Welcome to Holvane' })).toHaveCount(0)

  const slabs = page.getByRole('region', { name: 'Slabs' })
  await expect(slabs).toHaveCount(0)
  await expect(async () => {
    await page.mouse.wheel(0, 600)
    await expect(slabs.getByRole('listitem').first()).toBeInViewport({ timeout: 100 })
  }).toPass()
  expect(await page.evaluate(() => document.documentElement.scrollWidth <= window.innerWidth)).toBe(true)

  await slabs.getByRole('link', { name: 'See all' }).click()
  await expect(page).toHaveURL('/browse?category=slabs')
  await page.goBack()
  await slabs.getByRole('link', { name: /Charizard, first partner/ }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/Charizard, first partner/)
  await page.goBack()
  await expect(slabs.getByRole('listitem').first()).toBeInViewport()
  await expect(page.getByRole('region', { name: 'Recently Viewed' }).getByRole('listitem')).toHaveCount(1)
})

test('nothing on the first screen moves while it fills', async ({ page }) => {
  await page.addInitScript(() => {
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries() as (PerformanceEntry & { value: number })[]) {
        // Below a thousandth it is a letter or an icon that settles by a few pixels.
        if (entry.value > 0.001) console.error('The page has jumped:', JSON.stringify(entry))
      }
    }).observe({ type: 'layout-shift', buffered: true })
  })
  await page.goto('/')
  await expect(page.getByRole('heading', { name: 'Welcome to Holvane' })).toBeVisible()
  await expect(page.getByRole('region', { name: 'Featured' }).getByRole('listitem').first()).toBeAttached()
})
