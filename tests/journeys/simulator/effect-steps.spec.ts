/*
 * Plays one made-up effect from start to finish, with each of its sentences calling for another
 * kind of step, and then reads the result from the enemy board in storage. Cards and boards are
 * placed in storage before the page opens, so no real card data is involved. The same run is
 * repeated on an upright and a sideways phone, and a last test checks the layout on a laptop.
 */
import { checkAccessibility, expect, test } from '../page'
import { BOARD_PATH, leaveInStorage } from './saved-match'

test.use({ expectedComplaints: /\[card-missing\]/ })

/**
 * The last sentence is one that the board can't carry out, so it must be offered as a manual step.
 */
const EFFECT = [
  "[Activate: Main] You may trash 1 card from your hand: K.O. up to 1 of your opponent's Characters with a cost of 3 or less.",
  "Then, return up to 1 of your opponent's Characters to the bottom of the owner's deck.",
  'Then, look at 2 cards from the top of your deck.',
  'Then, sing a song.',
].join(' ')

/**
 * The costs lie on either side of the effect's limit of 3: Cook with 2 can be chosen, Giant with 7
 * can't.
 */
const CARDS = [
  { code: 'ZZ01-001', name: 'Captain', type: 'LEADER', power: 5000, effect: EFFECT },
  { code: 'ZZ01-002', name: 'Cook', type: 'CHARACTER', cost: 2, power: 3000 },
  { code: 'ZZ01-003', name: 'Giant', type: 'CHARACTER', cost: 7, power: 9000 },
]

/**
 * Builds the same board for either side. The uid joins side, place and code, as in
 * player-hand-ZZ01-002, so cards that share a code stay distinct. The destructuring relies on the
 * order of CARDS.
 */
function boardOf(side: string) {
  const [leader, cook, giant] = CARDS.map(({ code }) => (place: string) => ({
    uid: `${side}-${place}-${code}`,
    name: code,
    rested: false,
  }))
  const pair = (place: string) => [cook!(place), giant!(place)]
  const deckList = CARDS.map(({ code }) => `1 ${code}`).join('\n')
  return {
    deckList,
    turn: 3,
    phase: 'main',
    leader: leader!('leader'),
    hand: pair('hand'),
    character: pair('field'),
    deck: pair('deck'),
    life: pair('life'),
  }
}

for (const viewport of [
  { width: 390, height: 844 },
  { width: 667, height: 375 },
]) {
  test(`a player resolves an effect through every form of step, at ${viewport.width} × ${viewport.height}`, async ({
    page,
  }) => {
    await page.setViewportSize(viewport)
    await leaveInStorage(page, {
      holvaneCardOverrides: Object.fromEntries(CARDS.map((card) => [card.code, card])),
      'holvane.opPlaytest.board.v1': boardOf('player'),
      'holvane.opPlaytest.enemyBoard.v1': boardOf('enemy'),
      'dozad:landscape-tip-dismissed': '1',
    })
    await page.goto(BOARD_PATH)
    // Both leaders are called Captain, and the last match is the player's own.
    await page.getByRole('button', { name: 'Captain', exact: true }).last().click()
    await page.getByRole('button', { name: 'Resolve Manually' }).click()

    const panel = page.getByRole('dialog', { name: /Resolve \[ActivateMain\]/ })
    const option = (name: string | RegExp) => panel.getByRole('button', { name })
    // Checks that the button is almost wholly in view before clicking, because a click scrolls by
    // itself and would hide a button that lies off the screen.
    async function press(name: string) {
      await expect(option(name)).toBeInViewport({ ratio: 0.95 })
      await option(name).click()
    }

    await expect(option('Confirm Trash (0/1)')).toBeDisabled()
    await option(/Cook/).click()
    await checkAccessibility(page)
    await press('Confirm Trash (1/1)')

    await expect(option(/Giant Cost 7 > 3/)).toBeDisabled()
    await press('Cook')

    await press('Giant')
    await press("Place on bottom of owner's deck")

    // Both cards need a destination before the placements can be applied.
    await expect(option('Apply Placements')).toBeDisabled()
    await panel.getByRole('group', { name: 'Cook' }).getByRole('button', { name: 'Hand' }).click()
    await panel.getByRole('group', { name: 'Giant' }).getByRole('button', { name: 'Top' }).click()
    await press('Apply Placements')

    await press('Mark Resolved')
    await expect(panel).toContainText(/Effect resolved\..*Executed.*Manual/)
    await press('Finish Effect')
    await expect(panel).toBeHidden()
    const enemy = await page.evaluate(() => JSON.parse(localStorage['holvane.opPlaytest.enemyBoard.v1']))
    // Cook was knocked out into the trash, and Giant went to the bottom of the deck, which is the
    // end of the array, after the two cards already there.
    expect(enemy).toMatchObject({
      character: [],
      trash: [{ name: 'ZZ01-002' }],
      deck: [{}, {}, { name: 'ZZ01-003' }],
    })
  })
}

test('on a laptop the launcher of effects covers no card of a full hand', async ({ page }) => {
  await page.setViewportSize({ width: 1366, height: 768 })
  const hand = Array.from({ length: 7 }, (_, place) => ({
    uid: `hand-${place}`,
    name: 'ZZ01-002',
    rested: false,
  }))
  // The hand comes after the spread, so seven cards replace the two from `boardOf`.
  await leaveInStorage(page, {
    holvaneCardOverrides: Object.fromEntries(CARDS.map((card) => [card.code, card])),
    'holvane.opPlaytest.board.v1': { ...boardOf('player'), hand },
    'holvane.opPlaytest.enemyBoard.v1': boardOf('enemy'),
  })
  await page.goto(BOARD_PATH)
  const launcher = await page.getByRole('region', { name: '[Activate: Main]' }).boundingBox()
  const table = await page.getByRole('region', { name: 'Your table' }).boundingBox()
  // The launcher's right edge must lie left of the table's left edge, so the two can't overlap.
  expect(launcher!.x + launcher!.width).toBeLessThan(table!.x)
})
