import { isLoopback } from '../http/loopback.ts'

/** Where the phone app takes up a sign-in. */
const DEEP_LINK = 'holvane://auth/callback'

/**
 * The page to which a mail's link leads. The session travels in its address, and anybody can ask for a mail to anybody:
 * an address outside the site gives way to the site's home page.
 */
export function safeRedirect(wanted: string | null | undefined, siteUrl: string): URL {
  const home = new URL('/', siteUrl)
  const url = wanted ? URL.parse(wanted) : null
  return url && originOf(url) === originOf(home) ? url : home
}

/** With a code in place of the session, a sign-in may also lead back to the phone app that it was started in. */
export function safeCodeRedirect(wanted: string | null, siteUrl: string): URL {
  const url = wanted ? URL.parse(wanted) : null
  const isDeepLink = url && `${url.protocol}//${url.host}${url.pathname}` === DEEP_LINK
  return isDeepLink ? url : safeRedirect(wanted, siteUrl)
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
