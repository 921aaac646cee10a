import type { Page } from '@playwright/test'
import { STARTER_DECKS } from '../../src/data/starter-decks'
import { connectAs, connectAsService } from '../journeys/backend'

export type Walker = 'visitor' | 'seller' | 'admin'

const KEPT_DECK = STARTER_DECKS[0]!

/**
 * Returns the pages that no link on a freshly loaded page leads to. The comments say how people get there.
 */
export async function findUnlinkedPages(walker: Walker): Promise<string[]> {
  const listing = await readFirst('listings', 'id', { status: 'approved' })
  const ofEverybody = [
    // No page links to these, except that pages without data link to /price-check.
    '/about',
    '/price-check',
    '/wishlist',
    // Opened from the search box, a step of the sell wizard, and the English tab of the One Piece database.
    '/search?q=charizard',
    '/pokemon/card/base1-4',
    '/conditions',
    '/one-piece-db/en/OP01',
    // Opened from a mail, or shared by a friend.
    '/reset-password',
    `/share/listing/${listing}`,
    `/share/lf/${await readFirst('lf_posts', 'id', { status: 'open' })}`,
    `/portfolio/share/${await readFirst('portfolio_shares', 'share_token')}`,
    // Opened from "My Decks".
    `/tools/decks/${KEPT_DECK.id}`,
  ]
  if (walker === 'visitor') return ofEverybody
  if (walker === 'admin') {
    // The first is opened from a tab of the console. No page links to the others.
    return [...ofEverybody, `/admin/listings/${listing}`, '/admin/breakers', '/admin/push-audit']
  }
  // Opened from a notification.
  const { userId } = await connectAs(walker)
  const sale = await readFirst('verified_sales', 'id', { seller_id: userId, buyer_confirmed: true })
  return [...ofEverybody, `/sale-confirmation/${sale}`, `/review/${sale}`]
}

async function readFirst(table: string, column: string, where: object = {}): Promise<string> {
  const rows = connectAsService().from(table).select(column).match(where)
  const { data } = await rows.order(column).limit(1).single<Record<string, string>>().throwOnError()
  return data[column]!
}

/** Saves a deck in the browser's storage, as the deck builder does. */
export async function keepDeck(page: Page) {
  const { id, deck_name: name, list } = KEPT_DECK
  const deck = { id, name, list, tcg: 'onepiece', createdAt: Date.now(), updatedAt: Date.now() }
  await page.evaluate((decks) => localStorage.setItem('holvaneDecks', decks), JSON.stringify([deck]))
}
