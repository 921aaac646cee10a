import { useEffect } from 'react'

interface LoadingRecorder {
  upsertLoadingDiagnostic: (entry: { key: string; label: string; replacesRouteContent: boolean }) => void
  removeLoadingDiagnostic: (key: string) => void
}

let diagnostics: LoadingRecorder | undefined

export function reportLoadingTo(recorder: LoadingRecorder) {
  diagnostics = recorder
}

/** Where a placeholder stands, for components that many pages show. */
export type LoadingPlace = {
  /** The path of the page unless told otherwise. */
  routeName?: string
  /** It stands in for the whole page, not for a part of it. */
  replacesRouteContent?: boolean
}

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
}: LoadingPlace & {
  active: boolean
  /** Such as "page-skeleton" or "query-error". */
  kind: string
  componentName?: string
}) {
  useEffect(() => {
    if (!diagnostics || !active) return
    const { upsertLoadingDiagnostic, removeLoadingDiagnostic } = diagnostics
    const place = routeName ?? window.location.pathname
    const key = `${kind}:${place}:${componentName ?? 'component'}`
    const label = [kind, place, componentName].filter(Boolean).join(' · ')
    upsertLoadingDiagnostic({ key, label, replacesRouteContent })
    return () => removeLoadingDiagnostic(key)
  }, [active, componentName, kind, replacesRouteContent, routeName])
}

export const useLoadingFallbackDiagnostic = useLoadingDiagnostics
