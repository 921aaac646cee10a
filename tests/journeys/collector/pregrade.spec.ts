/*
 * Takes a card photo through a scan: borders are detected, adjusted and confirmed by hand, and
 * then analysed. Most tests use a `test` with a `gateway` whose answers they set themselves, so
 * `gateway.reply` has to come before the step that asks it: `BORDERS` ahead of `start`, `VERDICT`
 * ahead of `confirmAndRun`. The photo is drawn with known proportions, which lets the tests judge
 * crops and markers by size and colour. Alongside the result, they follow how many free scans are
 * left after errors, deletion and use elsewhere.
 */
import type { Locator, Page } from '@playwright/test'
import sharp from 'sharp'
import { test } from '../app-with-gateway'
import { createMember } from '../backend'
import { loseResponse } from '../lose-response'
import { checkAccessibility, expect, signIn, test as testWithoutGateway } from '../page'
import { CARD, chooseBothPhotos, isRedAt, makeCardPhoto, SPOT } from './card-photos'

/**
 * Fractions of the card's size, measured inwards from its edges. They fit the drawing: the artwork
 * is inset 3.6 of 60 across and 4.8 of 80 down, both 0.06.
 */
const GUIDES = { outer: { t: 0, r: 0, b: 0, l: 0 }, inner: { t: 0.06, r: 0.06, b: 0.06, l: 0.06 } }
const BORDERS = {
  cardDetection: { ok: true, frontBox: CARD, backBox: CARD, boundaryConfidence: 'high' },
  centeringGuides: { front: GUIDES, back: GUIDES },
}
const VERDICT = {
  centering: 'Good',
  corners: 'Good',
  edges: 'Good',
  surface: 'Concern',
  overallRisk: 'Medium Grade Risk',
  summary: 'One mark on the back.',
  issues: ['A red stain in the artwork.'],
  annotations: [
    { side: 'front', type: 'other', confidence: 'low', label: 'Dull patch', region: 'bottom edge' },
    {
      side: 'back',
      type: 'surface',
      confidence: 'high',
      label: 'Stain',
      region: 'upper right',
      detail: 'A red stain in the artwork.',
      box: SPOT,
    },
  ],
}

test.use({ expectedComplaints: /Failed to load resource/ })

/**
 * `exact` matters because 'Delete' would otherwise match 'Delete scan' as well.
 */
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true })
const start = (page: Page) => button(page, 'Detect borders & start scan').click()

async function confirmAndRun(page: Page) {
  await button(page, 'Confirm front borders').click()
  // One confirmed side is not enough. The button gets its other label and can be used after the
  // second.
  await expect(button(page, 'Confirm both sides to continue')).toBeDisabled()
  await button(page, 'Confirm back borders').click()
  await button(page, 'Run grading analysis').click()
}

test('a collector pulls a border into place and gets a marked result for one free scan', async ({
  page,
  gateway,
}) => {
  await signIn(page, await createMember(), '/tools')
  await page.getByRole('link', { name: /AI Pre-Grade/ }).click()
  await expect(page.getByText('5 / 5')).toBeVisible()
  await chooseBothPhotos(page)
  gateway.reply(BORDERS)
  await start(page)

  const front = page.getByRole('region', { name: 'Front borders' })
  const photo = front.getByRole('img', { name: 'Card' })
  await expect.poll(async () => photo.evaluate((image) => image.clientWidth - image.clientHeight)).toBe(0)
  await checkAccessibility(page)
  // Touch events use positions in the viewport, so the photo is scrolled into place before it is
  // measured.
  await photo.evaluate((image) => image.scrollIntoView({ block: 'center' }))
  const frame = (await photo.boundingBox())!
  const finger = (id: number, x: number, y: number) => ({
    id,
    x: frame.x + frame.width * x,
    y: frame.y + frame.height * y,
  })
  // Playwright's own touchscreen offers taps but no drags or second finger, so the events go
  // through the DevTools protocol, which needs Chromium.
  const device = await page.context().newCDPSession(page)
  // The protocol wants the list of points to be empty for `touchEnd`, which is why they are
  // optional here.
  const touch = (
    type: 'touchStart' | 'touchMove' | 'touchEnd',
    ...touchPoints: ReturnType<typeof finger>[]
  ) => device.send('Input.dispatchTouchEvent', { type, touchPoints })

  // The handle is on the card's left edge, not the photo's. While it is being dragged, a second finger zooms.
  await touch('touchStart', finger(1, 0.2, 0.5))
  // Moving by 0.1 of the photo is 0.1 / 0.6 = 0.167 of the card's width. The left margin grows
  // from 0.06 to 0.227 while the right stays at 0.06, and 0.227 / 0.287 gives 79%.
  await touch('touchMove', finger(1, 0.1, 0.5))
  await expect(front.getByText('L/R 79/21 · T/B 50/50 · edited')).toBeVisible()
  // The first finger is listed again because it is still down. The distance between the two then
  // goes from 0.3 to 0.6, which makes a zoom of 2.0×.
  await touch('touchStart', finger(1, 0.1, 0.5), finger(2, 0.4, 0.5))
  await touch('touchMove', finger(1, 0.1, 0.5), finger(2, 0.7, 0.5))
  await touch('touchEnd')
  await expect(front.getByText('2.0×')).toBeVisible()
  await button(front, 'Reset zoom').click()
  await button(front, 'Drag outer t guide').press('Shift+ArrowUp')

  gateway.reply(VERDICT)
  // The first run ends in an error on the page and the second succeeds. With 4 of 5 left
  // afterwards, the two attempts have cost one scan.
  await loseResponse(page, 'analyzePregrade')
  await confirmAndRun(page)
  await expect(page.getByText("Couldn't run AI Pre-Check")).toBeVisible()
  await button(page, 'Run grading analysis').click()
  await expect(page.getByText('4 of 5 free scans left this month.')).toBeVisible()
  // Request 0 was the detection, so 1 is the analysis. Parts of the message without a picture drop
  // out, and the picture's data follows the comma of its data URL.
  const [frontCrop, backCrop] = gateway.requests[1]!.body.messages[1].content.flatMap(({ image_url }) =>
    image_url ? [Buffer.from(image_url.url.split(',')[1]!, 'base64')] : [],
  )
  // At 1600 pixels a side, the card is 960 × 1280. The drag added 160 to the front's width, giving
  // 1120, and the key press added 16 to its height. The back was left alone and keeps its size.
  expect(await sharp(frontCrop).metadata()).toMatchObject({ width: 1600 * 0.7, height: 1296 })
  expect(await sharp(backCrop).metadata()).toMatchObject({ width: 960, height: 1280 })
  // The middle of `SPOT` is at 0.65 + 0.2 / 2 = 0.75 across and 0.2 + 0.1 / 2 = 0.25 down. Red
  // there also shows that the sideways photo was turned upright before cropping.
  expect(await isRedAt(backCrop!, 0.75, 0.25)).toBe(true)

  await checkAccessibility(page)
  const marker = button(page, 'Zoom into Stain')
  // The number is the stain's place among the annotations, although the first of them has no box
  // to mark.
  await expect(marker.locator('..')).toHaveText('2')
  expect(await isRedAt(await marker.screenshot(), 0.5, 0.5)).toBe(true)
  await marker.click()
  const zoomed = page
    .getByRole('dialog')
    .getByRole('img', { name: /enlarged/ })
    .locator('..')
  expect(await isRedAt(await zoomed.screenshot(), 0.5, 0.5)).toBe(true)
  await button(page, 'Close').click()

  await button(page, 'Re-edit borders').click()
  await expect(front.getByText(/L\/R 79\/21.*edited/)).toBeVisible()
  await button(page, 'View scan details').click()
  await expect(page.getByRole('dialog').getByText('One mark on the back.')).toBeVisible()
  await checkAccessibility(page)
  await button(page, 'Close').click()
  await button(page, 'Delete scan').click()
  await button(page, 'Delete').click()
  await expect(page.getByText(/^No scans yet/)).toBeVisible()
  // Deleting a scan doesn't give it back: the count is still 4 after a reload.
  await page.reload()
  await expect(page.getByText('4 / 5')).toBeVisible()
})

test.describe(() => {
  // This replaces the pattern set for the whole file, so a failed resource is not an expected
  // complaint here.
  test.use({
    expectedComplaints: /optional_advanced_photo_skipped/,
    viewport: { width: 1280, height: 800 },
    isMobile: false,
  })

  test('an admin scans with close-ups at a desk, and says what the AI missed', async ({ page, gateway }) => {
    await signIn(page, await createMember({ role: 'admin' }), '/pregrade')
    await expect(page.getByText('Unlimited')).toBeVisible()
    await chooseBothPhotos(page)
    await page.getByText('Advanced corner closeups').click()
    const blank = await sharp({ create: { width: 50, height: 50, channels: 3, background: '#888' } })
      .png()
      .toBuffer()
    await page
      .getByLabel('Front · Top-Right')
      .setInputFiles({ name: 'blank.png', mimeType: 'image/png', buffer: blank })
    gateway.reply(BORDERS)
    await start(page)
    await expect(page.getByText('Some advanced analysis features were unavailable.')).toBeVisible()

    const back = page.getByRole('region', { name: 'Back borders' })
    await back.getByRole('img', { name: 'Card' }).locator('..').hover()
    // The key has to be down while the wheel turns, so that the event counts as a zoom and not as
    // scrolling.
    await page.keyboard.down('Control')
    await page.mouse.wheel(0, -300)
    await page.keyboard.up('Control')
    await expect(back.getByText(/\d\.\d×/)).toBeVisible()
    await page.getByLabel('Back · Top-Left').setInputFiles(await makeCardPhoto())
    gateway.reply(VERDICT)
    await confirmAndRun(page)
    // Two close-ups were chosen but one is counted: the flat grey one dropped out without stopping
    // the scan.
    await expect(page.getByText('Corner closeups · 1')).toBeVisible()

    for (const name of ['Too Lenient', 'Missed Edge Wear', 'Submit calibration feedback'])
      await button(page, name).click()
    await expect(page.getByText('Too Lenient · missed: edge_wear')).toBeVisible()
    await button(page, 'Mark Ground Truth').click()
    await expect(page.getByText('Marked as Ground Truth')).toBeVisible()
    await expect(page.getByText('Premium scan · Advanced · 1 concern')).toBeVisible()
    await checkAccessibility(page)
    await button(page, 'New scan').click()
    await expect(button(page, 'Remove')).toHaveCount(0)
  })
})

test('a changed photo loses its detected borders, and the page notices scans used up elsewhere', async ({
  page,
  gateway,
}) => {
  const member = await createMember()
  await signIn(page, member, '/pregrade')
  await chooseBothPhotos(page)
  gateway.reply({ cardDetection: { frontCardCount: 2 } })
  await start(page)
  await expect(page.getByText(/^Multiple cards detected/)).toBeVisible()

  // Swaps both photos while the request for the old ones is under way. `times: 1` leaves the
  // second detection alone.
  await page.route(
    /detectCardBorders/,
    async (route) => {
      await chooseBothPhotos(page)
      await route.continue()
    },
    { times: 1 },
  )
  gateway.reply(BORDERS)
  await Promise.all([page.waitForResponse(/detectCardBorders/), start(page)])
  gateway.reply(BORDERS)
  // This click works only if the start button is still offered, so the borders found for the
  // replaced photos must not have been taken over.
  await start(page)

  // Uses up the five scans behind the page's back. The page learns of it when the analysis is
  // refused, and must keep the confirmed borders.
  await member.client
    .from('pregrade_scans')
    .insert(Array(5).fill({ metadata: {} }))
    .throwOnError()
  await confirmAndRun(page)
  await expect(page.getByText('0 / 5')).toBeVisible()
  await expect(page.getByText('Borders Confirmed')).toHaveCount(2)
  await page.reload()
  await expect(button(page, 'Monthly limit reached')).toBeDisabled()
  await expect(page.getByLabel('Front Photo')).toBeDisabled()
  await checkAccessibility(page)
})

testWithoutGateway('without a gateway there is no result, and nothing is lost', async ({ page }) => {
  await page.goto('/conditions')
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(6)
  await checkAccessibility(page)
  await page.goto('/pregrade')
  await expect(page).toHaveURL('/login?redirect=%2Fpregrade')

  await signIn(page, await createMember(), '/pregrade')
  await chooseBothPhotos(page)
  await start(page)
  await expect(page.getByText('AI gateway is not configured.')).toBeVisible()
  // After the failure the scan can be started again, both photos are still there, and no free scan
  // has been used.
  await expect(button(page, 'Detect borders & start scan')).toBeEnabled()
  await expect(button(page, 'Remove')).toHaveCount(2)
  await expect(page.getByText('5 / 5')).toBeVisible()
})
