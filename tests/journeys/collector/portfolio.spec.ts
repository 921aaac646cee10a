/*
 * Follows a collector who adds, edits, shares and removes holdings, and checks that slow answers
 * from the server don't spoil what the forms and lists show. The first test is one chain: the
 * holdings made at its start are what the later counts, prices and the shared page are measured
 * against. `delayResponses` is called ahead of the step whose answer should be late, and the
 * expectations after it look at the page in the meantime.
 */
import { createMember } from '../backend.ts'
import { delayResponses } from '../lose-response.ts'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page.ts'

test('a collector adds a print and a slab, and shares the collection without one of them', async ({
  page,
  openDevice,
}) => {
  const dialog = page.getByRole('dialog')
  // Without a listener Playwright dismisses native dialogs, which answers a confirmation with no.
  page.on('dialog', (confirmation) => confirmation.accept())
  await signIn(page, await createMember(), '/portfolio')
  await expect(page.getByRole('heading', { name: 'Your portfolio is empty' })).toBeVisible()
  await page.goto('/one-piece-db/sets/OP01')

  // A click before hydration has no effect, so this retries.
  const openDialog = (name: string) =>
    expect(async () => {
      await page.getByRole('button', { name }).first().click()
      await expect(dialog).toBeVisible({ timeout: 3000 })
    }).toPass()

  await openDialog('Add: Roronoa Zoro')
  await dialog.getByLabel('Cost Basis').fill('100')
  // A double click must still create one holding. The region name ending in (1) and the 2/2 in the
  // share form depend on that.
  await dialog.getByRole('button', { name: 'Add to Portfolio' }).dblclick()
  await expect(page.getByText('Added to Portfolio')).toBeVisible()

  await page.goto('/pokemon-db/card/base1-4')
  await openDialog('Add to Portfolio: Charizard')
  await dialog.getByLabel('Graded / Slab').check()
  await expect(dialog.getByText('Prefilled from Holvane slab pricing (PSA 10).')).toBeVisible()
  await dialog.getByLabel('Grading Co.').selectOption('TAG')
  await expect(dialog.getByText('No TAG references on file for this card yet.')).toBeVisible()
  // The price filled in for the first company must not stay behind when the new one has no
  // references.
  await expect(dialog.getByLabel('Graded Reference Price')).toHaveValue('')
  await checkAccessibility(page)
  // The lookup is held back so that the form is submitted while the price is still being resolved.
  await delayResponses(page, 'resolveGradedReferencePricePhp')
  await dialog.getByLabel('Grading Co.').selectOption('PSA')
  await dialog.getByRole('button', { name: 'Add to Portfolio' }).click()
  await expect(page.getByText('Graded card added to Portfolio')).toBeVisible()

  await page.getByRole('link', { name: 'Portfolio', exact: true }).click()
  await page.getByRole('button', { name: 'Refresh prices' }).click()
  await expect(page.getByText('Prices refreshed — 0 updated · 1 unchanged')).toBeVisible()

  await page.getByRole('tab', { name: 'One Piece' }).click()
  const prints = page.getByRole('region', { name: 'One Piece Collection (1)' })
  await prints.getByRole('button', { name: 'Edit holding' }).click()
  await dialog.getByLabel('Quantity').fill('3')
  await delayResponses(page, 'getPortfolioSummary')
  await dialog.getByRole('button', { name: 'Save Changes' }).click()
  await expect(dialog).toBeHidden()
  // This reads the text once, without retrying. With the summary delayed, the new quantity has to
  // be in the list as soon as the dialog has closed. The total follows as 3 × 100 = ₱300.
  expect(await prints.textContent()).toContain('×3 NM')
  await expect(prints).toContainText('₱300')
  await checkAccessibility(page)

  await page.getByRole('button', { name: 'Share Portfolio' }).click()
  await dialog.getByText('Include cards (2/2)').click()
  await dialog.getByRole('checkbox', { name: 'Charizard' }).uncheck()
  await dialog.getByText('Advanced privacy', { exact: true }).click()
  await dialog.getByLabel('Show Holvane profile link').check()
  // The form is closed and opened again while these answers are late. The single read of the count
  // must give 1/2 at once and not fall back to 2/2.
  await delayResponses(page, 'createOrUpdateShare')
  await delayResponses(page, 'getMyShare')
  await dialog.getByRole('button', { name: 'Create share link' }).click()
  await dialog.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('button', { name: 'Share Portfolio' }).click()
  expect(await dialog.getByText('Include cards').textContent()).toContain('1/2')
  const linkField = dialog.getByRole('textbox', { name: 'Share link' })
  const link = await linkField.inputValue()
  await checkAccessibility(page)

  const visitor = await openDevice()
  // The wait starts before the visit, or the answer could arrive unseen. The end of the link picks
  // out the request that carries this share's token; requests without a body count as no match.
  const answered = visitor.waitForResponse(
    (response) => response.request().postData()?.includes(link.slice(-24)) ?? false,
  )
  await visitor.goto(link)
  const answer = await answered
  expect(answer.headers()['cache-control']).toBe('no-store, no-cache, must-revalidate, max-age=0')
  // Looks at the raw answer, because a card that was merely left out of the page would still have
  // reached the visitor.
  expect(await answer.text()).not.toMatch(/Charizard|base1-4/)
  await expect(visitor.getByRole('list', { name: 'Cards' }).getByRole('heading')).toHaveText(['Roronoa Zoro'])
  await checkAccessibility(visitor)
  await visitor.getByRole('link', { name: 'Contact Seller' }).click()
  await expect(visitor).toHaveURL(/messages/)
  // Goes back to the shared page, so that the reload below asks for the old link after it has been
  // replaced.
  await visitor.goBack()

  await dialog.getByRole('button', { name: 'Regenerate' }).click()
  await expect(linkField).not.toHaveValue(link)
  await visitor.reload()
  await expect(visitor.getByRole('heading', { name: 'Shared portfolio unavailable' })).toBeVisible()

  await dialog.getByRole('button', { name: 'Close' }).click()
  await prints.getByRole('button', { name: 'Remove' }).click()
  await expect(page.getByRole('heading', { name: 'Your portfolio is empty' })).toBeVisible()
})

test("a late response doesn't close a form that was opened since", async ({ page }) => {
  await signIn(page, await createMember(), '/pokemon-db/card/base1-4')
  await expect(page.getByRole('link', { name: 'Profile', exact: true })).toBeVisible()
  await delayResponses(page, 'addMultiHolding')
  const dialog = page.getByRole('dialog')
  const add = page.getByRole('button', { name: 'Add to Portfolio: Charizard' }).first()
  await add.click()
  await dialog.getByRole('button', { name: 'Add to Portfolio' }).click()
  await dialog.getByRole('button', { name: 'Close' }).click()
  await add.click()
  await dialog.getByLabel('Quantity').fill('2')
  // The toast belongs to the first form, which was closed in the meantime. Once it shows, the late
  // answer has arrived, and the second form must still be open with its own quantity.
  await expectToast(page, 'Added to Portfolio')
  await expect(dialog.getByLabel('Quantity')).toHaveValue('2')
})

test('a card that leaves the watchlist no longer counts as watched on its page', async ({ page }) => {
  await signIn(page, await createMember(), '/card/one-piece/op01-016-nami')
  await page.getByRole('button', { name: 'Watch Card' }).click()
  await expect(page.getByRole('button', { name: 'Watching' })).toBeVisible()
  await page.getByRole('link', { name: 'Portfolio', exact: true }).click()
  await page.getByRole('region', { name: 'Watchlist' }).getByRole('button', { name: 'Remove' }).click()
  await expect(page.getByText('Removed from Watchlist')).toBeVisible()
  // Returns to a page that was last seen as watched, so a remembered state would show up here.
  await page.goBack()
  await expect(page.getByRole('button', { name: 'Watch Card' })).toBeVisible()
})
