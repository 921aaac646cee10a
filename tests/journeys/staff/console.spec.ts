import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { connect, connectAsService, createMember, listAsSeller, type Member } from '../backend'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page'

const unique = (word: string) => `${word} ${randomUUID().slice(0, 8)}`
const button = (scope: Pick<Page, 'getByRole'>, name: string) =>
  scope.getByRole('button', { name, exact: true })
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
const card = (page: Page, name: string) => page.getByRole('article', { name })

function answerNext(page: Page, text?: string) {
  page.once('dialog', (dialog) => dialog.accept(text))
}

async function listLive(seller: Member) {
  const listing = await listAsSeller(unique('Lapras'), seller)
  await connectAsService().from('listings').update({ status: 'approved' }).eq('id', listing.id).throwOnError()
  return listing
}

test('a moderator resolves a report, and an admin finds each step once in the logs', async ({
  page,
  openDevice,
}) => {
  const [moderator, seller, buyer] = await Promise.all([
    createMember({ role: 'moderator' }),
    createMember(),
    createMember(),
  ])
  const listing = await listLive(seller)
  await buyer.client
    .from('reports')
    .insert({ listing_id: listing.id, reporter_id: buyer.userId, reason: 'scam' })
    .throwOnError()

  await signIn(page, moderator, '/admin?tab=users')
  await expect(page.getByRole('tab')).toHaveCount(6)
  await button(page, 'Verified Applications').click()
  await expect(page.getByRole('tab', { selected: true })).toHaveText('Pending')
  await button(page, 'Open Reports').click()
  const report = card(page, listing.title)
  await button(report, 'Escalate').click()
  await expect(report).toContainText('Escalated · high')
  await checkAccessibility(page)
  const reason = unique('Fake photos')
  answerNext(page, reason)
  await button(report, 'Strike seller').click()
  await expectToast(page, 'Strike added (total: 1)')

  // Other journeys file reports too: the tile has to show whatever is counted after the decision.
  const recount = page.waitForResponse(
    (response) => response.url().includes('get_admin_stats') && response.request().method() === 'POST',
  )
  await button(report, 'Mark resolved').click()
  await expect(report).toHaveCount(0)
  const { open_reports } = await (await recount).json()
  await expect(button(page, 'Open Reports')).toHaveAccessibleDescription(
    new RegExp(`^${open_reports} waiting`),
  )

  const office = await openDevice()
  await signIn(office, 'admin', '/admin?tab=strikes')
  await expect(card(office, seller.name)).toContainText(reason)
  await tab(office, 'Logs').click()
  const { data } = await connect().from('profiles').select('username').eq('id', moderator.userId).single()
  await expect(office.getByRole('listitem').filter({ hasText: `@${data!.username}` })).toHaveText([
    /^report_resolved/,
    /^seller_strike/,
    /^report_escalated/,
  ])
})

test('an admin verifies an applicant, looks into a dispute and excludes a sale', async ({
  page,
  openDevice,
}) => {
  const [applicant, buyer] = await Promise.all([createMember(), createMember()])
  const path = `${applicant.userId}/id-1.png`
  const picture = await sharp({ create: { width: 90, height: 60, channels: 3, background: 'white' } })
    .png()
    .toBuffer()
  await applicant.client.storage
    .from('seller-verifications')
    .upload(path, picture, { contentType: 'image/png' })
  const documents = { government_id_url: path, selfie_url: path, gcash_qr_url: path }
  await applicant.client
    .from('seller_verifications')
    .insert({
      ...documents,
      user_id: applicant.userId,
      id_type: 'Passport',
      social_link: 'javascript:alert(1)',
      legal_age_confirmed: true,
    })
    .throwOnError()
  const sale = {
    seller_id: applicant.userId,
    buyer_id: buyer.userId,
    game: 'mtg',
    category: 'singles',
    final_price: 1500,
    transaction_type: 'meetup',
  }
  const [disputed, confirmed] = [unique('Disputed'), unique('Confirmed')]
  const sales = connectAsService().from('verified_sales')
  await sales.insert({ ...sale, title: disputed }).throwOnError()
  await sales.update({ buyer_rejected: true }).eq('title', disputed).throwOnError()
  await sales
    .insert({ ...sale, title: confirmed, buyer_confirmed: true, verified_at: new Date() })
    .throwOnError()
  const readPublic = async () =>
    (await connect().from('verified_sales_public').select('title').eq('title', confirmed)).data

  const phone = await openDevice()
  const isListening = new Promise((resolve) =>
    phone.on('websocket', (socket) =>
      socket.on(
        'framereceived',
        ({ payload }) => /auth-sync.*phx_reply/.test(String(payload)) && resolve(true),
      ),
    ),
  )
  await signIn(phone, applicant, '/profile')
  await isListening

  await signIn(page, 'admin', '/admin')
  await button(page, 'Verified Applications').click()
  const application = card(page, applicant.name)
  await button(application, 'View ID').click()
  await expect(page.getByRole('img', { name: 'Government ID' })).toHaveJSProperty('naturalWidth', 90)
  await checkAccessibility(page)
  await button(page, 'Close').click()
  await expect(application.getByRole('link')).toHaveCount(0)
  await button(application, 'Approve').click()
  await expect(application).toHaveCount(0)
  await expect(phone.getByLabel('Verified', { exact: true })).toBeVisible()

  await button(page, 'Buyer Disputes').click()
  await button(card(page, disputed), 'Notes').click()
  await page.getByRole('textbox', { name: 'Admin notes on sale' }).fill('Asked both sides.')
  await button(page, 'Save notes').click()
  await expect(card(page, disputed)).toContainText('Asked both sides.')
  await page.getByLabel('View', { exact: true }).selectOption('verified')
  expect(await readPublic()).toHaveLength(1)
  await button(card(page, confirmed), 'Exclude from market').click()
  await expect(card(page, confirmed)).toHaveCount(0)
  expect(await readPublic()).toEqual([])
  await button(page, 'Buyer Disputes').click()
  await expect(card(page, disputed)).toBeVisible()
  // The second click on the notification has the same URL as the first.
  for (const view of ['verified', 'flagged']) {
    await page.getByLabel('View', { exact: true }).selectOption(view)
    await button(page, 'Notifications').click()
    await page.getByRole('dialog', { name: 'Notifications' }).getByRole('button', { name: disputed }).click()
    await expect(card(page, disputed)).toBeVisible()
  }
})

test('a super admin makes a member a moderator and takes it back', async ({ page, openDevice }) => {
  const [member, seller] = await Promise.all([createMember(), createMember()])
  await signIn(page, 'admin', '/admin')
  await page.getByRole('link', { name: 'Staff Management' }).click()
  await page.getByRole('searchbox').fill(`(${member.name})`)
  await button(card(page, member.name), '+ Mod').click()
  await page.getByLabel('Notes').fill('Welcome aboard.')
  await checkAccessibility(page)
  await button(page, 'Confirm').click()
  await expect(button(card(page, member.name), 'Make Admin')).toBeVisible()

  const phone = await openDevice()
  await signIn(phone, member, '/')
  await phone.getByRole('button', { name: /^Notifications/ }).click()
  await phone.getByText('Welcome aboard.').click()
  await expect(phone.getByRole('heading', { level: 1 })).toHaveText('Moderator')
  await phone.goto('/admin/staff')
  await expectToast(phone, 'Super Admin access required')
  await expect(phone).toHaveURL('/admin')

  await button(card(page, member.name), 'Remove staff access').click()
  await button(page, 'Confirm').click()
  await expectToast(page, 'Staff access removed')
  const strike = { _seller_id: seller.userId, _reason: 'Spite', _severity: 'minor' }
  expect((await member.client.rpc('add_seller_strike', strike)).error?.message).toBe('Staff access required')
})

test('an admin sets the standing of a seller, pins their listing and lets them break', async ({ page }) => {
  const seller = await createMember({ name: unique('Rip (Cebu), "PH"') })
  const listing = await listLive(seller)
  await signIn(page, 'admin', '/admin?tab=users')
  const account = card(page, seller.name)
  await account.getByLabel('Seller tier').selectOption('partner')
  await expect(button(account, 'Verified')).toBeVisible()
  answerNext(page, '0 so far')
  await button(account, 'Deals: auto').click()
  await expect(button(account, 'Deals: 0')).toBeVisible()

  await tab(page, 'Showcase').click()
  await page.getByRole('searchbox').fill(listing.id)
  await button(page, 'Feature').click()
  await expect(button(page, 'Pinned')).toBeDisabled()
  await card(page, listing.title).getByLabel('Priority').fill('0')
  await button(card(page, listing.title), 'Save').click()
  await expect(button(page, 'Feature')).toBeEnabled()

  const form = {
    platform: 'tiktok',
    profile_url: 'https://streams.test',
    games: ['pokemon'],
    bio: 'Case breaks every Friday night.',
  }
  const breaker_name = unique('Stream')
  await seller.client
    .from('breaker_applications')
    .insert({ ...form, breaker_name, user_id: seller.userId })
    .throwOnError()
  await button(page, 'Breaker Applications').click()
  await button(card(page, breaker_name), 'Approve').click()
  await expectToast(page, 'Application updated')
  await button(page, 'Approved').click()
  await button(card(page, breaker_name), 'Mark Verified').click()
  await expect(card(page, breaker_name)).toContainText('Verified Breaker')

  await page.goto('/admin/breakers')
  answerNext(page)
  await button(account, 'Revoke').click()
  await expect(account).toHaveCount(0)
  const grantee = page.getByRole('textbox', { name: 'Username or user UUID' })
  // The second time is a retry, as after a lost response.
  for (let press = 0; press < 2; press++) {
    await grantee.fill(` ${seller.name} `)
    await button(page, 'Grant').click()
    await expect(button(account, 'Verify')).toBeVisible()
    await expect(grantee).toHaveValue('')
  }
  await checkAccessibility(page)
})

test('the tabs of figures, accounts and trust show the demo data, and fit the narrowest phone', async ({
  page,
}) => {
  test.slow()
  await page.setViewportSize({ width: 320, height: 700 })
  await signIn(page, 'admin', '/admin')
  for (const name of [
    'Overview',
    'Analytics',
    'Users',
    'Verifications',
    'Showcase',
    'Trust',
    'Suspicious sellers',
    'Repeat reports',
    'Disputes',
    'Trust abuse',
  ]) {
    await tab(page, name).click()
    await expect(page.getByRole('tabpanel', { name }).getByRole('listitem').first()).toBeVisible()
    expect(await page.evaluate(() => document.documentElement.scrollWidth), name).toBe(320)
    await checkAccessibility(page)
  }
  await page.goto('/admin/push-audit')
  await expect(page.getByRole('list', { name: 'Push fanout attempts' }).getByRole('listitem')).toHaveCount(20)
})

test('on a laptop a provider console uses the full width of the window', async ({ page }) => {
  await page.setViewportSize({ width: 1366, height: 768 })
  await signIn(page, 'admin', '/admin/scrydex')
  const measureWidth = async () => (await page.getByRole('main').boundingBox())?.width
  await expect.poll(measureWidth).toBeGreaterThan(1300)
})

test('a notification opens its tab with the new report, whatever tab the URL named before', async ({
  page,
}) => {
  const [admin, seller, buyer] = await Promise.all([
    createMember({ role: 'admin' }),
    createMember(),
    createMember(),
  ])
  const listing = await listLive(seller)
  await signIn(page, admin, '/admin?tab=strikes')
  await expect(tab(page, 'Strikes')).toHaveAttribute('aria-selected', 'true')
  const report = { listing_id: listing.id, reporter_id: buyer.userId, reason: 'other' }
  await buyer.client.from('reports').insert(report).throwOnError()
  // The second time, the URL already contains the tab.
  for (const _arrival of ['from another tab', 'at the same address']) {
    await page.getByRole('button', { name: /^Notifications/ }).click()
    await page.getByRole('button', { name: new RegExp(`Listing reported.*${listing.title}`) }).click()
    await expect(card(page, listing.title)).toBeVisible()
    await expect(page.getByRole('article').first()).toBeInViewport()
    await tab(page, 'Strikes').click()
  }
})

test.describe('when reads fail', () => {
  test.use({ expectedComplaints: /status of 500/ })

  test('nothing looks empty or all clear', async ({ page }) => {
    const failure = {
      status: 500,
      json: { message: 'Out of order' },
      headers: { 'access-control-allow-origin': '*' },
    }
    await page.route(/rpc\/count_waiting|sale_staff_notes/, (route) => route.fulfill(failure))
    await signIn(page, 'moderator', '/admin?tab=sales')
    await expect(button(page, 'Buyer Disputes')).toHaveAccessibleDescription(/^Count unavailable/)
    await expect(page.getByText('Some counts are unavailable')).toBeVisible()
    await expect(page.getByRole('tabpanel').getByRole('alert')).toContainText('Out of order')
    await page.unrouteAll()
    await button(page, 'Retry').click()
    await expect(page.getByRole('article').first()).toBeVisible()
  })
})
