/*
 * Uses pages in the time between the server's HTML and the start of the app's scripts, and checks
 * that no input from that time is lost. `openEarly` holds the scripts back until the test calls
 * the function it returns.
 */
import type { Page } from '@playwright/test'
import { expect, test } from '../page'

/**
 * Opens the server's page, but holds back the app's scripts, as a slow network does. Returns a function that
 * lets them load.
 */
async function openEarly(page: Page, path: string) {
  // The promise runs its callback at once, so this placeholder is replaced by `resolve` before the
  // function returns.
  let letAppCome = () => {}
  const mayCome = new Promise<void>((resolve) => {
    letAppCome = resolve
  })
  // Repeated calls on one page add up their handlers. The newest one waits, then falls back to the
  // earlier ones, whose promises are already resolved.
  await page.route('**/assets/*.js', async (route) => {
    await mayCome
    await route.fallback()
  })
  // Waiting for the page's full load could block here, as the scripts are released only after this
  // function returns.
  await page.goto(path, { waitUntil: 'commit' })
  return letAppCome
}

test('what is typed before hydration stays, and the page acts on it', async ({ page }) => {
  for (const [path, field, ...texts] of [
    ['/price-check', 'searchbox', 'OP01-001'],
    ['/pokemon-db', 'searchbox', 'Jungle'],
    ['/tools/test-hand', 'textbox', '4x OP01-016'],
    ['/tools/profit', 'textbox', '1500', '2400'],
    ['/browse', 'searchbox', 'Charizard'],
  ] as const) {
    const letAppCome = await openEarly(page, path)
    const boxes = page.getByRole('main').getByRole(field)
    // The position of a text selects its box: for the profit tool, `1500` goes into the first and
    // `2400` into the second.
    for (const [place, text] of texts.entries()) await boxes.nth(place).pressSequentially(text)
    letAppCome()
    await page.waitForLoadState('networkidle')
    for (const [place, text] of texts.entries()) await expect(boxes.nth(place)).toHaveValue(text)
  }
  // Belongs to the last round, `/browse`, where the early text must also end up in the URL as a
  // search.
  await expect(page).toHaveURL(/Charizard/)
})

test('Enter before hydration searches once the app is there', async ({ page }) => {
  const letAppCome = await openEarly(page, '/search')
  const box = page.getByRole('main').getByRole('searchbox')
  await box.pressSequentially('Luffy')
  await box.press('Enter')
  letAppCome()
  await expect(page).toHaveURL('/search?q=Luffy')
})
