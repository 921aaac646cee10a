import { addDays, format } from 'date-fns'
import { calendarDay } from '../../../src/lib/community/events/calendar'
import { createMember } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'
import { follow, press } from './steps'

test('a member becomes a breaker, goes live, ends the break and posts an event', async ({
  page,
  openDevice,
}) => {
  const [member, admin] = await Promise.all([createMember(), createMember({ role: 'admin' })])
  await signIn(page, member, '/breaks/new')
  await expect(page.getByText('Breaker access required')).toBeVisible()
  await follow(page, 'Apply as Breaker')
  await page.getByLabel('Breaker / Store name').fill('Rip City')
  await page.getByLabel('Main live page').fill('https://streams.example/rip')
  await press(page, 'One Piece')
  await page.getByLabel('Short breaker bio').fill('Case breaks by colour, every Friday.')
  await checkAccessibility(page)
  await press(page, 'Submit Application')
  await expect(page.getByRole('heading', { name: 'Pending Review' })).toBeVisible()

  const applications = admin.client.from('breaker_applications')
  await applications.update({ status: 'approved' }).eq('user_id', member.userId).throwOnError()
  await page.reload()
  await follow(page, 'Go Live')
  const title = `Case break of ${member.name}`
  await page.getByLabel('Stream title').fill(title)
  await page.getByLabel('Live stream URL').fill('https://streams.example/live')
  await press(page, 'Go Live')
  await expect(page.getByRole('article', { name: title })).toContainText('LIVE')
  await checkAccessibility(page)

  const visitors = await openDevice()
  await visitors.goto('/breaks')
  const seen = visitors.getByRole('article', { name: title })
  await expect(seen.getByRole('link', { name: 'Watch Live' })).toHaveAttribute(
    'href',
    'https://streams.example/live',
  )
  await expect(seen.getByRole('button', { name: 'End Live' })).toBeHidden()
  await seen.getByRole('link', { name: member.name }).click()
  await expect(visitors.getByText('Case breaks by colour, every Friday.')).toBeVisible()
  await checkAccessibility(visitors)
  await press(visitors, 'Follow')
  await expect(visitors.getByText('Sign in to follow breakers')).toBeVisible()

  await press(page, 'End Live')
  await page.getByRole('alertdialog').getByRole('button', { name: 'End Live' }).click()
  await expect(page.getByRole('article', { name: title })).toContainText('Stream ended')

  const [event, day] = [`Meetup of ${member.name}`, addDays(calendarDay(Date.now()), 1)]
  await page.goto('/events')
  await press(page, 'Create event')
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Title').press('Enter')
  await expect(dialog.getByLabel('Title')).toBeFocused()
  await page.keyboard.insertText(event)
  await dialog.getByLabel('Region').selectOption('Laguna')
  await dialog.getByLabel('Starts at').fill(format(day, "yyyy-MM-dd'T'00:30"))
  await checkAccessibility(page)
  // A half-typed date must not count as none: in Safari, it looks complete.
  await dialog.getByLabel('Ends at').press('1')
  await dialog.getByRole('button', { name: 'Create event' }).click()
  await expect(dialog.getByLabel('Ends at')).toBeFocused()
  await dialog.getByLabel('Ends at').fill(format(day, "yyyy-MM-dd'T'02:30"))
  await dialog.getByRole('button', { name: 'Create event' }).click()
  await expect(page.getByRole('link', { name: event })).toContainText('12:30 AM')

  await press(page, 'Laguna')
  await page.reload()
  await expect(page.getByRole('button', { name: 'Laguna' })).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('tab', { name: 'Calendar' }).click()
  if (day.getDate() === 1) await press(page, 'Next month')
  await page.getByRole('button', { name: event }).click()
  await expect(page.getByRole('heading', { name: format(day, 'EEEE, MMM d, yyyy') })).toBeVisible()
  await expect(page.getByRole('link', { name: event })).toBeVisible()
  await checkAccessibility(page)
})
