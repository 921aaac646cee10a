import { CANONICAL_SITE_URL } from '@/lib/app/site'

const PRIVATE = ['/admin', '/messages', '/messages/', '/profile', '/wishlist', '/sell', '/login', '/signup']

/** Returns the `robots.txt`. A rule applies to every path that starts with it. */
export function renderRobots(): string {
  return [
    'User-agent: *',
    'Allow: /',
    // The rule for /sell also matches the sellers' pages. This longer rule takes precedence.
    'Allow: /seller/',
    ...PRIVATE.map((path) => `Disallow: ${path}`),
    '',
    `Sitemap: ${CANONICAL_SITE_URL}/sitemap.xml`,
    '',
  ].join('\n')
}
