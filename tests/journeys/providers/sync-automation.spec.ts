/*
 * Checks the admin pages that sync prices on a schedule or within a credit limit: the Pokémon
 * lanes, Riftbound and PokemonPriceTracker. The tests write some rows straight into the database
 * through the service connection, to reach a state quickly that would otherwise take an import or
 * several failed runs. Faults in the mock then decide what the provider answers, and the tests
 * compare toasts, run logs and the requests that the mock has counted. The last test calls the
 * server functions of these pages as a moderator.
 */
import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import type { Locator, Page } from '@playwright/test'
import { connectAs, connectAsService } from '../backend'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page'
import { mockAt } from '../providers'
import { listServerFunctions } from '../server-functions'
import { settings } from '../settings'

/**
 * Takes a region or a row as well as a page, since several cards on one page have a button such as
 * "Run now".
 */
const press = (place: Page | Locator, name: string) =>
  place.getByRole('button', { name, exact: true }).click()

test('an admin puts a set into a lane, runs it, and pauses the lane', async ({ page, request }) => {
  const provider = mockAt('SCRYDEX_BASE_URL')
  const service = connectAsService()
  // The set and its card share these two fields, which tie the card to the set.
  const set = { expansion_id: 'lane1', language_code: 'EN' }
  await service
    .from('pokemon_scrydex_expansions')
    .insert({ ...set, name: 'Quiet Lanes' })
    .throwOnError()
  await service
    .from('pokemon_scrydex_cards')
    .insert({ ...set, scrydex_id: 'lane1-1', name: 'Lane Heron' })
    .throwOnError()
  const variants = [
    { name: 'normal', prices: [{ type: 'raw', condition: 'NM', market: 12.34, currency: 'USD' }] },
  ]
  // Gives the new card a price of its own, $12.34, which the end of the test looks for on the
  // public card page.
  await provider.addFault({ when: ['lane1'], answer: { body: { data: [{ id: 'lane1-1', variants }] } } })

  await signIn(page, 'admin', '/admin')
  await page.getByRole('link', { name: 'Sync Automation' }).click()
  await page.getByLabel('Search sets').fill('quiet lanes')
  await press(page, '→ Priority')
  const lane = page.getByRole('region', { name: 'Priority Sets Sync' })
  // The lane held one set already, so the new one makes two. That also explains the 2 requests of
  // the run below, one for each set.
  await expect(lane).toContainText('Sets in this lane (2)')
  await press(lane, 'Dry-run estimate')
  await expect(lane).toContainText('Quiet Lanes · next page 1')
  await press(lane, 'Run now')
  // Leaves the number of prices open but asks for at least three digits, far more than the new
  // set's single price.
  await expectToast(page, /Priority sync: 2 sets, \d{3,} prices/)
  await expect(lane).toContainText(/2 sets · \d{3,} prices · 2 req/)
  await expect(page.getByRole('row', { name: /auto_priority_prices success Quiet Lanes/ })).toBeVisible()

  await press(lane, 'Emergency pause')
  await expect(lane.getByRole('button', { name: 'Resume' })).toBeVisible()
  const apikey = parseEnv(readFileSync(`${settings.DATA_DIR}/backend.env`, 'utf8')).SYNC_HOOK_SECRET!
  const hook = '/api/public/hooks/pokemon-scrydex-auto-sync'
  // Calls the hook as a scheduler would, with the key in a header and no session. The pause has to
  // hold here as well as for the button.
  const answer = await request.post(hook, { headers: { apikey } })
  expect(await answer.json()).toMatchObject({ ran: false, priority: { reason: 'emergency_paused' } })
  // Without the key, a POST is refused with 401. A GET isn't supported at all, hence 405.
  expect([(await request.post(hook)).status(), (await request.get(hook)).status()]).toEqual([401, 405])
  await press(lane, 'Run now')
  await expectToast(page, 'Not run: emergency paused')
  // Still the one request of the first run: neither the hook nor the button reached the provider
  // during the pause.
  expect(await provider.listRequests('lane1')).toHaveLength(1)
  await checkAccessibility(page)

  await page.goto('/pokemon-db/card/lane1-1')
  await expect(page.getByRole('main')).toContainText('$12.34')
})

test('an admin schedules Riftbound, and hears of a run that failed', async ({ page }) => {
  await signIn(page, 'admin', '/admin/sync-automation')
  const card = page.getByRole('region', { name: /^Riftbound/ })
  await card.getByLabel('Price interval').selectOption('Every 3 days')
  await expect(card.getByText('enabled', { exact: true })).toBeVisible()
  await press(card, 'Dry-run estimate')
  await expect(card).toContainText('Sets selected: 1')

  const row = connectAsService().from('riftbound_scrydex_settings')
  // Puts the card two failures in, so that the single failed run below is the third in a row and
  // stops the schedule.
  await row.update({ consecutive_failures: 2 }).eq('id', true).throwOnError()
  await mockAt('SCRYDEX_BASE_URL').addFault({ when: ['/OGN/'], answer: { status: 503, body: 'Closed' } })
  await press(card, 'Run now')
  await expectToast(page, 'OGN: Scrydex 503: Closed')
  await expect(card).toContainText('Stopped until "Run now" works')
  // The fault is used up, so this run works and lifts the stop.
  await press(card, 'Run now')
  await expectToast(page, /Sync done: 1 set \(1 pinned\), \d{3,} prices/)
  await expect(card).not.toContainText('Stopped')
  await card.getByRole('switch', { name: 'Pin Origins' }).click()
  await expect(card.getByRole('switch', { name: 'Pin Origins' })).not.toBeChecked()
})

test('an admin fills the price tracker until its credits run out', async ({ page }) => {
  await signIn(page, 'admin', '/admin')
  await page.getByRole('link', { name: 'PokemonPriceTracker' }).click()
  await press(page, 'Run Raw Test')
  // The pattern wants at least one card, since an answer of 200 with an empty list would prove
  // little.
  await expectToast(page, /HTTP 200 • [1-9]\d* cards @ data/)
  await press(page, 'Sync sets')
  await expectToast(page, 'Sets synced: 2')
  await page.getByRole('tab', { name: 'Set Catalog' }).click()
  const set = page.getByRole('list', { name: 'Sets' }).getByRole('listitem').filter({ hasText: 'Mock Dunes' })
  await page.getByLabel('Test limit').clear()
  // Types key by key into the emptied field, which therefore has to stay empty until then rather
  // than jump back to a number.
  await page.getByLabel('Test limit').pressSequentially('5')
  await press(set, 'Sync cards')
  await expectToast(page, 'Set tracker-dunes: 5 cards, 5 prices (raw 5 @ data)')

  // The provider's request and the job list call this set 9604, while the toast above calls it
  // tracker-dunes.
  await mockAt('POKEMON_PRICE_TRACKER_BASE_URL').addFault({
    when: ['setId=9604'],
    answer: { status: 429 },
  })
  await press(set, 'Sync cards')
  await expectToast(page, 'PokemonPriceTracker credits insufficient.')
  await page.getByRole('tab', { name: 'Jobs' }).click()
  await expect(page.getByRole('row', { name: /cards_by_set error 9604/ })).toBeVisible()
  await checkAccessibility(page)
})

test('every function of both pages refuses a moderator', async ({ request }) => {
  const { session } = await connectAs('moderator')
  const headers = { authorization: `Bearer ${session.access_token}`, 'sec-fetch-site': 'same-origin' }
  const functions = listServerFunctions(/(scrydex-auto|ppt)\.functions/)
  expect(functions).not.toEqual([])
  for (const { name, method } of functions) {
    const answer = await request.fetch(`/_serverFn/${name}`, { method, headers })
    // Compares only the status, together with the name, so that a failure shows which function let
    // the moderator through.
    expect([name, answer.status()]).toEqual([name, 403])
  }
})
