import { test as base, expect, type Page } from '@playwright/test'
import { settings } from '../../playwright.config'
import type { DemoAccount } from './backend'

/** A page that fails its test when the browser's console reports an error or a hydration warning. */
export const test = base.extend<{ expectedComplaints: RegExp | null }>({
  expectedComplaints: [null, { option: true }],
  page: async ({ page, expectedComplaints }, use) => {
    const complaints: string[] = []
    page.on('pageerror', (error) => complaints.push(error.message))
    page.on('console', (message) => {
      if (message.type() === 'error' || message.type() === 'warning') complaints.push(message.text())
    })
    await use(page)
    expect(complaints.filter((text) => !expectedComplaints?.test(text))).toEqual([])
  },
})

/** Signs in with a demo account on the way to a page. */
export async function signIn(page: Page, account: DemoAccount, path: string) {
  await page.goto(`/login?redirect=${encodeURIComponent(path)}`)
  await submitSignIn(page, `${account}@holvane.test`, settings.DEMO_PASSWORD)
}

/** On the sign-in page as it is, which keeps what the app has read so far. */
export async function submitSignIn(page: Page, email: string, password: string) {
  await page.getByLabel('Email').fill(email)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Sign in' }).click()
}

export { expect }
