/*
 * Uses the trader tools as a visitor who isn't signed in, and checks their sums, their handling of
 * looked-up and typed prices, and the summaries they copy. Each test begins with `openTool`; two
 * of them end by reading the clipboard to see what the page wrote there.
 */
import type { Page } from '@playwright/test'
import { checkAccessibility, expect, test } from '../page'

test.use({ permissions: ['clipboard-read', 'clipboard-write'] })

const readClipboard = (page: Page) => page.evaluate(() => navigator.clipboard.readText())

/** Opens a tool through the hub, so that the page is hydrated before anything is typed. */
async function openTool(page: Page, name: string) {
  await page.goto('/tools', { waitUntil: 'networkidle' })
  await page.getByRole('link', { name }).click()
}

test('a visitor weighs a looked-up card against a typed estimate, and copies the summary @desktop', async ({
  page,
}) => {
  await openTool(page, 'Trade Analyzer')
  const yours = page.getByRole('region', { name: 'Your Side' })
  const theirs = page.getByRole('region', { name: 'Their Side' })
  await expect(page.getByText('Insufficient Data', { exact: true })).toBeVisible()

  await yours.getByLabel('Game').selectOption('Pokémon')
  await yours.getByLabel('Language').selectOption('English')
  await yours.getByLabel('Search card').fill('4/102')
  await yours
    .getByRole('button', { name: /Charizard/ })
    .first()
    .click()
  await expect(yours.getByText('Using source reference.')).toBeVisible()
  // A typed value takes precedence over the reference. It is cleared again so that the slab chosen
  // next is priced by lookup.
  await yours.getByLabel('Low estimate (₱)').fill('1')
  await expect(yours.getByText('Manual override active.')).toBeVisible()
  await yours.getByRole('button', { name: 'Clear override' }).click()
  await yours.getByLabel('Format').selectOption('Slab')
  await expect(yours.getByRole('button', { name: /Holvane Slab Reference — PSA 10/ })).toBeVisible()

  await theirs.getByLabel('Item label').fill('Signed playmat')
  // The currency sign and the comma must not spoil the number. With the cash, this side comes to
  // 1500 + 500 = ₱2,000, which the slab outweighs.
  await theirs.getByLabel('Low estimate (₱)').fill('₱1,500')
  await theirs.getByLabel('Cash added (₱)').fill('500')
  await expect(page.getByText('Favorable to them')).toBeVisible()
  await checkAccessibility(page)

  await page.getByRole('button', { name: 'Share summary' }).click()
  await expect(page.getByText('Trade summary copied')).toBeVisible()
  const summary = await readClipboard(page)
  expect(summary).toContain('1. Charizard (Pokémon / English / Slab / PSA 10) — ₱')
  expect(summary).toContain('Near Mint) — ₱1,500\n     ↳ Manual estimate\n  + Cash: ₱500')
  // The cash is not an item: of the two, the slab was looked up and the playmat typed.
  expect(summary).toContain('Coverage: 1/2 auto-priced, 1 manual')
})

test('changing an item drops its old price and a pending lookup', async ({ page }) => {
  await openTool(page, 'Trade Analyzer')
  const yours = page.getByRole('region', { name: 'Your Side' })
  await yours.getByLabel('Search card').fill('op01')
  await yours.getByRole('listitem').first().click()
  await expect(yours.getByText('Using source reference.')).toBeVisible()
  // The handler neither answers nor passes the request on, so the lookup stays pending for the
  // rest of the test.
  await page.route('**/resolveTradeReference*', () => {})
  await yours.getByLabel('Format').selectOption('Slab')
  await expect(yours.getByText('Checking reference…')).toBeVisible()
  await expect(yours.getByText('Using source reference.')).toBeHidden()
  // Changing the game while that lookup hangs must end the waiting and ask for a typed estimate.
  await yours.getByLabel('Game').selectOption('Gundam')
  await expect(yours.getByText('Manual estimate required')).toBeVisible()
})

test('the calculators work out a deal and a preorder', async ({ page }) => {
  await openTool(page, 'Profit Calculator')
  await page.getByLabel('Purchase cost').fill('1,000')
  await page.getByLabel('Expected selling price').fill('1500')
  await page.getByText('Optional Costs').click()
  await page.getByLabel('Platform fee').fill('10')
  // The fee is taken from the selling price: 1500 − 1000 − 150 = 350. Taken from the cost it would
  // leave 400.
  await expect(page.getByText('Estimated net profit ₱350.')).toBeVisible()
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Reset' }).click()
  await expect(page.getByLabel('Platform fee')).toBeHidden()

  await page.getByRole('link', { name: 'Back to Trader Tools' }).click()
  await page.getByRole('link', { name: 'Allocation Calculator' }).click()
  await page.getByLabel('Quantity ordered').fill('3')
  await page.getByLabel('Expected allocation').fill('80')
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Copy summary' }).click()
  await expect(page.getByText('Summary copied to clipboard')).toBeVisible()
  // 80% of 3 is 2.4, which is cut to 2 whole items, and 2 / 3 is 66.67%.
  expect(await readClipboard(page)).toContain('Fulfillment Rate: 66.67%')
})
