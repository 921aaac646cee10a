import { setTimeout } from 'node:timers/promises'
import { expect, type Page } from '@playwright/test'

/**
 * Lets the next write reach the backend, but loses its response. `place` is the last part of its URL. The
 * response of a server function is replaced with a proxy's error.
 */
export async function loseResponse(page: Page, place: string) {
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

/** Delays all requests to `place`, a table or a server function, from now on, as on a slow connection. */
export const delayResponses = (page: Page, place: string) =>
  page.route(
    (url) => url.pathname.endsWith(`/${place}`),
    async (route) => {
      await setTimeout(1000)
      await route.fallback()
    },
  )

/**
 * Loses the connection to tables and server functions until the returned function is called. Only POST
 * requests to `place` reach the backend, and never get a response; all others fail immediately.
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

/** Waits until the page has given up, by advancing the fake clock that the journey has installed. */
export const advancePastTimeout = (page: Page) =>
  expect(async () => {
    await page.clock.fastForward(1000)
    expect(await page.locator('button[aria-busy]').count()).toBe(0)
  }).toPass({ intervals: [50] })
