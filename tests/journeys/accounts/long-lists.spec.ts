import { connectAsService, createMember, type Member } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

test('a shop finds its 61st listing with the keyboard, and again after Back', async ({ page }) => {
  const shop = await createMember()
  await offerCards(shop, 150)
  await signIn(page, shop, '/profile')
  await expect(page.getByRole('button', { name: 'All · 150' })).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Binder card' })).toHaveCount(60)

  await page.getByRole('button', { name: 'Load more (60/150)' }).press('Enter')
  await expect(page.getByRole('listitem').filter({ hasText: 'Binder card 61' })).toBeFocused()
  await checkAccessibility(page)
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading', { level: 1, name: 'Binder card 61' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('link', { name: 'Binder card 61' })).toBeInViewport()

  await page.getByRole('button', { name: 'Recently Sold · 1' }).click()
  await expect(page.getByRole('heading', { name: 'Binder card 150' })).toBeVisible()
})

test('a long wishlist grows while scrolling, and Back returns to the same card', async ({ page }) => {
  const collector = await createMember()
  const listings = await offerCards(await createMember(), 150)
  const saves = listings.map(({ id }) => ({ listing_id: id, user_id: collector.userId }))
  await connectAsService().from('wishlists').insert(saves).throwOnError()
  await signIn(page, collector, '/wishlist')
  const cards = page.getByRole('main').getByRole('listitem')
  await expect(cards).toHaveCount(60)
  await expect(async () => {
    await cards.last().scrollIntoViewIfNeeded()
    await expect(cards).toHaveCount(150, { timeout: 1000 })
  }).toPass()

  await cards.last().getByRole('link').click()
  await expect(page.getByRole('heading', { level: 1, name: 'Binder card' })).toBeVisible()
  await page.goBack()
  await expect(cards.last()).toBeInViewport()
})

/** Puts cards on offer, the newest first. The last one is sold. */
async function offerCards(seller: Member, count: number): Promise<{ id: string }[]> {
  const cards = Array.from({ length: count }, (_, place) => ({
    title: `Binder card ${place + 1}`,
    seller_id: seller.userId,
    category: 'singles',
    game: 'pokemon',
    condition: 'near_mint',
    price: 450,
    status: place === count - 1 ? 'sold' : 'approved',
    created_at: new Date(Date.now() - place * 60_000).toISOString(),
  }))
  return (await connectAsService().from('listings').insert(cards).select('id').throwOnError()).data
}
