import { randomUUID } from 'node:crypto'
import { connectAsService, createMember } from '../backend'
import { waitUntilSignedIn } from '../community/steps'
import { delayResponses } from '../lose-response'
import { checkAccessibility, expect, signIn, test } from '../page'

/** Creates a card with a listing and two confirmed sales. Its slug contains a slash and a percent sign. */
async function layOutMarket() {
  const service = connectAsService()
  const [seller, buyer] = await Promise.all([createMember(), createMember()])
  const set_name = `100% ${randomUUID().slice(0, 8)}`
  const card = {
    title: `Snorlax ${set_name}`,
    game: 'pokemon',
    category: 'singles',
    language: 'english',
    set_name,
    card_number: '4/102',
  }
  const offer = { ...card, seller_id: seller.userId, condition: 'near_mint', price: 1000, status: 'approved' }
  const { data: listings } = await service
    .from('listings')
    .insert([offer, offer, offer])
    .select('id')
    .throwOnError()
  const sales = [700, 900].map((final_price, place) => ({
    ...card,
    ...{ listing_id: listings[place]!.id, seller_id: seller.userId, buyer_id: buyer.userId },
    ...{ final_price, transaction_type: 'meetup', buyer_confirmed: true },
    verified_at: new Date(Date.now() - (3 - place) * 86_400_000).toISOString(),
  }))
  await service.from('verified_sales').insert(sales).throwOnError()
  return { id: listings[2]!.id, ...card }
}

test('a listing leads to what its card sold for, and to the archive @desktop', async ({ page }) => {
  const { id, title } = await layOutMarket()
  await page.goto(`/listing/${id}`)
  await expect(page.getByRole('region', { name: 'Market Confidence' })).toContainText('Only this one active')
  await expect(page.getByRole('region', { name: 'Verified Market Data' })).toContainText('2 verified sales')
  await page.getByRole('link', { name: 'Full history' }).click()
  await expect(page.getByText('Median').locator('../..')).toContainText('₱800')

  // Without the title in the URL, the server can only use the slug as the card's name.
  await page.goto(page.url().replace(/title=[^&]*&/, ''))
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^100% \w+ 4\/102$/)
  await expect(page.getByRole('region', { name: 'Price Trend' }).locator('circle')).toHaveCount(2)
  await checkAccessibility(page)

  await page.goto(`/listing/${id}`)
  await page
    .getByRole('region', { name: 'Historical sales' })
    .getByRole('link', { name: 'See all →' })
    .click()
  await expect(page.getByText('2 sold listings')).toBeVisible()
  await expect(page.getByRole('link', { name: title })).toContainText(['₱900', '₱700'])
  await checkAccessibility(page)
  await page.getByLabel('Game').selectOption('mtg')
  await expect(page.getByText('0 sold listings')).toBeVisible()
})

test('a card code typed with a space opens its hub, and Enter opens all results', async ({ page }) => {
  await page.goto('/meta')
  const box = page.getByRole('searchbox', { name: 'Search the ecosystem' })
  const suggestions = page.getByRole('navigation', { name: 'Suggestions' })
  await box.fill('op01 016')
  await expect(suggestions).toBeVisible()
  await checkAccessibility(page)
  await suggestions.getByRole('link', { name: 'Card Nami OP01-016', exact: true }).press('Enter')
  await expect(page).toHaveURL('/card/one-piece/op01-016-nami')
  await page.getByRole('link', { name: 'View Market' }).waitFor()

  await page.goto('/search?q=151')
  await expect(page).toHaveTitle('Search: 151 — Holvane')
  await expect(page.getByRole('link', { name: /151 Booster Box/ })).toBeVisible()
  await box.fill('no such thing')
  await box.press('Enter')
  await expect(page.getByText('No ecosystem matches for “no such thing”.')).toBeVisible()
})

test.describe(() => {
  test.use({ expectedComplaints: /Failed to load resource/ })

  test('a member sets a target on a price page, and cannot save over rules that failed to load', async ({
    page,
  }) => {
    const member = await createMember()
    const dialog = page.getByRole('dialog', { name: 'Watch Card' })
    await signIn(page, member, '/price/OP01-003/P-L/1')
    await waitUntilSignedIn(page)
    await page.getByRole('button', { name: 'Watch', exact: true }).click()
    await dialog.getByRole('checkbox', { name: 'Below Price' }).check()
    await dialog.getByLabel('Below Price amount').fill('₱1,500')
    await checkAccessibility(page)
    await dialog.getByRole('button', { name: 'Save Alerts' }).click()
    await expect(page.getByText('Alerts saved')).toBeVisible()

    await page.route('**/listAlertsForVariant*', (route) => route.abort())
    await page.getByRole('button', { name: 'Edit alerts: 4 Alerts' }).click()
    await expect(dialog.getByRole('alert')).toBeVisible()
    await expect(dialog.getByRole('button', { name: 'Save Alerts' })).toBeDisabled()
    await page.unroute('**/listAlertsForVariant*')
    await dialog.getByRole('button', { name: 'Retry' }).click()
    await expect(dialog.getByLabel('Below Price amount')).toHaveValue('1500')

    await delayResponses(page, 'listWatches')
    await dialog.getByRole('button', { name: 'Unwatch' }).click()
    await expect(dialog).toBeHidden()
    expect(await page.getByTitle(/Watchlist$|^Edit alerts$/).textContent()).toBe('Watch')
  })
})
