import type { Page } from '@playwright/test'
import { connectAsService, createMember } from '../backend'

export const PHOTO = 'public/icon-512.png'

export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

export const follow = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).click()

/** Waits until the app knows the member. Before that, its buttons treat them as a visitor. */
export const waitUntilSignedIn = (page: Page) =>
  page.getByRole('link', { name: 'Profile', exact: true }).waitFor()

export const createVerified = () => createMember({ profile: { verified: true } })

export async function createAuction(columns: object = {}): Promise<string> {
  const { userId } = await createVerified()
  const item = {
    title: 'Stitch',
    game: 'lorcana',
    category: 'singles',
    condition: 'near_mint',
    language: 'english',
  }
  const terms = { seller_id: userId, starting_bid: 500, ends_at: new Date(Date.now() + 3_600_000) }
  const auctions = connectAsService().from('auctions')
  return (
    await auctions
      .insert({ ...item, ...terms, ...columns })
      .select('id')
      .single()
      .throwOnError()
  ).data.id
}
