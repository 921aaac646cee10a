import { randomBytes, randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { connectAsService, createMember, type Member } from '../backend'
import { createParties } from '../deals/parties'
import { loseAnswer } from '../lose-answer'
import { expect, signIn, test } from '../page'

test.use({ expectedComplaints: /Failed to load resource/ })

type Form = {
  path: string | ((member: Member) => Promise<string>)
  /** The last part of the address that stores the row. */
  stores: string
  profile?: Record<string, unknown>
  prepare?: (member: Member) => PromiseLike<unknown>
  fill: (page: Page) => Promise<void>
  /** The label of a field, and its value at the second press. */
  corrected: [label: string, value: string]
  send: string
  /** The values that are stored in the end. */
  read: (member: Member) => Promise<unknown[]>
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

const rowsOf = async (table: string, column: string, owner: Record<string, string>) => {
  const { data } = await connectAsService().from(table).select(column).match(owner).throwOnError()
  return (data as unknown as Record<string, unknown>[]).map((row) => row[column])
}

const FORMS: Record<string, Form> = {
  'an event': {
    path: '/events',
    stores: 'events',
    profile: { verified: true },
    fill: async (page) => {
      await press(page, 'Create event')
      await page.getByLabel('Title').fill('Cebu Trade Night')
      await page.getByLabel('Starts at').fill('2030-01-05T18:00')
    },
    corrected: ['Title', 'Cebu Trade Day'],
    send: 'Create event',
    read: ({ userId }) => rowsOf('events', 'title', { organizer_id: userId }),
  },
  'an LF post': {
    path: '/lf/new?q=LF%20Charizard',
    stores: 'lf_posts',
    fill: async (page) => {
      await page.getByLabel('Game').selectOption('pokemon')
      await page.getByLabel('Category').selectOption('Single')
    },
    corrected: ['Budget max', '900'],
    send: 'Post LF',
    read: ({ userId }) => rowsOf('lf_posts', 'budget_max', { user_id: userId }),
  },
  'a live break': {
    path: '/breaks/new',
    stores: 'breaks',
    prepare: ({ userId }) =>
      connectAsService().from('breaker_access').insert({ user_id: userId }).throwOnError(),
    fill: async (page) => {
      await page.getByLabel('Stream title').fill('Box break')
      await page.getByLabel('Live stream URL').fill('https://stream.test/1')
    },
    corrected: ['Live stream URL', 'https://stream.test/2'],
    send: 'Go Live',
    read: ({ userId }) => rowsOf('breaks', 'stream_url', { breaker_id: userId }),
  },
  'an auction': {
    path: '/auctions/new',
    stores: 'auctions',
    profile: { verified: true },
    fill: async (page) => {
      await page.getByLabel('Title').fill('Charizard')
      await page.getByLabel('Starting bid').fill('500')
      await page.getByLabel('Front photo').setInputFiles('public/icon-512.png')
      await page.getByLabel('Back photo').setInputFiles('public/icon-512.png')
    },
    corrected: ['Starting bid', '5000'],
    send: 'Start Auction',
    read: ({ userId }) => rowsOf('auctions', 'starting_bid', { seller_id: userId }),
  },
  'an offer': {
    path: async () => `/listing/${(await createParties()).listing.id}`,
    stores: 'make_offer',
    fill: async (page) => {
      await press(page, 'Make Offer')
      await page.getByLabel('Your offer').fill('9000')
    },
    corrected: ['Your offer', '900'],
    send: 'Send Offer',
    read: ({ userId }) => rowsOf('offers', 'amount', { buyer_id: userId }),
  },
  'a report': {
    path: async () => `/listing/${(await createParties()).listing.id}`,
    stores: 'reports',
    fill: (page) => press(page, 'Report listing'),
    corrected: ['Details', 'The photo is of another card.'],
    send: 'Submit report',
    read: ({ userId }) => rowsOf('reports', 'details', { reporter_id: userId }),
  },
  'an address': {
    path: '/profile?tab=addresses',
    stores: 'user_addresses',
    fill: async (page) => {
      await press(page, 'Add')
      await page.getByLabel('Full name').fill('Ana Cruz')
      await page.getByLabel('Contact number').fill('0917 000 0000')
      await page.getByRole('textbox', { name: 'Address' }).fill('1 Mabini St')
    },
    corrected: ['Full name', 'Ana Reyes'],
    send: 'Add address',
    read: ({ userId }) => rowsOf('user_addresses', 'full_name', { user_id: userId }),
  },
  'a reservation': {
    path: async ({ userId }) => `/listing/${(await createParties({ seller_id: userId })).listing.id}`,
    stores: 'reserve_listing',
    fill: async (page) => {
      await press(page, 'Reserve')
      await page.getByLabel('Reserved for').fill('ash')
    },
    corrected: ['Reserved for', 'misty'],
    send: 'Reserve listing',
    read: ({ userId }) => rowsOf('listings', 'reserved_for_username', { seller_id: userId }),
  },
  'a saved search': {
    path: '/browse?q=charizard',
    stores: 'saved_searches',
    fill: (page) => press(page, 'Save Search'),
    corrected: ['Name', 'Grails'],
    send: 'Save search',
    read: ({ userId }) => rowsOf('saved_searches', 'name', { user_id: userId }),
  },
  'an update for followers': {
    path: '/profile?tab=updates',
    stores: 'seller_updates',
    fill: (page) => page.getByLabel('Your update').fill('Boxes are in'),
    corrected: ['Your update', 'Fresh boxes are in'],
    send: 'Post update',
    read: ({ userId }) => rowsOf('seller_updates', 'body', { seller_id: userId }),
  },
}

for (const [name, form] of Object.entries(FORMS)) {
  test(`${name} whose answer is lost is stored once, as it was sent last`, async ({ page }) => {
    const member = await createMember({ profile: form.profile })
    await form.prepare?.(member)
    await signIn(page, member, typeof form.path === 'string' ? form.path : await form.path(member))
    await page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
    await form.fill(page)
    await loseAnswer(page, form.stores)
    const send = page.getByRole('button', { name: form.send, exact: true }).last()
    await send.click()
    await expect(page.getByText("Holvane can't be reached")).toBeVisible()
    const [label, value] = form.corrected
    await page.getByLabel(label).and(page.locator('input, textarea')).fill(value)
    await send.click()
    await expect.poll(() => form.read(member)).toEqual([Number(value) || value])
    await expect(page.locator('[data-sonner-toast][data-type=success]')).toBeVisible()
  })
}

test('a message whose answer is lost is sent once, and a corrected one only when that is wanted', async ({
  page,
}) => {
  const { seller, buyer } = await createParties()
  const sent = async () => (await rowsOf('messages', 'body', { sender_id: buyer.userId })).toSorted()
  await signIn(page, buyer, `/messages/${seller.userId}`)
  const box = page.getByRole('textbox')
  await loseAnswer(page, 'messages')
  await box.fill('Is it available?')
  await box.press('Enter')
  await expect(page.getByText("Holvane can't be reached")).toBeVisible()
  await box.press('Enter')
  await expect(box).toHaveValue('')
  expect(await sent()).toEqual(['Is it available?'])

  await loseAnswer(page, 'messages')
  await box.fill('₱900?')
  await box.press('Enter')
  await expect(page.getByRole('log').getByText('₱900?')).toBeVisible()
  await box.fill('₱950?')
  await box.press('Enter')
  await expect(page.getByText('Your first try was stored after all')).toBeVisible()
  await box.press('Enter')
  await expect(box).toHaveValue('')
  expect(await sent()).toEqual(['Is it available?', '₱900?', '₱950?'])

  // Only the photo is another one.
  const picker = page.locator('input[type=file]')
  const photos = async () => (await sent()).filter((text) => text === '').length
  await loseAnswer(page, 'messages')
  await picker.setInputFiles('public/icon-512.png')
  await press(page, 'Send')
  await expect.poll(photos).toBe(1)
  await picker.setInputFiles('public/icon-192.png')
  await expect(async () => {
    if (await page.getByRole('button', { name: 'Remove image' }).isVisible()) await press(page, 'Send')
    expect(await photos()).toBe(2)
  }).toPass({ timeout: 30_000 })
})

test('an application whose answer is lost is shown as what it is', async ({ page }) => {
  await signIn(page, await createMember(), '/profile')
  await press(page, 'Get Verified')
  await page.getByLabel('ID type').selectOption('Passport')
  for (const label of ['Government ID photo', 'Selfie holding the same ID', 'GCash QR Photo']) {
    await page.getByLabel(label).setInputFiles('public/icon-192.png')
  }
  await page.getByLabel('Social Profile Link').fill('https://social.test/me')
  await page.getByLabel(/I am of legal age/).check()
  await loseAnswer(page, 'seller_verifications')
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
  // What is read again after the failure fails twice, too.
  await expect.poll(() => reads).toBe(2)
  await page.unroute(/seller_preferences/)
  await press(page, 'Save defaults')
  await expect(page.getByText('Listing defaults updated')).toBeVisible()
  expect(await rowsOf('seller_preferences', 'gcash_accepted', { user_id: member.userId })).toEqual([false])
})

test('a name that was stored after all is shown, and not taken for the old one', async ({ page }) => {
  await page.routeWebSocket(/realtime/, () => {})
  await signIn(page, await createMember({ name: 'Ana Cruz' }), '/profile')
  await press(page, 'Edit profile')
  const name = page.getByLabel('Display name')
  await name.fill('Bea Cruz')
  await loseAnswer(page, 'profiles')
  await press(page, 'Save')
  await expect(name).toBeDisabled()
  await expect(name).toHaveValue('Bea Cruz')
})

test('a switch that failed for one card asks for the same only there', async ({ page }) => {
  const set_name = `Set ${randomUUID().slice(0, 6)}`
  const slug = (title: string) => `/card/${set_name}-${title}`.toLowerCase().replaceAll(' ', '-')
  for (const [number, title] of ['Stitch', 'Angel'].entries()) {
    await createParties({ set_name, title, card_number: `${number + 1}/204` })
  }
  await signIn(page, await createMember(), slug('Stitch'))
  const next = page.getByRole('link', { name: /^Angel/ })
  await expect(next).toBeVisible()
  await press(page, 'Watch Card')
  await expect(page.getByText('Watching this card')).toBeVisible()
  await page.route(/card_watches/, (route) =>
    route.request().method() === 'DELETE' ? route.abort() : route.fallback(),
  )
  await press(page, 'Watching')
  await expect(page.getByText("Holvane can't be reached")).toBeVisible()
  await next.click()
  await expect(page.getByRole('heading', { name: /Angel/ }).first()).toBeVisible()
  await press(page, 'Watch Card')
  await expect(page.getByRole('button', { name: 'Watching' })).toBeVisible()
})

test('a switch shows what is stored, and a second press wants the same', async ({ page }) => {
  const member = await createMember()
  await signIn(page, member, '/profile/notifications')
  const messages = page.getByRole('switch', { name: 'Messages' })
  await expect(page.getByText('Preference row exists: yes')).toBeVisible()
  const wasOn = await messages.isChecked()
  await loseAnswer(page, 'updateNotificationPrefs')
  await messages.click()
  await expect(page.getByText('Last save status: error')).toBeVisible()
  await expect(messages).toBeChecked({ checked: !wasOn })
  await messages.click()
  await expect(page.getByText('Last save status: success')).toBeVisible()
  await expect(messages).toBeChecked({ checked: !wasOn })
  expect(await rowsOf('notification_prefs', 'messages', { user_id: member.userId })).toEqual([!wasOn])
})

test('the link of a shared portfolio is the new one, though the answer to its change was lost', async ({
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
  await loseAnswer(page, 'regenerateShareToken')
  page.once('dialog', (dialog) => dialog.accept())
  await press(page, 'Regenerate')
  await expect(page.getByLabel('Share link').and(page.locator('input'))).not.toHaveValue(
    new RegExp(share_token),
  )
  expect(await rowsOf('portfolio_shares', 'share_token', { user_id: member.userId })).toEqual([
    (await page.getByLabel('Share link').and(page.locator('input')).inputValue()).slice(-24),
  ])
})
