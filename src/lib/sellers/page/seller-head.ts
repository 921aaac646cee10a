import type { QueryClient } from '@tanstack/react-query'
import { setPageStatus } from '@/lib/app/router/page-status'
import { CANONICAL_SITE_URL } from '@/lib/app/site'
import type { Tables } from '@/lib/backend/database-types'
import { isUuid } from '@/lib/base/is-uuid'
import { trustIndicatorsQuery, trustStatsQuery, userBadgesQuery } from '@/lib/sellers/trust/trust-queries'
import { followerCountQuery } from './follow-queries'
import { sellerCountsQuery, sellerListingsQuery, sellerProfileQuery } from './seller-queries'

/** Loads the first screen of a seller's page into the cache, and returns the page's head. */
export async function loadSellerHead(queryClient: QueryClient, id: string) {
  const profile = isUuid(id) ? await loadSeller(queryClient, id) : null
  // Search engines drop a page that is gone (404), and retry one that could not be read (503).
  if (!profile) setPageStatus(profile === null ? 404 : 503)
  return sellerHead(id, profile)
}

/** Returns the seller's profile; `undefined` if it couldn't be read. */
async function loadSeller(queryClient: QueryClient, id: string) {
  const query = sellerProfileQuery(id)
  const cached = queryClient.getQueryData(query.queryKey)
  if (cached) return cached
  const [profile] = await Promise.all([
    queryClient.fetchQuery(query).catch(() => undefined),
    queryClient.prefetchQuery(trustStatsQuery(id)),
    queryClient.prefetchQuery(trustIndicatorsQuery(id)),
    queryClient.prefetchQuery(userBadgesQuery(id)),
    queryClient.prefetchQuery(sellerCountsQuery(id)),
    queryClient.prefetchQuery(followerCountQuery(id)),
    queryClient.prefetchInfiniteQuery(sellerListingsQuery(id, 'approved')),
  ])
  // Removes the failed queries, so that the browser retries them.
  if (typeof window === 'undefined')
    queryClient.removeQueries({ predicate: ({ state }) => state.status === 'error' })
  return profile
}

function sellerHead(id: string, profile: Tables<'profiles'> | null | undefined) {
  const name = profile?.display_name || profile?.username || 'Seller'
  const title = `${name} — Seller on Holvane`
  const description = `Browse listings from ${name}${profile?.location ? ` in ${profile.location}` : ''} on Holvane.`
  return {
    meta: [
      { title },
      { name: 'description', content: description },
      { property: 'og:title', content: title },
      { property: 'og:description', content: description },
      { property: 'og:type', content: 'profile' },
      { name: 'robots', content: 'index,follow' },
    ],
    links: [{ rel: 'canonical', href: `${CANONICAL_SITE_URL}/seller/${encodeURIComponent(id)}` }],
  }
}
