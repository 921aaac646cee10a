/*
 * Drives the AI analytics tab of the admin page through one long journey: a run of 20 games, two
 * audits, a tournament and two reloads. What the page showed before the first reload is kept in
 * variables and compared with what it shows afterwards, so the steps depend on their order.
 * Downloads pass through one helper that returns name and contents, which lets a later file be
 * compared whole with an earlier one. The end clears the analytics card and checks that the
 * tournament's report outlives it.
 */
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import { checkAccessibility, expect, signIn, test } from '../page'

test.use({ expectedComplaints: /\[card-missing\]|\[AI Runner\]/ })

/** Waits for a run, which looks up its cards one by one before it plays. */
const expectSoon = expect.configure({ timeout: 60_000 })

const card = (page: Page, name: string) => page.getByRole('region', { name, exact: true })
const button = (place: Locator, name: string) => place.getByRole('button', { name, exact: true })

/**
 * Listens for the download before it clicks, because an event that fires before anyone waits for
 * it would be missed.
 */
async function save(trigger: Locator) {
  const [file] = await Promise.all([trigger.page().waitForEvent('download'), trigger.click()])
  return { name: file.suggestedFilename(), text: await readFile(await file.path(), 'utf8') }
}

test('an admin pits Hard against Normal, holds a tournament, and finds both after a reload', async ({
  page,
}) => {
  // Triples the time limit, since several waits below may each take up to a minute.
  test.slow()
  await signIn(page, 'admin', '/admin?tab=ai-analytics')
  const analytics = card(page, 'AI Analytics')
  await analytics.getByLabel('Color').selectOption('Black')
  await analytics.getByLabel('Player AI').selectOption('hard')
  await button(analytics, 'Run 20 Games').click()
  await expectSoon(card(page, 'Deck Confidence')).toContainText('Green/Black Brook vs Red/Black Sabo')
  await expect(card(page, 'Deck win rates').getByRole('row', { name: /Brook PLAYER 20 / })).toBeVisible()
  const comparison = page.getByRole('table', { name: 'Match Comparison · Hard vs Normal' })
  // Kept as rendered text for the comparison after the reload, which has to read innerText too to
  // get the same spacing.
  const figures = await comparison.innerText()
  const diagnostics = await save(button(card(page, 'AI Diagnostics'), 'Export'))
  expect(JSON.parse(diagnostics.text).diagnostics.hardMain.player.turnsEvaluated).toBeGreaterThan(0)

  // Only the label is checked, which turns singular for 1. The audits below still report 20 games.
  await analytics.getByLabel('Custom number of games').fill('1')
  await expect(button(analytics, 'Run 1 Game')).toBeVisible()
  await button(analytics, 'Audit Simulation Integrity').click()
  await expectSoon(card(page, 'Simulation Integrity Audit')).toContainText('20 games')
  await button(analytics, 'Audit Deck Initialization').click()
  await expectSoon(card(page, 'Deck Initialization Audit')).toContainText('20 games')

  const tournament = card(page, 'Benchmark Tournament')
  // A single leader leaves the full tournament disabled, so the choice returns to all leaders
  // before the button is clicked.
  await tournament.getByLabel('Leader').selectOption('Sabo')
  await expect(button(tournament, 'Run Full Tournament')).toBeDisabled()
  await tournament.getByLabel('Leader').selectOption('All leaders')
  await tournament.getByLabel('Color').selectOption('Black')
  await button(tournament, 'Hard vs Normal').click()
  await button(tournament, 'Run Full Tournament').click()
  await expectSoon(card(page, 'Engine Health Report')).toContainText(/40 games\s*Player AI: Hard AI/)
  await checkAccessibility(page)

  await page.reload()
  await expect(comparison).toHaveText(figures, { useInnerText: true })
  // Saved one after the other, so that each wait catches its own download. The order counts: index
  // 3 is read as JSON below, and index 0 is the full report that the copy button must reproduce.
  const files = []
  for (const label of ['Download Full Report', 'Export Markdown', 'Export CSV', 'Export JSON']) {
    files.push(await save(button(tournament, label)))
  }
  const { runId } = JSON.parse(files[3]!.text)
  expect(files.map(({ name }) => name)).toEqual(
    ['report.md', 'md', 'csv', 'json'].map((ending) => `benchmark-${runId}.${ending}`),
  )
  // Replaced after the reload, which would have undone it. With the clipboard refusing, the copy
  // button has to download the same report under the same name.
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.reject(new Error('Refused'))
  })
  expect(await save(button(tournament, 'Copy Markdown Report'))).toEqual(files[0])

  await button(analytics, 'Clear').click()
  await page.reload()
  // Waiting for the report that stays proves that the page has rendered; a count of zero would
  // also hold on an empty page.
  await expect(card(page, 'Engine Health Report')).toBeVisible()
  await expect(
    page.getByRole('region', { name: /^Latest run|^Deck Init|^Simulation Integrity/ }),
  ).toHaveCount(0)
})
