import type { Page } from '@playwright/test'
import { addPrintedCards } from '../../local-backend/demo/printed-cards.ts'
import { STARTER_DECKS } from '../../src/data/starter-decks/index.ts'
import { openSite } from './full-marketplace.ts'
import { load } from './load.ts'
import { format, measureMedian } from './measure.ts'
import { openBrowser } from './open-browser.ts'

const { list } = STARTER_DECKS[0]!

/**
 * Measures how long the demo's cards delay the first start, how many requests the hand tester sends, and how
 * long its auto test takes.
 */
export async function benchDecks(): Promise<string[]> {
  const { parseDeckList } = await load<typeof import('../../src/lib/deck-parser')>('deck-parser')
  const { cards, entries } = parseDeckList(list)
  // Nothing listens there: the card API is out of reach, as it is in the demo without a network.
  process.env.DOZAD_BASE = 'http://127.0.0.1:9'
  let loadTime = 0
  const { whileServed } = await openSite(async (database) => {
    const start = performance.now()
    await addPrintedCards(database)
    loadTime = performance.now() - start
  })
  const visit = await whileServed(async (site) => {
    const browser = await openBrowser()
    const page = await browser.newPage()
    const isToolOnHomePage = await loadsDeckTool(page, site)
    const requests = await countCatalogueRequests(page, site)
    await browser.close()
    return { isToolOnHomePage, ...requests }
  })
  const { autoTest } =
    await load<typeof import('../../src/lib/decks/hand-test/dealing')>('decks/hand-test/dealing')
  const testTime = await measureMedian(async () =>
    autoTest({ cards, tcg: 'onepiece', tags: {} }, 100, Math.random),
  )
  return [
    `The demo's One Piece cards add ${format(loadTime)} ms to the first start`,
    `A starter deck of ${entries.length} codes: ${visit.first} catalogue requests, ${visit.second} the second time`,
    `An auto test of 100 hands: ${testTime.toFixed(1)} ms`,
    `Deck tools in the first load of /: ${visit.isToolOnHomePage ? 'yes' : 'none'}`,
  ]
}

async function loadsDeckTool(page: Page, site: string): Promise<boolean> {
  await page.goto(site, { waitUntil: 'networkidle' })
  const loaded = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  const scripts = await Promise.all(
    loaded.filter((url) => url.endsWith('.js')).map(async (url) => (await fetch(url)).text()),
  )
  // Every tool reads the deck store, and its key survives the minifier.
  return scripts.some((script) => script.includes('holvaneDecks'))
}

async function countCatalogueRequests(page: Page, site: string) {
  await page.goto(`${site}/tools/test-hand`, { waitUntil: 'networkidle' })
  let requests = 0
  page.on('request', (request) => {
    // Leaves out what an idle browser preloads for the card databases.
    if (request.url().includes('_serverFn') && request.url().includes('%22code%22')) requests += 1
  })
  await page.getByLabel('Deck list', { exact: true }).and(page.locator('textarea')).fill(list)
  await page.getByText(/Connected ·/).waitFor()
  const first = requests
  await page.getByRole('button', { name: 'Resolve from DB' }).click()
  await page.getByText(/^Matched \d+/).waitFor()
  return { first, second: requests - first }
}
