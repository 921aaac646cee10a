/*
 * Takes an admin through the Japanese side of the card database: importing sets and cards, editing
 * a card's aliases, importing a set by hand and copying pictures. One test does it all in order,
 * because later steps use what earlier ones stored: the picture sync, for example, counts the four
 * cards of jp-MU1.
 */
import type { Page } from '@playwright/test'
import { delayResponses } from '../lose-response'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page'
import { mockAt } from '../providers'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

test('an admin imports a Japanese set, finds a card by its English name and copies the pictures', async ({
  page,
}) => {
  await signIn(page, 'admin', '/admin?tab=card-db')
  await page.getByLabel('Game').selectOption('Pokémon TCG')
  await page.getByLabel('Language:').selectOption('jp')
  await press(page, 'Import All Sets (catalog)')
  await expectToast(page, 'Imported 2 sets (catalog: 2).')
  await page.getByLabel("Import a specific set's cards").selectOption('jp-MU1')
  await press(page, 'Import Set Cards')
  await expectToast(page, 'jp-MU1: 4 cards imported.')

  const cards = page.getByRole('list', { name: 'Cards' }).getByRole('listitem')
  await page.getByLabel('Search cards').fill('durant')
  // The list shows the Japanese name, so the English search must have matched something else. The
  // array also demands that exactly one card is left.
  await expect(cards).toHaveText([/アイアントV/])
  await press(page, 'Edit')
  // The blank entry between the commas must be gone after saving, which leaves "Durant, Iron Ant".
  await page.getByLabel('Aliases for').fill('Durant, , Iron Ant')
  // Holds back the search's answers, so that a list that merely loads again after the save would
  // still have the old aliases.
  await delayResponses(page, 'searchPokemonCards')
  await press(page, 'Save')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // Doesn't wait, since the list must already show the saved values.
  await press(page, 'Edit')
  await expect(page.getByLabel('Aliases for')).toHaveValue('Durant, Iron Ant')
  await press(page, 'Cancel')

  await page.getByText('Manual JP Set Import').click()
  await page.getByLabel('Set id').fill('M2a')
  await page.getByLabel('Set name').fill('MEGA Dream ex')
  await page.getByLabel('Cards JSON').fill('{}')
  await press(page, 'Import Manual JP Set')
  await expectToast(page, 'Invalid cards JSON: cards JSON must be an array')
  await page.getByLabel('Cards JSON').clear()
  await press(page, 'Import Manual JP Set')
  await expect(page.getByRole('region', { name: 'Watched sets' })).toContainText('imported')
  await checkAccessibility(page)

  // Fails one of the four pictures, hence 3 ok and 1 failed. The fault is used up by then, so the
  // retry succeeds.
  await mockAt('TCGDEX_BASE_URL').addFault({ when: ['/images/MU1/003'], answer: { status: 502 } })
  await page.getByRole('tab', { name: 'Card Images' }).click()
  await page.getByLabel('Game').selectOption('Pokémon TCG')
  await press(page, 'Sync Missing Images (20)')
  await expectToast(page, 'Processed 4 — 3 ok, 1 failed')
  const failed = page.getByRole('listitem').filter({ hasText: 'jp-MU1-003' })
  await expect(failed).toContainText('HTTP 502')
  await checkAccessibility(page)
  await failed.getByRole('button', { name: 'Retry' }).click()
  await expectToast(page, 'Processed 1 — 1 ok, 0 failed')
  await expect(failed).toHaveCount(0)
})
