import { createFileRoute } from '@tanstack/react-router'
import { AuctionsIndex } from '@/components/community/auctions/AuctionsIndex'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { AUCTION_TABS } from '@/lib/community/auctions/auction-tabs'

export const Route = createFileRoute('/auctions/')({
  validateSearch: strictSearch({ sort: strict.oneOf(AUCTION_TABS.map(({ value }) => value)) }),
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
