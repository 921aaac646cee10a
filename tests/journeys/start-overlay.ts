import type { Page } from '@playwright/test'

/**
 * Hides the start overlay with the app's first frame. Otherwise, the overlay would stay for 1.5 s, even on a
 * fast machine.
 */
export async function skipStartOverlay(page: Page) {
  await page.context().addInitScript(() => {
    Object.defineProperty(window, '__holvaneHideBoot', {
      get: () => () => document.getElementById('holvane-boot-loader')?.remove(),
      // Ignores the function that the app's pages set.
      set: () => {},
    })
  })
}
