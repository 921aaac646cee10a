/*
 * Builds the browse page's title, meta tags and canonical link from the search text, game and
 * category. The other filters don't change them.
 */
import { CANONICAL_SITE_URL } from '@/lib/app/site'
import type { BrowseSearch } from './browse-search'

export function browseHead({ q, game, category }: BrowseSearch) {
  // Drops missing and empty values, so an empty search text adds no pair of quotes.
  const parts = [q && `"${q}"`, game, category].filter(Boolean)
  // Without parts the inner join is empty and filtered out, which leaves "Marketplace | Holvane"
  // without a leading dash.
  const title = `${[parts.join(' · '), 'Marketplace'].filter(Boolean).join(' — ')} | Holvane`
  const description =
    parts.length > 0
      ? `Shop ${parts.join(', ')} on Holvane. Verified sellers, secure transactions.`
      : 'Browse trading card listings — sealed products, slabs, singles & accessories from verified sellers.'
  return {
    meta: [
      { title },
      { name: 'description', content: description },
      { property: 'og:title', content: title },
      { property: 'og:description', content: description },
      { name: 'robots', content: 'index,follow' },
    ],
    // All searches are views of one page, which search engines should index only once.
    links: [{ rel: 'canonical', href: `${CANONICAL_SITE_URL}/browse` }],
  }
}
