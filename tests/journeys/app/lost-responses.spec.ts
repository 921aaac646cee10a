import { randomBytes, randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { connectAsService, createMember, type Member } from '../backend'
import { createAuction } from '../community/steps'
import { createParties } from '../deals/parties'
import { advancePastTimeout, delayResponses, loseConnection, loseResponse } from '../lose-response'
import { expect, expectToast, signIn, test } from '../page'

test.use({ expectedComplaints: /Failed to (load resource|fetch)/ })

type Form = {
  account?: Parameters<typeof createMember>[0]
  path: string | ((member: Member) => Promise<string>)
  /** Opens the form, and fills in everything except its text. */
  open?: (page: Page, member: Member) => Promise<unknown>
  /** The label of the field for the text. Without one, a prompt asks for it. */
  field?: string
  texts?: [string, string, string, string]
  send: string
  /**
   * Whether the page is a list where each item has this form. The test uses the item with the member's name.
   */
  isInList?: true
  /** The toast after the form was saved, if there is one. */
  success?: string
  /** Whether the form leads to another page once it is saved. */
  leaves?: true
  /**
   * Whether a retry keeps the row that an earlier attempt has stored, even if the form was changed in the
   * meantime.
   */
  isFinal?: true
  /** The last part of the URL that stores the row, if it isn't the table's name. */
  stores?: string
  table: string
  /** The columns that contain the text and the member's id. */
  columns: [text: string, owner: string]
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

const rowsOf = async (table: string, column: string, owner: Record<string, string>) => {
  const { data } = await connectAsService().from(table).select(column).match(owner).throwOnError()
  return (data as unknown as Record<string, unknown>[]).map((row) => row[column])
}

const openListing = async () => `/listing/${(await createParties()).listing.id}`

const openAuction = async () => `/auctions/${await createAuction()}`

const FORMS: Record<string, Form> = {
  'an event': {
    account: { profile: { verified: true } },
    path: '/events',
    open: async (page) => {
      await press(page, 'Create event')
      await page.getByLabel('Starts at').fill('2030-01-05T18:00')
    },
    field: 'Title',
    send: 'Create event',
    success: 'Event created',
    table: 'events',
    columns: ['title', 'organizer_id'],
  },
  'an LF post': {
    path: '/lf/new',
    open: async (page) => {
      await page.getByLabel('Game').selectOption('pokemon')
      await page.getByLabel('Category').selectOption('Single')
    },
    field: 'Title',
    send: 'Post LF',
    success: 'LF post created',
    leaves: true,
    table: 'lf_posts',
    columns: ['title', 'user_id'],
  },
  'a live break': {
    path: async ({ userId }) => {
      await connectAsService().from('breaker_access').insert({ user_id: userId }).throwOnError()
      return '/breaks/new'
    },
    open: (page) => page.getByLabel('Live stream URL').fill('https://stream.test/1'),
    field: 'Stream title',
    send: 'Go Live',
    success: "You're live!",
    leaves: true,
    table: 'breaks',
    columns: ['title', 'breaker_id'],
  },
  'an auction': {
    account: { profile: { verified: true } },
    path: '/auctions/new',
    open: async (page) => {
      await page.getByLabel('Starting bid').fill('500')
      await page.getByLabel('Front photo').setInputFiles('public/icon-192.png')
      await page.getByLabel('Back photo').setInputFiles('public/icon-192.png')
    },
    field: 'Title',
    send: 'Start Auction',
    success: 'Auction started',
    leaves: true,
    isFinal: true,
    stores: 'start_auction',
    table: 'auctions',
    columns: ['title', 'seller_id'],
  },
  'a bid': {
    account: { profile: { verified: true } },
    path: openAuction,
    open: (page) => press(page, 'Bid Now'),
    field: 'Your bid',
    texts: ['500', '600', '700', '800'],
    send: 'Place bid',
    success: 'Bid placed',
    table: 'bids',
    columns: ['amount', 'bidder_id'],
  },
  'a report of a listing': {
    path: openListing,
    open: (page) => press(page, 'Report listing'),
    field: 'Details',
    send: 'Submit report',
    success: 'Report submitted. Our team will review it.',
    table: 'reports',
    columns: ['details', 'reporter_id'],
  },
  'a report of an event': {
    path: async ({ name, userId: organizer_id }) => {
      const event = {
        title: `Meetup of ${name}`,
        event_type: 'card_show',
        region: 'Cebu',
        starts_at: '2030-01-05',
      }
      await connectAsService()
        .from('events')
        .insert({ ...event, organizer_id })
        .throwOnError()
      return '/events'
    },
    isInList: true,
    send: 'Report',
    success: 'Report submitted',
    table: 'event_reports',
    columns: ['reason', 'reporter_id'],
  },
  'a message': {
    path: async () => `/messages/${(await createMember()).userId}`,
    field: 'Message',
    send: 'Send',
    table: 'messages',
    columns: ['body', 'sender_id'],
  },
  'an address': {
    path: '/profile?tab=addresses',
    open: async (page) => {
      await press(page, 'Add')
      await page.getByLabel('Contact number').fill('0917 000 0000')
      await page.getByRole('textbox', { name: 'Address' }).fill('1 Mabini St')
    },
    field: 'Full name',
    send: 'Add address',
    success: 'Address added',
    table: 'user_addresses',
    columns: ['full_name', 'user_id'],
  },
  'a saved search': {
    path: '/browse',
    open: async (page) => {
      // Each search can only be saved once.
      await page.goto(`/browse?q=${randomUUID()}`)
      await press(page, 'Save Search')
    },
    field: 'Name',
    send: 'Save search',
    success: "Saved — we'll alert you on matches",
    table: 'saved_searches',
    columns: ['name', 'user_id'],
  },
  'an update for followers': {
    path: '/profile?tab=updates',
    field: 'Your update',
    send: 'Post update',
    success: 'Update posted — followers notified.',
    table: 'seller_updates',
    columns: ['body', 'seller_id'],
  },
  'a showcase card': {
    path: '/profile?tab=showcase',
    open: async (page) => {
      await page.getByRole('button', { name: /^Add( first card)?$/ }).click()
      await page.getByLabel('Front').setInputFiles('public/icon-192.png')
      await expect(page.getByRole('button', { name: 'Remove' })).toBeVisible()
    },
    field: 'Title',
    send: 'Add to Showcase',
    success: 'Added to showcase',
    table: 'showcase_items',
    columns: ['title', 'user_id'],
  },
  'a sale': {
    path: async ({ name, userId: seller_id }) => {
      await createMember({ name: `Buyer of ${name}` })
      const copies = { quantity_total: 3, quantity_available: 3 }
      return `/listing/${(await createParties({ seller_id, ...copies })).listing.id}`
    },
    open: async (page, { name }) => {
      await press(page, 'Mark as Sold')
      await page.getByLabel('Buyer', { exact: true }).fill(`Buyer of ${name}`)
      await page.getByRole('button', { name: `Buyer of ${name}` }).click()
    },
    field: 'Notes',
    send: 'Confirm sale',
    success: 'Marked as sold — waiting for buyer confirmation',
    isFinal: true,
    table: 'verified_sales',
    columns: ['notes', 'seller_id'],
  },
  'a strike': {
    account: { role: 'admin' },
    path: async () => `/admin/listings/${(await createParties()).listing.id}`,
    send: 'Strike seller',
    success: 'Strike added',
    stores: 'add_seller_strike',
    table: 'seller_strikes',
    columns: ['reason', 'issued_by'],
  },
  'an imported deck': {
    account: { role: 'admin' },
    path: '/admin?tab=deck-library',
    open: async (page) => {
      await page.getByRole('tab', { name: 'Import', exact: true }).click()
      await page.getByLabel('Visibility').selectOption('private')
      await page.getByLabel('Deck list').fill('4x OP01-013 Nami')
    },
    field: 'Name',
    send: 'Save deck',
    success: 'Imported',
    stores: 'saveDeck',
    table: 'saved_decks',
    columns: ['deck_name', 'user_id'],
  },
  'a card in the portfolio': {
    path: '/one-piece-db/sets/OP01',
    open: (page) => page.getByRole('button', { name: 'Add: Roronoa Zoro' }).first().click(),
    field: 'Notes',
    send: 'Add to Portfolio',
    success: 'Added to Portfolio',
    stores: 'addHolding',
    table: 'op_portfolio_holdings',
    columns: ['notes', 'user_id'],
  },
  'a slab in the portfolio': {
    path: '/pokemon-db/card/base1-4',
    open: (page) => press(page, 'Add to Portfolio: Charizard'),
    field: 'Notes',
    send: 'Add to Portfolio',
    success: 'Added to Portfolio',
    stores: 'addMultiHolding',
    table: 'portfolio_holdings',
    columns: ['notes', 'user_id'],
  },
}

for (const [name, form] of Object.entries(FORMS)) {
  test(`each submission stores ${name} once, even if its response is lost`, async ({ page }) => {
    const { account, path, open, field, send, success, stores = form.table, table, columns } = form
    const [first, second, third, fourth] = form.texts ?? ['Trade night', 'Swap meet', 'Box break', 'Raffle']
    const member = await createMember(account)
    const box = page.getByRole('textbox', { name: field }).or(page.getByRole('spinbutton', { name: field }))
    const start = typeof path === 'string' ? path : await path(member)
    const place = form.isInList ? page.getByRole('listitem').filter({ hasText: member.name }) : page

    async function sendText(text: string) {
      if (field) await box.fill(text)
      else page.once('dialog', (prompt) => prompt.accept(text))
      await place.getByRole('button', { name: send, exact: true }).last().click()
    }
    async function sendWithoutResponse(text: string) {
      await open?.(page, member)
      const comeBack = await loseConnection(page, stores)
      await sendText(text)
      await advancePastTimeout(page)
      if (field) await expect(box).toHaveValue(text)
      comeBack()
    }
    async function expectStored(toast: string | undefined, ...texts: string[]) {
      if (toast) await expectToast(page, toast)
      const readBoxes = () => box.evaluateAll((boxes) => boxes.map((one) => (one as HTMLInputElement).value))
      if (field) await expect.poll(readBoxes).not.toContain(texts.at(-1))
      const rows = await rowsOf(table, columns[0], { [columns[1]]: member.userId })
      expect(rows.map(String).toSorted()).toEqual(texts.toSorted())
      if (form.leaves) await page.goto(start)
    }

    await page.clock.install()
    await signIn(page, member, start)
    await page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
    await open?.(page, member)
    await loseResponse(page, stores)
    await sendText(first)
    await expectStored(success, first)

    await sendWithoutResponse(second)
    await sendText(form.isFinal ? third : second)
    const changes = form.isFinal ? ', without your later changes' : ''
    await expectStored(`Your first attempt went through${changes}.`, first, second)
    if (form.isFinal) return

    await sendWithoutResponse(third)
    await sendText(fourth)
    await expectToast(page, 'Your first attempt went through, without your later changes.')
    await sendText(fourth)
    await expectStored(success, first, second, third, fourth)
  })
}

test('a message whose photo is replaced after a failure can be sent as a second message', async ({
  page,
}) => {
  const { seller, buyer } = await createParties()
  const readPhotos = () => rowsOf('messages', 'image_url', { sender_id: buyer.userId })
  const photo = page.locator('input[type=file]')
  await page.clock.install()
  await signIn(page, buyer, `/messages/${seller.userId}`)
  await photo.setInputFiles('public/icon-512.png')
  const comeBack = await loseConnection(page, 'messages')
  await press(page, 'Send')
  await advancePastTimeout(page)
  comeBack()
  await photo.setInputFiles('public/icon-192.png')
  await press(page, 'Send')
  await expectToast(page, 'Your first attempt went through, without your later changes.')
  expect(await readPhotos()).toHaveLength(1)
  await press(page, 'Send')
  await expect(page.getByRole('button', { name: 'Remove image' })).toBeHidden()
  expect(await readPhotos()).toHaveLength(2)
})

test('an offer that is corrected after a failure counters the first one', async ({ page }) => {
  const { listing, buyer } = await createParties()
  await page.clock.install()
  await signIn(page, buyer, `/listing/${listing.id}`)
  await page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
  await press(page, 'Make Offer')
  await page.getByLabel('Your offer').fill('9000')
  const comeBack = await loseConnection(page, 'make_offer')
  await press(page, 'Send Offer')
  await advancePastTimeout(page)
  comeBack()
  await page.getByLabel('Your offer').fill('900')
  await press(page, 'Send Offer')
  await expectToast(page, 'Offer sent')
  expect(await rowsOf('offers', 'amount', { buyer_id: buyer.userId, status: 'pending' })).toEqual([900])
  expect(await rowsOf('offers', 'amount', { buyer_id: buyer.userId })).toHaveLength(2)
})

test('an application whose response was lost is shown as under review', async ({ page }) => {
  await signIn(page, await createMember(), '/profile')
  await press(page, 'Get Verified')
  await page.getByLabel('ID type').selectOption('Passport')
  for (const label of ['Government ID photo', 'Selfie holding the same ID', 'GCash QR Photo']) {
    await page.getByLabel(label).setInputFiles('public/icon-192.png')
  }
  await page.getByLabel('Social Profile Link').fill('https://social.test/me')
  await page.getByLabel(/I am of legal age/).check()
  await loseResponse(page, 'seller_verifications')
  await press(page, 'Submit application')
  await expect(page.getByText('under review.')).toBeVisible()
})

test('a term that was switched off without a connection is off after the next save', async ({ page }) => {
  const member = await createMember()
  await member.client
    .from('seller_preferences')
    .insert({ user_id: member.userId, gcash_accepted: true })
    .throwOnError()
  await signIn(page, member, '/profile?tab=defaults')
  await page.getByLabel('GCash accepted').uncheck()
  let reads = 0
  await page.route(/seller_preferences/, (route) => {
    if (route.request().method() === 'GET') reads++
    return route.abort()
  })
  await press(page, 'Save defaults')
  // After the failed save, the refetch and its retry fail, too.
  await expect.poll(() => reads).toBe(2)
  await page.unroute(/seller_preferences/)
  await press(page, 'Save defaults')
  await expect(page.getByText('Listing defaults updated')).toBeVisible()
  expect(await rowsOf('seller_preferences', 'gcash_accepted', { user_id: member.userId })).toEqual([false])
})

test('a new name whose response was lost is shown as the stored one', async ({ page }) => {
  await page.routeWebSocket(/realtime/, () => {})
  await signIn(page, await createMember({ name: 'Ana Cruz' }), '/profile')
  await press(page, 'Edit profile')
  const name = page.getByLabel('Display name')
  await name.fill('Bea Cruz')
  await loseResponse(page, 'profiles')
  await press(page, 'Save')
  await expect(page.getByText('You can change it again on')).toBeVisible()
  await expect(name).toHaveValue('Bea Cruz')
})

/** Opens a card's page with a link to the next card of its set. */
async function openCard(page: Page) {
  // Without the 0, one in twenty of these names would look like the code of a set.
  const set_name = `Set 0${randomUUID().slice(0, 6)}`
  for (const [number, title] of ['Stitch', 'Angel'].entries()) {
    await createParties({ set_name, title, card_number: `${number + 1}/204` })
  }
  const member = await createMember()
  await signIn(page, member, `/card/${set_name}-stitch`.toLowerCase().replaceAll(' ', '-'))
  const next = page.getByRole('link', { name: /^Angel/ })
  await expect(next).toBeVisible()
  return { member, set_name, next }
}

test('after an error while unwatching one card, the next card can still be watched', async ({ page }) => {
  const { member, set_name, next } = await openCard(page)
  await press(page, 'Watch Card')
  await expect(page.getByText('Watching this card')).toBeVisible()
  await page.route(/card_watches/, (route) =>
    route.request().method() === 'DELETE' ? route.abort() : route.fallback(),
  )
  await press(page, 'Watching')
  await expect(page.getByText("Holvane can't be reached")).toBeVisible()
  // The page needs the card's listings to find out which card the URL means.
  await delayResponses(page, 'browse_listings')
  await next.click()
  await expect(page.getByRole('heading', { name: /Angel/ }).first()).toBeVisible()
  await press(page, 'Watch Card')
  await expect(page.getByRole('button', { name: 'Watching' })).toBeVisible()
  const key = (number: number) => `${set_name.toLowerCase()}-${number}-204`
  expect(await rowsOf('card_watches', 'card_key', { user_id: member.userId })).toEqual([key(1), key(2)])
})

test('a watch that is still being stored belongs to its card, not to the next', async ({ page }) => {
  const { next } = await openCard(page)
  let store = () => {}
  const isOpened = new Promise<void>((resolve) => {
    store = resolve
  })
  await page.route(/card_watches/, async (route) => {
    if (route.request().method() === 'POST') await isOpened
    await route.fallback()
  })
  await press(page, 'Watch Card')
  await next.click()
  await expect(page.getByText('#2/204')).toBeVisible()
  store()
  await expect(page.getByText('Watching this card')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Watch Card' })).toBeEnabled()
})

test('a switch whose response was lost shows the stored value, and the next click turns it back', async ({
  page,
}) => {
  const member = await createMember()
  await signIn(page, member, '/profile/notifications')
  const messages = page.getByRole('switch', { name: 'Messages' })
  await expect(page.getByText('Preference row exists: yes')).toBeVisible()
  const wasOn = await messages.isChecked()
  await loseResponse(page, 'updateNotificationPrefs')
  await messages.click()
  await expect(page.getByText('Last save status: error')).toBeVisible()
  await expect(messages).toBeChecked({ checked: !wasOn })
  await messages.click()
  await expect(page.getByText('Last save status: success')).toBeVisible()
  await expect(messages).toBeChecked({ checked: wasOn })
  expect(await rowsOf('notification_prefs', 'messages', { user_id: member.userId })).toEqual([wasOn])
})

test('the new link of a shared portfolio is shown, even if the response with it was lost', async ({
  page,
}) => {
  const member = await createMember()
  const share_token = randomBytes(18).toString('base64url')
  await connectAsService()
    .from('portfolio_shares')
    .insert({ user_id: member.userId, share_token })
    .throwOnError()
  await signIn(page, member, '/portfolio')
  await press(page, 'Share Portfolio')
  await loseResponse(page, 'regenerateShareToken')
  page.once('dialog', (dialog) => dialog.accept())
  await press(page, 'Regenerate')
  await expect(page.getByLabel('Share link').and(page.locator('input'))).not.toHaveValue(
    new RegExp(share_token),
  )
  expect(await rowsOf('portfolio_shares', 'share_token', { user_id: member.userId })).toEqual([
    (await page.getByLabel('Share link').and(page.locator('input')).inputValue()).slice(-24),
  ])
})
