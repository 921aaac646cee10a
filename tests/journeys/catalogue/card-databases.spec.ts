/*
 * Walks through the card databases of several games as visitors and sellers do: from a hub to a
 * set, through filters to a card, and back or on to the sell form. Much of it checks that the URL
 * carries the view, so that a reload, the Back button or an old link leads to the same cards.
 * Other journeys make server calls fail on purpose, follow prices and sales, and read pages
 * without scripts. The expected counts and prices belong to the demo data, so a change there has
 * to be repeated here.
 */
import type { Page } from '@playwright/test'
import { createMember } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

// One request is made to fail.
test.use({ expectedComplaints: /ERR_FAILED/ })

const tiles = (page: Page) => page.getByRole('list', { name: 'Cards' }).getByRole('listitem')
/**
 * A string matches any part of a name, in any case, so patterns with anchors are used where a
 * shorter name could hit several buttons.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })

/**
 * Works for dialogs that close with Apply and for those that close with Done. The option must
 * match exactly, or 'Common' would also find 'Uncommon' and 'Common+ (C+)'.
 */
async function filterBy(page: Page, option: string) {
  await button(page, /^Filter/).click()
  await page.getByRole('dialog').getByText(option, { exact: true }).click()
  await button(page, /^(Apply|Done)$/).click()
}

test('a visitor finds a Pokémon card with its chart and graded prices, and comes back to the same view', async ({
  page,
}) => {
  await page.goto('/')
  await page.getByRole('link', { name: 'Card DB' }).click()
  await expect(page.getByRole('link', { name: /Open →/ })).toHaveCount(5)
  await checkAccessibility(page)
  await page.getByRole('link', { name: /Pokémon TCG/ }).click()
  // The end of the list has to be there first: the absence checked next would also hold while sets
  // are still loading.
  await expect(page.getByText(/^End of sets/)).toBeVisible()
  await expect(page.getByText('Genetic Apex')).toHaveCount(0)
  await page.getByRole('link', { name: /1999-01-09/ }).click()

  await filterBy(page, 'Rare Holo')
  await button(page, 'Sort').click()
  await button(page, 'Price: High to Low').click()
  await expect(tiles(page).getByRole('heading').first()).toHaveText('Charizard')
  await page.getByRole('link', { name: 'View Blastoise' }).click()

  await expect(page.getByText('External reference · $118.00 source')).toBeVisible()
  await page.getByRole('figure').scrollIntoViewIfNeeded()
  await expect(page.locator('figure .recharts-line')).toBeAttached()
  await page.getByRole('tab', { name: 'Graded', exact: true }).click()
  await expect(page.getByRole('table').getByText('Source anomaly')).toHaveCount(1)
  await checkAccessibility(page)
  await button(page, 'Back to Base').click()
  // Filter and order are part of the address, which is how the way back from a card restores them.
  await expect(page).toHaveURL('/pokemon-db/sets/base1?rarity=holo-rare&sort=price-desc')
  await expect(tiles(page)).toHaveCount(6)
})

test('a long set fills in by itself, says when a page fails, and keeps the place of whoever opens a card', async ({
  page,
}) => {
  // Recognises the call for the third page by the 120 in its payload, the number of cards on the
  // first two. The \b keeps out longer numbers such as 1200. It is a constant because unroute
  // needs the same function that route was given.
  const thirdPage = (url: URL) =>
    url.pathname.startsWith('/_serverFn') && /"s":120\b/.test(url.searchParams.get('payload') ?? '')
  await page.route(thirdPage, (route) => route.abort())
  await page.goto('/pokemon-db/sets/sv2')
  await expect(page.getByText('Some additional cards failed to load.')).toBeVisible()
  // The pages that did load stay on the screen. Retry then has to fetch only the remaining 130 −
  // 120 = 10 cards.
  await expect(tiles(page)).toHaveCount(120)
  await page.unroute(thirdPage)
  await button(page, 'Retry').click()
  await expect(page.getByText('All 130 cards loaded')).toBeVisible()

  // Counts from 0, so this is the 91st tile. The locator is evaluated anew at each use and
  // therefore also finds the link after the return.
  const link = tiles(page).nth(90).getByRole('link', { name: /^View/ })
  // Hovering scrolls each tile into view, which moves down the list in steps of ten instead of one
  // jump.
  for (const place of [10, 20, 30, 40, 50, 60, 70, 80])
    await tiles(page).nth(place).getByRole('heading').hover()
  await link.click()
  await button(page, 'Back to Paldea Evolved').click()
  await expect(link).toBeInViewport()
})

/**
 * One journey per entry. The number under 'left' is how many tiles remain once the filter is
 * applied, as in 'Spell (3)', which leaves 3. The language is the value that the sell form must
 * have chosen by itself.
 */
const CATALOGUES = [
  {
    hub: '/pokemon-db?language=ja',
    set: /Pokémon Card 151/,
    filter: 'Common',
    left: 1,
    card: 'Pikachu',
    language: 'japanese',
  },
  {
    hub: '/one-piece-db',
    set: /Romance Dawn/,
    filter: 'Secret Rare',
    left: 4,
    card: 'Shanks',
    language: 'japanese',
  },
  {
    hub: '/one-piece-db?lang=EN',
    set: /Romance Dawn/,
    filter: 'Purple',
    left: 2,
    card: 'Kaido',
    language: 'english',
  },
  {
    hub: '/gundam-db',
    set: /NEWTYPE RISING/,
    filter: 'Common+ (C+)',
    left: 2,
    card: 'ジム',
    language: 'japanese',
  },
  {
    hub: '/lorcana-db',
    set: /The First Chapter/,
    filter: 'Enchanted',
    left: 4,
    card: 'Elsa',
    language: 'english',
  },
  {
    hub: '/riftbound-db',
    set: /Origins/,
    filter: 'Spell (3)',
    left: 3,
    card: 'Discipline',
    language: 'english',
  },
]

for (const { hub, set, filter, left, card, language } of CATALOGUES) {
  test(`from ${hub} a seller filters a set, opens a card, comes back, and lists it`, async ({ page }) => {
    // Every journey gets an account of its own, because they may run at the same time and each
    // works on a listing.
    await signIn(page, await createMember(), hub)
    await expect(page.getByRole('link', { name: set })).toBeVisible()
    await checkAccessibility(page)
    await page.getByRole('link', { name: set }).click()
    await filterBy(page, filter)
    await expect(tiles(page)).toHaveCount(left)
    // The filter must survive a reload, so it can't live in the page's memory alone.
    await page.reload()
    await expect(tiles(page)).toHaveCount(left)
    await checkAccessibility(page)

    const view = page.url()
    // Several prints may share a name, and a click on more than one match would fail, so the last
    // is taken. It is a function because the card is opened twice.
    const open = () =>
      page
        .getByRole('link', { name: `View ${card}` })
        .last()
        .click()
    await open()
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(card)
    await expect(page.getByText(/^₱[\d,.]+$/).first()).toBeVisible()
    await checkAccessibility(page)
    await button(page, /^Back to/).click()
    await expect(page).toHaveURL(view)

    await open()
    await page.getByRole('link', { name: 'List this card' }).click()
    await expect(page).toHaveURL(/\/sell\b/)
    await page
      .getByLabel('Upload a photo to set thumbnail')
      .setInputFiles(['public/icon-192.png', 'public/icon-512.png'])
    // Passes steps 1 to 3 and ends on the fourth. Waiting for each step's number keeps a quick
    // second click from landing on the step before.
    for (let step = 1; step < 4; step++) {
      await expect(page.getByText(`Step ${step} of 6`)).toBeVisible()
      await button(page, 'Next').click()
    }
    await expect(page.getByText('Selected Card')).toBeVisible()
    await expect(page.getByLabel('Language (required)')).toHaveValue(language)
    // The market reference of One Piece only has Japanese prints.
    const references = hub.endsWith('lang=EN') ? 0 : 1
    await expect(page.getByText('Attach Holvane Market Reference to this listing')).toHaveCount(references)
  })
}

test('old and invalid URLs are corrected, redirected or refused', async ({ page }) => {
  // Maps each given address to the one shown in the end. On a hub the order moves from 'sort' to
  // 'listSort' and is left out when it is release-desc; on a set's page 'listSort' and the unknown
  // 'market' are dropped. Codes are put into their usual form: 'gd0' becomes 'GD0', and 'OP-01'
  // becomes 'OP01'.
  const tidied = {
    '/riftbound-db?sort=name-asc': '/riftbound-db?listSort=name-asc',
    '/riftbound-db?listSort=release-desc': '/riftbound-db',
    '/riftbound-db/sets/OGN?type=Spell&listSort=name-asc&market=foo&sort=name-asc':
      '/riftbound-db/sets/OGN?sort=name-asc&type=Spell',
    '/gundam-db?q=gd0': '/gundam-db?q=GD0',
    '/one-piece-db/sets/OP-01?lang=EN': '/one-piece-db/en/OP01',
  }
  for (const [given, shown] of Object.entries(tidied)) {
    await page.goto(given)
    await expect(page).toHaveURL(shown)
  }
  const refused = {
    '/pokemon-db/sets/sv2?sort=bogus': 'Unable to load cards for this set.',
    '/gundam-db/sets/GD01?sort=recent': 'Something went wrong',
    '/lorcana-db/card/TFC-1?variant=': 'Unable to load this Lorcana card',
    '/lorcana-db/nothing': 'Lorcana DB not found.',
    '/lorcana-db/sets/TFC/nothing': 'Lorcana set not found.',
  }
  for (const [given, text] of Object.entries(refused)) {
    // Fetches without rendering, so both the failing status and the text must come from the
    // server, not from a script in the page.
    const answer = await page.request.get(given)
    expect(answer.ok()).toBe(false)
    expect(await answer.text()).toContain(text)
  }
})

test('a card that cannot be read is not called missing, and Retry reads it again', async ({ page }) => {
  // On a first visit, the server would read the card itself.
  await page.goto('/lorcana-db/sets/TFC')
  // Blocked only now, when the set's page stands and its links can be clicked. The block is lifted
  // before Retry, which would otherwise fail again.
  await page.route('/_serverFn/**', (route) => route.abort())
  await page.getByRole('link', { name: 'View Elsa' }).first().click()
  await expect(page.getByText('Unable to load this card.')).toBeVisible()
  await page.unroute('/_serverFn/**')
  await button(page, 'Retry').click()
  await page.getByRole('link', { name: 'Cold Foil' }).click()
  await expect(page.getByText('$48.00')).toBeVisible()
})

test('the price check leads to the price intelligence of a parallel print, and back', async ({ page }) => {
  await page.goto('/price-check')
  await page.getByLabel('Search cards').fill('op01-003')
  // The yen price tells the parallel print from the others with this code. The peso amount is 0.35
  // times as much: 5,980 × 0.35 = 2,093.
  const parallel = page.getByRole('listitem').filter({ hasText: '¥5,980' })
  await expect(parallel).toContainText('₱2,093')
  await checkAccessibility(page)
  await parallel.getByRole('link', { name: 'View Price Intelligence' }).click()
  await expect(page.getByRole('region', { name: 'Verified Sales' })).toContainText('₱2,625')
  // The link must carry the full code with its suffix; OP01-003 alone would not say which print is
  // being listed.
  await expect(page.getByRole('link', { name: 'List this card' })).toHaveAttribute(
    'href',
    /prefillCode=OP01-003_P-L_1/,
  )
  await button(page, 'Back to Price Check').click()
  await expect(page.getByText('Try a quick search')).toBeVisible()
})

test('Back walks through the searches of the price history', async ({ page }) => {
  await page.goto('/price-history')
  await expect(page.getByText(/showing the most recent/)).toBeVisible()
  await page.getByLabel('Card #').fill('OP01-003')
  await expect(page.getByText('3 verified sales', { exact: true })).toBeVisible()
  await checkAccessibility(page)
  // A percent sign is a wildcard in SQL patterns. Taken as one it would match every name, so
  // finding nothing shows that it is searched for literally.
  await page.getByLabel('Name', { exact: true }).fill('%')
  await expect(page.getByText('No verified sales match your filters yet.')).toBeVisible()
  // Undoes the name only: the card number stays, and its three sales return. Each search is thus a
  // step of its own in the browser's history.
  await page.goBack()
  await expect(page.getByLabel('Name', { exact: true })).toHaveValue('')
  await expect(page.getByText('3 verified sales', { exact: true })).toBeVisible()

  // Sales from auctions don't count for any card's figures, but their own pages show what was paid.
  await page.goto('/price-history?game=riftbound')
  await page.getByRole('link', { name: 'Jinx, Loose Cannon Signature' }).click()
  await expect(page.getByText('₱13,250').first()).toBeVisible()
})

// With scripts off, whatever is visible came in the server's HTML.
test.describe('without scripts', () => {
  test.use({ javaScriptEnabled: false, skipsStartOverlay: false })

  test('the first screen stands in the HTML', async ({ page }) => {
    // Pairs a path with a text from its first screen; 'as const' keeps each pair a tuple, so both
    // parts are known to be strings.
    for (const [path, text] of [
      ['/one-piece-db', 'Romance Dawn'],
      ['/one-piece-db?lang=EN', 'OP01'],
      ['/one-piece-db/sets/OP01', 'OP01-001'],
      ['/one-piece-db/en/OP01', 'OP01-001'],
      ['/one-piece-db/en/card/OP01-001', 'USD market:'],
      ['/price/OP01-001/L/1', 'PHP Equivalent'],
      ['/gundam-db', 'GD01'],
      ['/gundam-db/sets/GD01', 'GD01-001'],
      ['/gundam-db/cards/GD01-001', 'PHP Equivalent'],
      ['/lorcana-db', 'TFC'],
      ['/lorcana-db/sets/TFC', 'Cold Foil'],
      ['/riftbound-db', 'OGN'],
      ['/riftbound-db/sets/OGN', 'Fury Rune'],
      ['/pokemon-db?q=151', 'Scarlet & Violet'],
      ['/pokemon-db/sets/base1', 'Charizard'],
      ['/pokemon-db/card/base1-4', 'Unlimited Holofoil'],
      ['/auctions?sort=new', 'Bid Now'],
      ['/lf', 'I Have This'],
    ] as const) {
      await page.goto(path)
      // Looks inside the main region only, so that a menu or footer can't satisfy the check. The
      // path is passed as the message, to name the page that failed.
      await expect(page.getByRole('main').getByText(text).first(), path).toBeVisible()
    }
  })
})
