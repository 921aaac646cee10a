import type { Page } from '@playwright/test'
import { createMember } from '../backend'
import { createAuction, press, waitUntilSignedIn } from '../community/steps'
import { expect, expectToast, signIn, test } from '../page'

/** Replaces the texts in `main` as Chrome does when it translates a page. Only "private" changes. */
const translatePage = (page: Page) =>
  page.evaluate(() => {
    const translate = () => {
      for (const parent of document.querySelectorAll('main *:not(font, svg *)')) {
        for (const text of [...parent.childNodes].filter((node) => node instanceof Text)) {
          const translation = document.createElement('font')
          translation.append(text.data.replace('private', 'pribado'))
          text.before(translation)
          text.remove()
        }
      }
    }
    translate()
    setInterval(translate, 100)
  })

test('a page keeps changing while the browser translates it', async ({ page }) => {
  await signIn(page, await createMember(), `/auctions/${await createAuction()}`)
  await waitUntilSignedIn(page)
  await translatePage(page)
  await press(page, 'Watch')
  await expect(page.getByText('0 bids · 1 watching')).toBeVisible()
})

test('a translated choice is stored as the original', async ({ page }) => {
  await signIn(page, await createMember({ role: 'admin' }), '/admin?tab=deck-library')
  await page.getByRole('tab', { name: 'Import', exact: true }).click()
  await translatePage(page)
  await page.getByLabel('Visibility').selectOption({ label: 'pribado' })
  await page.getByLabel('Name').fill('Zoro')
  await page.getByLabel('Deck list').fill('4x OP01-013 Nami')
  await press(page, 'Save deck')
  await expectToast(page, 'Imported "Zoro" (private)')
})
