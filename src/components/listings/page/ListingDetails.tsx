/*
 * Lays out the listing page from one record: breadcrumbs and cross-links on top, the gallery
 * beside a column of details, and further listings below. It works out once whether the seller is
 * looking and passes `isSeller` to the price, the reservation block and the actions, so that they
 * agree on the role. On narrow screens the two columns become one, with the gallery first, so the
 * order of the details is also their order on a phone.
 */
import { EcosystemBreadcrumbs } from '@/components/catalogue/ecosystem/EcosystemBreadcrumbs'
import { SaleConfirmationPanel } from '@/components/deals/sales/SaleConfirmationPanel'
import { ListingIntelligencePanel } from '@/components/discovery/market/ListingIntelligencePanel'
import { MarketContextStrip } from '@/components/discovery/market/MarketContextStrip'
import { GAMES } from '@/data/marketplace'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { labelOf } from '@/lib/listings/labels'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { HolvaneMarketReferenceBlock } from './HolvaneMarketReferenceBlock'
import { ItemNotices } from './ItemNotices'
import { ListingActions } from './ListingActions'
import { ListingCrossLinks } from './ListingCrossLinks'
import { ListingFacts } from './ListingFacts'
import { ListingGallery } from './ListingGallery'
import { ListingHeading } from './ListingHeading'
import { ListingQualityBadges } from './ListingQualityBadges'
import { MarketLinkedPrice } from './MarketLinkedPrice'
import { MoreListings } from './MoreListings'
import { ReservedBlock } from './ReservedBlock'
import { SellerBlock } from './SellerBlock'

export function ListingDetails({ listing }: { listing: ListingRecord }) {
  const { user } = useAuth()
  // Without a signed-in user this compares undefined with the seller's id, so a visitor gets the
  // buyer's view.
  const isSeller = user?.id === listing.seller_id
  const { game, title, status, rejection_reason, quantity_total } = listing
  // With several copies, some may be sold while others are still for sale.
  const mayHaveSale = status === 'sold' || quantity_total > 1
  // `minmax(0, …)` lets the columns shrink below the width of their content, so a strip of
  // thumbnails doesn't stretch the grid. The sale panel needs a user's id, so visitors don't get
  // it even when a sale may exist: an approved listing of 3 copies passes `mayHaveSale`, but not
  // the check for a user.
  return (
    <article>
      <div className="-mt-4">
        <EcosystemBreadcrumbs
          items={[
            { label: 'Browse', to: '/browse' },
            { label: labelOf(GAMES, game), to: '/browse', search: { game } },
            { label: title },
          ]}
        />
        <ListingCrossLinks listing={listing} />
      </div>
      <div className="grid grid-cols-1 items-start gap-4 md:grid-cols-[minmax(0,1.2fr)_minmax(0,1fr)] md:gap-6">
        <ListingGallery listing={listing} />
        <div className="grid grid-cols-1 gap-3.5">
          {isSeller && status === 'rejected' && rejection_reason && (
            <p className="wrap-anywhere rounded-md bg-bad/13 p-3 text-bad text-md">
              Rejected: {rejection_reason}
            </p>
          )}
          <ListingHeading listing={listing} />
          <HolvaneMarketReferenceBlock listing={listing} />
          <MarketLinkedPrice listing={listing} isSeller={isSeller} />
          <ListingQualityBadges listing={listing} />
          <MarketContextStrip listing={listing} />
          <ItemNotices listing={listing} />
          {mayHaveSale && user && <SaleConfirmationPanel listingId={listing.id} userId={user.id} />}
          {status === 'reserved' && <ReservedBlock listing={listing} isSeller={isSeller} />}
          <ListingActions listing={listing} isSeller={isSeller} />
          {listing.profiles && <SellerBlock seller={listing.profiles} />}
          <ListingIntelligencePanel listing={listing} />
          <ListingFacts listing={listing} />
        </div>
      </div>
      <MoreListings listing={listing} />
    </article>
  )
}
