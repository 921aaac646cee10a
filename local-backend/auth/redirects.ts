import { isLoopback } from '../http/loopback.ts'

/** The URL that opens the phone app to complete a sign-in. */
const DEEP_LINK = 'holvane://auth/callback'

/**
 * Returns the page to which a mail link or a sign-in redirects: `wanted`, or the home page if `wanted` is
 * outside the site. The redirect contains the session, and anybody can request a mail for somebody else's
 * account.
 */
export function safeRedirect(wanted: string | null | undefined, siteUrl: string): URL {
  const home = new URL('/', siteUrl)
  const url = wanted ? URL.parse(wanted) : null
  return url && originOf(url) === originOf(home) ? url : home
}

/**
 * Returns the page to which a sign-in redirects with a code. Its URL contains no session, so it may also open
 * the phone app in which the sign-in was started.
 */
export function safeCodeRedirect(wanted: string | null, siteUrl: string): URL {
  const url = wanted ? URL.parse(wanted) : null
  const isDeepLink = url && `${url.protocol}//${url.host}${url.pathname}` === DEEP_LINK
  return isDeepLink ? url : safeRedirect(wanted, siteUrl)
}

/** Returns a URL's origin. All names of this machine, such as "127.0.0.1", count as "localhost". */
function originOf(url: URL): string {
  return `${url.protocol}//${isLoopback(url.hostname) ? 'localhost' : url.hostname}:${url.port}`
}

/**
 * Puts values into the URL's fragment, from which the client library reads sessions and errors. Browsers
 * never send the fragment to a server.
 */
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
