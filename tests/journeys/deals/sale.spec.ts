/*
 * Plays out listings being reserved, sold, confirmed, disputed and reviewed in a real browser.
 * Members and listings are created afresh for each test, so one test's sales can't be mistaken for
 * another's. Steps under test go through the pages, while the preparation around them is often
 * written directly through a member's own client or the service connection. Where seller and buyer
 * both act, they usually have a device each, and a change made on one is then looked for on the
 * other.
 */
import type { Page, Route } from '@playwright/test'
import { connectAsService, createMember } from '../backend'
import { delayResponses } from '../lose-response'
import { checkAccessibility, expect, expectToast, signIn, submitSignIn, test } from '../page'
import { createParties } from './parties'

/**
 * The exact name matters because button names contain each other: a loose 'Reserve' would also
 * match 'Reserve listing', and Playwright refuses to click when several elements match.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

test('a listing is reserved, sold and confirmed, and both leave a review', async ({
  page: sellers,
  openDevice,
}) => {
  const { seller, buyer, listing } = await createParties()
  await signIn(sellers, seller, `/listing/${listing.id}`)
  await press(sellers, 'Reserve')
  await sellers.getByLabel('Hold duration').selectOption('48 hours')
  await press(sellers, 'Reserve listing')
  await press(sellers, 'Edit reservation')
  // The option chosen as '48 hours' comes back as a plain number in the edit form, whose
  // placeholder gives the range of 1 to 168 hours.
  await expect(sellers.getByPlaceholder('Hours (1–168)')).toHaveValue('48')
  await checkAccessibility(sellers)

  const buyers = await openDevice()
  await signIn(buyers, buyer, `/listing/${listing.id}`)
  await expect(buyers.getByRole('link', { name: 'Profile', exact: true })).toBeVisible()
  await buyers.getByRole('link', { name: 'Message', exact: true }).click()
  // The first click on Message only brings up this hint. Waiting for it keeps the second click
  // from arriving before the first one has been handled.
  await expect(buyers.getByText('Tap Message again to continue.')).toBeVisible()
  await buyers.getByRole('link', { name: 'Message', exact: true }).click()
  await expect(buyers.getByRole('link', { name: `Discussing ${listing.title}` })).toBeVisible()

  await sellers.goto('/profile')
  await press(sellers, 'Mark as sold')
  const price = sellers.getByLabel('Final sold price (PHP)')
  await price.clear()
  // Typed key by key, as a person would, since `fill` sets a value in one go. The trailing minus
  // makes the price invalid, so the first 'Confirm sale' must be refused. The dialog then stays
  // open with the buyer still chosen: correcting the price to 1400 is enough for the second try.
  await price.pressSequentially('1400-')
  await sellers.getByLabel('Buyer', { exact: true }).fill(buyer.name)
  await sellers.getByRole('button', { name: buyer.name }).click()
  await checkAccessibility(sellers)
  await press(sellers, 'Confirm sale')
  await expect(sellers.getByText('Enter a valid final sold price')).toBeVisible()
  await price.fill('1400')
  await press(sellers, 'Confirm sale')
  await expect(sellers.getByText('Sold today')).toBeVisible()

  await buyers.goto('/profile?tab=confirmations')
  await expect(buyers.getByText('Awaiting your confirmation (1)')).toBeVisible()
  await checkAccessibility(buyers)
  await press(buyers, 'Confirm')
  await expect(buyers.getByText('No pending purchases to confirm.')).toBeVisible()
  await buyers.getByRole('tab', { name: 'Trans.' }).click()
  await expect(buyers.getByText('Shipped', { exact: true })).toBeVisible()
  await press(buyers, 'Write review')
  await press(buyers, '4 stars')
  await press(buyers, 'Legit seller')
  await press(buyers, 'Post review')
  await expect(buyers.getByRole('img', { name: '4.0 of 5 stars' })).toBeVisible()
  await checkAccessibility(buyers)

  // `single()` fails unless exactly one row comes back. That holds because this seller is new and
  // has made one sale.
  const { data: sale } = await seller.client.from('verified_sales').select('id').single().throwOnError()
  await sellers.goto(`/review/${sale.id}`)
  await press(sellers, 'Trusted buyer')
  await checkAccessibility(sellers)
  await press(sellers, 'Submit review')
  await expect(sellers).toHaveURL('/profile?tab=transactions')
  // The dialog doesn't offer the tag from the review page, but must not drop it.
  await press(sellers, 'Edit')
  await press(sellers, 'Prompt payment')
  await delayResponses(sellers, 'transaction_reviews')
  await press(sellers, 'Update review')
  // Opened again right after the update, the dialog must show the new tag as pressed, not the
  // state from before the edit.
  await press(sellers, 'Edit')
  await expect(sellers.getByRole('button', { name: 'Prompt payment' })).toHaveAttribute(
    'aria-pressed',
    'true',
  )
  const { data } = await seller.client
    .from('transaction_reviews')
    .select('tags')
    .eq('reviewer_id', seller.userId)
  // One row proves that the edit changed the review instead of adding a second one. The order
  // counts too: the tag from the review page comes first, then the one added in the dialog.
  expect(data).toEqual([{ tags: ['Trusted buyer', 'Prompt payment'] }])

  await buyers.getByRole('link', { name: 'Details' }).click()
  await expect(buyers.getByRole('region', { name: 'Sale', exact: true })).toContainText('Verified Sold')
})

test.describe('when a response is lost', () => {
  // The aborted requests below make the browser log failures, worded either 'Failed to load
  // resource' or 'Failed to fetch'.
  test.use({ expectedComplaints: /Failed to (load resource|fetch)/ })

  test('each of two copies is sold once, to its own buyer', async ({ page: sellers, openDevice }) => {
    const { seller, buyer, listing } = await createParties({ quantity_total: 2, quantity_available: 2 })
    const second = await createMember()
    await signIn(sellers, seller, `/listing/${listing.id}`)
    await press(sellers, 'Mark as Sold')
    // Fails a single buyer search. Later searches get through, so `sell` can start again from a
    // closed dialog.
    await sellers.route(/username\.ilike/, (route) => route.abort(), { times: 1 })
    await sellers.getByLabel('Buyer', { exact: true }).fill(buyer.name)
    await expect(sellers.getByText('The search failed.')).toBeVisible()
    await sellers.keyboard.press('Escape')
    // The order matters: `fetch` lets the server carry out the request, and `abort` then hides the
    // answer. The sale is stored although the page sees a network failure. Aborting first would
    // test a request that was never sent.
    const loseResponse = async (route: Route) => {
      await route.fetch()
      await route.abort()
    }
    const sell = async ({ name }: typeof buyer, lostAnswers: number) => {
      await press(sellers, 'Mark as Sold')
      await sellers.getByLabel('Buyer', { exact: true }).fill(name)
      await sellers.getByRole('button', { name }).click()
      // The pattern ends at the table name, so requests with a query string aren't caught. After
      // `lostAnswers` requests the handler retires and answers arrive again.
      await sellers.route('**/rest/v1/verified_sales', loseResponse, { times: lostAnswers })
      await press(sellers, 'Confirm sale')
    }
    // Six lost answers end in the error message, whereas the single one for the second copy must
    // be overcome without another press.
    await sell(buyer, 6)
    await expect(sellers.getByText("Holvane can't be reached")).toBeVisible()
    // The sale already exists on the server, so this changed price comes too late. Confirming
    // again must report the first attempt instead of selling the other copy.
    await sellers.getByLabel('Final sold price (PHP)').fill('1400')
    await press(sellers, 'Confirm sale')
    await expect(
      sellers.getByText('Your first attempt went through, without your later changes.'),
    ).toBeVisible()
    await expect(sellers.getByText('Waiting for the buyer to confirm.')).toBeVisible()
    // The first attempt carried the listing's own price of 1500, which must stand despite the 1400
    // entered later.
    await expect(sellers.getByText('₱1,500')).toBeVisible()
    await sellers.goBack()
    // One of the two copies is left, so the listing stays available, and further down even the
    // first buyer can still make an offer.
    await expect(sellers.getByText('Available', { exact: true })).toBeVisible()

    const buyers = await openDevice()
    await signIn(buyers, buyer, `/listing/${listing.id}`)
    await press(buyers, 'Confirm')
    await expect(buyers.getByRole('heading', { name: 'Verified Sale' })).toBeVisible()
    await expect(buyers.getByRole('button', { name: 'Make Offer' })).toBeVisible()

    await sell(second, 1)
    // With the second copy gone, nothing remains to be sold.
    await expect(sellers.getByRole('button', { name: 'Mark as Sold' })).toBeHidden()
    await buyers.goto('/profile?tab=transactions')
    await expect(buyers.getByRole('button', { name: 'Write review' })).toBeVisible()
    // The same device now changes over to the second buyer, so the first buyer's checks have to be
    // finished by this point.
    await signIn(buyers, second, `/listing/${listing.id}`)
    await press(buyers, 'Confirm')
    await expect(buyers.getByText('Verified Sold')).toHaveCount(2)

    // Only the sale of the first copy counts, so the buyer of the second one must not be offered a review.
    await buyers.goto('/profile?tab=transactions')
    await expect(buyers.getByText("This sale can't be reviewed.")).toBeVisible()
    await expect(buyers.getByRole('button', { name: 'Write review' })).toBeHidden()
    const { data: sale } = await second.client.from('verified_sales').select('id').single().throwOnError()
    await buyers.goto(`/sale-confirmation/${sale.id}`)
    await expect(buyers.getByText('not part of Holvane market data')).toBeVisible()
  })
})

test('a member sees that a listing is reserved for them, and can message its seller', async ({ page }) => {
  const { seller, buyer, listing } = await createParties()
  const { data } = await buyer.client.from('profiles').select('username').eq('id', buyer.userId).single()
  // The username is passed with a leading @ here and without one in the next test. Either way the
  // reservation must be kept for that name.
  const hold = {
    _id: listing.id,
    _hours: 1,
    _allow_backup: false,
    _reserved_for_username: `@${data?.username}`,
  }
  await seller.client.rpc('reserve_listing', hold).throwOnError()
  await signIn(page, buyer, `/listing/${listing.id}`)
  await expect(page.getByText('This listing is reserved for you.')).toBeVisible()
  // `toBeHidden` also passes while a page is still empty, so it means something only after the
  // visible text above has appeared.
  await expect(page.getByText('Reserved for another collector')).toBeHidden()
  await page.getByRole('link', { name: 'Message', exact: true }).click()
  await expect(page.getByRole('link', { name: `Discussing ${listing.title}` })).toBeVisible()
})

test('a page that was left open keeps the reservation that was made since', async ({ page }) => {
  const { seller, listing } = await createParties()
  await signIn(page, seller, `/listing/${listing.id}`)
  // The page has to load the listing while it is still free. If the reservation came first, the
  // page would offer 'Edit reservation' and there would be no outdated state to test.
  await page.getByRole('button', { name: 'Reserve', exact: true }).waitFor()
  const hold = { _id: listing.id, _hours: 72, _allow_backup: true, _reserved_for_username: 'juan' }
  await seller.client.rpc('reserve_listing', hold).throwOnError()
  await press(page, 'Reserve')
  await press(page, 'Reserve listing')
  await expectToast(page, 'This listing has been reserved in the meantime.')
  await press(page, 'Cancel')
  await press(page, 'Edit reservation')
  // 'juan' shows that the outdated page didn't overwrite the newer reservation with its own empty
  // form.
  await expect(page.getByLabel('Reserved for (optional)')).toHaveValue('juan')
})

test('a buyer who follows the link signs in and reports a wrong price', async ({ page, openDevice }) => {
  const { seller, buyer, listing } = await createParties()
  // The listing costs 1500, so 9000 gives the buyer a price worth disputing.
  const terms = { listing_id: listing.id, final_price: 9000, transaction_type: 'shipped' }
  const { data: sale } = await seller.client
    .from('verified_sales')
    .insert({ ...terms, seller_id: seller.userId, buyer_id: buyer.userId })
    .select('id')
    .single()
    .throwOnError()

  await page.goto(`/sale-confirmation/${sale.id}`)
  // A signed-out visitor can't see the sale and is offered a login instead, which must lead back
  // to the same link.
  await expect(page.getByText('Sale confirmation not found')).toBeVisible()
  await page.getByRole('link', { name: 'log in' }).click()
  await submitSignIn(page, buyer.email)
  await expect(page).toHaveURL(`/sale-confirmation/${sale.id}`)
  await page.goto(`/review/${sale.id}`)
  await expect(page.getByText('This sale has not been verified yet.')).toBeVisible()

  await page.goto(`/sale-confirmation/${sale.id}`)
  await expect(page.getByText(`${seller.name} marked this listing as sold to you.`)).toBeVisible()
  await checkAccessibility(page)
  await press(page, 'Report incorrect price')
  await press(page, 'Submit report')
  await expect(page.getByRole('heading', { name: 'Sale Rejected' })).toBeVisible()
  await expect(page.getByText('You reported an incorrect price.')).toBeVisible()
  await expect(page.getByText('"Incorrect price reported"')).toBeVisible()
  await page.getByRole('link', { name: listing.title }).click()
  await expect(page.getByText('Sale disputed by buyer')).toBeVisible()

  const sellers = await openDevice()
  await signIn(sellers, seller, '/profile')
  await expect(sellers.getByText('Disputed')).toBeVisible()
  await expect(sellers.getByText('Sold today')).toBeHidden()
})

test('a notification leads its seller to the listing as it is now', async ({ page }) => {
  const { seller, buyer, listing } = await createParties({ status: 'pending' })
  await signIn(page, seller, '/profile')
  await page.getByRole('link', { name: listing.title }).click()
  await expect(page.getByText('Pending Review')).toBeVisible()
  const listings = connectAsService().from('listings')
  await listings.update({ status: 'approved' }).eq('id', listing.id).throwOnError()
  // The page already shows this listing as pending. Opening the notification must therefore load
  // its current state, since the address alone may not change.
  await openNotification(page, 'Your listing is live')
  await expect(page.getByText('Available', { exact: true })).toBeVisible()

  const terms = { listing_id: listing.id, final_price: 1500, transaction_type: 'meetup' }
  const sale = { ...terms, seller_id: seller.userId, buyer_id: buyer.userId }
  await seller.client.from('verified_sales').insert(sale).throwOnError()
  // The sale was inserted behind the page's back, so it is reloaded before the new state is
  // expected.
  await page.reload()
  await expect(page.getByText('Pending Buyer Confirmation')).toHaveCount(2)
  const answer = { buyer_confirmed: true, buyer_rejected: false }
  // Filtering by buyer is enough, as this new buyer has just the one sale.
  await buyer.client.from('verified_sales').update(answer).eq('buyer_id', buyer.userId).throwOnError()
  await openNotification(page, 'The buyer confirmed your sale')
  await page.getByRole('link', { name: 'View listing' }).click()
  await expect(page.getByText('Verified Sold')).toHaveCount(2)
})

async function openNotification(page: Page, title: string) {
  await page.getByRole('button', { name: 'Notifications' }).click()
  await page.getByRole('dialog', { name: 'Notifications' }).getByRole('button', { name: title }).click()
}
