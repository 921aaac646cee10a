import type { Page } from '@playwright/test'

export const BOARD_PATH = '/tools/op-playtest'

/** Fills the storage of the next page, as if by an earlier visit, and keeps the hub closed. */
export async function leaveInStorage(page: Page, values: Record<string, unknown>) {
  await page.addInitScript((entries) => {
    if (sessionStorage.getItem('dozad:pt-hub-dismissed')) return
    sessionStorage.setItem('dozad:pt-hub-dismissed', '1')
    for (const [key, value] of entries) {
      localStorage.setItem(key, typeof value === 'string' ? value : JSON.stringify(value))
    }
  }, Object.entries(values))
}
