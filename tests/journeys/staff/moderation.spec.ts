import { randomUUID } from 'node:crypto'
import { connect, connectAsService, createMember, listAsSeller } from '../backend'
import { delayResponses } from '../lose-response'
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
  // Blocks the refetch of the list until the dialog has closed: the dialog must not wait for it.
  await page.route('**/listing_staff_notes*', async (route) => {
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await route.fallback()
  })
  await page.getByRole('button', { name: 'Reject listing' }).click()
  // No row can be found while the dialog covers the page.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(card).toHaveCount(0)
  expect(await readAsVisitor(rejected.id)).toEqual([])

  await signIn(page, seller, '/profile?tab=listings')
  const own = page.getByRole('listitem').filter({ hasText: rejected.title })
  await expect(own).toContainText('Rejected: Blurry image — Show the back, too.')
})

test('a reason that is being written stays, although somebody else decides meanwhile', async ({ page }) => {
  const { id, title } = await listAsSeller(`Mew ${randomUUID().slice(0, 8)}`, await createMember())
  await signIn(page, 'moderator', '/admin')
  const card = page.getByRole('article', { name: title })
  const details = page.getByLabel('Additional details (optional)')
  await card.getByRole('button', { name: 'Reject' }).click()
  await details.fill('Show the back, too.')
  await page.keyboard.press('Escape')
  await card.getByRole('button', { name: 'Reject' }).click()
  await expect(details).toHaveValue('Show the back, too.')
  await connectAsService().from('listings').update({ status: 'approved' }).eq('id', id).throwOnError()
  await page.getByRole('button', { name: 'Reject listing' }).click()
  await expect(page.getByText('This listing has changed since you saw it')).toBeVisible()
  await expect(page.locator('article', { hasText: title })).toHaveCount(0)
  await expect(details).toHaveValue('Show the back, too.')
  // The first click only shows that the listing has changed. The second one rejects it.
  await expect(page.getByText('It is now: approved')).toBeVisible()
  await page.getByRole('button', { name: 'Reject listing' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  const { data } = await connectAsService().from('listings').select('status').eq('id', id).single()
  expect(data).toEqual({ status: 'rejected' })
})

test('staff see which card a listing counts for, whatever its title says', async ({ page }) => {
  const { id } = await listAsSeller('Charizard Base Set 4/102', await createMember())
  // Changes the title, too: the database doesn't identify the card again if only the picked card changes.
  const pick = { title: 'Charizard 4/102', picked_card: 'base1-2', picked_game: 'pokemon' }
  await connectAsService().from('listings').update(pick).eq('id', id).throwOnError()
  await signIn(page, 'moderator', `/admin/listings/${id}`)
  await expect(page.getByText('Picked card').locator('..')).toContainText('Blastoise (Base 2/102)')
})

test("a late response doesn't close a dialog that was opened since", async ({ page }) => {
  const seller = await createMember()
  const first = await listAsSeller(`Mew ${randomUUID().slice(0, 8)}`, seller)
  const second = await listAsSeller(`Ditto ${randomUUID().slice(0, 8)}`, seller)
  const notes = page.getByRole('textbox', { name: 'Admin notes' })
  async function writeNotes(title: string, text: string) {
    await page.getByRole('article', { name: title }).getByRole('button', { name: 'Notes' }).click()
    await notes.fill(text)
  }
  await signIn(page, 'moderator', '/admin')
  let answer = () => {}
  const isTime = new Promise<void>((resolve) => {
    answer = resolve
  })
  await page.route(`**/listings?id=eq.${first.id}*`, async (route) => {
    await isTime
    await route.fallback()
  })
  await writeNotes(first.title, 'Ask for the back.')
  await page.getByRole('button', { name: 'Save' }).click()
  await page.keyboard.press('Escape')
  await writeNotes(second.title, 'Same photo as another one.')
  answer()
  await expect(page.getByText('Notes saved')).toBeVisible()
  await expect(notes).toHaveValue('Same photo as another one.')
})

test('notes that are opened again right after they were saved start from those', async ({ page }) => {
  const { title } = await listAsSeller(`Mew ${randomUUID().slice(0, 8)}`, await createMember())
  const card = page.getByRole('article', { name: title })
  const notes = page.getByRole('textbox', { name: 'Admin notes' })
  await signIn(page, 'moderator', '/admin')
  await card.getByRole('button', { name: 'Notes' }).click()
  await notes.fill('Ask for the back.')
  await delayResponses(page, 'listing_staff_notes')
  // The dialog must not wait for other requests.
  await page.route('**/get_admin_stats*', () => {})
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(notes).toHaveCount(0)
  await card.getByRole('button', { name: 'Notes' }).click()
  await expect(notes).toHaveValue('Ask for the back.')
})

test("notes don't replace those that a colleague has written since", async ({ page }) => {
  const { id, title } = await listAsSeller(`Mew ${randomUUID().slice(0, 8)}`, await createMember())
  const openNotes = page.getByRole('article', { name: title }).getByRole('button', { name: 'Notes' })
  const notes = page.getByRole('textbox', { name: 'Admin notes' })
  await signIn(page, 'moderator', '/admin')
  await openNotes.click()
  await notes.fill('Ask for the back.')
  const colleagues = connectAsService().from('listings').update({ admin_notes: 'Stolen photo.' })
  await colleagues.eq('id', id).throwOnError()
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('These notes have changed since you opened them.')).toBeVisible()
  await expect(notes).toHaveValue('Ask for the back.')
  await expect(page.locator('article', { hasText: title }).getByText('Note', { exact: true })).toBeVisible()
  await page.keyboard.press('Escape')
  await openNotes.click()
  await expect(notes).toHaveValue('Stolen photo.')
})

test('several quick clicks on a button run its action once', async ({ page }) => {
  const [admin, seller] = await Promise.all([createMember({ role: 'admin' }), createMember()])
  await signIn(page, admin, '/admin?tab=users')
  const card = page.getByRole('article', { name: seller.name })
  await card.getByRole('button', { name: 'Shadow' }).click({ clickCount: 4 })
  await expect(card.getByRole('button', { name: 'Un-shadow' })).toBeVisible()
  const logged = connectAsService().from('moderation_logs').select('action').eq('target_id', seller.userId)
  expect((await logged.throwOnError()).data).toEqual([{ action: 'shadow_ban' }])
})

test("the staff's pages stay closed to everybody else", async ({ page }) => {
  await page.goto('/admin/listings/any?returnTo=marketplace-flagged')
  await expect(page.getByText('Staff access required')).toBeVisible()
  await expect(page).toHaveURL('/')
  await expect(page.getByRole('link', { name: 'Admin' })).toHaveCount(0)
})

const readAsVisitor = async (id: string) =>
  (await connect().from('browse_listings').select('title').eq('id', id).throwOnError()).data
