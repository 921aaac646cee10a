/*
 * Taps buttons twice or more in quick succession and checks that only one tap has an effect. The
 * tests prepare their data through backend clients, sign in, and then send real touch events with
 * `tapFast`. The outcome is read from the page and, for bids, from the database as well. Where it
 * matters, a single later tap shows that the control isn't blocked for good.
 */
import type { Locator, Page } from '@playwright/test'
import { createAuction, createVerified } from '../community/steps'
import { createParties } from '../deals/parties'
import { expect, signIn, test } from '../page'

/** Taps like a finger: always at the same position, whatever is there by then. */
async function tapFast(page: Page, target: Locator, { times = 2, every = 250 } = {}) {
  await target.scrollIntoViewIfNeeded()
  await expect(target).toBeEnabled()
  // Measured once, before the first tap. Later taps therefore hit whatever has moved to this
  // place, such as the next sale's button or a sheet that has just opened.
  const { x, y, width, height } = (await target.boundingBox())!
  for (let tap = 0; tap < times; tap++) {
    // Pauses only between taps: three taps at the default pace come at about 0, 250 and 500 ms.
    if (tap > 0) await page.waitForTimeout(every)
    await page.touchscreen.tap(x + width / 2, y + height / 2)
  }
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('a double tap confirms one sale, and not the next one that takes its place', async ({ page }) => {
  const { seller, buyer, listing } = await createParties()
  // Two sellers sell to the same buyer, so that a second sale waits to be confirmed when the first
  // one leaves the list.
  const { seller: stranger, listing: other } = await createParties()
  const sellTo = (member: typeof seller, listing_id: string, final_price: number) =>
    member.client
      .from('verified_sales')
      .insert({
        listing_id,
        final_price,
        transaction_type: 'meetup',
        seller_id: member.userId,
        buyer_id: buyer.userId,
      })
      .throwOnError()
  await sellTo(stranger, other.id, 99_999)
  await sellTo(seller, listing.id, 1500)

  await signIn(page, buyer, '/profile?tab=confirmations')
  await tapFast(page, button(page, 'Confirm').first())
  // Of two sales, one must be left. If the second tap had counted, the list would be empty.
  await expect(page.getByText('Awaiting your confirmation (1)')).toBeVisible()
  // A deliberate tap works again after a moment.
  await page.waitForTimeout(500)
  await tapFast(page, button(page, 'Confirm'), { times: 1 })
  await expect(page.getByText('No pending purchases to confirm.')).toBeVisible()
})

test('a double tap opens the bid sheet without bidding, and bids once', async ({ page }) => {
  const [id, bidder] = await Promise.all([createAuction({ starting_bid: 45_000 }), createVerified()])
  // Builds a new query at each call, so the same check can run before and after bidding.
  const bids = () => bidder.client.from('bids').select('amount').eq('auction_id', id).throwOnError()

  await signIn(page, bidder, `/auctions/${id}`)
  await page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
  await tapFast(page, button(page, 'Bid Now'), { times: 3 })
  await expect(button(page, 'Place bid')).toBeVisible()
  // Gives a bid sent by mistake the time to reach the database. An empty result read right away
  // would prove little.
  await page.waitForTimeout(1000)
  expect((await bids()).data).toEqual([])

  await tapFast(page, button(page, 'Place bid'))
  await expect(page.getByText('1 bid · 0 watching')).toBeVisible()
  await expect(page.locator('[data-sonner-toast][data-type=error]')).toBeHidden()
  // Exactly one row, at the auction's starting bid of 45,000, shows that the second tap added no
  // other bid.
  expect((await bids()).data).toEqual([{ amount: 45_000 }])
})

test('a double tap on a toggle does not turn it back', async ({ page }) => {
  const { seller, listing } = await createParties()
  await signIn(page, seller, `/listing/${listing.id}`)
  await page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
  const heart = button(page, 'Save to wishlist')
  await tapFast(page, heart, { every: 100 })
  // Leaves time for a second change to show up, since the heart would look pressed for a moment
  // even if it were turned back later.
  await page.waitForTimeout(1000)
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  // Taps are ignored until the first one is saved and refetched.
  await expect(async () => {
    // An ignored tap leaves the heart pressed, so the check gives up after a second and the whole
    // block runs again with a new tap.
    await tapFast(page, heart, { times: 1 })
    await expect(heart).toHaveAttribute('aria-pressed', 'false', { timeout: 1000 })
  }).toPass()

  await button(page, 'Reserve').click()
  const backups = page.getByRole('switch')
  await tapFast(page, backups, { every: 100 })
  // The switch starts out on. One counted tap turns it off, while two would turn it on again and
  // fail here.
  await expect(backups).not.toBeChecked()
  await page.waitForTimeout(500)
  await tapFast(page, backups, { times: 1 })
  await expect(backups).toBeChecked()
})
