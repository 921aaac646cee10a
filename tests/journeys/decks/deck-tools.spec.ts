/*
 * Drives the deck builder, the hand simulator, deck profiles and the hand tester as visitors,
 * members and an admin. Most tests import the same starter list and follow it from there. Saved
 * decks live in the browser, while published ones are rows in `saved_decks`, so several tests
 * check that the two stay in step. To provoke bad timing and failures, they hold back or abort
 * server function requests, go offline or make the storage refuse writes.
 */
import { randomUUID } from 'node:crypto'
import type { Page } from '@playwright/test'
import { STARTER_DECKS } from '../../../src/data/starter-decks/index.ts'
import { connectAsService, createMember, type Member } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'

/**
 * The tests rely on details of this list: a legal deck led by Brook, with 15 unique cards and 50
 * cards in all. If another starter deck moves to the front, those expectations have to change with
 * it.
 */
const BROOK = STARTER_DECKS[0]!.list

// Covers messages that the tests provoke themselves, for instance by going offline, aborting
// requests or blocking storage.
test.use({ expectedComplaints: /\[card-missing\]|writeAll failed|ERR_INTERNET_DISCONNECTED|ERR_FAILED/ })

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/**
 * Takes the first match where a page repeats a button, so it doesn't fail on duplicates. Where a
 * later one is meant, or one inside a dialog, the tests locate it themselves.
 */
const press = (page: Page, name: string) => button(page, name).first().click()
const verdict = (page: Page) => page.getByRole('region', { name: 'Validation' }).getByRole('status')
/**
 * Finds the value that directly follows a label, whether the text sits in the `dt` itself or in an
 * element within it. The label must match in full, so a longer one that merely contains it isn't
 * picked up.
 */
const figure = (page: Page, label: string) =>
  page.locator(`dt:text-is("${label}") + dd, dt:has(:text-is("${label}")) + dd`)

/** Opens a tool from the hub, so that its page is hydrated when it shows. */
async function openTool(page: Page, name: RegExp) {
  await page.getByRole('link', { name: 'Trader Tools Beta' }).click()
  await page.getByRole('link', { name }).click()
}

/**
 * The Login link shows that the page has settled on a signed-out visitor. Tests with a member wait
 * for the Profile link instead.
 */
async function visit(page: Page, path: string) {
  await page.goto(path)
  await page.getByRole('link', { name: 'Login' }).waitFor()
}

/**
 * Importing takes two steps, as the cards are resolved before they can be added. The closing wait
 * matters because callers go on to use buttons behind the dialog.
 */
async function importList(page: Page, list: string) {
  await press(page, 'Import')
  await page.getByRole('textbox', { name: 'Deck list' }).fill(list)
  await press(page, 'Resolve cards')
  await press(page, 'Add to deck')
  await expect(page.getByRole('dialog')).toBeHidden()
}

test('a visitor imports a list, keeps it, and tests a hundred hands @desktop', async ({ page }) => {
  await visit(page, '/tools')
  await checkAccessibility(page)
  await openTool(page, /Open Deck Builder/)
  await expect(verdict(page)).toHaveText('Incomplete')
  await importList(page, BROOK)
  await expect(verdict(page)).toHaveText('Legal')
  await page.getByLabel('Deck name').fill('Soul King')
  await press(page, 'Save')
  await expect(page.getByText('Saved “Soul King”.')).toBeVisible()

  await page.reload()
  await expect(verdict(page)).toHaveText('Legal')
  await checkAccessibility(page)
  await press(page, 'Open in Hand Simulator')
  await expect(page.getByText('Loaded "Soul King".')).toBeVisible()
  // The simulator counts different cards, not copies: the 50 cards of this deck are 15 unique
  // ones.
  await expect(page.getByText('Connected · 15/15 matched')).toBeVisible()
  await press(page, 'Draw Opening Hand')
  // 50 cards less an opening hand of 5 leaves 45.
  await expect(figure(page, 'Deck')).toHaveText('45')
  await expect(page.getByRole('button', { name: /Art loaded/ }).last()).toBeInViewport()
  await press(page, 'Mulligan')
  await press(page, 'Next Turn Draw')
  // The mulligan deals 5 new cards and the turn adds 1, and the art of all 6 must have loaded. The
  // mulligan also counts as a hand of its own, hence 2 hands below.
  await expect(page.getByRole('button', { name: /Art loaded/ })).toHaveCount(6)
  await expect(figure(page, 'Hands')).toHaveText('2')
  await press(page, 'Run 100')
  await expect(figure(page, 'Runs')).toHaveText('100')
  await checkAccessibility(page)
  // Opens the first card of the six by its position in the hand.
  await page.getByRole('button', { name: /1\/6/ }).click()
  await expect(page.getByText('Official Holvane Roles')).toBeVisible()
  await page.keyboard.press('Escape')

  await openTool(page, /Open Deck Builder/)
  await page.getByRole('tab', { name: 'My Decks (1)' }).click()
  await page.getByRole('link', { name: 'Open Profile' }).click()
  await expect(page.getByText('Legal build')).toBeVisible()
  // The runs in the simulator must have been recorded on the saved deck.
  await expect(figure(page, 'Last tested')).toHaveText('just now')
  await press(page, 'Add matchup')
  await page.getByLabel('Title').fill('vs Enel')
  await press(page, 'Save')
  // No Save follows this field, yet its text must survive the reload below.
  await page.getByLabel('Mulligan plan').fill('Keep Nami')
  await press(page, 'Rename deck')
  await page.getByLabel('Deck name').fill('Brook')
  await page.keyboard.press('Enter')
  await page.reload()
  await expect(page.getByRole('heading', { name: 'Brook', exact: true })).toBeVisible()
  await expect(page.getByRole('heading', { name: 'vs Enel' })).toBeVisible()
  await expect(page.getByLabel('Mulligan plan')).toHaveValue('Keep Nami')
  await checkAccessibility(page)

  await press(page, 'Duplicate')
  await expect(page.getByRole('heading', { name: 'Brook (Copy)' })).toBeVisible()
  // A duplicate takes over the cards but not the notes written for the original.
  await expect(page.getByLabel('Mulligan plan')).toBeEmpty()
  await press(page, 'Delete deck')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete deck' }).click()
  await expect(page.getByRole('tab', { name: 'My Decks (1)' })).toBeVisible()
})

test('cards are found and added within the limits, and saving to a full storage shows an error', async ({
  page,
}) => {
  await visit(page, '/tools/deck-builder')
  const search = async (text: string) => {
    await page.getByLabel('Search cards').fill(text)
    await page.keyboard.press('Enter')
  }
  await search('op15-022')
  await press(page, 'Set Leader: Brook, OP15-022')
  await search('OP01-016')
  await expect(page.getByText('This card color does not match your Leader.')).toBeVisible()
  // Four copies are allowed, so the fifth press has to be confirmed with 'Add anyway'. The deck
  // then holds 5 copies and carries a warning instead of being cut back to 4.
  for (let copy = 1; copy <= 5; copy++) await press(page, 'Add: Nami, OP01-016')
  await press(page, 'Add anyway')
  await expect(page.getByText('OP01-016 has 5 copies — exceeds max 4 (override).')).toBeVisible()
  // A code that can't be resolved is still added, marked as such, and blocks publishing until it
  // is dealt with.
  await importList(page, '2 OP05-999')
  await expect(page.getByText('OP05-999 (unresolved)')).toBeVisible()
  await checkAccessibility(page)
  await press(page, 'Publish to Community')
  await expect(page.getByText('Resolve all unknown cards first.')).toBeVisible()
  await expect(button(page, 'Publish Deck')).toBeDisabled()
  await press(page, 'Cancel')

  // Replaces the storage method inside the loaded page, so that each later write fails as if the
  // quota were used up. A reload would bring the real method back.
  await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException('Full', 'QuotaExceededError')
    }
  })
  await press(page, 'Save')
  await expect(page.getByText('Could not save deck (storage full?).')).toBeVisible()
  // An error alone isn't enough: no message may claim that the deck was saved.
  await expect(page.getByText('Saved “')).toBeHidden()
})

test('opening and deleting saved decks leads to the top of the next view, also by keyboard', async ({
  page,
}) => {
  await visit(page, '/tools/deck-builder')
  await importList(page, BROOK)
  await press(page, 'Save')
  // Scrolls away from the top first, as otherwise the heading of the next view would be in sight
  // without any scrolling back.
  await page.getByRole('heading', { name: 'Browse Cards' }).scrollIntoViewIfNeeded()
  await press(page, 'Decks')
  await expect(page.getByRole('heading', { name: 'My Decks' })).toBeInViewport()

  await press(page, 'Duplicate')
  await button(page, 'Delete').last().click()
  // Confirmed by key, not by click, because the focus afterwards is what matters. The button that
  // opened the dialog disappears with its deck, so the focus has to go somewhere else.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete deck' }).press('Enter')
  await expect(page.getByRole('tab', { name: 'My Decks (1)' })).toBeVisible()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  const decks = page.getByRole('list').filter({ hasText: 'Open Profile' })
  // The list takes the focus without showing an outline, and the next Tab reaches the first link
  // in it. Keyboard users carry on in place instead of starting over at the top of the page.
  await expect(decks).toBeFocused()
  await expect(decks).toHaveCSS('outline-style', 'none')
  await page.keyboard.press('Tab')
  await expect(page.getByRole('link', { name: 'Open Profile' })).toBeFocused()

  await button(page, 'Edit').press('Enter')
  await expect(page.getByRole('tab', { name: 'Builder' })).toBeFocused()
  await expect(page.getByRole('tab', { name: 'Builder' })).toBeInViewport()
})

test('a deck is published anonymously, updated, cloned and withdrawn', async ({ page, openDevice }) => {
  // The random part lets a search among the public decks find this deck and none from other runs.
  const name = `Green Brook ${randomUUID().slice(0, 6)}`
  async function openBuilderAs(member: Member) {
    await signIn(page, member, '/tools/deck-builder')
    await page.getByRole('link', { name: 'Profile' }).waitFor()
  }
  const owner = await createMember()
  await openBuilderAs(owner)
  await importList(page, BROOK)
  await press(page, 'Publish to Community')
  await page.getByLabel('Publish anonymously').check()
  await checkAccessibility(page)
  await press(page, 'Publish Deck')
  await press(page, 'Update Published Version')
  await page.getByRole('dialog').getByLabel('Deck name').fill(name)
  // One character over the limit of 40. The dialog must stay open after the refusal, since the
  // fields are corrected in it.
  await page.getByLabel('Tags').fill('t'.repeat(41))
  await press(page, 'Update Published')
  await expect(page.getByText('A tag can have at most 40 characters.', { exact: true })).toBeVisible()
  await page.getByLabel('Tags').fill('combo')
  await page.getByLabel('Description / Notes').fill('Fills the trash.')
  await press(page, 'Update Published')
  await expect(page.getByText('Published version updated.')).toBeVisible()

  // The next member in this browser publishes a copy of their own.
  await openBuilderAs(await createMember())
  await press(page, 'Publish to Community')
  // Both members share the deck saved in this browser, but the owner's publication and its notes
  // must not show up for the second one.
  await expect(page.getByLabel('Description / Notes')).toBeEmpty()
  await press(page, 'Publish Deck')
  await expect(page.getByText('Deck published to community.')).toBeVisible()

  await openBuilderAs(owner)
  await press(page, 'Update Published Version')
  // Back with the owner, the dialog must show what they published, unaffected by the other
  // member's copy.
  await expect(page.getByLabel('Tags')).toHaveValue('combo')
  await expect(page.getByLabel('Description / Notes')).toHaveValue('Fills the trash.')
  await expect(page.getByLabel('Publish anonymously')).toBeChecked()
  await press(page, 'Cancel')

  const other = await openDevice()
  const findDeck = async () => {
    await visit(other, '/tools/deck-builder')
    await other.getByRole('tab', { name: 'Public Decks' }).click()
    await other.getByLabel('Search public decks').fill(name)
  }
  await findDeck()
  await expect(other.getByRole('listitem').filter({ hasText: name })).toContainText(
    /15 unique cards.*Anonymous/,
  )
  await checkAccessibility(other)
  await press(other, 'Clone')

  await other.getByRole('tab', { name: 'My Decks (1)' }).click()
  await expect(other.getByRole('listitem').filter({ hasText: name })).toContainText(/Brook.*50 cards/)
  await press(other, 'Edit')
  await expect(verdict(other)).toHaveText('Legal')

  // The duplicate isn't tied to the publication of the original, so it offers to publish, not to
  // update.
  await press(page, 'Duplicate')
  await expect(button(page, 'Publish to Community')).toBeVisible()
  await press(page, 'Load')
  // The name entered when publishing applied to the public version, so the local deck is still
  // untitled. A copy has '(Copy)' after its title and doesn't match this pattern.
  await page.getByRole('button', { name: /Untitled Deck Brook/ }).click()
  await press(page, 'Unpublish')
  await expect(page.getByText('Deck unpublished.')).toBeVisible()
  await findDeck()
  await expect(other.getByText('No public decks match your filters.')).toBeVisible()
})

test('a public deck is copied at once, however slowly its cards are looked up', async ({ page }) => {
  const { userId } = await createMember()
  const deck_name = `Slow Brook ${randomUUID().slice(0, 6)}`
  // The row holds just the list, without resolved cards or a leader, so a clone has to look its
  // cards up.
  const row = { user_id: userId, deck_name, deck_json: { list: BROOK }, visibility: 'public' }
  const { error } = await connectAsService().from('saved_decks').insert(row)
  expect(error).toBeNull()
  await visit(page, '/tools/deck-builder')
  await page.getByRole('tab', { name: 'Public Decks' }).click()
  await page.getByLabel('Search public decks').fill(deck_name)
  // Keeps these requests waiting until `unroute`.
  await page.route('**/_serverFn/**', () => {})
  await press(page, 'Clone')
  await page.getByRole('tab', { name: 'My Decks (1)' }).click()
  const copy = page.getByRole('listitem').filter({ hasText: deck_name })
  // The copy is already there while the lookups hang, and it has no leader because its cards
  // aren't known yet.
  await expect(copy).toContainText('No leader')
  await press(page, 'Hand Sim')
  await expect(page.getByText(`Loaded "${deck_name} (clone)".`)).toBeVisible()

  await page.unroute('**/_serverFn/**')
  await expect(page.getByText('Connected · 15/15 matched')).toBeVisible()
  await openTool(page, /Open Deck Builder/)
  // Switches tabs again on each try, so the list is shown anew. The short inner timeout ends a
  // failed look after a second instead of using up the time for further tries.
  await expect(async () => {
    await page.getByRole('tab', { name: 'Builder' }).click()
    await page.getByRole('tab', { name: 'My Decks (1)' }).click()
    await expect(copy).toContainText(/Brook.*50 cards/, { timeout: 1000 })
  }).toPass()
})

test('deleting a published deck also unpublishes it, or says why it cannot', async ({ page }) => {
  const name = `Brook ${randomUUID().slice(0, 6)}`
  // Reads the database, since the toast of an earlier deletion may still be there.
  const expectNoPublicDeck = () =>
    expect
      .poll(
        async () => (await connectAsService().from('saved_decks').select('id').eq('deck_name', name)).data,
      )
      .toEqual([])
  await signIn(page, await createMember(), '/tools/deck-builder')
  await page.getByRole('link', { name: 'Profile' }).waitFor()
  await importList(page, BROOK)
  await page.getByLabel('Deck name').fill(name)
  await press(page, 'Publish to Community')
  await page.getByLabel('Tags').fill('x'.repeat(41))
  await press(page, 'Publish Deck')
  await expect(page.getByText('A tag can have at most 40 characters.')).toBeVisible()
  await press(page, 'Cancel')
  // This deck was never published, as the long tag was refused. Deleting it therefore must not
  // need the server.
  await page.context().setOffline(true)
  await page.getByRole('tab', { name: 'My Decks (1)' }).click()
  await press(page, 'Delete')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete deck' }).click()
  await expect(page.getByText('Deck deleted.')).toBeVisible()
  await page.context().setOffline(false)

  await page.getByRole('tab', { name: 'Builder' }).click()
  await press(page, 'Publish to Community')
  // Resolves once the server has handled the publishing and the page has lost the answer.
  // Reloading before that could cut the request off and leave nothing published.
  const isLost = new Promise<void>((resolve) => {
    void page.route('**/_serverFn/**', async (route) => {
      await route.fetch()
      await route.abort()
      resolve()
    })
  })
  await press(page, 'Publish Deck')
  await isLost
  await page.unroute('**/_serverFn/**')
  await page.reload()
  // The page never received the confirmation, so after the reload it must learn from the server
  // that the deck is public. Without that, deleting it would leave the public version behind.
  await expect(button(page, 'Unpublish')).toBeVisible()
  await page.getByRole('tab', { name: 'My Decks (1)' }).click()
  await press(page, 'Delete')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete deck' }).click()
  await expect(page.getByText('Deck deleted.')).toBeVisible()
  await expectNoPublicDeck()

  await page.getByRole('tab', { name: 'Builder' }).click()
  await press(page, 'Publish to Community')
  // The promise runs its callback at once, so `goOn` already releases the request by the time the
  // route is set up. The empty function is just a starting value.
  let goOn = () => {}
  const delay = new Promise<void>((resolve) => {
    goOn = resolve
  })
  await page.route('**/_serverFn/**', (route) => delay.then(() => route.continue()), { times: 1 })
  await press(page, 'Publish Deck')
  // Closes the dialog while the request is still held, which leaves the deck within reach of a
  // deletion in the middle of publishing.
  await page.keyboard.press('Escape')
  await page.getByRole('tab', { name: 'My Decks (1)' }).click()
  await press(page, 'Delete')
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete deck' }).click()
  // The deletion must be refused at this moment, because the publishing could otherwise finish
  // afterwards and leave a public deck without its local one.
  await expect(page.getByText('It is being published right now.')).toBeVisible()
  goOn()
  await expect(page.getByText('Deck published to community.')).toBeVisible()
  await press(page, 'Delete')
  const dialog = page.getByRole('alertdialog')
  await expect(dialog).toContainText('Its published version will be taken down too.')

  // Unlike the unpublished deck earlier, this one can't be deleted offline, since its public
  // version would stay up. It must remain in the list for the second attempt.
  await page.context().setOffline(true)
  await dialog.getByRole('button', { name: 'Delete deck' }).click()
  await expect(page.getByText("Holvane can't be reached.")).toBeVisible()
  await page.context().setOffline(false)
  await press(page, 'Delete')
  await dialog.getByRole('button', { name: 'Delete deck' }).click()
  await expect(page.getByText('Deck deleted.').first()).toBeVisible()
  await expectNoPublicDeck()
})

test('an admin tags the cards of a pasted list, which the tester remembers', async ({ page }) => {
  await signIn(page, 'admin', '/tools/test-hand')
  await page.getByRole('link', { name: 'Admin' }).waitFor()
  await press(page, 'Draw Opening Hand')
  await expect(page.getByText('Add more cards before drawing.')).toBeVisible()
  // Five copies of a name without a card code are just enough for an opening hand. The word is
  // also a property that ordinary JavaScript objects inherit, so a lookup by name must not take it
  // for a known entry.
  await page.getByRole('textbox', { name: 'Deck list' }).fill('5 constructor')
  await expect(page.getByText('No card codes detected')).toBeVisible()
  await press(page, 'Save')
  await page.getByLabel('Deck Name').fill('Odd')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Recent (1)')).toBeVisible()
  await press(page, 'Draw Opening Hand')
  await page.getByRole('button', { name: /1\/5/ }).click()
  await press(page, 'Brick')
  await expect(page.getByText('1 tag set')).toBeVisible()
  await checkAccessibility(page)
  await press(page, 'Done')

  await page.reload()
  // The list and the Brick tag must both outlast the reload: the heading below is expected without
  // tagging the card again.
  await expect(page.getByRole('textbox', { name: 'Deck list' })).toHaveValue('5 constructor')
  await press(page, 'Draw Opening Hand')
  await expect(page.getByRole('heading', { name: 'Brick Risk' })).toBeVisible()
})
