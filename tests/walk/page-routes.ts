import { readFileSync } from 'node:fs'

const tree = readFileSync('src/routeTree.gen.ts', 'utf8')
const [, declared] = /interface FileRoutesByTo \{([^}]*)\}/.exec(tree)!

/** From the generated route tree, so that a page added later is walked too. */
export const PAGE_ROUTES = [...declared!.matchAll(/'([^']+)':/g)]
  .map(([, route]) => route!)
  .filter((route) => !/^\/(api\/|brenvik\/|robots\.txt|sitemap\.xml)/.test(route))

/** The route that answers an address. As in the router, a fixed name goes before a parameter. */
export function routeOf(address: string): string | undefined {
  const path = new URL(address, 'http://site').pathname.replace(/(.)\/$/, '$1')
  const parameters = (route: string) => route.split('$').length
  return PAGE_ROUTES.filter((route) => new RegExp(`^${route.replace(/\$\w+/g, '[^/]+')}$`).test(path)).sort(
    (a, b) => parameters(a) - parameters(b),
  )[0]
}
