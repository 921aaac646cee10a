import { readFileSync } from 'node:fs'

const tree = readFileSync('src/routeTree.gen.ts', 'utf8')
const [, declared] = /interface FileRoutesByTo \{([^}]*)\}/.exec(tree)!

/** All routes of pages, from the generated route tree, so that the walk also covers new ones. */
export const PAGE_ROUTES = [...declared!.matchAll(/'([^']+)':/g)]
  .map(([, route]) => route!)
  .filter((route) => !/^\/(api\/|brenvik\/|robots\.txt|sitemap\.xml)/.test(route))

/** Returns the route of a URL. As in the router, a fixed name wins over a parameter. */
export function routeOf(address: string): string | undefined {
  const path = new URL(address, 'http://site').pathname.replace(/(.)\/$/, '$1')
  const parameters = (route: string) => route.split('$').length
  return PAGE_ROUTES.filter((route) => new RegExp(`^${route.replace(/\$\w+/g, '[^/]+')}$`).test(path)).sort(
    (a, b) => parameters(a) - parameters(b),
  )[0]
}
