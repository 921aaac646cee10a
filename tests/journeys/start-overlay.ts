import type { Page } from '@playwright/test'

declare global {
  interface Window {
    isAppAlive?: boolean
  }
}

/**
 * The overlay of the start stays for 1.5 s on a quick machine, and on a busy one it goes before the app has come to
 * life, so that what is typed is lost. In journeys it goes with the app's first frame, and opening a page waits for that.
 */
export async function skipStartOverlay(page: Page) {
  await page.context().addInitScript(() => {
    const hideAtOnce = () => {
      document.getElementById('holvane-boot-loader')?.remove()
      window.isAppAlive = true
    }
    Object.defineProperty(window, '__holvaneHideBoot', {
      get: () => hideAtOnce,
      // Only pages of the app set it.
      set: () => Object.assign(window, { isAppAlive: false }),
    })
  })

  const { goto, reload } = page
  async function onceAlive<Answer>(opening: Promise<Answer>) {
    const answer = await opening
    await page.waitForFunction(() => window.isAppAlive !== false)
    return answer
  }
  page.goto = (...args) => onceAlive(goto.apply(page, args))
  page.reload = (...args) => onceAlive(reload.apply(page, args))
}
