/*
 * Shows the page of one auction, chosen by the id in the route. The auction and its bids are
 * separate queries, and only the auction decides whether the page appears, so slow or failed bids
 * don't hide the rest. Once the auction has loaded, a view signal is sent, and its game, category
 * and set also select the related strips below.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { GavelIcon } from 'lucide-react'
import { useEffect } from 'react'
import { RelatedAuctionsStrip } from '@/components/discovery/related/RelatedAuctionsStrip'
import { RelatedListingsStrip } from '@/components/discovery/related/RelatedListingsStrip'
import { BackLink } from '@/components/ui/back-link'
import { EmptyState } from '@/components/ui/empty-state'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { type AuctionRecord, auctionQuery, bidsQuery } from '@/lib/community/auctions/auction-queries'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'
import { AuctionGallery } from './AuctionGallery'
import { AuctionHeading } from './AuctionHeading'
import { BidHistory } from './BidHistory'
import { BidPanel } from './BidPanel'

const route = getRouteApi('/auctions/$id')

export function AuctionDetail() {
  const { id } = route.useParams()
  return (
    <div className="grid grid-cols-1 gap-3">
      <BackLink to="/auctions">All auctions</BackLink>
      {/* The key clears the input when another auction opens. */}
      <OpenedAuction key={id} id={id} />
    </div>
  )
}

function OpenedAuction({ id }: { id: string }) {
  const { data: auction, isPending, refetch } = useQuery(auctionQuery(id))
  const bids = useQuery(bidsQuery(id))
  // Has to stay above the early returns, because React needs the same hooks in the same order on
  // every render. It therefore also receives undefined and null.
  useViewSignal(auction)

  if (isPending) return <Placeholders count={2} className="h-88" />
  // Undefined after loading means the query failed without any data, so a retry is offered. Null
  // is a successful answer that there is no such auction.
  if (auction === undefined) return <QueryError onRetry={refetch} />
  if (auction === null) return <EmptyState icon={GavelIcon} title="Auction not found." />
  const relation = { game: auction.game, category: auction.category, setName: auction.set_name }
  // The bid panel gets an empty list until bids arrive, while the history gets the whole query and
  // can tell loading or failure from no bids.
  return (
    <article>
      <div className="grid grid-cols-1 items-start gap-4 md:grid-cols-2 md:gap-6">
        <AuctionGallery auction={auction} />
        <div className="grid grid-cols-1 gap-3.5">
          <AuctionHeading auction={auction} />
          <BidPanel auction={auction} bids={bids.data ?? []} />
        </div>
      </div>
      {auction.description && (
        <Section title="Description">
          <p className="whitespace-pre-line text-ink-soft">{auction.description}</p>
        </Section>
      )}
      <Section title="Bid history">
        <BidHistory query={bids} />
      </Section>
      <RelatedAuctionsStrip {...relation} excludeId={id} />
      <RelatedListingsStrip {...relation} />
    </article>
  )
}

function useViewSignal(auction: AuctionRecord | null | undefined) {
  useEffect(() => {
    // Nothing is sent while loading or for an auction that wasn't found. The effect runs again
    // whenever the query supplies a different auction object.
    if (!auction) return
    const { id: targetId, game, category, set_name: setName } = auction
    void trackSignal({ type: 'view_auction', targetId, game, category, setName })
  }, [auction])
}
