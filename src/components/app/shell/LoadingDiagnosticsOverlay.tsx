import { useLocation, useRouterState } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import {
  getRuntimeDebugSnapshot,
  recordRouteChange,
  subscribeRuntimeDebug,
} from '@/lib/app/diagnostics/recorder'
import { useLoadingDiagnostics } from '@/lib/base/use-loading-diagnostics'

type Snapshot = ReturnType<typeof getRuntimeDebugSnapshot>

/** Shows the recorded loading diagnostics live. Only loaded while diagnostics are switched on. */
export function LoadingDiagnosticsOverlay() {
  const [snapshot, setSnapshot] = useState(getRuntimeDebugSnapshot)
  useEffect(() => {
    const update = () => setSnapshot(getRuntimeDebugSnapshot())
    // Queries report while other components render, when setting state isn't allowed.
    const stop = subscribeRuntimeDebug(() => queueMicrotask(update))
    update()
    return stop
  }, [])

  return (
    <>
      <RouteReporter />
      <aside
        aria-label="Runtime debug"
        className="fixed right-2 bottom-20 z-[100] max-h-[60dvh] w-88 max-w-[92vw] overflow-y-auto rounded-sm border border-line bg-ground/95 p-2 text-[0.625rem] text-ink leading-tight"
      >
        <p className="mb-1 flex justify-between gap-2">
          <b>Runtime debug</b>
          <span className="truncate">{snapshot.routePath || '—'}</span>
        </p>
        <dl className="grid grid-cols-2 gap-x-3">
          {listValues(snapshot).map(([label, value]) => (
            <div key={label} className="flex justify-between gap-2">
              <dt className="text-ink-faint">{label}</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
        <LastEvent label="last router.invalidate" value={snapshot.lastRouterInvalidateScope} />
        <LastEvent label="last query invalidation" value={snapshot.lastQueryInvalidationScope} />
        <LastEvent label="chunk" value={snapshot.lastChunkAutoReloadError} />
        {snapshot.activeLoadingEntries.length > 0 && (
          <div className="mt-1 border-line border-t pt-1">
            <b>Active loading UI</b>
            {snapshot.activeLoadingEntries.map(({ key, label, replacesRouteContent }) => (
              <p key={key}>
                {replacesRouteContent ? 'full' : 'inline'} · {label}
              </p>
            ))}
          </div>
        )}
      </aside>
    </>
  )
}

function LastEvent({ label, value }: { label: string; value: string | null }) {
  return (
    value && (
      <p className="wrap-anywhere text-ink-faint">
        {label}: {value}
      </p>
    )
  )
}

/**
 * Reports the router's location, and whether it is loading. Separate from the panel, which re-renders after
 * every report.
 */
function RouteReporter() {
  const { pathname, href } = useLocation()
  const isPending = useRouterState({ select: (state) => state.isLoading || state.status === 'pending' })
  useEffect(() => recordRouteChange(href || pathname), [href, pathname])
  useLoadingDiagnostics({
    active: isPending,
    routeName: pathname,
    kind: 'route-pending',
    componentName: 'RouterPending',
  })
  return null
}

function listValues(record: Snapshot): [string, string | number][] {
  const yesNo = (value: boolean) => (value ? 'yes' : 'no')
  return [
    ['doc loads', `${record.documentLoadCount} (${record.lastNavigationType})`],
    ['root mounts', record.rootMountCount],
    ['root unmounts', record.rootUnmountCount],
    ['route changes', record.routeChangeCount],
    ['auth.loading', String(record.authLoading)],
    ['profileLoading', String(record.authProfileLoading)],
    ['user', record.authUserId ? `${record.authUserId.slice(0, 8)}…` : 'none'],
    ['email', yesNo(record.authHasEmail)],
    ['chunk reload', record.chunkAutoReloadFired ? `yes (${record.chunkAutoReloadCount})` : 'no'],
    ['chunk blocked', record.chunkAutoReloadBlockedCount],
    ['router.invalidate', record.routerInvalidateCount],
    ['broad query inv.', record.broadQueryInvalidationCount],
    ['scoped query inv.', record.scopedQueryInvalidationCount],
    ['query clear', record.queryClearCount],
    ['fetching queries', record.activeQueryFetchCount],
    ['fetch starts', record.queryFetchStartCount],
    ['SW controller', yesNo(record.serviceWorkerHasController)],
    ['SW ctl changes', record.serviceWorkerControllerChangeCount],
    ['SW updatefound', record.serviceWorkerUpdateFoundCount],
    ['SW install state', record.serviceWorkerInstallingStateChangeCount],
    ['visibility', record.visibilityChangeCount],
    ['focus', record.focusEventCount],
  ]
}
