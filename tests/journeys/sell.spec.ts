/*
 * Lists a single for sale, from signing in to the profile that shows it as pending. The form is a
 * series of steps, and the test leaves and re-enters them on the way, to see that nothing typed
 * gets lost. Near the end one photo upload is made to fail, so that the listing has to be
 * submitted twice.
 */
import type { Page } from '@playwright/test'
import { settings } from '../../playwright.config'
import { expect, test } from './page'

const PHOTOS = ['public/icon-192.png', 'public/icon-512.png']

// One upload is made to fail.
test.use({ expectedComplaints: /ERR_FAILED|WebSocket/ })

test('a seller lists a single with two photos and finds it waiting for approval', async ({ page }) => {
  const next = page.getByRole('button', { name: 'Next' })
  // The time makes the title unique, so that listings of earlier runs don't disturb the count at
  // the end.
  const title = `Sol Ring ${Date.now()}`
  await openSellPage(page)
  await expect(next).toBeDisabled()
  await page.getByLabel('Upload a photo to set thumbnail').setInputFiles(PHOTOS)
  await next.click()
  await page.getByRole('button', { name: 'Singles' }).click()
  await next.click()
  await page.getByRole('button', { name: 'Magic: The Gathering' }).click()
  await next.click()

  // The added "JP" is what the form detects as Japanese, which then fills in the language.
  await page.getByLabel('Title').fill(`${title} JP`)
  await expect(page.getByText('Detected: Japanese')).toBeVisible()
  await expect(page.getByLabel('Language (required)')).toHaveValue('japanese')
  await page.getByLabel('Set name').fill('Commander Masters')
  await expect(page.getByText('Still needed: rarity')).toBeVisible()
  await page.getByLabel('Rarity').selectOption('Uncommon')
  await next.click()
  await page.getByLabel('Price (PHP)').fill('1250')

  // The phone's own Back button leads one step back, and a slip of the thumb onto the tabs loses nothing.
  await page.goBack()
  await expect(page.getByLabel('Set name')).toHaveValue('Commander Masters')
  // Leaving by a tab first asks, and "Keep going" stays on the step with its values.
  await page.getByRole('link', { name: 'Home' }).click()
  await page.getByRole('button', { name: 'Keep going' }).click()
  await next.click()
  // Enter goes on, too.
  await page.getByLabel('Price (PHP)').press('Enter')

  await expect(page.getByRole('region', { name: 'Marketplace preview' })).toContainText('₱1,250')
  // Breaks a single upload, so the first submission fails and the second goes through.
  await page.route('**/listing-images/**-1.*', (route) => route.abort(), { times: 1 })
  const submit = page.getByRole('button', { name: 'Submit for Approval' })
  await submit.click()
  await expect(page.getByText('Failed to create listing')).toBeVisible()
  await submit.click()

  await expect(page).toHaveURL('/profile')
  await expect(page.getByText('Listing submitted! Pending admin approval.')).toBeVisible()
  const listing = page.getByRole('listitem').filter({ hasText: title })
  // Exactly one, since the failed attempt must not leave a listing behind.
  await expect(listing).toHaveCount(1)
  await expect(listing).toContainText('Pending')
})

/**
 * Starts signed out and expects the sign-in to lead back to the form.
 */
async function openSellPage(page: Page) {
  await page.goto('/sell')
  await page.getByRole('link', { name: 'Sign in' }).click()
  await page.getByLabel('Email').fill('seller@holvane.test')
  await page.getByLabel('Password', { exact: true }).fill(settings.DEMO_PASSWORD)
  await page.getByRole('button', { name: 'Sign in' }).click()
  await expect(page.getByRole('heading', { name: 'Create Listing' })).toBeVisible()
}
