import type { Page } from '@playwright/test'

export const PHOTO = 'public/icon-512.png'

export const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

export const follow = (page: Page, name: string) => page.getByRole('link', { name, exact: true }).click()

/** Waits until the app knows the member. Before that, its buttons treat them as a visitor. */
export const waitUntilSignedIn = (page: Page) =>
  page.getByRole('link', { name: 'Profile', exact: true }).waitFor()
