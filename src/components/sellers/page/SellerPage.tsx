/*
 * Opens a seller's page from the ID in the address. `SellerPage` checks the form of the ID first,
 * then `OpenedSeller` loads the profile and passes the row to the sections below it. Sections that
 * need more data fetch it themselves, so they mount only once the profile exists.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { UserXIcon } from 'lucide-react'
import { TrustProfileBlock } from '@/components/sellers/trust/TrustProfileBlock'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { isUuid } from '@/lib/base/is-uuid'
import { sellerProfileQuery } from '@/lib/sellers/page/seller-queries'
import { BlockButton } from './BlockButton'
import { SellerFigures } from './SellerFigures'
import { SellerHeader } from './SellerHeader'
import { SellerLoading } from './SellerLoading'
import { SellerPreferences } from './SellerPreferences'
import { SellerTabs } from './SellerTabs'

/**
 * Gives access to the route's typed parameters without importing the route itself, which avoids an
 * import cycle.
 */
const route = getRouteApi('/seller/$id')

/**
 * A malformed ID goes straight to "not found" without a request. The key remounts everything when
 * the viewer moves from one seller to another, so local state doesn't carry over.
 */
export function SellerPage() {
  const { id } = route.useParams()
  return isUuid(id) ? <OpenedSeller key={id} id={id} /> : <NotFound />
}

function OpenedSeller({ id }: { id: string }) {
  // The route's loader has already retried a failed query, so mounting doesn't retry it.
  const { data: seller, isPending, refetch } = useQuery({ ...sellerProfileQuery(id), retryOnMount: false })
  // The order matters: while pending, `seller` is also undefined and would otherwise show as an
  // error.
  if (isPending) return <SellerLoading />
  // Undefined means that the load failed and can be retried, while null is a successful answer
  // without a profile. A plain falsy check would tell viewers that a seller is gone after a mere
  // network error.
  if (seller === undefined)
    return <QueryError message="Unable to load this seller. Please try again." onRetry={refetch} />
  if (seller === null) return <NotFound />
  return (
    <div className="grid grid-cols-1 gap-4">
      <SellerHeader seller={seller} />
      {seller.bio && (
        <p className="wrap-anywhere whitespace-pre-line border-gold/55 border-l-2 pl-3 text-ink-soft">
          {seller.bio}
        </p>
      )}
      <TrustProfileBlock userId={seller.id} />
      <SellerFigures seller={seller} />
      <SellerPreferences seller={seller} />
      <BlockButton sellerId={seller.id} />
      <SellerTabs seller={seller} />
    </div>
  )
}

/**
 * Serves both a malformed ID and a profile that came back as null.
 */
function NotFound() {
  const browse = (
    <Button variant="main" asChild>
      <Link to="/browse">Browse listings</Link>
    </Button>
  )
  return (
    <EmptyState icon={UserXIcon} title="Seller not found" action={browse} className="mt-8">
      This account doesn't exist, or no longer does.
    </EmptyState>
  )
}
