import type { Page } from '@playwright/test'

/** Lets the next write arrive, and its answer get lost on the way back. `place` ends its address. */
export async function loseAnswer(page: Page, place: string) {
  let isLost = false
  await page.route(
    (url) => url.pathname.endsWith(`/${place}`),
    async (route) => {
      if (isLost || !['POST', 'PATCH'].includes(route.request().method())) return route.fallback()
      isLost = true
      await route.fetch()
      await route.abort()
    },
  )
}
