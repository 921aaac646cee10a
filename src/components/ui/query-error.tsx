import { TriangleAlertIcon } from 'lucide-react'
import { isChunkLoadError } from '@/lib/base/chunk-load-error'
import { cn } from '@/lib/base/cn'
import { refreshPage } from '@/lib/base/entered-input'
import { plainMessage } from '@/lib/base/plain-message'
import { type LoadingPlace, useLoadingFallbackDiagnostic } from '@/lib/base/use-loading-diagnostics'
import { Button } from './button'

type QueryErrorProps = LoadingPlace & {
  message?: string
  /** The error's own message; it is shown in plain words. */
  detail?: string
  /** Typically the failed query's `refetch`. */
  onRetry?: () => unknown
  /** Less padding, for cards and lists. */
  compact?: boolean
  /** Names the box in the runtime diagnostics. */
  componentName?: string
}

/** An error box, shown in place of a failed query's data. */
export function QueryError({
  message = 'Unable to load data. Please try again.',
  detail,
  onRetry,
  compact = false,
  routeName,
  componentName = 'QueryError',
  replacesRouteContent = true,
}: QueryErrorProps) {
  useLoadingFallbackDiagnostic({
    active: true,
    kind: 'query-error',
    routeName,
    componentName,
    replacesRouteContent,
  })
  return (
    <div
      role="alert"
      className={cn(
        'flex flex-col items-center gap-3 rounded-lg border border-bad/45 text-center',
        compact ? 'p-4' : 'px-6 py-8',
      )}
    >
      <TriangleAlertIcon aria-hidden className="size-6 text-bad" />
      <p className="font-semibold text-sm">{plainMessage(message)}</p>
      {detail && <p className="wrap-anywhere max-w-full text-ink-soft text-sm">{plainMessage(detail)}</p>}
      <div className="flex gap-3 empty:hidden">
        {onRetry && (
          <Button variant="ghost" size="sm" onClick={() => onRetry()}>
            Retry
          </Button>
        )}
        {isChunkLoadError(detail ?? message) && (
          <Button variant="ghost" size="sm" onClick={refreshPage}>
            Refresh
          </Button>
        )}
      </div>
    </div>
  )
}
