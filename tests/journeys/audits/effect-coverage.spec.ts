/*
 * Exercises the reports on card effects: a coverage scan with its pattern audits, their behaviour
 * when storage or requests fail, and a lab that scores pasted decks. The journeys share one
 * scheme: run a report, save its export or stored text, disturb the page by a reload or a failure,
 * and require the same contents again. The first one also collects the page's server calls while
 * it works and replays them with a moderator's token, to see that the server itself refuses them.
 * Reports are awaited with a long timeout, and exports are read as lines to allow checks row by
 * row.
 */
import { randomUUID } from 'node:crypto'
import { readFile } from 'node:fs/promises'
import type { Locator, Page, Request } from '@playwright/test'
import { connectAs } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

const TAB = '/admin?tab=effect-coverage'

/**
 * Waits for a run, which reads the whole catalogue. Use it for reports: on a slow machine a toast is gone
 * before these are rendered.
 */
const expectSoon = expect.configure({ timeout: 60_000 })

const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true })

/**
 * Waits for the download from before the click, so that a quick one isn't missed. The contents are
 * split at line feeds, so a file that ends in one yields an empty last line.
 */
async function save(page: Page, trigger: Locator) {
  const [file] = await Promise.all([page.waitForEvent('download'), trigger.click()])
  return { name: file.suggestedFilename(), lines: (await readFile(await file.path(), 'utf8')).split('\n') }
}

test('an admin scans the catalogue, audits its patterns, and finds both after a reload', async ({
  page,
  request,
}) => {
  test.slow()
  const calls: Request[] = []
  // Collects the calls from before the sign-in onwards; they are replayed further down with other
  // rights.
  page.on('request', (call) => call.url().includes('/_serverFn/') && calls.push(call))
  await signIn(page, 'admin', TAB)

  await page.getByLabel('Card source').selectOption('Current loaded cards')
  await button(page, 'Run Coverage Scan').click()
  // The \1 demands that both figures agree: 'Processed 2345 cards (2345 unique' matches, while
  // 2345 beside 2340 does not. It also expects a catalogue of four digits.
  await expectSoon(
    page.getByText(/^Scan fully reconciled\. Processed (\d{4}) cards \(\1 unique/),
  ).toBeVisible()
  // The percentage isn't fixed here, only that the report and the tab's label show the same one.
  const coverage = await page.getByText('Current: (').locator('b').innerText()
  await expect(page.getByRole('tab', { name: `Effect Coverage ${coverage}` })).toBeVisible()

  await page.getByLabel('Automation Status').selectOption('Unsupported')
  // Typed in lower case although the codes are in upper case. The prefix leaves room for one more
  // digit, which is why the heading's count is expected to have just one.
  await page.getByLabel('Effect Family / Search').fill('op01-00')
  await expect(page.getByRole('heading', { name: /^Unsupported Cards \(\d\)$/ })).toBeVisible()
  const scanFile = await save(page, button(page.getByRole('group', { name: 'Exports' }), 'CSV'))
  expect(scanFile.name).toMatch(/^effect-coverage-[\da-f-]{36}\.csv$/)
  // Drops the header and collects the rows that break the filter, so a failure prints them. An
  // empty line would count as one, so the file must not end in a line feed.
  expect(scanFile.lines.slice(1).filter((line) => !/^"OP01-00\d.*"unsupported"/.test(line))).toEqual([])

  await page.getByLabel('Card source').selectOption('Full card catalog (API)')
  await button(page, 'Pattern Audit').click()
  const patterns = page.getByRole('region', { name: 'Effect Pattern Analysis' })
  await expectSoon(patterns).toContainText(/\d{4} cards scanned · Full card catalog/)
  const patternFile = await save(page, button(patterns, 'Export CSV'))
  expect(patternFile.lines).toContainEqual(expect.stringMatching(/^"DRAW_N","drawCards","\d+"/))
  // The deep audit reads another source than the pattern audit, whose report must still be the
  // same after the reload.
  await page.getByLabel('Card source').selectOption('Saved decks only')
  await button(page, 'KO_COST').click()
  await expectSoon(page.getByRole('heading', { name: 'KO_COST Deep Audit' })).toBeInViewport()
  await checkAccessibility(page)

  const { session } = await connectAs('moderator')
  // Keyed by the whole URL, so repeated calls count once. A step that calls a further server
  // function changes the number below.
  const distinctCalls = new Map(calls.map((call) => [call.url(), call]))
  expect(distinctCalls.size).toBe(5)
  for (const call of distinctCalls.values()) {
    // The recorded headers come first, so that the moderator's token replaces the admin's. Method
    // and body are taken over from the recorded request.
    const headers = {
      ...call.headers(),
      'sec-fetch-site': 'same-origin',
      authorization: `Bearer ${session.access_token}`,
    }
    // Hiding the buttons from a moderator would not be enough: each call has to be refused by the
    // server.
    expect(await (await request.fetch(call, { headers })).text()).toContain('Admin role required')
  }

  await page.reload()
  await expectSoon(page.getByText('Scan fully reconciled.')).toBeVisible()
  expect(await save(page, button(patterns, 'Export CSV'))).toEqual(patternFile)
})

test.describe('when things go wrong', () => {
  test.use({ expectedComplaints: /Failed to load resource|Cannot (read|destructure)|Cannot convert/ })

  test('a broken report, a failed run and an abandoned run leave other reports intact', async ({ page }) => {
    test.slow()
    await signIn(page, 'admin', TAB)
    await page.getByLabel('Card source').selectOption('Saved decks only')
    await button(page, 'Root Cause').click()
    await expectSoon(page.getByRole('region', { name: 'Root Cause Audit' })).toBeVisible()
    // Puts a report of the wrong kind under the key of the pattern audit, and one with a null
    // among its shapes under that of the KO audit. The first should count as no report, the second
    // as one that cannot be shown. The untouched text is returned for the comparison at the end.
    const stored = await page.evaluate(() => {
      const report = localStorage.getItem('dozad_rootcause_audit_v1')!
      localStorage.setItem('dozad_pattern_audit_v1', report)
      localStorage.setItem('dozad_ko_audit_v1', JSON.stringify({ ...JSON.parse(report), shapes: [null] }))
      return report
    })
    await page.reload()
    await expect(page.getByText('No pattern audit yet.')).toBeVisible()
    await expect(page.getByRole('region', { name: 'KO_COST Deep Audit' })).toContainText('cannot be shown')
    // Either state will do, as long as the coverage section still renders beside the broken
    // reports.
    await expectSoon(page.getByText(/^No scan yet|^Scan fully reconciled/)).toBeVisible()

    // Aborts one call only, so later runs reach the server again. The report from before the
    // failure must stay on the page.
    await page.route('**/_serverFn/**', (route) => route.abort(), { times: 1 })
    await button(page, 'Root Cause').click()
    await expect(page.getByText('Failed to fetch')).toBeVisible()
    await expect(page.getByRole('region', { name: 'Root Cause Audit' })).toContainText('Saved decks only')

    // Starts as an empty function because TypeScript can't tell that the promise's callback, which
    // runs at once, assigns the real one. Calling it lets the held request go on.
    let release = () => {}
    const released = new Promise<void>((resolve) => {
      release = resolve
    })
    // Holds the run at its first server call, so that the progress bar and the disabled button can
    // be observed without a race.
    await page.route('**/_serverFn/**', (route) => released.then(() => route.continue()), { times: 1 })
    await page.getByLabel('Card source').selectOption('Current loaded cards')
    await button(page, 'Root Cause').click()
    await expect(
      page.getByRole('progressbar', { name: /root failure cause over Current loaded cards…$/ }),
    ).toBeVisible()
    await expect(button(page, 'Run Coverage Scan')).toBeDisabled()
    // Leaves the tab and returns while the call is still held, which abandons the run. Only then
    // is the call released, so its answer arrives too late.
    await page.getByRole('tab', { name: 'Pending' }).click()
    await page.getByRole('tab', { name: 'Effect Coverage' }).click()
    release()

    await page.getByLabel('Card source').selectOption('Current loaded cards')
    // A second run gives the abandoned one time to do harm. It covered the loaded cards, so had it
    // saved a report, the stored text about the saved decks would have changed.
    await button(page, 'KO_COST').click()
    await expectSoon(page.getByRole('table', { name: 'KO clause shapes' })).toBeVisible()
    expect(await page.evaluate(() => localStorage.getItem('dozad_rootcause_audit_v1'))).toBe(stored)
  })
})

test.describe('the lab', () => {
  test.use({ expectedComplaints: /\[card-missing\].*source=meta-coverage-lab/ })

  test('scores two pasted decks and keeps the report in its history', async ({ page }) => {
    // The random part tells this entry apart from others in the history, as the steps below find
    // it by its text.
    const batch = `Locals ${randomUUID().slice(0, 8)}`
    await signIn(page, 'admin', '/admin?tab=meta-coverage-lab')
    await page.getByLabel('Batch name (optional)').fill(batch)
    // Each line that starts with # opens a deck, so 21 of them exceed the limit of 20 by one, even
    // without cards.
    await page.getByLabel('Batch paste').fill('#\n'.repeat(21))
    await button(page, 'Parse & Preview').click()
    await expect(page.getByText('Max 20 decks per batch (found 21)')).toBeVisible()
    await expect(button(page, 'Run Meta Coverage Scan')).toBeDisabled()

    // The first deck has three lines: a leader, a card with a count, and the same card without
    // one. The second has no name, no leader and one line that isn't a code. The figures 3 and 2
    // expected in the table equal these numbers of lines.
    await page
      .getByLabel('Batch paste')
      .fill('# Zoro\nOP01-001\n4 OP01-016 Nami\nOP01-016\n\n#\nOP01-016\nnonsense')
    await button(page, 'Parse & Preview').click()
    await page.getByLabel('Name of deck 2').fill('Odd')
    await button(page, 'Run Meta Coverage Scan').click()
    await expectSoon(page.getByText('Scan complete & saved to history')).toBeVisible()
    const decks = page.getByRole('table', { name: 'Per-Deck Coverage' })
    await expect(decks.getByRole('row', { name: /^Zoro 3 / })).not.toContainText('no leader')
    await expect(decks.getByRole('row', { name: /^Odd 2 .*no leader.*1 invalid codes/ })).toBeVisible()
    await expect(page.getByText('All decks fully simulated.')).toBeHidden()
    const file = await save(page, button(page, 'JSON'))
    // Replaces only the first space, which is enough because the name has just one: 'Locals
    // 1a2b3c4d' becomes 'Locals_1a2b3c4d.json'.
    expect(file.name).toBe(`${batch.replace(' ', '_')}.json`)
    await checkAccessibility(page)

    await page.reload()
    const entry = page.getByRole('listitem').filter({ hasText: batch })
    await button(entry, 'Open').click()
    const reopened = await save(page, button(page, 'JSON'))
    expect(reopened).toEqual(file)
    // Deleting the entry from the history must not close the report that was opened from it.
    await button(entry, `Delete ${batch}`).click()
    await expect(entry).toBeHidden()
    await expect(page.getByRole('heading', { name: `Coverage Summary — ${batch}` })).toBeVisible()
  })
})
