/*
 * Drives the AI vs AI runner on the board as an admin: load a deck for both sides, run games, then
 * check the report, the stored traces and the audits built from the log. Each test starts with
 * `openAsAdmin`, and the decks follow, because the runner stays disabled until both sides are
 * loaded. The last test gives one side a card that can't be resolved and follows it through
 * saving, cloning and repair.
 */
import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { connectAs, connectAsService, createMember } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'
import { BOARD_PATH, leaveInStorage } from './saved-match'

test.use({ expectedComplaints: /\[card-missing\]|\[AI Runner\]/ })

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const runnerOn = (page: Page) => page.getByRole('region', { name: 'AI vs AI Test Runner' })

/**
 * Creates a fresh admin and leaves the mode in storage before signing in, so that the board finds
 * it on its first load. The awaited text shows that no deck pair is loaded yet. The member is
 * returned for tests that query as this admin.
 */
async function openAsAdmin(page: Page) {
  const admin = await createMember({ role: 'admin' })
  await leaveInStorage(page, { 'dozad:app-mode': 'admin' })
  await signIn(page, admin, BOARD_PATH)
  await expect(runnerOn(page)).toContainText('Load both player and enemy decks to enable the runner.')
  return admin
}

const openLoader = (page: Page) => runnerOn(page).getByRole('button', { name: 'Load Deck' }).click()

/**
 * Waits for the side's save button, which shows that the deck has arrived. Without that wait, the
 * next step could start while the side is still empty.
 */
async function loadStarter(page: Page, name: string, side: 'Player' | 'Enemy') {
  await openLoader(page)
  await page.getByRole('listitem', { name, exact: true }).getByRole('button', { name: side }).click()
  await expect(button(page, `Save ${side} Deck`)).toBeVisible()
}

test('an admin runs five games, reads the report and finds five stored traces @desktop', async ({ page }) => {
  const admin = await openAsAdmin(page)
  const runner = runnerOn(page)
  await loadStarter(page, 'Green/Black Brook', 'Player')
  await loadStarter(page, 'Red/Black Sabo', 'Enemy')
  await expect(runner.getByText('All resolved')).toBeVisible()
  await button(page, 'Hard vs Normal').click()
  await runner.getByRole('button', { name: '5', exact: true }).click()
  await runner.getByRole('switch', { name: 'Stop on error' }).uncheck()

  // Starts listening before the click and is awaited only further down; otherwise the request
  // could pass unseen. Requests without a body count as no match.
  const sent = page.waitForRequest((request) => request.postData()?.includes('v10-threat-model') ?? false)
  await button(page, 'Run 5').click()
  const report = page.getByRole('region', { name: 'AI Playtest Report' })
  // The `s` flag lets the gaps span line breaks, so the pattern checks that the parts of the
  // report come in this order.
  await expect(report).toContainText(
    /Brook.*Player AI: Hard AI.*Sabo.*Games5.*Lethal Telemetry.*Effect Coverage Report.*Recommended Next Fix/s,
  )
  await expect(button(page, 'Run 5')).toBeEnabled()
  await checkAccessibility(page)

  await report.getByRole('button', { name: 'View Parser Trace' }).first().click()
  await expect(page.getByRole('dialog', { name: /Parser Trace/ })).toContainText(
    'No patterns matched this clause.',
  )

  const call = await sent
  // Takes the first UUID in the request body as the batch id, so a different UUID placed before it
  // would make the trace query look for the wrong batch.
  const batchId = call.postData()!.match(/[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}/)![0]
  // Builds a new query at each call, since the traces are read both before and after the
  // moderator's attempt.
  const readTraces = () =>
    connectAsService().from('ai_game_traces').select().eq('batch_id', batchId).order('game_index')
  const { data: traces } = await readTraces().throwOnError()
  // Arrays must also match in length, so this demands exactly five traces, numbered 0 to 4.
  expect(traces).toMatchObject(
    [0, 1, 2, 3, 4].map((game_index) => ({ game_index, matchup_label: 'Player vs Enemy' })),
  )
  // 42501 is PostgreSQL's code for insufficient privilege: even an admin can't read the table
  // directly, only the service connection above can.
  expect((await admin.client.from('ai_game_traces').select()).error?.code).toBe('42501')

  // The same call, but from a moderator.
  const { session } = await connectAs('moderator')
  // Repeats the admin's headers and body with only the token exchanged, so the refusal must come
  // from the role. The browser sets sec-fetch-site by itself, so a request sent outside the page
  // has to state it.
  const headers = {
    ...call.headers(),
    'sec-fetch-site': 'same-origin',
    authorization: `Bearer ${session.access_token}`,
  }
  const refusal = await page.request.post(call.url(), { headers, data: call.postData() })
  expect([refusal.status(), await refusal.text()]).toEqual([403, 'Admin role required'])
  // Still five, so the refused call stored nothing.
  expect((await readTraces()).data).toHaveLength(5)
})

test('the log audits report on a batch, and warn once the log is cleared', async ({ page }) => {
  await openAsAdmin(page)
  await loadStarter(page, 'Green/Black Brook', 'Player')
  await loadStarter(page, 'Red/Black Sabo', 'Enemy')
  await button(page, 'Run 1').click()
  await expect(page.getByRole('region', { name: 'AI Playtest Report' })).toBeVisible()

  // This is a full page load, so the log of the game has to outlive the board page for the audits
  // to find it.
  await page.goto('/admin?tab=effect-coverage')
  const sections = {
    'Audit Attack Scoring': 'Attack Score Analysis',
    'Audit Attack Outcomes': 'Attack Outcome Analysis',
    'Audit Combat Resolution': 'Combat Resolution Analysis',
    'Audit Leader Damage': 'Leader Damage Analysis',
    'Audit Attack Validation': 'Attack Validation Analysis',
  }
  // The CSV button inside a section serves as the sign that its report exists.
  const exportOf = (name: string) => page.getByRole('region', { name }).getByRole('button', { name: 'CSV' })
  for (const [label, title] of Object.entries(sections)) {
    await button(page, label).click()
    await expect(exportOf(title)).toBeVisible()
  }

  await button(page, 'Clear log').click()
  await page.reload()
  await expect(page.getByText('No Attack Score audit yet.')).toBeVisible()
  // Clearing the log doesn't remove this report, unlike the Attack Score one: it is still there
  // after the reload.
  await expect(exportOf('Leader Damage Analysis')).toBeVisible()
  await checkAccessibility(page)
  // A repeated audit reads the log again, finds it empty and has to say so.
  await button(page, 'Audit Leader Damage').click()
  await expect(page.getByText('No attack decisions logged yet.')).toBeVisible()
})

test('a deck with an unknown card blocks the runner, is kept only as a draft, and can be repaired', async ({
  page,
}) => {
  await openAsAdmin(page)
  const name = `Brew ${randomUUID().slice(0, 6)}`
  await loadStarter(page, 'Red/Black Sabo', 'Enemy')
  await openLoader(page)
  await checkAccessibility(page)
  await page.getByRole('tab', { name: 'Import' }).click()
  await page.getByLabel('Deck name').fill(name)
  // The last code is one that the card data lacks. Its four copies count as one unresolved card in
  // the message below.
  await page.getByLabel('Deck list').fill('1 OP01-001\n20 OP01-016\n4 ZZ99-926')
  await button(page, 'Load as Player').click()
  await expect(runnerOn(page)).toContainText('Run blocked — unresolved card data')
  await expect(button(page, 'Run 1')).toBeDisabled()

  // Publishing is refused and leaves the dialog open, hence the Cancel. The private save of the
  // same deck then succeeds.
  await page.getByRole('group', { name: 'Player Deck' }).getByRole('button', { name: 'Save Public' }).click()
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Cannot publish: 1 unresolved card(s).')).toBeVisible()
  await button(page, 'Cancel').click()
  await button(page, 'Save Player Deck').click()
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText(`Saved "${name}" (private)`)).toBeVisible()
  await openLoader(page)
  await page.getByRole('tab', { name: 'My Decks' }).click()
  // The name must match exactly, because the copy's name contains the original's.
  await page.getByRole('listitem', { name, exact: true }).getByRole('button', { name: 'Clone' }).click()
  await expect(page.getByRole('listitem', { name: `${name} (copy)` })).toContainText('draft')
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()

  const health = page.getByRole('region', { name: 'Database Health' })
  await button(page, 'details').click()
  await health
    .getByRole('listitem')
    .filter({ hasText: 'ZZ99-926' })
    .getByRole('button', { name: 'repair' })
    .click()
  // An override supplies the lacking card by hand, and the list then shows it under its code.
  await page.getByLabel('Name', { exact: true }).fill('Homemade Hero')
  await button(page, 'Save override').click()
  await button(page, 'overrides (1)').click()
  await expect(health).toContainText('ZZ99-926 · Homemade Hero')
})
