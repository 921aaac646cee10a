import { expect, type Page, type Request } from '@playwright/test'

export type Requests = ReturnType<typeof watchRequests>

/** Tells when a page has no more pending requests, even long after it has loaded. */
export function watchRequests(page: Page) {
  const open = new Set<Request>()
  let started = 0
  const onStart = (request: Request) => {
    // The pending requests of the previous page end without an event.
    if (request.isNavigationRequest()) open.clear()
    open.add(request)
    started++
  }
  const onEnd = (request: Request) => open.delete(request)
  page.on('request', onStart).on('requestfinished', onEnd).on('requestfailed', onEnd)

  async function isQuiet() {
    const before = started
    if (open.size > 0) return false
    await page.evaluate(drawAndRest)
    return started === before
  }

  return {
    settled: () => expect.poll(isQuiet, { intervals: [50], timeout: 120_000 }).toBe(true),
    stop: () => page.off('request', onStart).off('requestfinished', onEnd).off('requestfailed', onEnd),
  }
}

/**
 * Waits until the browser is idle. By then, all responses are rendered, and the requests that they cause are
 * pending.
 */
async function drawAndRest() {
  for (const _ of [1, 2]) {
    await new Promise(requestAnimationFrame)
    await scheduler.postTask(() => {}, { priority: 'background' })
  }
}
