/*
 * Links a listing to its card, market and deck pages, or renders nothing when `findCardLinks` has
 * no links for it.
 */
import { CoinsIcon, EyeIcon, PackageIcon } from 'lucide-react'
import { EcosystemCrossLinks } from '@/components/catalogue/ecosystem/EcosystemCrossLinks'
import { findCardLinks } from '@/lib/listings/page/card-links'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

export function ListingCrossLinks({ listing }: { listing: ListingRecord }) {
  const links = findCardLinks(listing)
  if (!links) return null
  // The market entry takes its destination from `links.market`, while the other two have fixed
  // routes and take just their parameters or search from the links.
  return (
    <EcosystemCrossLinks
      className="mb-3"
      items={[
        { label: 'View Card', icon: EyeIcon, to: '/card/$game/$slug', params: links.card },
        { label: 'View Market', icon: CoinsIcon, ...links.market },
        { label: 'View Decks', icon: PackageIcon, to: '/meta', search: links.decks },
      ]}
    />
  )
}
