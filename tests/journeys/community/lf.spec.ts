import { randomUUID } from 'node:crypto'
import { createMember } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'
import { follow, PHOTO, press, waitUntilSignedIn } from './steps'

test('a buyer posts what they hunt, a seller answers, and it is found', async ({
  page: buyers,
  openDevice,
}) => {
  const [buyer, seller] = await Promise.all([createMember(), createMember()])
  // Contains no "a", since "ace" would be taken for a character of another game.
  const word = randomUUID().slice(0, 8).replaceAll('a', 'x')
  const title = `LF Charizard Japanese ${word}`
  await signIn(buyers, buyer, `/lf/new?q=${encodeURIComponent(title)}`)
  await expect(buyers.getByLabel('Game')).toHaveValue('pokemon')
  await buyers.getByLabel('Category').selectOption('Single')
  await buyers.getByLabel('Reference image').setInputFiles(PHOTO)
  await buyers.getByLabel('Budget max').fill('5000')
  await checkAccessibility(buyers)
  await press(buyers, 'Post LF')
  await expect(buyers.getByRole('img', { name: title })).toBeVisible()
  await checkAccessibility(buyers)
  const address = new URL(buyers.url()).pathname

  const sellers = await openDevice()
  await signIn(sellers, seller, `/browse?view=lf&category=singles&q=${word}`)
  await waitUntilSignedIn(sellers)
  await expect(sellers.getByText('1 Looking For request')).toBeVisible()
  await press(sellers, 'Save')
  await expect(sellers.getByText('Possible match')).toBeVisible()
  await checkAccessibility(sellers)
  await press(sellers, 'I Have This')
  await expect(sellers.getByRole('textbox')).toHaveValue(
    `Hi, I saw your LF post: ${title}. I may have this item.`,
  )

  const html = await (await sellers.request.get(`/share${address}`)).text()
  expect(html).toContain(`property="og:title" content="LF: ${title}"`)
  expect(html).toContain('LF · up to ₱5,000 · JAPANESE · Single · Pokémon')
  expect(html).toMatch(new RegExp(`property="og:image" content="[^"]+/${buyer.userId}/lf/`))
  await sellers.goto(`/share${address}`)
  await expect(sellers).toHaveURL(address)

  await press(buyers, 'Mark Found')
  await expect(buyers.getByRole('button', { name: 'Reopen' })).toBeVisible()
  await follow(buyers, 'Back to LF')
  await press(buyers, 'Found')
  await expect(buyers.getByRole('article', { name: title })).toContainText('FOUND')
  await sellers.goto('/profile?tab=lf')
  await press(sellers, 'Saved LF (1)')
  await expect(sellers.getByRole('link', { name: title })).toContainText('FOUND')
})

test('a long name and place stay inside an LF post', async ({ page }) => {
  const { client, userId, name } = await createMember({ name: 'w'.repeat(50) })
  const post = {
    user_id: userId,
    title: 'Mew ex',
    game: 'pokemon',
    category: 'single',
    location: 'm'.repeat(60),
  }
  const { data } = await client.from('lf_posts').insert(post).select('id').single().throwOnError()
  await page.goto(`/lf/${data.id}`)
  const box = await page.getByRole('article').first().boundingBox()
  for (const text of [name, post.location]) {
    const { x, width } = (await page.getByText(text).first().boundingBox())!
    expect(x + width).toBeLessThanOrEqual(box!.x + box!.width)
  }
})

test("the board's filters are in the URL, and a saved search leads back to them", async ({ page }) => {
  const { client, userId } = await createMember()
  const place = `Isla ${randomUUID().slice(0, 6)}`
  const post = { user_id: userId, title: '151 booster box', game: 'pokemon', category: 'sealed' }
  await client
    .from('lf_posts')
    .insert({ ...post, location: place, cash_ready: true })
    .throwOnError()

  await signIn(page, await createMember(), '/lf?q=151&cash=true')
  await waitUntilSignedIn(page)
  await page.getByRole('button', { name: 'Filters' }).click()
  await page.getByLabel('Location').pressSequentially(place)
  await expect(page.getByLabel('Location')).toHaveValue(place)
  await expect(page.getByLabel('Location')).toBeFocused()
  await expect(page.getByRole('article')).toHaveCount(1)
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Save Search' }).click()
  await page.getByRole('dialog').getByRole('button', { name: /^Save/ }).click()
  await expect(page.getByRole('dialog')).toBeHidden()

  await follow(page, 'Profile')
  await expect(page.getByText('1 match now')).toBeVisible()
  await follow(page, 'View results →')
  await expect(page).toHaveURL(/\/lf\?.*cash=true/)
  await expect(page.getByRole('article')).toContainText(place)
})
