import { Skeleton } from '@/components/ui/skeleton'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'

/** The placeholder for a page that needs an account, while the session is loading. */
export function AuthPendingShell() {
  useLoadingDiagnostics({
    active: true,
    routeName: 'auth-gate',
    kind: 'auth-pending',
    componentName: 'AuthPendingShell',
    replacesRouteContent: true,
  })
  return (
    <div className="grid min-h-[40dvh] place-items-center">
      <Skeleton className="h-80 w-full max-w-sm rounded-md" />
    </div>
  )
}
