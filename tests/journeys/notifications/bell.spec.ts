import { connectAsService, createMember, type Member } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

const tell = ({ userId }: Member, rows: object[]) =>
  connectAsService()
    .from('notifications')
    .insert(rows.map((row) => ({ user_id: userId, type: 'price_drop', title: 'Old news', ...row })))
    .throwOnError()

test('the bell shows new notifications, opens their pages and can mark them all as read @desktop', async ({
  page,
}) => {
  const member = await createMember()
  await signIn(page, member, '/')
  const bell = page.getByRole('button', { name: 'Notifications' })
  const panel = page.getByRole('dialog', { name: 'Notifications' })
  await bell.click()
  await expect(panel).toContainText("You're all caught up.")

  await tell(member, [{ title: 'Mew is cheaper', link: '/browse?q=mew' }])
  await expect(panel.getByRole('img', { name: 'Unread' })).toHaveCount(1)
  await checkAccessibility(page)
  await panel.getByRole('button', { name: 'Mew is cheaper' }).click()
  await expect(page).toHaveURL('/browse?q=mew')
  await expect(bell).toHaveAccessibleDescription('0 unread')

  await tell(member, Array(40).fill({}))
  await expect(page.getByRole('banner')).toContainText('9+')
  await bell.click()
  await expect(panel.getByRole('listitem')).toHaveCount(30)
  await panel.getByRole('button', { name: 'Mark all read' }).click()
  await expect(bell).toHaveAccessibleDescription('0 unread')
  expect((await member.client.from('notifications').select('id').is('read_at', null)).data).toEqual([])
})

test.describe(() => {
  test.use({ expectedComplaints: /status of 500|notifications/ })

  test('a list that cannot be read is not shown as an empty one', async ({ page }) => {
    await page.route(/\/notifications\?/, (route) =>
      route.fulfill({ status: 500, json: { message: 'Down' } }),
    )
    await signIn(page, 'buyer', '/')
    await page.getByRole('button', { name: 'Notifications' }).click()
    const panel = page.getByRole('dialog', { name: 'Notifications' })
    await expect(panel).toContainText('Unable to load your notifications.')
    await page.unrouteAll()
    await panel.getByRole('button', { name: 'Retry' }).click()
    await expect(panel.getByRole('listitem').first()).toBeVisible()
  })
})
