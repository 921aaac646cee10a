import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { LFMatchesOnListing } from '@/components/community/lf/LFMatchesOnListing'
import { RelatedAuctionsStrip } from '@/components/discovery/related/RelatedAuctionsStrip'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { Section } from '@/components/ui/section'
import { CATEGORIES } from '@/data/marketplace'
import { labelOf } from '@/lib/listings/labels'
import {
  type ListingRecord,
  pastSalesQuery,
  similarListingsQuery,
} from '@/lib/listings/page/listing-page-queries'
import { NoSimilarEcosystemActions } from './NoSimilarEcosystemActions'

/** LF posts for the item, similar listings and auctions, and past sales. */
export function MoreListings({ listing }: { listing: ListingRecord }) {
  const { category, game } = listing
  const { data: similar = [], isSuccess } = useQuery(similarListingsQuery(listing))
  const { data: sold = [] } = useQuery(pastSalesQuery(listing))
  // Only the ids of cards can be searched for, not those of boxes and accessories, which contain a colon.
  const isCard = !listing.card_id?.includes(':')
  const soldItem = (isCard && listing.card_id) || listing.set_name
  return (
    <>
      <LFMatchesOnListing listingId={listing.id} listingTitle={listing.title} listingGame={game} />
      {isSuccess && similar.length === 0 && <NoSimilarEcosystemActions listing={listing} />}
      {similar.length > 0 && (
        <Section
          title="Similar listings"
          action={
            <Link to="/browse" search={{ category, game }}>
              See all →
            </Link>
          }
          className="mt-8"
        >
          <ListingGrid items={similar} priorityCount={0} />
        </Section>
      )}
      <RelatedAuctionsStrip game={game} category={category} setName={listing.set_name} />
      {sold.length > 0 && (
        <Section
          title="Historical sales"
          action={
            <Link to="/sold" search={soldItem ? { q: soldItem } : { category, game }}>
              See all →
            </Link>
          }
          className="mt-8"
        >
          <p className="mb-3 text-ink-soft text-md">
            Past sold prices for similar {labelOf(CATEGORIES, category).toLowerCase()}.
          </p>
          <ListingGrid items={sold} priorityCount={0} />
        </Section>
      )}
    </>
  )
}
