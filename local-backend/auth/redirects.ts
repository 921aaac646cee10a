import { isLoopback } from '../http/loopback.ts'

/** Where the phone app takes up a sign-in. */
const DEEP_LINK = 'holvane://auth/callback'

/**
 * The address to which a sign-in leads back. Sessions travel in it, so an address that is neither the site
 * nor the phone app gives way to the site's home page.
 */
export function safeRedirect(wanted: string | null | undefined, siteUrl: string): URL {
  const home = new URL('/', siteUrl)
  const url = wanted ? URL.parse(wanted) : null
  if (!url) return home
  const isDeepLink = `${url.protocol}//${url.host}${url.pathname}` === DEEP_LINK
  return isDeepLink || originOf(url) === originOf(home) ? url : home
}

/** "localhost" and "127.0.0.1" are the same site on this machine. */
function originOf(url: URL): string {
  return `${url.protocol}//${isLoopback(url.hostname) ? 'localhost' : url.hostname}:${url.port}`
}

/** The client library reads sessions and errors from the fragment, which browsers never send to a server. */
export function withFragment(url: URL, values: Record<string, string | number>): URL {
  const target = new URL(url)
  target.hash = new URLSearchParams(
    Object.entries(values).map(([key, value]) => [key, String(value)]),
  ).toString()
  return target
}

export function redirect(target: URL): Response {
  return new Response(null, {
    status: 303,
    headers: { location: target.href, 'cache-control': 'no-store', 'referrer-policy': 'no-referrer' },
  })
}
