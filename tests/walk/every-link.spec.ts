import type { Page } from '@playwright/test'
import { expect, signIn, test } from '../journeys/page'
import { inspectPage, loadAnew, moveWithinApp } from './inspect-page'
import { PAGE_ROUTES, routeOf } from './page-routes'
import { findUnlinkedPages, keepDeck, type Walker } from './unlinked-pages'

const WALKERS: Walker[] = ['visitor', 'seller', 'admin']
const TABS_AT_ONCE = 2

/** With WALK_PICTURES=<folder>, the walk saves a screenshot of every page, WALK_WIDTH pixels wide. */
const { WALK_PICTURES, WALK_WIDTH = '390' } = process.env
const width = Number(WALK_WIDTH)
test.use({
  viewport: { width, height: 844 },
  isMobile: width < 768,
  reducedMotion: 'reduce',
})

// The walk listens to the console itself, so that it can tell which page an error comes from.
test.use({ expectedComplaints: /./ })

test('every link leads to a sound page, and every page is reached', async ({ openDevice }) => {
  const walks = await Promise.all(
    WALKERS.map(async (walker) => {
      // Opens each tab in its own window, since background tabs only render once a second.
      const tabs = await Promise.all(Array.from({ length: TABS_AT_ONCE }, () => openDevice()))
      for (const tab of tabs) {
        await (walker === 'visitor' ? tab.goto('/terms') : signIn(tab, walker, '/terms'))
        await keepDeck(tab)
      }
      const entrances = await findUnlinkedPages(walker)

      const walk = startWalk(walker, tabs)
      await walk.follow(['/'])
      await walk.follow(entrances)
      return walk
    }),
  )
  expect.soft(walks.flatMap(({ faults }) => faults.sort())).toEqual([])
  expect(PAGE_ROUTES.filter((route) => !walks.some(({ reached }) => reached.has(route)))).toEqual([])
})

function startWalk(walker: Walker, tabs: Page[]) {
  const faults: string[] = []
  const chosen = new Set<string>()
  const reached = new Set<string>()

  /**
   * Visits one page of each route, and follows its links. Works in rounds, so that the choice of pages
   * doesn't depend on which tab is faster.
   */
  async function follow(addresses: string[]) {
    const round = addresses.filter(isOfNewRoute)
    if (round.length === 0) return
    const linksOf = new Map<string, string[]>()
    const waiting = round.values()
    const visitWaiting = async (tab: Page) => {
      for (const address of waiting) linksOf.set(address, await visit(tab, address))
    }
    await Promise.all(tabs.map(visitWaiting))
    await follow(round.flatMap((address) => linksOf.get(address)!))
  }

  function isOfNewRoute(address: string) {
    const route = routeOf(address)!
    if (chosen.has(route)) return false
    chosen.add(route)
    return true
  }

  async function visit(tab: Page, address: string) {
    const route = routeOf(address)!
    const found = await inspectPage(tab, address, walker === 'visitor' ? loadAnew : moveWithinApp)
    const deadLinks = found.links.filter((link) => !routeOf(link)).map((link) => `${link} is no page`)
    faults.push(...[...found.faults, ...deadLinks].map((fault) => `${walker} on ${address}: ${fault}`))
    reached.add(routeOf(tab.url()) === '/login' ? '/login' : route)
    if (WALK_PICTURES) {
      const path = `${WALK_PICTURES}/${walker}${route.replace(/[/$]+/g, '_')}.png`
      await tab.screenshot({ path, fullPage: true })
    }
    return found.links.filter(routeOf)
  }

  return { follow, faults, reached }
}
