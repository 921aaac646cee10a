import { useEffect } from 'react'
import { diagnostics } from './diagnostics'

/**
 * Lets a placeholder or an error box say that it is on the screen, so that one that never goes away is found with
 * its route. Costs nothing while the diagnostics are off.
 */
export function useLoadingDiagnostics({
  active,
  routeName,
  kind,
  componentName,
  replacesRouteContent = false,
}: {
  active: boolean
  routeName: string
  /** Such as "page-skeleton" or "query-error". */
  kind: string
  componentName?: string
  replacesRouteContent?: boolean
}) {
  useEffect(() => {
    if (!diagnostics || !active) return
    const { upsertLoadingDiagnostic, removeLoadingDiagnostic } = diagnostics
    const key = `${kind}:${routeName}:${componentName ?? 'component'}`
    const label = [kind, routeName, componentName].filter(Boolean).join(' · ')
    upsertLoadingDiagnostic({ key, label, replacesRouteContent })
    return () => removeLoadingDiagnostic(key)
  }, [active, componentName, kind, replacesRouteContent, routeName])
}

export const useLoadingFallbackDiagnostic = useLoadingDiagnostics
