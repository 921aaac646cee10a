import { CANONICAL_SITE_URL } from '@/lib/app/site'

const PRIVATE = ['/admin', '/messages', '/messages/', '/profile', '/wishlist', '/sell', '/login', '/signup']

/** What crawlers may read. A rule holds for every address that begins with it. */
export function renderRobots(): string {
  return [
    'User-agent: *',
    'Allow: /',
    // Else the rule for /sell would hide the sellers' pages too. The longer rule holds.
    'Allow: /seller/',
    ...PRIVATE.map((path) => `Disallow: ${path}`),
    '',
    `Sitemap: ${CANONICAL_SITE_URL}/sitemap.xml`,
    '',
  ].join('\n')
}
