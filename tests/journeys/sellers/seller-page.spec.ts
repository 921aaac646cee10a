/*
 * Drives the seller page and the seller's own profile tabs in a browser: following, updates,
 * showcase, verification, paging, blocking, tabs, and the bare HTML behind a shared link. Most
 * tests create fresh members, so their counts start from nothing, and write rows straight into the
 * tables where the interface for that isn't under test. Where two people must act side by side,
 * `page` belongs to one and `openDevice` gives the other a page. The last group makes backend
 * requests fail and checks what the interface says and stores afterwards.
 */
import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { connectAs, connectAsService, createMember, listAsSeller, type Member } from '../backend'
import { loseResponse } from '../lose-response'
import { checkAccessibility, expect, signIn, submitSignIn, test } from '../page'

/**
 * Made once, when the module loads, and shared by the photo uploads below. The first test reads
 * the width of 600 back from the displayed update, so the two numbers must change together.
 */
const buffer = await sharp({ create: { width: 600, height: 840, channels: 3, background: '#3a6ea5' } })
  .jpeg()
  .toBuffer()
const photo = { name: 'card.jpg', mimeType: 'image/jpeg', buffer }

/**
 * Lists a card as the seller, then approves it over the service connection, so that no test has to
 * play a moderator. A failed update throws here rather than surfacing later as a listing missing
 * from a page.
 */
async function offer(title: string, seller: Member) {
  const { id } = await listAsSeller(title, seller)
  await connectAsService().from('listings').update({ status: 'approved' }).eq('id', id).throwOnError()
  return id
}

/**
 * Finds the value that belongs to a label: the term that matches, then the first dd after it. The
 * pattern is anchored and case-sensitive, which matters because one test compares 'Successful
 * deals' with 'Successful Deals'. The label goes into the pattern unescaped, so it must hold no
 * special characters.
 */
const figure = (page: Page, label: string) =>
  page
    .getByRole('term')
    .filter({ hasText: new RegExp(`^${label}$`) })
    .locator('xpath=following-sibling::dd[1]')

test('a visitor finds the seller of a listing, follows, and sees their next update arrive', async ({
  page,
  openDevice,
}) => {
  const [seller, follower] = [await createMember(), await createMember()]
  await page.goto(`/listing/${await offer('Lugia V', seller)}`)
  await page.getByRole('link', { name: /View →/ }).click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(seller.name)
  // The visitor has no session yet, so this press leads to the sign-in form instead of following.
  await page.getByRole('button', { name: 'Follow' }).click()
  await submitSignIn(page, follower.email)
  await expect(page).toHaveURL(`/seller/${seller.userId}`)
  // Signing in came back to the seller but didn't carry out the first press, so the button still
  // reads Follow.
  await page.getByRole('button', { name: 'Follow' }).click()
  await expect(page.getByRole('button', { name: 'Following' })).toBeVisible()
  await expect(page.getByTitle('Followers')).toHaveText('1')
  await page.getByRole('tab', { name: 'Updates' }).click()
  await expect(page.getByText('Follow this seller to be notified')).toBeVisible()

  // The seller works on a second device while the follower's page stays on the Updates tab. That
  // page isn't reloaded before the update is looked for, so the update has to arrive by itself.
  const shop = await openDevice()
  await signIn(shop, seller, '/profile?tab=updates')
  await shop.getByRole('button', { name: 'Restock' }).click()
  await shop.getByLabel('Your update').fill('Fresh boxes are in')
  // These are the same JPEG bytes and file name as in the accepted upload below; only the declared
  // type differs, so the refusal must rest on that type.
  await shop.getByLabel('Photo', { exact: true }).setInputFiles({ ...photo, mimeType: 'application/pdf' })
  await expect(shop.getByText('Image files only')).toBeVisible()
  await shop.getByLabel('Photo', { exact: true }).setInputFiles(photo)
  await checkAccessibility(shop)
  await shop.getByRole('button', { name: 'Post update' }).click()
  // An emptied field marks a post that went through. The last test checks the opposite: after a
  // failure the text stays.
  await expect(shop.getByLabel('Your update')).toHaveValue('')

  // A locator is looked up anew at each use, so this one still works after the page has navigated
  // away and back.
  const update = page.getByRole('article').filter({ hasText: 'Fresh boxes are in' })
  await update.scrollIntoViewIfNeeded()
  // naturalWidth is 0 until an image has loaded, so 600 shows that the photo itself arrived, at
  // its full width.
  await expect(update.getByRole('img')).toHaveJSProperty('naturalWidth', 600)

  // `single` fails unless there is exactly one row, so this also checks that the follower got one
  // notification and not several.
  const { data: news } = await follower.client.from('notifications').select('link').single().throwOnError()
  // Leaving the seller page first means that the link alone must bring the update into view, not
  // the scroll position from before.
  await page.goto('/')
  await page.goto(news.link)
  await expect(update).toBeInViewport()
  // The deletion happens on the seller's device, and the follower's page has to drop the update
  // without a reload.
  await shop.getByRole('button', { name: 'Delete update' }).click()
  await expect(page.getByText('No updates yet')).toBeVisible()

  await page.getByRole('button', { name: 'Mute notifications' }).click()
  await expect(page.getByRole('button', { name: 'Unmute notifications' })).toBeVisible()
  await page.getByRole('button', { name: 'Following' }).click()
  await expect(page.getByText('Unfollowed')).toBeVisible()
})

test('a collector builds a showcase and pins a grail, and a visitor sees it without controls', async ({
  page,
  openDevice,
}) => {
  const seller = await createMember()
  await offer('Giratina V', seller)
  await signIn(page, seller, '/profile?tab=showcase')
  await page.getByRole('button', { name: 'Add first card' }).click()
  // Matches by role alone, so it stands for whichever dialog is open: first the form for adding a
  // card, later the view of a single item.
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Title').fill('Moonbreon')
  // Submitted without a photo to see the refusal. The title isn't filled in again afterwards, so
  // the form must keep it.
  await dialog.getByRole('button', { name: 'Add to Showcase' }).click()
  await expect(page.getByText('Add a front photo')).toBeVisible()
  await dialog.getByLabel('Front').setInputFiles(photo)
  await dialog.getByLabel('Back (optional)').setInputFiles(photo)
  // There is one Remove button for each chosen photo, so two of them mean that front and back were
  // both taken.
  await expect(dialog.getByRole('button', { name: 'Remove' })).toHaveCount(2)
  await dialog.getByLabel('Label').selectOption('Signed')
  await checkAccessibility(page)
  await dialog.getByRole('button', { name: 'Add to Showcase' }).click()

  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await dialog.getByRole('tab', { name: 'From listings' }).click()
  await dialog.getByRole('button', { name: /Giratina V/ }).click()
  await expect(page.getByText('2 items in your showcase')).toBeVisible()
  await page.getByRole('button', { name: 'Moonbreon' }).click()
  await expect(dialog.getByText('Signed')).toBeVisible()
  await dialog.getByRole('button', { name: 'Pin as Grail' }).click()
  await expect(dialog.getByRole('button', { name: 'Unpin Grail' })).toBeVisible()
  // Pinning takes the 'Signed' label out of view, although it was visible just before.
  await expect(dialog.getByText('Signed')).toBeHidden()

  const visitor = await openDevice()
  await visitor.goto(`/seller/${seller.userId}?tab=showcase`)
  await expect(visitor.getByRole('region', { name: 'Featured Grail' })).toContainText('Moonbreon')
  await expect(visitor.getByRole('button', { name: 'Add', exact: true })).toBeHidden()
  await visitor.getByRole('button', { name: 'Giratina V' }).click()
  await expect(visitor.getByRole('link', { name: 'View linked listing →' })).toBeVisible()
  // The owner's dialog offers both a pin button and Remove, so a total of one shows that a visitor
  // doesn't get that pair. The link is awaited first, so the dialog is already open when the
  // buttons are counted.
  await expect(visitor.getByRole('dialog').getByRole('button')).toHaveCount(1)

  // The handler must be in place before the click, because Playwright dismisses a browser dialog
  // that nobody listens for, and the card would then stay. The item's own dialog is still open
  // from the pinning above.
  page.once('dialog', (question) => question.accept())
  await dialog.getByRole('button', { name: 'Remove' }).click()
  await expect(page.getByText('1 item in your showcase')).toBeVisible()
  await expect(dialog).toBeHidden()
})

test('a member applies for verification with three photos and finds it pending', async ({ page }) => {
  await signIn(page, await createMember(), '/profile')
  const block = page.getByRole('region', { name: 'Verification' })
  await block.getByRole('button', { name: 'Get Verified' }).click()
  await expect(block.getByLabel('ID type')).toBeFocused()
  await block.getByLabel('ID type').selectOption('Passport')
  // A PDF is refused with a message, and the loop below then uses the same field again, so a
  // refusal must leave the field usable.
  const scan = { name: 'id.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') }
  await block.getByLabel('Government ID photo').setInputFiles(scan)
  await expect(page.getByText('Only JPEG, PNG, WebP, GIF and AVIF photos can be uploaded')).toBeVisible()
  for (const label of ['Government ID photo', 'Selfie holding the same ID', 'GCash QR Photo']) {
    await block.getByLabel(label).setInputFiles(photo)
  }
  await expect(block.getByAltText('Your choice')).toHaveCount(3)
  // Submitted too early on purpose: the photos are there, but the profile link isn't.
  await block.getByRole('button', { name: 'Submit application' }).click()
  await expect(page.getByText('Add a social profile link')).toBeVisible()
  await block.getByLabel('Social Profile Link').fill('https://social.test/me')
  await block.getByLabel(/I am of legal age/).check()
  await checkAccessibility(page)
  await block.getByRole('button', { name: 'Submit application' }).click()
  await expect(block).toContainText('under review.')
  // With no button left in the block, the member can't send a second application while the first
  // is pending.
  await expect(block.getByRole('button')).toHaveCount(0)
})

test('a long storefront is read in pages, and a block hides it but no LF post', async ({ page }) => {
  const seller = await createMember()
  const card = {
    seller_id: seller.userId,
    category: 'singles',
    game: 'others',
    condition: 'damaged',
    price: 5,
    status: 'approved',
  }
  // All cards have the same time, which is so long ago that no other list shows them first.
  const cards = Array.from({ length: 26 }, (_, n) => ({
    ...card,
    title: `Bulk ${n}`,
    created_at: '2020-01-01',
  }))
  await connectAsService().from('listings').insert(cards).throwOnError()
  const wanted = { user_id: seller.userId, game: 'others', category: 'other', urgent: true }
  // Both posts are stored as urgent and differ only in status and title, so a difference in how
  // they are shown comes from the status.
  const posts = ['open', 'found'].map((status) => ({ ...wanted, title: `Binder, ${status}`, status }))
  await connectAsService().from('lf_posts').insert(posts).throwOnError()

  await signIn(page, await createMember(), `/seller/${seller.userId}`)
  const storefront = page.getByRole('region', { name: 'Storefront' })
  await expect(storefront).toContainText('26 active')
  await expect(page.getByRole('button', { name: 'Block user' })).toBeEnabled()
  // The 26 cards share one creation time, so time alone can't decide where one page ends and the
  // next begins. The count of 26 links would expose cards that were skipped or repeated between
  // pages.
  await storefront.getByRole('button', { name: 'Load more' }).click()
  await expect(storefront.getByRole('link')).toHaveCount(26)

  page.once('dialog', (question) => question.accept())
  await page.getByRole('button', { name: 'Block user' }).click()
  // The count and the empty message are separate elements whose text is read without a space
  // between them, hence 'activeNo'.
  await expect(storefront).toContainText('0 activeNo listings yet.')
  // The block empties the list for this viewer, but the seller's own figure still counts the 26
  // cards.
  await expect(figure(page, 'Active Listings')).toHaveText('26')
  const lookingFor = page.getByRole('region', { name: 'LF Posts' })
  await expect(lookingFor.getByRole('link', { name: 'Binder, open' })).toContainText('Urgent')
  // The end anchor means that nothing follows the status, so no 'Urgent' comes after it even
  // though the row is urgent.
  await expect(lookingFor.getByRole('link', { name: 'Binder, found' })).toHaveText(/OthersFound$/)
  await page.getByRole('button', { name: 'Unblock user' }).click()
  // The 26 links return without another press of 'Load more'.
  await expect(storefront.getByRole('link')).toHaveCount(26)
})

test('the demo seller shows figures that agree, and tabs that leave no history @desktop', async ({
  page,
}) => {
  const { userId } = await connectAs('seller')
  // Collects the address of each request that the browser makes. It has to listen before the first
  // navigation, or the check near the end would miss early reads.
  const reads: string[] = []
  page.on('request', (request) => reads.push(request.url()))
  // Gives the history an entry before the seller page, which the step back at the end must reach.
  await page.goto('/about')
  // An unknown tab has to fall back to the default one, and the unrelated parameter must survive
  // the tab changes.
  await page.goto(`/seller/${userId}?tab=nonsense&utm=kept`)
  await expect(page.getByText(/^Active .* ago$|^Active now$/)).toBeVisible()
  await expect(page.getByText('Silver Trader')).toBeVisible()
  await expect(figure(page, 'Successful deals')).toHaveText(
    await figure(page, 'Successful Deals').innerText(),
  )
  await checkAccessibility(page)

  for (const tab of ['Showcase', 'Updates', 'Reviews']) {
    await page.getByRole('tab', { name: tab }).click()
    await expect(page).toHaveURL(new RegExp(`tab=${tab.toLowerCase()}`))
    // The focus ring is only for the keyboard.
    await expect(page.locator(':focus-visible')).toHaveCount(0)
    await expect(page.getByRole('tabpanel').getByRole('status')).toBeHidden()
    await checkAccessibility(page)
  }
  // The loop ended on Reviews, so the articles counted here are reviews, and their number must
  // equal the stated total.
  await expect(page.getByText(`${await page.getByRole('article').count()} total`)).toBeVisible()
  // The listener sees only what the browser asks for, so an empty list means that the page didn't
  // fetch these two itself.
  expect(reads.filter((url) => /user_trust_stats|user_badges/.test(url))).toEqual([])
  await page.getByRole('tab', { name: 'Listings' }).click()
  await expect(page).toHaveURL(`/seller/${userId}?utm=kept`)
  // Four tabs were clicked, yet one step back leaves the seller page: a tab change must replace
  // the history entry, not add one.
  await page.goBack()
  await expect(page).toHaveURL('/about')
})

test('a shared link has a title and a description, and one without a seller is not found', async ({
  request,
}) => {
  // A plain request runs no scripts, so the title and description must already be in the HTML that
  // the server sends.
  const shared = await (await request.get(`/seller/${(await connectAs('seller')).userId}`)).text()
  expect(shared).toContain('<title>Kanto Cards PH — Seller on Holvane</title>')
  expect(shared).toContain('Browse listings from Kanto Cards PH in Quezon City on Holvane.')
  expect(shared).toContain('Silver Trader')
  // One id is well formed but belongs to nobody, the other isn't a UUID at all. Both must end in a
  // 404 and not in a server error.
  for (const id of [randomUUID(), 'nobody']) {
    const response = await request.get(`/seller/${id}`)
    expect([response.status(), (await response.text()).includes('Seller not found')]).toEqual([404, true])
  }
})

test.describe('when the backend fails', () => {
  test.use({ expectedComplaints: /Failed to load resource/ })

  test('a button shows what is stored, and a click does what its label says', async ({ page }) => {
    const [seller, viewer] = [await createMember(), await createMember()]
    await signIn(page, viewer, `/seller/${seller.userId}`)
    // The exact match is essential: names otherwise match as case-insensitive substrings, so
    // 'Follow' would also find 'Following', and 'Block user' would find 'Unblock user'.
    const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
    await loseResponse(page, 'seller_follows')
    await press('Follow')
    await expect(page.getByText("Holvane can't be reached")).toBeVisible()
    // The press before reported a failure, yet the button must now read Following, because the
    // follow was stored. Pressing it therefore has to unfollow, not follow again.
    await press('Following')
    await expect(page.getByText('Unfollowed')).toBeVisible()

    await loseResponse(page, 'blocked_users')
    page.once('dialog', (dialog) => dialog.accept())
    await press('Block user')
    // Only blocking asks for a confirmation; a dialog would be dismissed here.
    await press('Unblock user')
    await expect(page.getByText('User unblocked')).toBeVisible()
    // The viewer is new, so empty tables show that the unfollow and the unblock really removed the
    // rows.
    for (const table of ['seller_follows', 'blocked_users']) {
      expect((await viewer.client.from(table).select('id').throwOnError()).data).toEqual([])
    }
  })

  test('verification offers a retry, and an update does not go out without its photo', async ({ page }) => {
    // The header lets a page from another origin read the reply. Without it the browser would
    // withhold the body, and the message expected below could not appear.
    const failure = {
      status: 500,
      headers: { 'access-control-allow-origin': '*' },
      json: { message: 'Out of order' },
    }
    await page.route(/seller_verifications\?/, (route) => route.fulfill(failure))
    await page.route(/object\/sign\/seller-updates/, (route) => route.fulfill(failure))
    await signIn(page, await createMember(), '/profile?tab=updates')
    await expect(page.getByText('Unable to load your verification.')).toBeVisible()
    // Only the verification route is lifted. Signing the photos of updates keeps failing until the
    // end of the test.
    await page.unroute(/seller_verifications\?/)
    await page.getByRole('button', { name: 'Retry' }).click()
    await expect(page.getByRole('button', { name: 'Get Verified' })).toBeVisible()

    await page.getByLabel('Your update').fill('With a photo')
    await page.getByLabel('Photo', { exact: true }).setInputFiles(photo)
    await expect(page.getByAltText('Your choice')).toBeVisible()
    await page.getByRole('button', { name: 'Post update' }).click()
    await expect(page.getByText('Out of order')).toBeVisible()
    // The text stays for another attempt, and the list stays empty, so nothing was posted without
    // the photo.
    await expect(page.getByLabel('Your update')).toHaveValue('With a photo')
    await expect(page.getByText('No updates yet')).toBeVisible()
  })
})
