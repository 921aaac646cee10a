import { Skeleton } from '@/components/ui/skeleton'
import { type LoadingPlace, useLoadingFallbackDiagnostic } from '@/lib/base/use-loading-diagnostics'

type CardGridSkeletonProps = LoadingPlace & { count?: number; label?: string }

export function CardGridSkeleton({
  count = 8,
  label = 'Searching cards…',
  routeName,
  replacesRouteContent = true,
}: CardGridSkeletonProps) {
  useLoadingFallbackDiagnostic({
    active: true,
    kind: 'card-grid-skeleton',
    componentName: 'CardGridSkeleton',
    routeName,
    replacesRouteContent,
  })
  const places = Array.from({ length: count }, (_, place) => place)
  return (
    <div role="status" aria-label={label}>
      <div className="grid grid-cols-2 gap-3 sm:grid-cols-3 lg:grid-cols-4">
        {places.map((place) => (
          <div key={place} className="flex flex-col gap-2">
            <Skeleton className="aspect-5/7" />
            <Skeleton className="h-4 w-3/4" />
            <Skeleton className="h-3 w-1/2" />
          </div>
        ))}
      </div>
      <p className="mt-4 text-center text-ink-faint text-xs">{label}</p>
    </div>
  )
}
