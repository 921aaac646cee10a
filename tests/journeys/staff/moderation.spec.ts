import { connect, createMember, listAsSeller } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

test('a moderator approves one listing and rejects another, and its seller reads why', async ({ page }) => {
  const seller = await createMember()
  const approved = await listAsSeller(`Snorlax ${Date.now()}`, seller)
  const rejected = await listAsSeller(`Ditto ${Date.now()}`, seller)
  expect(await readAsVisitor(approved.id)).toEqual([])

  await signIn(page, 'moderator', '/admin')
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Moderator')
  await expect(page.getByRole('link', { name: approved.title })).toBeVisible()
  await checkAccessibility(page)
  await page.getByRole('link', { name: approved.title }).click()
  await expect(page.getByRole('heading', { level: 1 })).not.toHaveText('Moderator')
  await expect(page.getByRole('button', { name: 'Remove' })).toHaveCount(0)
  await page.getByRole('button', { name: 'Approve' }).click()
  await expect(page.getByText('Approved', { exact: true })).toBeVisible()
  expect(await readAsVisitor(approved.id)).toEqual([{ title: approved.title }])

  await checkAccessibility(page)
  await page.getByRole('link', { name: 'Back to Pending' }).click()
  const card = page.getByRole('article', { name: rejected.title })
  await card.getByRole('button', { name: 'Reject' }).click()
  await page.getByRole('radio', { name: 'Blurry image' }).check()
  await page.getByLabel('Additional details (optional)').fill('Show the back, too.')
  await page.getByRole('button', { name: 'Reject listing' }).click()
  await expect(card).toHaveCount(0)
  expect(await readAsVisitor(rejected.id)).toEqual([])

  await signIn(page, seller, '/profile?tab=listings')
  const own = page.getByRole('listitem').filter({ hasText: rejected.title })
  await expect(own).toContainText('Rejected: Blurry image — Show the back, too.')
})

test("the staff's pages stay closed to everybody else", async ({ page }) => {
  await page.goto('/admin/listings/any?returnTo=marketplace-flagged')
  await expect(page.getByText('Staff access required')).toBeVisible()
  await expect(page).toHaveURL('/')
  await expect(page.getByRole('link', { name: 'Admin' })).toHaveCount(0)
})

const readAsVisitor = async (id: string) =>
  (await connect().from('browse_listings').select('title').eq('id', id).throwOnError()).data
