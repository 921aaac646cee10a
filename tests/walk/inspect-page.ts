import type { ConsoleMessage, Page } from '@playwright/test'
import { findAccessibilityFaults, isComplaint } from '../journeys/page'
import { type Requests, watchRequests } from './requests'

const ERROR_SCREEN = /^(Something went wrong|Page not found|This page didn't load)$|not found$/i

/** Opens a page, and returns what went wrong on the way. */
export type Arrival = (page: Page, address: string) => Promise<string[]>

/** Loads a page from outside: the server renders it, and the browser hydrates it. */
export const loadAnew: Arrival = async (page, address) => {
  const answer = await page.goto(address)
  return answer?.ok() ? [] : [`answered ${answer?.status()}`]
}

/**
 * Opens a page like a link in the running app. Used for members: the server doesn't know their session, and
 * renders the same page for everybody.
 */
export const moveWithinApp: Arrival = async (page, address) => {
  await page.evaluate((href) => window.__TSR_ROUTER__!.navigate({ href }), address)
  return []
}

/** Returns what is wrong with the page, and where its links lead. */
export async function inspectPage(page: Page, address: string, arrive: Arrival) {
  const faults: string[] = []
  const stopListening = listenForErrors(page, faults)
  const requests = watchRequests(page)
  faults.push(...(await arrive(page, address)))
  await scrollThrough(page, requests)

  const errorScreens = await page.getByRole('heading', { name: ERROR_SCREEN }).allInnerTexts()
  faults.push(...errorScreens.map((title) => `shows "${title}"`))
  const overflow = await page.evaluate(
    () => document.documentElement.scrollWidth - document.documentElement.clientWidth,
  )
  if (overflow > 0) faults.push(`scrolls sideways by ${overflow} px`)
  faults.push(...(await findAccessibilityFaults(page)))

  const links = await page
    .locator('a[href^="/"]')
    .evaluateAll((all) => all.map((a) => a.getAttribute('href')!))
  stopListening()
  requests.stop()
  return { faults, links }
}

function listenForErrors(page: Page, faults: string[]) {
  const onError = (error: Error) => faults.push(`throws ${error.message}`)
  const onMessage = (message: ConsoleMessage) => {
    if (isComplaint(message)) faults.push(`logs ${message.text()} ${message.location().url}`)
  }
  page.on('pageerror', onError).on('console', onMessage)
  return () => page.off('pageerror', onError).off('console', onMessage)
}

/** Scrolls to the end, since sections and pictures further down load only when they come near. */
async function scrollThrough(page: Page, requests: Requests) {
  await requests.settled()
  while (await page.evaluate(scrollOneScreen)) await requests.settled()
  await page.evaluate(() => scrollTo({ top: 0, behavior: 'instant' }))
}

function scrollOneScreen() {
  const before = scrollY
  scrollBy({ top: innerHeight, behavior: 'instant' })
  return scrollY > before
}
