/*
 * Serves the auctions list, with the chosen tab held in the `sort` search value. The validated
 * value is narrowed to the loader's deps and then passed to `auctionsQuery`, so the prefetched
 * list matches the tab in the URL.
 */
import { createFileRoute } from '@tanstack/react-router'
import { AuctionsIndex } from '@/components/community/auctions/AuctionsIndex'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { auctionsQuery } from '@/lib/community/auctions/auction-list-queries'
import { AUCTION_TABS } from '@/lib/community/auctions/auction-tabs'

/**
 * The accepted values come from `AUCTION_TABS`, so a tab added there becomes valid in the URL
 * without a change here.
 */
const validateSearch = strictSearch({ sort: strict.oneOf(AUCTION_TABS.map(({ value }) => value)) })

export const Route = createFileRoute('/auctions/')({
  validateSearch,
  // A URL without `sort` counts as 'ending', so `/auctions` and `/auctions?sort=ending` ask for
  // the same list.
  loaderDeps: ({ search: { sort = 'ending' } }) => ({ sort }),
  loader: ({ context: { queryClient }, deps }) =>
    prefetchOnServer(() => [queryClient.prefetchQuery(auctionsQuery(deps.sort))]),
  head: () => ({
    meta: [
      { title: 'Auctions — Holvane' },
      { name: 'description', content: 'Live TCG auctions for grails, slabs, and chase cards.' },
      { property: 'og:title', content: 'Auctions — Holvane' },
      { property: 'og:description', content: 'Bid on premium trading cards and collectibles.' },
    ],
  }),
  component: AuctionsIndex,
})
