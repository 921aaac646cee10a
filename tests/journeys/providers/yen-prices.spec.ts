/*
 * Follows prices in yen from the Yuyutei mock to the pesos that a visitor sees, for One Piece and
 * for Gundam. In each test an admin saves a set's address and syncs it, and a second device
 * without the admin's session opens the public page. The expected pesos depend on a rate of 0.3842
 * to the yen. The Gundam test overrides that rate for a moment and has to switch it back, since
 * other journeys rely on it.
 */
import type { Locator, Page } from '@playwright/test'
import { connectAs, connectAsService } from '../backend'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page'
import { mockAt } from '../providers'

/**
 * Matches the whole name, so that "Save" doesn't also find "Save manual".
 */
const press = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true }).click()
const rowOf = (page: Page, setCode: string) =>
  page.getByRole('list', { name: 'Sets' }).getByRole('listitem').filter({ hasText: setCode })

// The moderator's call is refused.
test.use({ expectedComplaints: /status of 403/ })

test('an admin prices a new One Piece set, and an incomplete page removes no prices', async ({
  page,
  openDevice,
}) => {
  const card = { name: 'Apprentice Swordsman', set_code: 'OP-91', rarity: 'SR' }
  // Two printings that differ only in their code, so the parallel one can be told apart by its
  // suffix alone.
  const printings = ['OP91-001', 'OP91-001_P1'].map((code) => ({ ...card, code }))
  await connectAsService().from('dozad_cards').insert(printings).throwOnError()

  await signIn(page, 'admin', '/admin?tab=yuyutei')
  await press(page, 'Add Set')
  // The spaces and small letters are deliberate: the set is listed as OP91 afterwards.
  await page.getByLabel('Set Code').fill(' op91 ')
  for (const [url, toast] of [
    ['yuyu-tei.jp', 'Enter the whole address of the page'],
    ['https://example.com/op91', 'Only yuyu-tei.jp URLs are allowed.'],
    ['https://yuyu-tei.jp/sell/opc/s/op91', 'Set saved'],
  ] as const) {
    await page.getByLabel('Yuyutei URL').fill(url)
    await press(page, 'Save')
    await expectToast(page, toast)
  }
  const set = rowOf(page, 'OP91')
  await expect(set).toContainText('Never synced')
  await press(set, 'Sync now')
  await expectToast(page, 'OP91 synced: 30 prices')
  await expect(set).toContainText('30/30 (100%)')

  await page.getByLabel('Base Card Code').fill('op91-001')
  await press(page, 'Load')
  await press(page.getByRole('listitem').filter({ hasText: 'Suggested: OP91-001_P1 (75%)' }), 'Apply')
  await expect(page.getByLabel('Variant of P-SR #1')).toHaveValue('OP91-001_P1')
  await checkAccessibility(page)

  // The short page has 10 rows where the last good sync had 30. The run must fail and keep the
  // stored prices, which the visitor checks below.
  await mockAt('YUYUTEI_MOCK_URL').addFault({ when: ['op91'], pageSize: 10 })
  await press(set, 'Sync now')
  await expectToast(page, 'OP91 sync failed: Suspect partial fetch: parsed 10 rows vs last-known-good 30')
  await press(set, 'OP91')
  await expect(page.getByRole('region', { name: 'Recent runs' })).toContainText('partial_failure')
  await checkAccessibility(page)

  // The mapped parallel print costs ¥6,000, and a print that was missing from the short page ¥6,600.
  const visitor = await openDevice()
  await visitor.goto('/one-piece-db/sets/OP91')
  // At 0.3842 pesos to the yen, ¥6,000 gives 2,305.2 and ¥6,600 gives 2,535.72, both rounded to
  // whole pesos.
  await expect(visitor.getByText('₱2,305').first()).toBeVisible()
  await expect(visitor.getByText('₱2,536').first()).toBeVisible()
})

test('an admin syncs a Gundam set, and a manual yen rate changes its pesos', async ({ page, openDevice }) => {
  await signIn(page, 'admin', '/admin?tab=gundam-yuyutei')
  await press(page, 'Save')
  await expectToast(page, 'Set code and URL are required')
  await page.getByLabel('Set code').fill('gd91')
  await page.getByLabel('Yuyutei URL').fill('https://yuyu-tei.jp/sell/gcg/s/gd91')
  await press(page, 'Save')
  await press(rowOf(page, 'GD91'), 'Sync Set')
  await expectToast(page, 'Synced GD91: 30 imported, 30 tiles, 5 sections')
  await press(page, 'Run coverage report')
  await expect(page.getByText('Sample Japanese names missing alias')).toBeVisible()
  await checkAccessibility(page)

  // All journeys share this rate, so the test only changes it slightly. An absurdly high price makes the
  // difference visible.
  await connectAsService()
    .from('gundam_yuyutei_prices')
    .update({ price_jpy: 1_000_000_000 })
    .eq('card_code', 'GD91-002')
    .throwOnError()
  const visitor = await openDevice()
  await visitor.goto('/gundam-db/cards/GD91-002')
  // 1,000,000,000 yen times 0.3842.
  await expect(visitor.getByText('₱384,200,000').first()).toBeVisible()

  await press(page, 'Save manual')
  await expectToast(page, 'Enter a positive number')
  // One billionth above the usual rate: a single peso on the huge price, and nothing visible on
  // ordinary ones.
  await page.getByLabel('Manual rate').fill('0.384200001')
  await press(page, 'Save manual')
  // The anchors keep longer toasts that merely contain the word from matching.
  await expectToast(page, /^Saved$/)
  await page.getByLabel('Manual rate').clear()
  // The field must stay empty and not fill itself with the saved rate again.
  await expect(page.getByLabel('Manual rate')).toHaveValue('')
  // Saving the rate doesn't apply it yet. The source only changes with this switch.
  await page.getByLabel('Use manual override').click()
  await expect(page.getByText('Source: Manual override')).toBeVisible()
  await visitor.reload()
  await expect(visitor.getByText('₱384,200,001').first()).toBeVisible()
  // Gives the other journeys their usual rate back.
  await page.getByLabel('Use manual override').click()
  await expect(page.getByText('Source: Auto sync')).toBeVisible()

  // The same call with a moderator's token.
  const { session } = await connectAs('moderator')
  // Swaps the token of the calls only. The page itself still belongs to the admin, so the button
  // is there to press.
  await page.route('**/_serverFn/**', (route) =>
    route.continue({
      headers: { ...route.request().headers(), authorization: `Bearer ${session.access_token}` },
    }),
  )
  await press(rowOf(page, 'GD91'), 'Sync Set')
  await expectToast(page, 'Forbidden: admin role required')
})
