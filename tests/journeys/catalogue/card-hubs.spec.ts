/*
 * Drives a browser through card and deck pages after putting rows straight into the database, and
 * checks that a listing turns up on the hub of the card its seller picked and not on a similar
 * card's. Both hub tests plant a decoy with `offer`, sell the real card with `sellPickedCard`, and
 * pass the id it returns to `expectOnlyListing` on every route that leads to the hub. The deck
 * test follows links between five seeded decks until their owner hides them. The last group aborts
 * requests to see what the pages offer instead. Random numbers in the codes make clashes between
 * runs unlikely.
 */
import { randomInt } from 'node:crypto'
import type { Page } from '@playwright/test'
import { connectAs, connectAsService, createMember, type Member } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

/**
 * A string name matches as a substring in any case, so 'Active Listings' also finds a region
 * called 'Active Listings (3)'.
 */
const section = (page: Page, name: string | RegExp) => page.getByRole('region', { name })

test('a picked One Piece card shows on its hubs, and that of another set does not', async ({
  page,
  openDevice,
}) => {
  // `randomInt` leaves out its upper bound, so this gives three digits from 200 to 998. With 345
  // the codes are OP07-345 and OP17-345: a hub that compared the number alone would show both
  // listings.
  const number = randomInt(200, 999)
  const [code, twin] = [`OP07-${number}`, `OP17-${number}`]
  const service = connectAsService()
  // The client reports a failed insert in its result and doesn't throw by itself. `throwOnError`
  // makes a failed setup stop the test here and not at some later expectation.
  await service.from('dozad_cards').insert({ code, name: 'Harbour Cook', set_code: 'OP-07' }).throwOnError()
  await service
    .from('op_yuyutei_prices')
    .insert({
      card_id: code,
      rarity_section: 'R',
      yuyutei_variant_index: 1,
      price_jpy: 1280,
      source_url: 'https://shop.test',
    })
    .throwOnError()
  const seller = await createMember()
  // The decoy is already approved and belongs to the same seller, so neither its status nor its
  // owner can explain why it is absent from the hub.
  await offer(seller, { game: 'one_piece', title: `Dock Hand ${twin}`, set_name: 'OP-17', card_number: twin })
  const id = await sellPickedCard(await openDevice(), seller, 'One Piece', code, 'Harbour Cook')

  await page.goto(`/listing/${id}`)
  // Without `exact` the name would match by substring, and so also a link such as 'View Card Hub
  // →'.
  await page.getByRole('link', { name: 'View Card', exact: true }).click()
  await expectOnlyListing(page, id)
  await expect(section(page, /Yuyutei/)).toContainText('¥1,280')
  await checkAccessibility(page)

  await page.getByRole('link', { name: '¥1,280' }).click()
  await page.getByRole('link', { name: 'Open Card Hub' }).click()
  await expectOnlyListing(page, id)

  await page.goto('/price-check')
  // The whole search is retried as one. Emptying the field first makes the second `fill` a real
  // change even if the code is left there from the last attempt, and the short click timeout lets
  // an attempt without a result give up early.
  await expect(async () => {
    await page.getByLabel('Search cards').fill('')
    await page.getByLabel('Search cards').fill(code)
    await page.getByRole('link', { name: 'Open Card Hub' }).click({ timeout: 3000 })
  }).toPass()
  await expectOnlyListing(page, id)

  // Both spellings must open the same hub. With 345 these are `/card/op07-345` and
  // `/card/op-07-op07-345`.
  for (const key of [code, `op-07-${code}`]) {
    await page.goto(`/card/${key.toLowerCase()}`)
    await expectOnlyListing(page, id)
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Harbour Cook')
  }
})

test('a picked Pokémon card shows on its hub, and its reprint does not', async ({ page, openDevice }) => {
  const number = String(randomInt(200, 999))
  const card_id = `hub1-${number}`
  const card = {
    card_id,
    name: 'Lighthouse Keeper',
    set_id: 'hub1',
    set_name: 'Harbour',
    number,
    printed_total: 102,
  }
  await connectAsService()
    .from('pokemon_cards')
    .insert({ ...card, source: 'test', language: 'en' })
    .throwOnError()
  const seller = await createMember()
  // The reprint has the same name and number as the picked card. It differs in its set name and in
  // the total after the slash, 130 against 102, so name and number together are not enough to tell
  // them apart.
  await offer(seller, {
    game: 'pokemon',
    title: card.name,
    set_name: 'Harbour 2',
    card_number: `${number}/130`,
  })
  const id = await sellPickedCard(await openDevice(), seller, 'Pokémon', card_id, card.name)

  // The id is stored in lower case, as in `hub1-345`, and is asked for here as `HUB1-345`.
  await page.goto(`/pokemon/card/${card_id.toUpperCase()}`)
  await expectOnlyListing(page, id)
  await expect(page.getByText('Low confidence · 1 Holvane signal', { exact: true })).toBeVisible()
  await checkAccessibility(page)

  // `%25` decodes to a percent sign, which matches any text in an SQL `LIKE` pattern. Read as a
  // pattern, `hub1-%` would find the card inserted above; the expected message shows that it is
  // taken literally.
  await page.goto('/pokemon/card/hub1-%25')
  await expect(page.getByText("We couldn't find a Pokémon card with ID hub1-% in Holvane.")).toBeVisible()
})

test('a visitor goes from the meta to a deck, its missing cards and its leader, until it is private', async ({
  page,
}) => {
  const owner = await createMember()
  const leader = `OP86-${randomInt(100, 999)}`
  const service = connectAsService()
  await service
    .from('dozad_cards')
    .insert({ code: leader, name: 'Ferryman', type: 'LEADER', color: 'Blue' })
    .throwOnError()
  // Each deck has the leader and four OP01-016. The first one adds two OP01-120 and one OP99-001,
  // which makes eight cards against five in the others. The percentages further down follow from
  // these lists. Each deck is a millisecond older than the one before, so their order in time is
  // fixed.
  const decks = [0, 1, 2, 3, 4].map((place) => ({
    user_id: owner.userId,
    deck_name: `Ferry ${leader} no. ${place}`,
    deck_json: { list: `1 ${leader}\n4 OP01-016\n${place === 0 ? '2 OP01-120\n1 OP99-001' : ''}` },
    visibility: 'public',
    // Newer than any deck that other journeys publish at the same time.
    updated_at: new Date(Date.now() + 3_600_000 - place).toISOString(),
  }))
  await service.from('saved_decks').insert(decks).throwOnError()

  await page.goto('/meta?game=one_piece&tab=decks')
  await expect(section(page, 'Meta Insights')).toBeVisible()
  await page.getByRole('button', { name: 'Searchers' }).click()
  await expect(section(page, 'Most Used Cards').getByRole('link', { name: /OP01-016/ })).toBeVisible()
  await checkAccessibility(page)
  await page.getByRole('link', { name: decks[0]!.deck_name }).click()

  const completion = section(page, 'Deck Completion')
  await expect(page.getByText('1 code pending sync with Bandai metadata.')).toBeVisible()
  // The address is kept because the test comes back to it after the deck has become private.
  const deckUrl = page.url()
  // Four clicks reach the four copies in the deck, which disables the button. Four owned cards out
  // of 1 + 4 + 2 + 1 = 8 make 50%.
  for (let copy = 0; copy < 4; copy++) await page.getByRole('button', { name: 'Add one owned Nami' }).click()
  await expect(page.getByRole('button', { name: 'Add one owned Nami' })).toBeDisabled()
  await expect(completion).toContainText('50%')
  await page.getByRole('button', { name: 'View Missing Cards' }).click()
  await checkAccessibility(page)

  // The copies marked as owned on the first deck count here too: four out of 1 + 4 = 5 cards is
  // 80%.
  await page.getByRole('link', { name: decks[1]!.deck_name }).click()
  await expect(completion).toContainText('80%')
  await page.goBack()
  await completion.getByRole('link', { name: 'Shanks' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Shanks')
  await page.getByRole('button', { name: 'OP01-120_P1' }).click()
  await expect(page.getByRole('button', { name: 'OP01-120_P1' })).toHaveAttribute('aria-pressed', 'true')

  await page.goBack()
  await page.getByRole('link', { name: 'View Leader Card' }).click()
  await expect(page.getByText('Based on 5 public decks')).toBeVisible()
  // Given an array, `toHaveText` also demands the same number of links in the same order. Nami is
  // in 5 of 5 decks, hence 100%, and Shanks in 1 of 5, hence 20%.
  await expect(section(page, 'Holvane Core').getByRole('link')).toHaveText([/100%Nami/])
  await expect(section(page, 'Popular Tech Choices').getByRole('link')).toHaveText([/20%Shanks/, /OP99-001/])
  await expect(section(page, 'Verified Sold History')).toBeHidden()
  await checkAccessibility(page)

  // The owner's own client makes this change, not the service's. The random leader code in the
  // deck names limits the update to this test's decks.
  await owner.client
    .from('saved_decks')
    .update({ visibility: 'private' })
    .like('deck_name', `%${leader}%`)
    .throwOnError()
  await page.goto(deckUrl)
  await expect(page.getByText('This deck is no longer in the Holvane public ecosystem.')).toBeVisible()
})

test.describe('when a read fails', () => {
  test.use({ expectedComplaints: /ERR_FAILED/ })

  test('a hub offers a retry in place of an empty market', async ({ page }) => {
    // Just the listings query fails, so the market summary below still has its data.
    await page.route('**/rest/v1/browse_listings*', (route) => route.abort())
    await page.goto('/card/op01-025')
    await expect(section(page, 'Market summary')).toContainText('Rising')
    await expect(page.getByTitle('7-day avg vs prior 7 days')).toHaveText(/^\+\d+%$/)
    const retry = section(page, 'Active Listings').getByRole('button', { name: 'Retry' })
    await expect(retry).toBeVisible()
    await expect(page.getByText('No active listings')).toBeHidden()

    // The route has to go before the click, or the retry would be aborted as well.
    await page.unrouteAll()
    await retry.click()
    await expect(section(page, 'Active Listings (3)')).toBeVisible()
    await checkAccessibility(page)
  })

  test('a deck offers a retry, and only one with an impossible id counts as missing', async ({ page }) => {
    // The route stays in place for both visits, so the second page can't owe its different outcome
    // to a browser call to a server function.
    await page.route('**/_serverFn/**', (route) => route.abort())
    await page.goto('/deck/one-piece/some-deck')
    await expect(page.getByRole('button', { name: 'Retry' })).toBeVisible()
    await page.goto(`/deck/one-piece/${'x'.repeat(65)}`)
    await expect(page.getByRole('link', { name: 'Back to Meta' })).toBeVisible()
  })
})

/**
 * Inserts a listing as already approved, past the wizard and the staff. `terms` is spread last, so
 * its fields win over fields of the same name in `card`.
 */
async function offer(seller: Member, card: Record<string, string>) {
  const terms = {
    seller_id: seller.userId,
    category: 'singles',
    condition: 'near_mint',
    price: 10,
    status: 'approved',
  }
  await connectAsService()
    .from('listings')
    .insert({ ...card, ...terms })
    .throwOnError()
}

/** Sells a card through the wizard, so that its row is like those of sellers; then staff approve it. */
async function sellPickedCard(page: Page, seller: Member, game: string, code: string, name: string) {
  const goOn = () => page.getByRole('button', { name: 'Next' }).click()
  await signIn(page, seller, '/sell')
  // Playwright resolves these relative paths against the working directory, so the tests have to
  // be started from the folder that holds `public`.
  await page
    .getByLabel('Upload a photo to set thumbnail')
    .setInputFiles(['public/icon-192.png', 'public/icon-512.png'])
  await goOn()
  await page.getByRole('button', { name: 'Singles' }).click()
  await goOn()
  await page.getByRole('button', { name: game }).click()
  await goOn()
  await page.getByRole('combobox', { name: 'Select Card' }).fill(code)
  await page.getByRole('listbox').getByText(name).click()
  // The link has to end in the code, in upper or lower case, before the wizard moves on. This
  // proves that the intended card was picked and not another of the same name.
  await expect(page.getByRole('link', { name: 'View Card Hub →' })).toHaveAttribute(
    'href',
    new RegExp(`${code}$`, 'i'),
  )
  await goOn()
  await page.getByLabel('Price (PHP)').fill('750')
  await goOn()
  await page.getByRole('button', { name: 'Submit for Approval' }).click()
  await expect(page).toHaveURL('/profile')

  const { client } = await connectAs('moderator')
  const approval = client
    .from('listings')
    .update({ status: 'approved' })
    .eq('seller_id', seller.userId)
    .eq('status', 'pending')
  // `single` fails unless exactly one row was updated, so the seller must have one pending
  // listing. A listing from `offer` is already approved and therefore falls outside the filter.
  return (await approval.select('id').single().throwOnError()).data.id as string
}

/**
 * Expects the page to be on its way to a hub already. Waiting for the address first keeps the
 * checks from running on the page before; the pattern fits `/card/` as well as `/pokemon/card/`.
 * The count comes before the link, so one extra tile is enough to fail.
 */
async function expectOnlyListing(page: Page, id: string) {
  await expect(page).toHaveURL(/\/card\//)
  const tiles = section(page, /^Active Listings/).getByRole('listitem')
  await expect(tiles).toHaveCount(1)
  await expect(tiles.getByRole('link')).toHaveAttribute('href', `/listing/${id}`)
}
