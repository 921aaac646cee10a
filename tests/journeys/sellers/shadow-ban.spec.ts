/*
 * Stores the things that a shadow-banned seller can own, then visits as that seller the pages that
 * must show them. The rows go in over the service connection, and their order matters: the sold
 * listing comes before its verified sale, and the live listing before the wishlist entry that
 * refers to it.
 */
import { randomUUID } from 'node:crypto'
import { connectAsService, createMember } from '../backend'
import { expect, signIn, test } from '../page'

// The server treats the seller as a visitor, for whom the listing doesn't exist.
test.use({ expectedComplaints: /status of 404/ })

test('shadow-banned sellers find all that is theirs on the pages that the server fills', async ({ page }) => {
  const [seller, buyer] = [await createMember({ profile: { shadow_banned: true } }), await createMember()]
  const seller_id = seller.userId
  // A random word in the title lets the searches below find this run's rows among others.
  const word = randomUUID().slice(0, 8)
  const title = `Ditto ${word}`
  const card = { title, game: 'pokemon', category: 'singles', condition: 'near_mint', language: 'english' }

  const service = connectAsService()
  // Inserts one row and returns its id, which later rows and paths refer to. A refused row throws
  // at once.
  const add = async (table: string, row: object): Promise<string> =>
    (await service.from(table).insert(row).select('id').single().throwOnError()).data.id
  const now = Date.now()
  const listing = await add('listings', { ...card, seller_id, price: 450, status: 'approved' })
  const sold = { status: 'sold', sold_at: new Date(now), sale_confirmation_status: 'verified' }
  const listing_id = await add('listings', { ...card, seller_id, price: 450, ...sold })
  const sale = { seller_id, buyer_id: buyer.userId, final_price: 450, transaction_type: 'meetup' }
  const confirmed = { buyer_confirmed: true, verified_at: new Date(now) }
  await add('verified_sales', { ...card, ...sale, ...confirmed, listing_id })
  // Ends an hour from now, so the auction is still running when its page opens.
  await add('auctions', { ...card, seller_id, starting_bid: 500, ends_at: new Date(now + 3_600_000) })
  await add('lf_posts', { title, game: 'pokemon', category: 'single', user_id: seller_id })
  await add('wishlists', { user_id: buyer.userId, listing_id: listing })

  await signIn(page, seller, '/about')
  for (const [path, own] of [
    ['/auctions?sort=new', title],
    [`/lf?q=${word}`, title],
    [`/browse?q=${word}`, title],
    [`/sold?q=${word}`, title],
    [`/market/pokemon/ditto?title=Ditto+${word}`, 'Last Verified Sale'],
    [`/seller/${seller_id}`, title],
    [`/listing/${listing}`, '1 saves'],
  ] as const) {
    // The path is also passed to the expectation as its message, so a failure names the page. '1
    // saves' comes from the buyer's wishlist row.
    await page.goto(path)
    await expect(page.getByRole('main').getByText(own).first(), path).toBeVisible()
  }
})
