import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { connectAsService, createMember, listAsSeller } from '../backend'
import { checkAccessibility, expect, failOnLayoutShifts, signIn, test } from '../page'

test('a newcomer is welcomed once, and finds rows of listings that lead on and back @desktop', async ({
  page,
}) => {
  await page.goto('/')
  await expect(page.getByText('Active Listings').locator('..')).toContainText(/\d+\+/)
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Dismiss welcome' }).click()
  await page.reload()
  await expect(page.getByRole('link', { name: /Featured Grail/ })).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Welcome to Holvane' })).toHaveCount(0)

  const slabs = page.getByRole('region', { name: 'Slabs' })
  await expect(slabs).toHaveCount(0)
  await expect(async () => {
    await page.mouse.wheel(0, 600)
    await expect(slabs.getByRole('listitem').first()).toBeInViewport({ timeout: 100 })
  }).toPass()
  expect(await page.evaluate(() => document.documentElement.scrollWidth <= window.innerWidth)).toBe(true)

  await slabs.getByRole('link', { name: 'See all' }).click()
  await expect(page).toHaveURL('/browse?category=slabs')
  await page.goBack()
  await slabs.getByRole('link', { name: /Charizard, first partner/ }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/Charizard, first partner/)
  await page.goBack()
  // Back returns to the end of the long page, where a new row was added above the last.
  const viewed = page.getByRole('region', { name: 'Recently Viewed' })
  await expect(viewed.getByRole('listitem')).toHaveCount(1)
  await expect(viewed).toBeInViewport()
})

const SECTIONS = [
  'Holvane Insights',
  'Marketplace Highlights',
  'Deck Benchmarking',
  'Welcome to Holvane',
  'Live Market Activity',
  'Featured',
  'Trending Now',
  'Trending across the marketplace',
  'Trending in Pokémon',
  'Trending in One Piece',
  'Trending in Magic: The Gathering',
  'Trending in Lorcana',
  'Market Pulse',
  'Hot LF Requests',
  'Recently Verified Sales',
  'Recent LF',
  'Recently Found',
  'Most Viewed Today',
  'Recently Price Dropped',
  'Recently Bumped',
  'Recently Listed',
  'Recently Sold',
  'Upcoming Events Near You',
  'Slabs',
]

/** Scrolls to a heading like a reader who waits until nearby sections have loaded. */
async function scrollTo(page: Page, heading: string) {
  const isLoadingNearby = () =>
    [...document.querySelectorAll('main .animate-pulse.bg-ink\\/8')].some((skeleton) => {
      const { top, bottom } = skeleton.getBoundingClientRect()
      return bottom > 0 && top < window.innerHeight + 350
    })
  while ((await page.getByRole('heading', { name: heading, exact: true }).count()) === 0) {
    await expect.poll(() => page.evaluate(isLoadingNearby)).toBe(false)
    await page.evaluate(() => window.scrollBy(0, 300))
  }
  await page.getByRole('heading', { name: heading, exact: true }).scrollIntoViewIfNeeded()
}

test('a visitor scrolls through every section, and nothing in sight moves', async ({ page }) => {
  // Blocks live events: other journeys post and bid at the same time, which would move the rows of the feed.
  await page.routeWebSocket(/realtime/, () => {})
  // Shifts below a thousandth are only letters or icons that move by a few pixels.
  await failOnLayoutShifts(page, 0.001)
  await page.goto('/')
  await expect(page.getByRole('heading', { name: 'Welcome to Holvane' })).toBeVisible()
  await scrollTo(page, 'Slabs')
  await expect(page.getByRole('main').getByRole('heading', { level: 2 })).toHaveText(SECTIONS)
  await expect(page.getByRole('link', { name: /Most Watched Card.*\d+ watching/ })).toBeAttached()
  await expect(page.getByRole('link', { name: /Fastest Rising Card.*▲/ })).toBeAttached()
  await checkAccessibility(page)
})

test('a listing that is approved meanwhile appears in the feed', async ({ page }) => {
  const { id, title } = await listAsSeller(`Fresh ${randomUUID()}`, await createMember())
  await page.goto('/')
  await scrollTo(page, 'Live Market Activity')
  await page.getByRole('link', { name: 'View all activity' }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Live Market Activity')
  await expect(page.getByRole('main').getByRole('listitem').first()).toBeVisible()

  const approval = { status: 'approved', created_at: new Date().toISOString() }
  await connectAsService().from('listings').update(approval).eq('id', id).throwOnError()
  // A live event adds the link before the next poll would.
  await page.getByRole('link', { name: `New listing "${title}" · ₱450` }).click({ timeout: 20_000 })
  await expect(page).toHaveURL(`/listing/${id}`)
})

test('a member finds what those whom they follow offer', async ({ page }) => {
  const [member, seller] = await Promise.all([createMember(), createMember()])
  const { id, title } = await listAsSeller(`Followed ${randomUUID()}`, seller)
  await connectAsService().from('listings').update({ status: 'approved' }).eq('id', id).throwOnError()
  await member.client
    .from('seller_follows')
    .insert({ user_id: member.userId, seller_id: seller.userId })
    .throwOnError()
  await signIn(page, member, '/')
  await expect(page.getByRole('link', { name: 'Profile' })).toBeVisible()
  await scrollTo(page, 'For you')
  await expect(page.getByRole('region', { name: 'From sellers you follow' })).toContainText(title)
})
