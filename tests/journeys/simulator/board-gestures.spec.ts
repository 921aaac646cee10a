/*
 * Checks that touch gestures on the board don't get in each other's way. A saved board goes into
 * storage, the page's clock is stopped, and each gesture is made of touches with measured waits
 * between them, so the outcome doesn't depend on the speed of the machine. The steps build on one
 * another: the card rested by the double tap receives a DON!! and must keep both through the long
 * press.
 */
import type { Locator, Page } from '@playwright/test'
import { checkAccessibility, expect, test } from '../page'
import { BOARD_PATH, leaveInStorage } from './saved-match'

const card = (uid: string, name: string) => ({ uid, name, rested: false })

/**
 * Nine cards make the hand wider than the phone, so that the last step has something to scroll.
 */
const BOARD = {
  deckList: '1 ST07-001\n4 ST07-014\n4 ST07-004',
  turn: 3,
  phase: 'main',
  leader: card('leader', 'ST07-001'),
  character: [card('pekoms', 'ST07-014')],
  hand: Array.from({ length: 9 }, (_, place) => card(`hand-${place}`, 'ST07-004')),
  dons: [{ id: 'don', state: 'active' }],
}

/** Touches an element like a real finger, whose moves the browser may also treat as scrolling. */
async function putFingerOn(page: Page, place: Locator) {
  // This speaks the DevTools protocol, which Playwright offers for Chromium only.
  const session = await page.context().newCDPSession(page)
  const middleOf = async (element: Locator) => {
    const { x, y, width, height } = (await element.boundingBox())!
    return { x: x + width / 2, y: y + height / 2 }
  }
  // Must come before measuring: the box is relative to the viewport, so scrolling later would make
  // the point stale.
  await place.evaluate((element) => element.scrollIntoView({ block: 'center' }))
  const from = await middleOf(place)
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] })
  return {
    async moveTo(target: Locator) {
      const to = await middleOf(target)
      // Moves in four steps: from x 100 to 300 the finger passes 150, 200, 250 and 300.
      for (const share of [0.25, 0.5, 0.75, 1]) {
        const point = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share }
        await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] })
      }
    },
    lift: () => session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
  }
}

test('on an upright phone a tap, a double tap, a long press and a drag each do their own thing', async ({
  page,
}) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  const pekoms = page.getByRole('list', { name: 'Your characters' }).getByRole('button')
  await leaveInStorage(page, {
    'holvane.opPlaytest.board.v1': BOARD,
    'dozad:don-expanded': '1',
    'dozad:landscape-tip-dismissed': '1',
  })
  // Installed before the page loads, so that its timers run on this clock from the start.
  await page.clock.install()
  await page.goto(BOARD_PATH)
  await expect(pekoms).toHaveAccessibleName(/Pekoms/)
  await button('Toggle DON tray').tap()
  await button('More ▾').tap()
  await checkAccessibility(page)
  // From here on, the page's time moves only through `runFor`.
  await page.clock.pauseAt(Date.now() + 3_600_000)

  await pekoms.tap()
  await pekoms.tap()
  // Gives a delayed single tap time to act; the hidden dialog below shows that none did.
  await page.clock.runFor(1000)
  await expect(pekoms).toHaveAccessibleName(/rested/)
  await expect(page.getByRole('dialog')).toBeHidden()

  const dragging = await putFingerOn(page, button(/^Active DON!!/))
  // The finger rests for 200 ms before it moves, which makes this a drag. The swipe at the end
  // moves at once and scrolls instead.
  await page.clock.runFor(200)
  await dragging.moveTo(pekoms)
  await expect(page.locator('[data-drop="card:pekoms"]')).toHaveClass(/ring-2/)
  await dragging.lift()
  await page.clock.runFor(1000)
  // One attached DON!! adds 1000 to the power of 5000.
  await expect(pekoms).toContainText('5000→6000')

  // A long press also starts a drag, which must not drop the card: that would play it again, so that it would
  // no longer be rested and would lose its DON!!
  const pressing = await putFingerOn(page, pekoms)
  await page.clock.runFor(500)
  await expect(page.getByRole('dialog', { name: 'Pekoms' })).toContainText('Rarity')
  await pressing.lift()
  await page.clock.runFor(1000)
  await button('Close').tap()
  await expect(pekoms).toHaveAccessibleName(/rested.*5000→6000/)

  await pekoms.tap()
  await page.clock.runFor(300)
  await button('Detach 1 → Active').tap()
  await button('Close').tap()
  await expect(page.getByText('Active: 1')).toBeVisible()

  await button('Hand 9').tap()
  await page.clock.runFor(100)
  const hand = page.getByRole('list', { name: 'Your hand' })
  const swiping = await putFingerOn(page, hand.getByRole('button').nth(3))
  // Goes from the fourth card to the first, so leftwards, which raises scrollLeft.
  await swiping.moveTo(hand.getByRole('button').first())
  await swiping.lift()
  await expect.poll(() => hand.evaluate((row) => row.scrollLeft)).toBeGreaterThan(0)
})
