import { setTimeout } from 'node:timers/promises'
import { expect, type Page } from '@playwright/test'

/**
 * Lets the next write arrive, and its answer get lost on the way back. `place` ends its address. In place of the app, a
 * proxy answers.
 */
export async function loseAnswer(page: Page, place: string) {
  let isLost = false
  await page.route(
    (url) => url.pathname.endsWith(`/${place}`),
    async (route) => {
      if (isLost || !['POST', 'PATCH'].includes(route.request().method())) return route.fallback()
      isLost = true
      await route.fetch()
      await (route.request().url().includes('/_serverFn/') ? route.fulfill({ status: 502 }) : route.abort())
    },
  )
}

/** From now on, as on a slow line. `place` is a table or a server function. */
export const delayAnswers = (page: Page, place: string) =>
  page.route(
    (url) => url.pathname.endsWith(`/${place}`),
    async (route) => {
      await setTimeout(1000)
      await route.fallback()
    },
  )

/**
 * Until the returned function is called, nothing is answered and only writes to `place` arrive. The browser learns that
 * the others have failed; of these it hears nothing.
 */
export async function loseConnection(page: Page, place: string) {
  let isAway = true
  await page.route(/\/(rest\/v1|_serverFn)\//, async (route) => {
    const request = route.request()
    if (!isAway) await route.fallback()
    else if (request.method() === 'POST' && new URL(request.url()).pathname.endsWith(`/${place}`))
      await route.fetch()
    else await route.abort()
  })
  return () => {
    isAway = false
  }
}

/** Until the page has given up, which takes it ten seconds of the clock that the journey has installed. */
export const waitInVain = (page: Page) =>
  expect(async () => {
    await page.clock.fastForward(1000)
    expect(await page.locator('button[aria-busy]').count()).toBe(0)
  }).toPass({ intervals: [50] })
