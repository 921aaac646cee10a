/*
 * Runs the admin pages that import cards and prices from Scrydex, for Lorcana, Pokémon, One Piece
 * and Riftbound, against the shared mock provider. The first three tests each sync a catalogue
 * before its cards, since the sets to choose from come from there. Faults added to the mock stand
 * for a failing page and for an audit that hangs. The last test leaves the buttons aside and calls
 * the server functions directly with a moderator's token.
 */
import type { Page } from '@playwright/test'
import { connectAs } from '../backend'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page'
import { mockAt } from '../providers'
import { listServerFunctions } from '../server-functions'

/**
 * Matches the whole name, because some names contain others, such as "Start" and "Start batch
 * sync".
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click()

test('an admin imports a Lorcana set past a failed page until a visitor finds it in pesos', async ({
  page,
  openDevice,
}) => {
  const provider = mockAt('SCRYDEX_BASE_URL')
  await signIn(page, 'admin', '/admin')
  await page.getByRole('link', { name: 'Lorcana Scrydex' }).click()
  await press(page, 'Sync expansion catalog')
  await expectToast(page, 'Imported 2 expansions across 1 page(s)')

  const set = page.getByRole('listitem').filter({ hasText: 'Mock Lanterns' })
  const syncCards = set.getByRole('button', { name: 'Sync Cards' })
  // Both parts go into the fault and into the later request count, which keeps the two on the same
  // page of the same set.
  const secondPage = ['SIL', 'page=2&page_size=50']
  await provider.addFault({ when: secondPage, answer: { status: 500, body: 'Out of order' } })
  // Each click handles one page, so the 120 cards need pages of 50, 50 and 20. The second click
  // meets the fault, the third resumes at page 2 instead of starting over, and the fourth finishes
  // page 3.
  for (const toast of [
    'Cards p1: imported 50 (new 50, skip 0) · next page 2 [fresh]',
    'Scrydex 500: Out of order',
    'Cards p2: imported 50 (new 50, skip 0) · next page 3 [resumed]',
    'Cards complete · last page 3',
  ]) {
    await syncCards.click()
    await expectToast(page, toast)
  }
  // The failed request and its repeat. A third would mean that the sync had fetched the page again
  // without need.
  expect(await provider.listRequests(...secondPage)).toHaveLength(2)
  await expect(set).toContainText('120/120 · 120 priced')
  await checkAccessibility(page)

  await openTab(page, 'Coverage')
  await expect(set).toContainText('ready')
  await openTab(page, 'Variant Audit')
  await page.getByLabel('Expansion to audit').fill('SIL')
  await expect(page.getByText('Public visible: 240')).toBeVisible()

  const visitor = await openDevice()
  await visitor.goto('/lorcana-db')
  await visitor.getByRole('link', { name: 'Mock Lanterns' }).click()
  await expect(visitor).toHaveURL(/sets\/SIL/)
  // This card is on the second page, whose first import failed.
  await visitor.goto('/lorcana-db/card/SIL-59')
  await expect(visitor.getByRole('main')).toContainText('$20.00')
  // Leaves the exchange rate open: $20.00 gives ₱1,000 to ₱1,999 at any rate from 50 to just under
  // 100 pesos.
  await expect(visitor.getByRole('main')).toContainText(/₱1,\d{3}/)
})

test('an admin estimates a Pokémon batch, confirms it and reads its result', async ({ page }) => {
  await signIn(page, 'admin', '/admin/scrydex')
  await openTab(page, 'Expansion Catalog')
  await press(page, 'Sync catalog')
  await expectToast(page, 'Catalog updated: 3')

  const batch = page.getByRole('region', { name: 'Controlled Batch Sync' })
  await batch.getByLabel('Language').selectOption('ja')
  await press(page, 'Estimate')
  await expect(batch).toContainText('Expansions affected: 1')
  await batch.getByLabel('Order').selectOption('Oldest first')
  // Changing the order makes the earlier estimate void, so a batch can't start until there is a
  // new one.
  await expect(page.getByRole('button', { name: 'Start batch sync' })).toBeDisabled()
  await press(page, 'Estimate')
  await expect(batch).toContainText('si3_ja · Mock Harbour · 0/12 (not_synced)')

  await press(page, 'Start batch sync')
  await expect(page.getByRole('alertdialog')).toContainText('Estimated credits: ~24')
  await press(page, 'Start')
  await expect(page.getByRole('region', { name: 'Last batch result' })).toContainText(
    'Processed: 1 · imported: 12',
  )
  await openTab(page, 'Sync Coverage')
  await page.getByLabel('Search name').fill('harbour')
  // With an array, one matching item is enough. A plain string would fail as soon as the list had
  // several items.
  await expect(page.getByRole('list', { name: 'Coverage' }).getByRole('listitem')).toContainText(['Ready'])
  await checkAccessibility(page)
})

test('an admin imports a One Piece and a Riftbound set on a narrow phone', async ({ page }) => {
  // The number of pixels by which the content is wider than the window. Above 0, the page would
  // scroll sideways.
  const overflow = () => page.evaluate(() => document.documentElement.scrollWidth - window.innerWidth)
  await page.setViewportSize({ width: 320, height: 640 })
  // The variant audit, which each import repeats, never gets an answer.
  await mockAt('SCRYDEX_BASE_URL').addFault({ when: ['OP15'], line: 'silent', times: 9 })
  await signIn(page, 'admin', '/admin/op-en-scrydex')
  await press(page, 'Sync expansion catalog')
  const syncCards = page
    .getByRole('listitem')
    .filter({ hasText: 'SI02' })
    .getByRole('button', { name: 'Sync Cards' })
  // The second click finds the set complete and must point to Restart instead of importing it
  // again.
  for (const toast of ['Cards complete · last page 1', 'Use Restart to redo.']) {
    await syncCards.click()
    await expectToast(page, toast)
  }
  await openTab(page, 'Variant Audit')
  await page.getByLabel('Expansion to audit').selectOption('SI02')
  await expect(page.getByRole('cell', { name: 'Included' })).toHaveCount(40)
  expect(await overflow()).toBe(0)

  await page.goto('/admin/riftbound-scrydex')
  await press(page, 'Sync Riftbound Expansions')
  await press(page, 'use SIS')
  await press(page, 'Sync Selected Expansion Cards (+ prices)')
  await expectToast(page, 'Pages 1 · received 30/30 · upserted 30 cards · 300 prices')
  await press(page, 'View Missing Price Cards')
  await expect(page.getByText('Market data ready', { exact: true })).toBeVisible()
  expect(await overflow()).toBe(0)
  await checkAccessibility(page)
})

test('a moderator is sent home, and every function refuses them', async ({ page, request }) => {
  await signIn(page, 'moderator', '/admin/scrydex')
  await expect(page).toHaveURL('/')

  const { session } = await connectAs('moderator')
  // This request doesn't come from a page, so it has to name its origin itself, as a browser
  // would.
  const headers = { authorization: `Bearer ${session.access_token}`, 'sec-fetch-site': 'same-origin' }
  const functions = listServerFunctions(/scrydex\.functions/)
  // With an empty list, the loop below would pass without checking anything.
  expect(functions).not.toEqual([])
  for (const { name, method } of functions) {
    const answer = await request.fetch(`/_serverFn/${name}`, { method, headers })
    // The name is compared too, so that a failure tells which function it was. The calls carry no
    // input, so the refusal has to come before any complaint about that.
    expect([name, answer.status(), await answer.text()]).toEqual([
      name,
      403,
      'Forbidden: admin role required',
    ])
  }
})
