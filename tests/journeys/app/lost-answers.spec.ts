import type { Page } from '@playwright/test'
import { connectAsService, createMember, type Member } from '../backend'
import { expect, signIn, test } from '../page'

test.use({ expectedComplaints: /Failed to load resource/ })

type Form = {
  path: string
  /** The last part of the address that stores the row. */
  stores: string
  profile?: Record<string, unknown>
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
}

for (const [name, form] of Object.entries(FORMS)) {
  test(`${name} whose answer is lost is stored once, as it was sent last`, async ({ page }) => {
    const member = await createMember({ profile: form.profile })
    await signIn(page, member, form.path)
    await page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
    await form.fill(page)
    await loseAnswer(page, form.stores)
    const send = page.getByRole('button', { name: form.send, exact: true }).last()
    await send.click()
    await expect(page.getByText("Holvane can't be reached")).toBeVisible()
    const [label, value] = form.corrected
    await page.getByLabel(label).fill(value)
    await send.click()
    await expect.poll(() => form.read(member)).toEqual([value])
    await expect(page.locator('[data-sonner-toast][data-type=success]')).toBeVisible()
  })
}

/** Lets the next write arrive, and its answer get lost on the way back. */
async function loseAnswer(page: Page, place: string) {
  let isLost = false
  await page.route(
    (url) => url.pathname.endsWith(`/${place}`),
    async (route) => {
      if (isLost || !['POST', 'PATCH'].includes(route.request().method())) return route.fallback()
      isLost = true
      await route.fetch()
      await route.abort()
    },
  )
}
