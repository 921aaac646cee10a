import { Skeleton } from '@/components/ui/skeleton'
import { type LoadingPlace, useLoadingFallbackDiagnostic } from '@/lib/base/use-loading-diagnostics'

type SetGridSkeletonProps = LoadingPlace & {
  count?: number
  label?: string
  /** The layout of the sets that are loading: a grid of tiles, or rows with a small picture. */
  variant?: 'tile' | 'row'
}

export function SetGridSkeleton({
  count = 6,
  label = 'Loading card sets…',
  variant = 'tile',
  routeName,
  replacesRouteContent = true,
}: SetGridSkeletonProps) {
  useLoadingFallbackDiagnostic({
    active: true,
    kind: 'set-grid-skeleton',
    componentName: 'SetGridSkeleton',
    routeName,
    replacesRouteContent,
  })
  const places = Array.from({ length: count }, (_, place) => place)

  if (variant === 'row') {
    return (
      <div role="status" aria-label={label} className="flex flex-col gap-3">
        {places.map((place) => (
          <div key={place} className="flex items-center gap-3">
            <Skeleton className="size-16 shrink-0" />
            <div className="flex flex-1 flex-col gap-2">
              <Skeleton className="h-4 w-3/4" />
              <Skeleton className="h-3 w-1/2" />
              <Skeleton className="h-3 w-1/3" />
            </div>
          </div>
        ))}
        <span className="sr-only">{label}</span>
      </div>
    )
  }
  return (
    <div role="status" aria-label={label}>
      <div className="grid grid-cols-2 gap-3 lg:grid-cols-3">
        {places.map((place) => (
          <div key={place} className="flex flex-col gap-2">
            <Skeleton className="aspect-video" />
            <Skeleton className="h-4 w-2/3" />
            <Skeleton className="h-3 w-1/2" />
          </div>
        ))}
      </div>
      <p className="mt-4 text-center text-ink-faint text-xs">{label}</p>
    </div>
  )
}
