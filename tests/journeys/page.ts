import { test as base, expect, type Page } from '@playwright/test'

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

export async function signIn(page: Page, path: string, email: string, password: string) {
  await page.goto(path)
  await submitSignIn(page, email, password)
}

/** On the sign-in page as it is, which keeps what the app has read so far. */
export async function submitSignIn(page: Page, email: string, password: string) {
  await page.getByLabel('Email').fill(email)
  await page.getByLabel('Password', { exact: true }).fill(password)
  await page.getByRole('button', { name: 'Sign in' }).click()
}

export { expect }
