import type { Page } from '@playwright/test'
import { connectAsService, createMember } from '../backend'
import { expect, expectToast, signIn, test } from '../page'

type Row = Record<string, unknown>

type Form = {
  path: string
  /** The row that the form edits, without its owner. */
  row: Row
  table: string
  /** What another device saves while the page is open. */
  elsewhere: Row
  /** Waits until the page shows the row. */
  open: (page: Page) => Promise<unknown>
  /** Changes one more field, and saves. */
  edit: (page: Page) => Promise<unknown>
  /** What that field is saved as. */
  change: Row
  success: string
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

const FORMS: Record<string, Form> = {
  'an address': {
    path: '/profile?tab=addresses',
    table: 'user_addresses',
    row: { full_name: 'Ana', contact_number: '0917 000 0000', address_line: '1 Mabini St', is_default: true },
    elsewhere: { address_line: '77 Rizal Ave', is_default: false },
    open: (page) => page.getByText('1 Mabini St').waitFor(),
    async edit(page) {
      await press(page, 'Edit')
      await page.getByLabel('Contact number').fill('0918 111 1111')
      await press(page, 'Save changes')
    },
    change: { contact_number: '0918 111 1111' },
    success: 'Address updated',
  },
  'a card in the portfolio': {
    path: '/portfolio',
    table: 'op_portfolio_holdings',
    row: { card_code: 'OP01-001', rarity_section: 'L', quantity: 1 },
    elsewhere: { quantity: 4, notes: 'In the blue binder' },
    async open(page) {
      await page.getByRole('tab', { name: 'One Piece' }).click()
      await page.getByText('×1 NM').waitFor()
    },
    async edit(page) {
      await press(page, 'Edit holding')
      await page.getByLabel('Quantity').focus()
      await page.getByLabel('Cost Basis').fill('250')
      await press(page, 'Save Changes')
    },
    change: { cost_basis_php: 250 },
    success: 'Holding updated',
  },
  'listing defaults': {
    path: '/profile?tab=defaults',
    table: 'seller_preferences',
    row: { gcash_accepted: true },
    elsewhere: { maya_accepted: true, shipping_notes: 'LBC only' },
    open: (page) => page.getByRole('switch', { name: 'GCash accepted', checked: true }).waitFor(),
    async edit(page) {
      await page.getByRole('switch', { name: 'Reservation available' }).click()
      await press(page, 'Save defaults')
    },
    change: { reservation_available: true },
    success: 'Listing defaults updated',
  },
}

for (const [name, form] of Object.entries(FORMS)) {
  test(`a page that was left open changes only the edited field of ${name}`, async ({ page }) => {
    const { path, table, row, elsewhere, open, edit, change, success } = form
    const member = await createMember()
    const rows = connectAsService().from(table as 'user_addresses')
    await rows.insert({ ...row, user_id: member.userId } as never).throwOnError()
    await signIn(page, member, path)
    await open(page)
    await rows
      .update(elsewhere as never)
      .eq('user_id', member.userId)
      .throwOnError()
    await edit(page)
    await expectToast(page, success)
    const { data } = await rows.select().eq('user_id', member.userId).single().throwOnError()
    expect(data).toMatchObject({ ...elsewhere, ...change })
  })
}
