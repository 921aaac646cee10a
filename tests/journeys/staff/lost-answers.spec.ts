import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { connectAsService, createMember, listAsSeller, type Member } from '../backend'
import { loseAnswer } from '../lose-answer'
import { expect, signIn, test } from '../page'

test.use({ expectedComplaints: /Failed to load resource/ })

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const expectToast = (page: Page, type: 'error' | 'success') =>
  expect(page.locator(`[data-sonner-toast][data-type=${type}]`).first()).toBeVisible()

type Form = {
  role: 'moderator' | 'admin' | 'super_admin'
  path: string
  stores: string
  open: (page: Page, member: Member, title: string) => Promise<void>
  /** Writes the text and sends it. */
  send: (page: Page, text: string) => Promise<void>
  /** What the member is told in the end. */
  told: RegExp
}

const FORMS: Record<string, Form> = {
  'a rejected listing': {
    role: 'moderator',
    path: '/admin',
    stores: 'listings',
    async open(page, _, title) {
      await page.getByRole('article', { name: title }).getByRole('button', { name: 'Reject' }).click()
    },
    async send(page, text) {
      await page.getByLabel('Additional details (optional)').fill(text)
      await press(page, 'Reject listing')
    },
    told: /Missing timestamp photo — Second$/,
  },
  'a new role': {
    role: 'super_admin',
    path: '/admin/staff',
    stores: 'set_user_role',
    async open(page, { name }) {
      await page.getByRole('searchbox').fill(name)
      await press(page, '+ Mod')
    },
    async send(page, text) {
      await page.getByLabel('Notes').fill(text)
      await press(page, 'Confirm')
    },
    told: /^Second$/,
  },
  'a rejected application': {
    role: 'admin',
    path: '/admin?tab=breakers',
    stores: 'breaker_applications',
    async open(page, { client, userId }, breaker_name) {
      const links = { platform: 'tiktok', profile_url: 'https://streams.test', games: ['pokemon'] }
      const bio = 'Case breaks every Friday night.'
      await client
        .from('breaker_applications')
        .insert({ ...links, bio, breaker_name, user_id: userId })
        .throwOnError()
      await page.reload()
    },
    async send(page, text) {
      const card = page.getByRole('article', { name: /^Streamer/ })
      await card.getByLabel('Review notes').fill(text)
      await card.getByRole('button', { name: 'Reject' }).click()
    },
    told: /^Second$/,
  },
}

for (const [name, form] of Object.entries(FORMS)) {
  test(`the member reads the last notes on ${name}, once`, async ({ page }) => {
    const [staff, member] = await Promise.all([createMember({ role: form.role }), createMember()])
    const title = `Streamer ${randomUUID().slice(0, 8)}`
    await listAsSeller(title, member)
    await signIn(page, staff, form.path)
    await form.open(page, member, title)
    await loseAnswer(page, form.stores)
    await form.send(page, 'First')
    await expectToast(page, 'error')
    await form.send(page, 'Second')
    await expectToast(page, 'success')
    const notices = connectAsService().from('notifications').select('body').eq('user_id', member.userId)
    // A new moderator also hears of what the other journeys leave for staff.
    notices.not('type', 'like', 'admin%')
    expect((await notices.throwOnError()).data).toEqual([{ body: expect.stringMatching(form.told) }])
  })
}

test('a strike is counted once, and its reason is not typed twice', async ({ page }) => {
  const [admin, seller] = await Promise.all([createMember({ role: 'admin' }), createMember()])
  await signIn(page, admin, '/admin?tab=users')
  const strike = page.getByRole('article', { name: seller.name }).getByRole('button', { name: 'Strike' })
  await loseAnswer(page, 'add_seller_strike')
  page.once('dialog', (dialog) => dialog.accept('No-show'))
  await strike.click()
  await expectToast(page, 'error')
  page.once('dialog', (dialog) => dialog.accept(dialog.defaultValue()))
  await strike.click()
  await expect(page.getByText('Strike added (total: 1)')).toBeVisible()
})

test('a decision takes its row away, also after an earlier one whose answer got lost', async ({ page }) => {
  const [admin, seller] = await Promise.all([createMember({ role: 'admin' }), createMember()])
  const { id, title } = await listAsSeller(`Mew ${randomUUID().slice(0, 8)}`, seller)
  const card = page.getByRole('article', { name: title })
  await signIn(page, admin, '/admin?tab=pending')
  await loseAnswer(page, 'add_seller_strike')
  page.once('dialog', (dialog) => dialog.accept('No-show'))
  await card.getByRole('button', { name: 'Strike' }).click()
  await expectToast(page, 'error')
  await card.getByRole('button', { name: 'Approve' }).click()
  await expect(card).toHaveCount(0)

  await connectAsService().from('listings').update({ showcase_priority: 5 }).eq('id', id).throwOnError()
  await page.goto('/admin?tab=showcase')
  await loseAnswer(page, 'listings')
  await card.getByLabel('Priority').fill('7')
  await card.getByRole('button', { name: 'Save' }).click()
  await expectToast(page, 'error')
  await card.getByRole('button', { name: 'Unfeature' }).click()
  await expect(card).toHaveCount(0)
})

test('a reason that was typed for one seller is not there for the next', async ({ page }) => {
  const [admin, seller] = await Promise.all([createMember({ role: 'admin' }), createMember()])
  const first = await listAsSeller(`Mew ${randomUUID().slice(0, 8)}`, seller)
  const second = await listAsSeller(`Mewtwo ${randomUUID().slice(0, 8)}`, await createMember())
  const title = page.getByRole('heading', { level: 1 })
  await signIn(page, admin, `/admin/listings/${first.id}`)
  await expect(title).toHaveText(first.title)
  await press(page, 'Notifications')
  await page
    .getByRole('dialog', { name: 'Notifications' })
    .getByRole('button', { name: second.title })
    .click()
  await expect(title).toHaveText(second.title)
  await loseAnswer(page, 'add_seller_strike')
  page.once('dialog', (dialog) => dialog.accept('No-show'))
  await press(page, 'Strike seller')
  await expectToast(page, 'error')

  await page.goBack()
  await expect(title).toHaveText(first.title)
  const asked = page.waitForEvent('dialog')
  const pressed = press(page, 'Strike seller')
  const prompt = await asked
  expect(prompt.defaultValue()).toBe('')
  await prompt.dismiss()
  await pressed
})

test('a set that never arrived stays in its form', async ({ page }) => {
  const code = `T${randomUUID().slice(0, 6)}`.toUpperCase()
  await signIn(page, 'admin', '/admin?tab=yuyutei')
  await press(page, 'Add Set')
  await page.getByLabel('Set Code').fill(code)
  await page.getByLabel('Yuyutei URL').fill(`https://yuyu-tei.jp/sell/opc/s/${code.toLowerCase()}`)
  await page.context().setOffline(true)
  await press(page, 'Save')
  await expectToast(page, 'error')
  await page.context().setOffline(false)
  await press(page, 'Save')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  const sets = connectAsService().from('op_yuyutei_sets').select('set_code').eq('set_code', code)
  expect((await sets.throwOnError()).data).toHaveLength(1)
})
