/*
 * Shows a seller's active listings and, if there are some, the sold ones. `Storefront` reads the
 * block state and the counts, then renders a `Shelf` for each status, which loads its own pages.
 * The counts serve as headings, set the number of placeholders and tell the active shelf when it
 * is complete.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { PackageIcon } from 'lucide-react'
import { ListingGrid } from '@/components/listings/ListingGrid'
import { NextPage } from '@/components/ui/next-page'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import type { Tables } from '@/lib/backend/database-types'
import { mapListingRowToCard } from '@/lib/listings/listing-card-data'
import { blockQuery } from '@/lib/sellers/page/follow-queries'
import { sellerCountsQuery, sellerListingsQuery } from '@/lib/sellers/page/seller-queries'
import { useSellerViewer } from '@/lib/sellers/page/use-seller-viewer'

type Props = { seller: Tables<'profiles'> }

/** The listings that a seller offers and has sold. Hidden from a viewer who has blocked the seller. */
export function Storefront({ seller }: Props) {
  const { peerId } = useSellerViewer(seller.id)
  // Shares its cache entry with `BlockButton`, so blocking takes effect here at once.
  const { data: isBlocked } = useQuery(blockQuery(peerId, seller.id))
  const { data: counts } = useQuery(sellerCountsQuery(seller.id))
  if (isBlocked) {
    return (
      <Section title="Storefront" action="0 active" className="mt-0">
        <ListingGrid items={[]} />
      </Section>
    )
  }

  // Counts that haven't loaded are treated as 0, so the sold shelf isn't mounted and doesn't send
  // its query until a sale is known.
  const sold = counts?.sold ?? 0
  const soldTitle = (
    <span className="flex items-center gap-2">
      <PackageIcon aria-hidden className="size-4.5 text-ink-soft" />
      Recently Sold
    </span>
  )
  return (
    <>
      <Section title="Storefront" action={counts && `${counts.approved} active`} className="mt-0">
        <Shelf seller={seller} status="approved" total={counts?.approved} />
      </Section>
      {sold > 0 && (
        <Section title={soldTitle} action={`${sold} ${sold === 1 ? 'deal' : 'deals'} completed`}>
          <Shelf seller={seller} status="sold" total={sold} />
        </Section>
      )}
    </>
  )
}

function Shelf({
  seller,
  status,
  total,
}: Props & { status: 'approved' | 'sold'; total: number | undefined }) {
  const list = useInfiniteQuery(sellerListingsQuery(seller.id, status))
  // Shows at most four placeholders: a total of 2 gives 2, a total of 30 gives 4, and an unknown
  // total also gives 4.
  if (list.isPending) return <ListingGrid items={[]} loading skeletonCount={Math.min(total ?? 4, 4)} />
  // Checks for data rather than for an error, so a failure while loading a further page keeps the
  // listings already shown.
  if (!list.data) return <QueryError onRetry={list.refetch} />

  // Taken from the profile once and applied to each row, as these listings all belong to this
  // seller.
  const standing = { seller_verified: seller.verified, seller_tier: seller.seller_tier }
  const tiles = list.data.pages.flat().map((row) => mapListingRowToCard(row, standing))
  // The button for more goes away when the loaded tiles reach the total, such as 12 of 12. With an
  // unknown total it stays rendered. The sold shelf has no such button, so it stays at its first
  // page.
  return (
    <>
      <ListingGrid items={tiles} priorityCount={0} />
      {status === 'approved' && tiles.length !== total && <NextPage list={list} />}
    </>
  )
}
