import { Skeleton } from '@/components/ui/skeleton'
import { useLoadingFallbackDiagnostic } from '@/lib/base/use-loading-diagnostics'
import { listingCardClass } from './listing-card-class'

export function ListingCardSkeleton({ routeName }: { routeName?: string }) {
  useLoadingFallbackDiagnostic({
    active: true,
    kind: 'listing-skeleton',
    componentName: 'ListingCardSkeleton',
    routeName,
  })
  return (
    <div className={listingCardClass.frame}>
      <Skeleton className="aspect-3/4 rounded-none" />
      <div className={listingCardClass.body}>
        <Skeleton className="h-3 w-1/3" />
        <Skeleton className="mt-2 h-3.5 w-full" />
        <Skeleton className="mt-1.5 h-3.5 w-2/3" />
        <Skeleton className="mt-2.5 h-4 w-1/2" />
      </div>
    </div>
  )
}
