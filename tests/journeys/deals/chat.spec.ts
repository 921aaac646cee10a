import type { Page, Route } from '@playwright/test'
import sharp from 'sharp'
import { connectAs, connectAsService, createMember } from '../backend'
import { delayResponses, loseResponse } from '../lose-response'
import { checkAccessibility, expect, signIn, test } from '../page'
import { createParties, offerCard } from './parties'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const composerOf = (page: Page) => page.getByPlaceholder('Type a message…')
const chatOf = (page: Page) => page.getByRole('log')
const dealOf = (page: Page) => page.getByRole('region', { name: 'Deal' })

async function say(page: Page, text: string) {
  await composerOf(page).fill(text)
  await composerOf(page).press('Enter')
  await expect(composerOf(page)).toHaveValue('')
}

async function attachPhoto(page: Page, background = 'teal') {
  const buffer = await sharp({ create: { width: 900, height: 1200, channels: 3, background } })
    .jpeg()
    .toBuffer()
  await page.locator('input[type=file]').setInputFiles({ name: 'card.jpg', mimeType: 'image/jpeg', buffer })
  await expect(page.getByAltText('preview')).toBeVisible()
}

test('two phones, each on an app server of its own, go from an offer to a completed deal', async ({
  page: buyers,
  deviceOnSecondApp: sellers,
}) => {
  const { seller, buyer, listing } = await createParties()
  await signIn(sellers, seller, '/messages')
  await expect(sellers.getByText('No messages yet')).toBeVisible()

  await signIn(buyers, buyer, '/profile?tab=addresses')
  await expect(buyers.getByRole('tab', { name: 'Address' })).toBeInViewport()
  await press(buyers, 'Add')
  await buyers.getByLabel('Full name').fill('Vor Izeri')
  await press(buyers, 'Add address')
  await expect(buyers.getByText('Name, contact number, and address are required.')).toBeVisible()
  await buyers.getByLabel('Contact number').fill('0917 000 0000')
  await buyers.getByPlaceholder('Street, building, unit').fill('12 Mabini St.')
  await checkAccessibility(buyers)
  await press(buyers, 'Add address')
  await expect(buyers.getByRole('article', { name: 'Home' })).toContainText('Default')

  await buyers.goto(`/listing/${listing.id}`)
  await expect(buyers.getByRole('link', { name: 'Profile', exact: true })).toBeVisible()
  await press(buyers, 'Make Offer')
  // "1,200 each", in Filipino: the "k" doesn't stand for thousands.
  await buyers.getByLabel('Your offer (PHP)').pressSequentially('1,200 kada isa')
  await buyers.getByRole('button', { name: 'Send Offer' }).dblclick()
  await expect(chatOf(buyers).getByText('💰 Offer: ₱1,200')).toHaveCount(1)
  await expect(buyers.getByRole('button', { name: 'Accept' })).toBeHidden()

  await expect(sellers.getByRole('link', { name: 'Inbox, 1 unread' })).toBeVisible()
  await checkAccessibility(sellers)
  await sellers.getByRole('link', { name: `re: ${listing.title}` }).click()
  await expect(buyers.getByRole('img', { name: 'Read' })).toBeVisible()
  await expect(sellers.getByRole('link', { name: 'Inbox', exact: true })).toBeVisible()
  await press(sellers, 'Counter')
  await sellers.getByLabel('Original: ₱1,200').fill('1400')
  await press(sellers, 'Send counter')

  await press(buyers, 'Accept')
  for (const page of [buyers, sellers]) await expect(dealOf(page)).toContainText('Offer Accepted₱1,400')
  await press(buyers, 'Mark Paid')
  await expect(dealOf(buyers)).toContainText('Awaiting Payment')
  await press(buyers, 'Send address card')
  await buyers.getByRole('dialog').getByRole('button', { name: 'Send' }).click()
  await expect(chatOf(sellers).getByText('12 Mabini St.')).toBeVisible()
  // The seller may see the card before the buyer's dialog has closed.
  await expect(buyers.getByRole('dialog')).toBeHidden()
  await attachPhoto(buyers)
  await composerOf(buyers).press('Enter')
  await composerOf(buyers).press('Enter')
  await expect(sellers.getByRole('button', { name: 'View image' })).toBeInViewport()

  await press(sellers, 'Confirm Payment Received')
  await expect(dealOf(sellers)).toContainText('Payment Received')
  await say(sellers, 'Thank you')
  await expect(dealOf(buyers)).toContainText('Not shipped yet')
  await expect(buyers.getByRole('button', { name: 'Mark Paid' })).toBeHidden()
  await press(sellers, 'Send Tracking')
  await sellers.getByLabel('Tracking number').fill('LBC 0917')
  await press(sellers, 'Confirm')
  await expect(dealOf(sellers)).toContainText('Tracking: LBC 0917')
  await say(sellers, 'On its way')
  await press(buyers, 'Mark Delivered')
  await press(buyers, 'Complete Deal')
  await expect(dealOf(buyers)).toContainText('You: Confirmed')
  await say(buyers, 'It is here')
  await press(sellers, 'Complete Deal')
  await expect(dealOf(sellers)).toContainText('Deal Completed')
  await dealOf(sellers).getByRole('button').click()
  await expect(sellers.getByRole('list', { name: 'Timeline' }).getByRole('listitem')).toHaveCount(8)
  await expect(sellers.getByRole('button', { name: 'View image' })).toHaveCount(1)
  await checkAccessibility(sellers)
})

test('offers for several cards each name theirs, and accepting one leads to its deal', async ({
  page: sellers,
  openDevice,
}) => {
  const { seller, buyer, listing: first } = await createParties()
  const [wanted, last] = [await offerCard(seller), await offerCard(seller)]
  for (const { id } of [first, wanted, last])
    await buyer.client.rpc('make_offer', { _listing_id: id, _amount: 1200 }).throwOnError()
  const buyers = await openDevice()
  await signIn(buyers, buyer, `/messages/${seller.userId}?listing=${first.id}`)
  await sellers.routeWebSocket(/realtime/, () => {})
  await signIn(sellers, seller, '/messages')
  await sellers.getByRole('link', { name: `re: ${last.title}` }).click()
  const offerFor = (page: Page, { title }: typeof wanted) => page.getByRole('article', { name: title }).last()
  // The chat must switch to this card immediately, even if a request from before the deal gets its response
  // later.
  const accepted = sellers.waitForResponse('**/answer_offer')
  const answerLate = (route: Route) => accepted.then(() => route.fulfill({ json: [] }))
  await sellers.route(`**/deals?*${wanted.id}*`, answerLate, { times: 1 })
  await offerFor(sellers, wanted).getByRole('button', { name: 'Accept' }).click()
  await expect(dealOf(sellers)).toContainText('Offer Accepted')
  await expect(sellers.getByRole('link', { name: `Discussing ${wanted.title}` })).toBeVisible()
  await expect(offerFor(sellers, last).getByText('PENDING')).toBeVisible()

  // Hides the listing from the buyer, whose chat is about another card.
  const listings = connectAsService().from('listings')
  await listings.update({ status: 'needs_review' }).eq('id', wanted.id).throwOnError()
  await expect(offerFor(buyers, wanted).getByText('ACCEPTED')).toBeVisible()
  await expect(dealOf(buyers)).toBeHidden()
  await offerFor(buyers, wanted).getByRole('link').click()
  await press(buyers, 'Mark Paid')
  await expect(dealOf(buyers)).toContainText('Awaiting Payment')

  // The seller's page gets no event when the buyer marks the deal as paid, but refetches the deal here.
  await dealOf(sellers).getByRole('button', { name: 'Details' }).click()
  await expect(dealOf(sellers)).toContainText('Buyer marked paid')
  await expect(dealOf(sellers)).toContainText('Awaiting Payment')
  await checkAccessibility(sellers)
  await sellers.goBack()
  await expect(sellers).toHaveURL('/messages')
})

test('a chat that was opened without a listing keeps its URL, and shows each new deal', async ({ page }) => {
  const { seller, buyer, listing } = await createParties()
  await signIn(page, seller, `/messages/${buyer.userId}`)
  for (const { id, title } of [listing, await offerCard(seller)]) {
    await buyer.client.rpc('make_offer', { _listing_id: id, _amount: 1200 }).throwOnError()
    await press(page, 'Accept')
    await expect(dealOf(page)).toContainText(title)
  }
  await expect(page).toHaveURL(`/messages/${buyer.userId}`)
})

test('an address form starts from the stored addresses, however late they come', async ({ page }) => {
  const member = await createMember()
  const who = { user_id: member.userId, full_name: 'Vor Izeri', contact_number: '0917' }
  const home = { ...who, label: 'Home', address_line: '12 Mabini St.', is_default: true }
  const office = { ...who, label: 'Office', address_line: '1 Ayala Ave.', is_default: false }
  const addresses = member.client.from('user_addresses')
  await addresses.insert(home).throwOnError()
  await delayResponses(page, 'user_addresses')
  await signIn(page, member, '/profile?tab=addresses')
  await press(page, 'Add')
  await expect(page.getByLabel('Set as default address')).not.toBeChecked()
  await press(page, 'Cancel')

  const line = page.getByPlaceholder('Street, building, unit')
  await press(page, 'Edit')
  await line.fill('14 Mabini St.')
  await press(page, 'Save changes')
  await press(page, 'Edit')
  await expect(line).toHaveValue('14 Mabini St.')
  await press(page, 'Cancel')

  await addresses.insert(office).throwOnError()
  await page.reload()
  await press(page, 'Set default')
  await page.getByRole('article', { name: 'Home' }).getByRole('button', { name: 'Edit' }).click()
  await expect(page.getByLabel('Set as default address')).not.toBeChecked()
})

test('a chat shows the new deal and those whose copies are still to come, but no finished one', async ({
  page,
}) => {
  const { seller, buyer, listing } = await createParties({ quantity_total: 3, quantity_available: 2 })
  const deal = { listing_id: listing.id, buyer_id: buyer.userId, seller_id: seller.userId }
  const paid = { ...deal, state: 'paid', is_sale_confirmed: true, created_at: '2026-01-01' }
  const planned = { ...paid, state: 'meetup_planned', created_at: '2025-12-01' }
  // The sale is confirmed, but nobody has clicked a step of the deal.
  const finished = { ...deal, is_sale_confirmed: true, created_at: '2025-01-01' }
  await connectAsService()
    .from('deals')
    .insert([finished, planned, paid, deal], { defaultToNull: false })
    .throwOnError()
  await signIn(page, seller, `/messages/${buyer.userId}`)
  await expect(dealOf(page)).toContainText(['Offer Accepted', 'Payment Received', 'Meetup Planned'])
  await page.getByRole('button', { name: 'Send Tracking' }).first().click()
  await page.getByLabel('Tracking number').fill('LBC 0917')
  await press(page, 'Confirm')
  await expect(dealOf(page)).toContainText(['Offer Accepted', 'Tracking: LBC 0917', 'Meetup Planned'])
  await checkAccessibility(page)
})

test('a deal continues when its listing is deleted, and its offer leads to it', async ({ page }) => {
  const { seller, buyer, listing } = await createParties()
  await buyer.client.rpc('make_offer', { _listing_id: listing.id, _amount: 1200 }).throwOnError()
  await signIn(page, seller, `/messages/${buyer.userId}?listing=${listing.id}`)
  await press(page, 'Accept')
  await expect(dealOf(page)).toContainText('Offer Accepted')
  await seller.client.from('listings').delete().eq('id', listing.id).throwOnError()
  await page.goto(`/messages/${buyer.userId}?listing=${(await offerCard(seller)).id}`)
  await chatOf(page).getByRole('link', { name: listing.title }).first().click()
  await expect(dealOf(page)).toContainText(listing.title)
  await press(page, 'Send Tracking')
  await press(page, 'Confirm')
  await expect(dealOf(page)).toContainText('Shipped')
})

test('a long thread opens at its end and counts as read, even if its URL names no real listing', async ({
  page,
}) => {
  const { seller, buyer } = await createParties()
  const messages = Array.from({ length: 520 }, (_, n) => ({
    sender_id: seller.userId,
    recipient_id: buyer.userId,
    body: `Line ${n + 1}`,
    created_at: new Date(Date.now() - (600 - n) * 60_000),
  }))
  await connectAsService().from('messages').insert(messages).throwOnError()
  await signIn(page, buyer, `/messages/${seller.userId}?listing=gone`)
  await expect(chatOf(page).getByText('Line 520')).toBeInViewport()
  await expect(chatOf(page).getByText(/^Line/).first()).toHaveText('Line 21')
  await expect(page.getByRole('link', { name: 'Inbox', exact: true })).toBeVisible()

  await chatOf(page).getByText('Line 400').scrollIntoViewIfNeeded()
  await say(page, 'Still there?')
  await expect(chatOf(page).getByText('Still there?')).toBeInViewport()

  await page.goto('/messages/nobody')
  await expect(page.getByText('Conversation not found')).toBeVisible()
  await page.goto(`/messages/${buyer.userId}`)
  await expect(page.getByText('This link leads to you')).toBeVisible()
})

test('a thumb that lands beside the small button for more badges still opens them', async ({ page }) => {
  await signIn(page, 'buyer', `/messages/${(await connectAs('seller')).userId}`)
  const { x, y, width, height } = (await page.getByRole('button', { name: /show all badges/ }).boundingBox())!
  await page.touchscreen.tap(x + width / 2, y + height + 8)
  await expect(page.getByRole('dialog', { name: 'Trust badges' })).toBeVisible()
})

test('the photos of a chat are stepped through and zoomed', async ({ page }) => {
  const { seller, buyer } = await createParties()
  await signIn(page, buyer, `/messages/${seller.userId}`)
  await expect(page.getByText(`Say hi to ${seller.name}.`)).toBeVisible()
  for (const colour of ['teal', 'plum']) {
    await attachPhoto(page, colour)
    await say(page, colour)
  }
  await page.getByRole('button', { name: 'View image' }).nth(1).click()
  const viewer = page.getByRole('dialog')
  const photo = viewer.getByAltText('Chat attachment')
  const drag = async (by: number) => {
    await page.mouse.move(150, 400)
    await page.mouse.down()
    await page.mouse.move(150 + by, 400)
    await page.mouse.up()
  }
  await expect(viewer.getByText('2 / 2')).toBeVisible()
  await checkAccessibility(page)
  await drag(61)
  await expect(viewer.getByText('1 / 2')).toBeVisible()
  await page.keyboard.press('ArrowLeft')
  await page.keyboard.press('ArrowRight')
  await expect(viewer.getByText('2 / 2')).toBeVisible()

  await page.mouse.wheel(0, -5000)
  await expect(photo).toHaveAttribute('style', /scale\(6\)/)
  await drag(100)
  await expect(photo).toHaveAttribute('style', /translate\(100px, 0px\) scale\(6\)/)
  const download = page.waitForEvent('download')
  await press(page, 'Download image')
  // A name that only contains the time would have 13 digits, and could be guessed.
  expect((await download).suggestedFilename()).toMatch(/^\d{40,}\.jpg$/)
  await page.keyboard.press('Escape')
  await expect(viewer).toBeHidden()
})

test.describe('without a response from the backend', () => {
  test.use({ expectedComplaints: /Failed to load resource/ })

  test('a thread is not shown as empty, and a message stays in the composer', async ({ page }) => {
    const { seller, buyer } = await createParties()
    await page.route(/rpc\/list_thread|v1\/messages$/, (route) => route.abort())
    await signIn(page, buyer, `/messages/${seller.userId}`)
    await expect(page.getByText('Unable to load this conversation.')).toBeVisible()
    await composerOf(page).fill('Hello?')
    await press(page, 'Send')
    await expect(page.getByText("Holvane can't be reached")).toBeVisible()

    await page.unrouteAll()
    await press(page, 'Send')
    await expect(chatOf(page).getByText('Hello?')).toBeVisible()
  })

  test('the dialog of a step closes when the deal turns out to have moved on', async ({ page }) => {
    const { seller, buyer, listing } = await createParties()
    const deal = { listing_id: listing.id, buyer_id: buyer.userId, seller_id: seller.userId, state: 'paid' }
    await connectAsService().from('deals').insert(deal).throwOnError()
    await signIn(page, seller, `/messages/${buyer.userId}`)
    await press(page, 'Send Tracking')
    await page.getByLabel('Tracking number').fill('LBC 0917')
    await loseResponse(page, 'update_deal_state')
    await press(page, 'Confirm')
    await expect(page.getByRole('dialog')).toBeHidden()
    await expect(dealOf(page)).toContainText('Tracking: LBC 0917')
  })
})

test.describe('a second buyer', () => {
  // The database refuses to promise the card twice.
  test.use({ expectedComplaints: /status of 400/ })

  test('a card is promised to one buyer, who reads why the deal ended when it was sold to another', async ({
    page: sellers,
    openDevice,
  }) => {
    const { seller, buyer, listing } = await createParties()
    const rival = await createMember()
    for (const { client } of [buyer, rival]) {
      await client.rpc('make_offer', { _listing_id: listing.id, _amount: 1200 }).throwOnError()
    }
    await signIn(sellers, seller, `/messages/${buyer.userId}?listing=${listing.id}`)
    await press(sellers, 'Accept')
    await expect(dealOf(sellers)).toContainText('Offer Accepted')
    await sellers.goto(`/messages/${rival.userId}?listing=${listing.id}`)
    await press(sellers, 'Accept')
    await expect(sellers.getByText('Your other deals cover every copy of this item.')).toBeVisible()
    await expect(dealOf(sellers)).toBeHidden()
    // The sale of this earlier deal isn't recorded yet, so the next sale is taken for it.
    const earlier = { state: 'completed', agreed_price: 1100, created_at: '2026-01-01' }
    await connectAsService()
      .from('deals')
      .insert({ ...earlier, listing_id: listing.id, buyer_id: buyer.userId, seller_id: seller.userId })
      .throwOnError()

    const buyers = await openDevice()
    await signIn(buyers, buyer, `/messages/${seller.userId}?listing=${listing.id}`)
    await expect(buyers.getByRole('button', { name: 'Mark Paid' })).toBeVisible()
    await sellers.goto(`/listing/${listing.id}`)
    await press(sellers, 'Mark as Sold')
    const price = sellers.getByLabel('Final sold price (PHP)')
    const choose = async ({ name }: typeof buyer) => {
      await sellers.getByLabel('Buyer', { exact: true }).fill(name)
      await sellers.getByRole('button', { name }).click()
    }
    await choose(buyer)
    await expect(price).toHaveValue('1100')
    await press(sellers, 'Change buyer')
    await choose(rival)
    await expect(price).toHaveValue('1500')
    await press(sellers, 'Confirm sale')
    await expect(chatOf(buyers).getByText('This item was sold to another buyer.')).toBeVisible()
    await expect(dealOf(buyers)).toContainText('Cancelled')
    await expect(buyers.getByRole('button', { name: 'Mark Paid' })).toBeHidden()
  })
})
