import { createHash } from 'node:crypto'
import { connectAs, createMember, listAsSeller } from '../backend'
import { checkAccessibility, expect, signIn, submitSignIn, test } from '../page'
import { settings } from '../settings'

const UMBREON = demoListing(1)
const PENDING_MEW = demoListing(8)
const REJECTED_BOX = demoListing(12)

test('a visitor opens a listing, signs in to save it, and shares it', async ({ page, context }) => {
  const member = await createMember()
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/safety')
  await page.goto(`/listing/${UMBREON}`)
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Umbreon VMAX (Alternate Art)')
  await expect(page.getByText('₱48,500')).toBeVisible()
  expect(await page.evaluate(() => document.documentElement.scrollWidth <= window.innerWidth)).toBe(true)
  await checkAccessibility(page)

  // Behind the enlarged photo, the page must not scroll.
  await page.getByRole('button', { name: 'Zoom image', exact: true }).click()
  await page.getByRole('button', { name: 'Zoom in' }).hover()
  await page.mouse.wheel(0, 500)
  await page.getByRole('button', { name: 'Close zoom' }).click()
  expect(await page.evaluate(() => window.scrollY)).toBe(0)

  const save = page.getByRole('button', { name: 'Save to wishlist' })
  await save.click()
  await expect(page).toHaveURL(`/login?redirect=${encodeURIComponent(`/listing/${UMBREON}`)}`)
  await submitSignIn(page, member.email, settings.DEMO_PASSWORD)
  await expect(page).toHaveURL(`/listing/${UMBREON}`)
  await page.goBack()
  await expect(page).toHaveURL('/safety')
  await page.goForward()

  // The second click comes while the first one is still being saved.
  await save.dblclick()
  await expect(page.getByText('Saved to wishlist')).toBeVisible()
  await expect(save).toHaveAttribute('aria-pressed', 'true')
  // Clicks are ignored until the first one is saved and refetched.
  await expect(async () => {
    await save.click()
    await expect(save).toHaveAttribute('aria-pressed', 'false', { timeout: 1000 })
  }).toPass()
  await expect(page.getByText('Removed from wishlist')).toBeVisible()

  await page.evaluate(() => Object.defineProperty(navigator, 'share', { value: undefined }))
  await page.getByRole('button', { name: 'Share listing' }).click()
  await expect(page.getByText('Listing link copied.')).toBeVisible()
  const shared = await page.evaluate(() => navigator.clipboard.readText())
  await page.goto(shared)
  await expect(page).toHaveURL(`/listing/${UMBREON}`)
})

test('the price stands above the tabs when a listing opens on a small phone', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 740 })
  await page.goto(`/listing/${UMBREON}`)
  const price = await page.getByText('₱48,500').first().boundingBox()
  const tabs = await page.getByRole('navigation', { name: 'Main' }).boundingBox()
  expect(price!.y + price!.height).toBeLessThan(tabs!.y)
})

test('a listing stays saved if that happened before the page knew whether it was', async ({ page }) => {
  let answer = () => {}
  const isSaved = new Promise<void>((resolve) => (answer = resolve))
  const read = /wishlists\?select=id&/
  await page.route(
    read,
    async (route) => {
      const response = await route.fetch()
      await isSaved
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  const firstRead = page.waitForRequest(read)
  await signIn(page, await createMember(), `/listing/${UMBREON}`)
  await firstRead
  const save = page.getByRole('button', { name: 'Save to wishlist' })
  await save.click()
  await expect(page.getByText('Saved to wishlist')).toBeVisible()
  answer()
  await page.waitForTimeout(1000)
  await expect(save).toHaveAttribute('aria-pressed', 'true')
})

test('a click on the heart counts even while the session is still being renewed', async ({ page }) => {
  await page.addInitScript(() => {
    const key = 'sb-localhost-auth-token'
    const stored = localStorage.getItem(key)
    if (stored) localStorage.setItem(key, JSON.stringify({ ...JSON.parse(stored), expires_at: 1 }))
  })
  let renew = () => {}
  const isPressed = new Promise<void>((resolve) => (renew = resolve))
  await page.route(/grant_type=refresh_token/, async (route) => {
    await isPressed
    await route.continue()
  })
  const renewal = page.waitForRequest(/grant_type=refresh_token/)
  await signIn(page, await createMember(), `/listing/${UMBREON}`)
  await renewal
  await page.getByRole('button', { name: 'Save to wishlist' }).click()
  renew()
  await expect(page.getByText('Saved to wishlist')).toBeVisible()
})

test('chat apps get a preview of a shared listing, but nothing of one that is not approved yet', async ({
  request,
}) => {
  const preview = await (await request.get(`/share/listing/${UMBREON}`)).text()
  expect(preview).toContain('<meta property="og:title" content="Umbreon VMAX (Alternate Art)"/>')
  expect(preview).toContain('Singles · ₱48,500 · Quezon City · ENGLISH · Pokémon')
  const page = await (await request.get(`/listing/${UMBREON}`)).text()
  expect(page).toContain('<meta property="product:price:amount" content="48500"/>')

  for (const path of [`/listing/${PENDING_MEW}`, `/share/listing/${PENDING_MEW}`]) {
    const hidden = await (await request.get(path)).text()
    expect(hidden).not.toMatch(/Mew|\b2,?100\b/)
  }
  for (const id of [PENDING_MEW, 'no-such-id', '%E0%A4%A']) {
    const answer = await request.get(`/listing/${id}`)
    expect(answer.status()).toBe(404)
    expect(await answer.text()).toContain('Not found.')
  }
})

test.describe('a listing that visitors do not see', () => {
  test.use({ expectedComplaints: /status of 404/ })

  test('tells its seller why it was rejected', async ({ page }) => {
    await signIn(page, 'seller', `/listing/${REJECTED_BOX}`)
    await expect(page.getByText('Rejected: The photos do not show the seal.')).toBeVisible()
    // After a reload, the server doesn't know who sends the request.
    await page.reload()
    await expect(page.getByText('Rejected: The photos do not show the seal.')).toBeVisible()
  })
})

/** Returns the id of a demo listing, which is made from its number. */
function demoListing(number: number): string {
  const hash = createHash('md5').update(`demo listing ${number}`).digest('hex')
  return hash.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}

test('the longest name and note of a hold stay inside the page', async ({ page }) => {
  const seller = await createMember()
  const { id } = await listAsSeller('Held for a long name', seller)
  const { client: staff } = await connectAs('moderator')
  await staff.from('listings').update({ status: 'approved' }).eq('id', id).throwOnError()
  const hold = { _id: id, _hours: 1, _reserved_for_username: 'w'.repeat(50), _note: 'w'.repeat(500) }
  await seller.client.rpc('reserve_listing', hold).throwOnError()

  await page.goto(`/listing/${id}`)
  const block = page.getByRole('region', { name: 'Reservation' })
  expect(await block.evaluate((box) => box.scrollWidth <= box.clientWidth)).toBe(true)
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(page.viewportSize()?.width)
  await seller.client.from('listings').delete().eq('id', id).throwOnError()
})
