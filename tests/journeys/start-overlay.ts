import type { Page } from '@playwright/test'

/** The overlay of the start stays for 1.5 s on a quick machine. In journeys it goes with the app's first frame. */
export async function skipStartOverlay(page: Page) {
  await page.context().addInitScript(() => {
    Object.defineProperty(window, '__holvaneHideBoot', {
      get: () => () => document.getElementById('holvane-boot-loader')?.remove(),
      // Only pages of the app set it.
      set: () => {},
    })
  })
}
