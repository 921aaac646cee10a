import type { Locator } from '@playwright/test'
import { createMember } from '../backend'
import { delayResponses } from '../lose-response'
import { checkAccessibility, expect, signIn, test } from '../page'

const RESULTS = /^\d+\+? results?$/

test('a visitor finds a card by its nickname, filters, and Back undoes one step at a time @desktop', async ({
  page,
}) => {
  await page.goto('/browse')
  const search = page.getByRole('searchbox', { name: 'Search listings' })
  const tiles = page.getByRole('tabpanel').getByRole('listitem')
  await search.fill('moonbreon')
  await expect(page).toHaveURL('/browse?q=moonbreon')
  await expect(tiles).toHaveText([/Umbreon VMAX/])
  await search.fill('op09 093')
  await expect(tiles).toHaveText([/Marshall\.D\.Teach/])

  await page.goBack()
  await expect(search).toHaveValue('moonbreon')
  await expect(tiles).toHaveText([/Umbreon VMAX/])
  await page.getByRole('button', { name: 'Clear search' }).click()
  await expect(page).toHaveURL('/browse')

  await page.getByRole('button', { name: 'Filters' }).click()
  const sheet = page.getByRole('dialog', { name: 'Filters' })
  await sheet.getByRole('button', { name: 'One Piece' }).click()
  await sheet.getByLabel('Min price').pressSequentially('2,900')
  await expect(page).toHaveURL('/browse?game=one_piece&min=2900')
  await expect(sheet.getByLabel('Min price')).toHaveValue('2,900')
  // The field accepts a price that was copied from a listing.
  await sheet.getByLabel('Min price').fill('₱2,910')
  await expect(page).toHaveURL('/browse?game=one_piece&min=2910')
  await sheet.getByLabel('Min price').fill('₱2,900')
  await checkAccessibility(page)
  await sheet.getByRole('button', { name: 'Show results' }).click()
  await page.getByLabel('Sort by').selectOption('Lowest price')
  await expect(tiles.first()).toContainText('₱2,950')
  await checkAccessibility(page)

  await page.getByRole('button', { name: 'Remove one_piece' }).click()
  await expect(page).toHaveURL('/browse?min=2900&sort=price_asc')
  await page.getByRole('button', { name: 'Clear all' }).click()
  await expect(page).toHaveURL('/browse')
})

test('the list grows while one scrolls, and is still there after a look at a listing', async ({ page }) => {
  await page.goto('/browse?view=all')
  const tiles = page.getByRole('tabpanel').getByRole('listitem')
  await expect(tiles).toHaveCount(24)
  // After one turn of the wheel, the page may still grow.
  await expect(async () => {
    await page.mouse.wheel(0, 4000)
    await expect(page.getByText("You've reached the end.")).toBeVisible({ timeout: 2000 })
  }).toPass()
  const all = await tiles.count()
  expect(all).toBeGreaterThan(30)

  const scrollOf = () => page.evaluate(() => window.scrollY)
  async function open(link: Locator) {
    await link.scrollIntoViewIfNeeded()
    const scrolled = await scrollOf()
    await link.click()
    await expect(page).toHaveURL(/\/listing\//)
    await expect(tiles).toHaveCount(0)
    return scrolled
  }
  const scrolled = await open(tiles.last().getByRole('link'))
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
  await page.goBack()
  await expect(tiles).toHaveCount(all)
  await expect.poll(scrollOf).toBeCloseTo(scrolled, -2)

  await delayResponses(page, 'listings')
  const scrolledNext = await open(tiles.nth(-2).getByRole('link'))
  // The listing is still loading.
  await page.goBack()
  await expect(tiles).toHaveCount(all)
  await expect.poll(scrollOf).toBeCloseTo(scrolledNext, -2)
})

test("a search typed just before leaving the page doesn't lead back to it", async ({ page }) => {
  await page.goto('/browse')
  await page.getByRole('searchbox').pressSequentially('luffy')
  await page.getByRole('navigation', { name: 'Main' }).getByRole('link', { name: 'Home' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/Check TCG prices/)
  await page.waitForTimeout(400)
  await expect(page).toHaveURL('/')
})

test('a null character in the URL is left out of the search', async ({ page }) => {
  await page.goto('/browse?game=%00')
  await expect(page.getByText(RESULTS)).toBeVisible()
  await page.getByRole('searchbox', { name: 'Search listings' }).fill('moonbreon')
  await expect(page).toHaveURL('/browse?q=moonbreon')
})

test.describe('an invalid URL', () => {
  test.use({ expectedComplaints: /status of 400|invalid value/ })

  test('shows the error screen, with a navigation that still works', async ({ page }) => {
    const response = await page.goto('/browse?view=grid')
    expect(response?.status()).toBe(400)
    await expect(page.getByText('This address has an invalid value for "view".')).toBeVisible()
    await page.getByRole('navigation', { name: 'Main' }).getByRole('link', { name: 'Home' }).click()
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(/Check TCG prices/)
  })
})

test.describe('without scripts', () => {
  test.use({ javaScriptEnabled: false, skipsStartOverlay: false })

  test('the first page stands in the HTML, under the title of its search', async ({ page }) => {
    await page.goto('/browse?q=moonbreon&sort=newest')
    await expect(page).toHaveURL('/browse?q=moonbreon')
    await expect(page).toHaveTitle('"moonbreon" — Marketplace | Holvane')
    await expect(page.getByText(RESULTS)).toHaveText('1 result')
    await expect(page.getByRole('link', { name: /Umbreon VMAX/ })).toHaveAttribute('href', /^\/listing\//)
  })
})

test('a member saves a search, finds it in the profile, and deletes it', async ({ page }) => {
  const search = '/browse?max=5000&game=lorcana'
  await signIn(page, await createMember(), search)
  await page.getByRole('button', { name: 'Save Search' }).click()
  const dialog = page.getByRole('dialog', { name: 'Save search & get alerts' })
  await expect(dialog).toContainText('game: lorcana')
  await delayResponses(page, 'saved_searches')
  await dialog.getByRole('button', { name: 'Save search' }).click()
  await expect(page.getByText("Saved — we'll alert you on matches")).toBeVisible()
  await expect(dialog).toBeHidden()
  expect(await page.getByRole('button', { name: 'Save Search' }).count()).toBe(0)
  await page.getByRole('link', { name: 'Saved', exact: true }).click()
  const saved = page.getByRole('article', { name: 'lorcana' })
  await expect(saved.getByRole('link', { name: 'View results' })).toHaveAttribute('href', search)
  page.once('dialog', (dialog) => dialog.accept())
  await saved.getByRole('button', { name: 'Delete' }).click()
  await expect(saved).toHaveCount(0)
})

test('a search that is still being saved leaves the form of the next one alone', async ({ page }) => {
  let answer = () => {}
  const answered = new Promise<void>((resolve) => {
    answer = resolve
  })
  await page.route('**/rest/v1/saved_searches*', async (route) => {
    if (route.request().method() === 'POST') await answered
    await route.fallback()
  })
  const name = page.getByLabel('Name')
  await signIn(page, await createMember(), '/browse?game=lorcana')
  await page.getByRole('button', { name: 'Save Search' }).click()
  await name.press('Enter')
  await page.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('searchbox').fill('Elsa')
  await expect(page).toHaveURL(/q=Elsa/)
  await page.getByRole('button', { name: 'Save Search' }).click()
  await name.fill('Every Elsa')
  answer()
  await expect(page.getByText("Saved — we'll alert you on matches")).toBeVisible()
  await expect(name).toHaveValue('Every Elsa')
})

test('a bumped tile shows its language and "Recently Bumped" on one line on any phone', async ({ page }) => {
  await page.goto('/browse?q=Luffy+Leader')
  const tile = page.getByRole('link', { name: /Recently Bumped/ }).first()
  for (const width of [320, 360, 390, 430]) {
    await page.setViewportSize({ width, height: 844 })
    const mark = tile.getByText('Recently Bumped')
    const [left, right] = [await mark.boundingBox(), await tile.getByLabel(/^Language/).boundingBox()]
    expect(Math.abs(left!.y - right!.y)).toBeLessThan(4)
    expect(await mark.evaluate((text) => text.scrollWidth <= text.clientWidth)).toBe(true)
  }
})
