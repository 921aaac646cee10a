import { useEffect } from 'react'

interface LoadingRecorder {
  upsertLoadingDiagnostic: (entry: { key: string; label: string; replacesRouteContent: boolean }) => void
  removeLoadingDiagnostic: (key: string) => void
}

let diagnostics: LoadingRecorder | undefined

export function reportLoadingTo(recorder: LoadingRecorder) {
  diagnostics = recorder
}

/** Where a placeholder is shown, for components that many pages use. */
export type LoadingPlace = {
  /** By default, the path of the page. */
  routeName?: string
  /** Whether it replaces the whole page, not only a part of it. */
  replacesRouteContent?: boolean
}

/**
 * Reports a visible placeholder or error box to the diagnostics, which help to find one that never goes away.
 * Does nothing while they are off.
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
