/*
 * Runs the simulator's audits as an admin, on two tabs. The first journey stops a long combat
 * audit midway and then lets the card audits find the two faulty codes in the admin's own decks;
 * the second follows one card through its loading stages and reads two counts. Panels are found by
 * their exact titles, and every button is pressed within its panel, because labels such as 'Deck
 * Source' occur in several.
 */
import type { Locator, Page } from '@playwright/test'
import { checkAccessibility, expect, signIn, test } from '../page'

test.use({ expectedComplaints: /\[card-missing\]|\[AI Runner\]/ })

const panel = (page: Page, name: string) => page.getByRole('region', { name, exact: true })
/**
 * Returns the click's promise, so it can be awaited alone or together with a download.
 */
const press = (place: Locator, name: string) => place.getByRole('button', { name, exact: true }).click()

test('an admin cancels a combat audit, and the card audits name the faulty cards of their decks', async ({
  page,
}) => {
  await signIn(page, 'admin', '/admin?tab=sim-audits')
  const combat = panel(page, 'Combat Integrity Audit')
  await combat.getByLabel('Mode').selectOption('Random Sample')
  await combat.getByLabel('Games').selectOption('500 games')
  await press(combat, 'Run Audit')
  // Waits until at least one game has been played, as '0 / 500 games' doesn't match. Cancelling
  // earlier would not show that a run can be stopped midway.
  await expect(combat.getByText(/^[1-9]\d* \/ 500 games$/)).toBeVisible()
  // The page is blocked during each chunk of games, so a click that waits for it to settle might come after
  // the last.
  await combat.getByRole('button', { name: 'Cancel' }).dispatchEvent('click')
  // Accepts 0 to 499 games: 37 and 499 match, but 500 doesn't, so a run that ignored the
  // cancellation fails here.
  await expect(combat.getByText(/matchup\(s\) · ([1-4]?\d)?\d games · Random Sample/)).toBeVisible()

  const metadata = panel(page, 'Metadata Integrity Repair Audit')
  await metadata.getByLabel('Deck Source').selectOption('My Decks')
  await press(metadata, 'Audit Metadata Integrity')
  await expect(metadata.getByRole('row', { name: /OP19-041/ })).toContainText('Missing Database Row')
  await expect(metadata.getByRole('row', { name: /P-901/ })).toContainText('cost')

  const coverage = panel(page, 'Card Database Coverage Audit')
  await coverage.getByLabel('Deck Source').selectOption('My Decks')
  await press(coverage, 'Run Coverage Audit')
  // Lower case on purpose: the filter has to find P-901 all the same, and nothing else.
  await coverage.getByLabel('Filter Failure Details').fill('p-901')
  await expect(coverage.getByRole('heading', { name: 'Failure Details (1)' })).toBeVisible()
  const [file] = await Promise.all([page.waitForEvent('download'), press(coverage, 'Export CSV')])
  expect(file.suggestedFilename()).toMatch(/^card-coverage-\d+\.csv$/)

  const automation = panel(page, 'Effect Automation Coverage Audit')
  await press(automation, 'Audit Starter Decks')
  await expect(automation.getByRole('heading', { name: /^All Effects \([1-9]/ })).toBeVisible()
  await checkAccessibility(page)
})

test('an admin traces a card through its stages and counts the blockers and triggers', async ({ page }) => {
  await signIn(page, 'admin', '/admin?tab=ai-analytics')
  const hydration = panel(page, 'Card Hydration Audit')
  await hydration.getByLabel('Deck Source').selectOption('My Decks')
  await press(hydration, 'Trace Hydration Lifecycle')
  await press(hydration, 'Convention Promo')
  await expect(hydration.getByRole('table', { name: 'Lifecycle trace' })).toContainText(
    'resolved_from=backend',
  )

  // Nothing is pressed for these two panels; their counts have to appear by themselves and must
  // not be zero.
  await expect(panel(page, 'Blocker Audit')).toContainText(/\[Blocker\] cards\s*[1-9]/)
  await expect(panel(page, 'Trigger Audit')).toContainText(/\[Trigger\] cards\s*[1-9]/)
  await checkAccessibility(page)
})
