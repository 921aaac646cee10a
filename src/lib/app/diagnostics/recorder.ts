import type { InvalidateQueryFilters, QueryClient } from '@tanstack/react-query'
import type { AnyRouter } from '@tanstack/react-router'

/** A placeholder, a pending screen or an error box that is on the screen now. */
export type LoadingEntry = {
  key: string
  label: string
  /** Whether it replaces the whole page, not only a part of it. */
  replacesRouteContent: boolean
}

/** Session storage keys of the counters that survive reloads of the tab. */
const COUNTER_KEYS = {
  documentLoadCount: 'holvane_document_load_count',
  rootMountCount: 'holvane_root_mount_count',
  rootUnmountCount: 'holvane_root_unmount_count',
  routeChangeCount: 'holvane_route_change_count',
}

const record = {
  documentLoadCount: 0,
  lastNavigationType: 'unknown',
  lastDocumentLoadAt: null as string | null,
  lastDocumentLoadUrl: null as string | null,
  rootMountCount: 0,
  rootUnmountCount: 0,
  routePath: '',
  routeChangeCount: 0,
  authLoading: false,
  authProfileLoading: false,
  authUserId: null as string | null,
  authHasEmail: false,
  chunkAutoReloadFired: false,
  chunkAutoReloadCount: 0,
  chunkAutoReloadBlockedCount: 0,
  lastChunkAutoReloadError: null as string | null,
  lastChunkAutoReloadPath: null as string | null,
  routerInvalidateCount: 0,
  lastRouterInvalidateScope: null as string | null,
  broadQueryInvalidationCount: 0,
  scopedQueryInvalidationCount: 0,
  queryClearCount: 0,
  lastQueryInvalidationScope: null as string | null,
  activeQueryFetchCount: 0,
  queryFetchStartCount: 0,
  serviceWorkerHasController: false,
  serviceWorkerControllerChangeCount: 0,
  serviceWorkerUpdateFoundCount: 0,
  serviceWorkerInstallingStateChangeCount: 0,
  visibilityChangeCount: 0,
  focusEventCount: 0,
  activeLoadingEntries: [] as LoadingEntry[],
}

const loadingEntries = new Map<string, LoadingEntry>()
const listeners = new Set<() => void>()
let lastLocation = ''

export function getRuntimeDebugSnapshot(): typeof record {
  return { ...record, activeLoadingEntries: [...record.activeLoadingEntries] }
}

export function subscribeRuntimeDebug(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

function mutate(change: () => void) {
  change()
  record.activeLoadingEntries = [...loadingEntries.values()]
  for (const listener of listeners) listener()
}

export function recordDocumentLoad() {
  const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  mutate(() => {
    record.documentLoadCount = incrementSessionCounter(COUNTER_KEYS.documentLoadCount)
    record.lastNavigationType = navigation?.type ?? 'unknown'
    record.lastDocumentLoadAt = new Date().toISOString()
    record.lastDocumentLoadUrl = withoutSearch(window.location.href)
  })
  if (!import.meta.env.DEV) return
  const { documentLoadCount: count, lastNavigationType, lastDocumentLoadAt: at } = record
  console.info('[holvane-debug] document load', {
    count,
    navigationType: lastNavigationType,
    at,
    url: record.lastDocumentLoadUrl,
  })
}

export function installRuntimeLifecycleDebugging() {
  record.serviceWorkerHasController = hasController()
  window.addEventListener('focus', () => mutate(() => record.focusEventCount++))
  document.addEventListener('visibilitychange', () => mutate(() => record.visibilityChangeCount++))
}

export function recordRootMount() {
  mutate(() => {
    record.rootMountCount = incrementSessionCounter(COUNTER_KEYS.rootMountCount)
  })
}

export function recordRootUnmount() {
  mutate(() => {
    record.rootUnmountCount = incrementSessionCounter(COUNTER_KEYS.rootUnmountCount)
  })
}

/** Expects the URL with its query, so that a changed filter counts as a route change, too. */
export function recordRouteChange(location: string) {
  mutate(() => {
    if (location === lastLocation) return
    lastLocation = location
    record.routePath = withoutSearch(location)
    record.routeChangeCount = incrementSessionCounter(COUNTER_KEYS.routeChangeCount)
  })
}

export function recordAuthState(state: {
  loading: boolean
  profileLoading: boolean
  userId: string | null
  hasEmail: boolean
}) {
  if (state.loading && !record.authLoading) warn('auth.loading flipped true', state)
  mutate(() => {
    record.authLoading = state.loading
    record.authProfileLoading = state.profileLoading
    record.authUserId = state.userId
    record.authHasEmail = state.hasEmail
  })
}

export function recordChunkAutoReload(failure: {
  error: unknown
  willReload: boolean
  blocked: boolean
  path: string
}) {
  const error = stringifyError(failure.error)
  warn('chunk auto reload', { ...failure, error })
  mutate(() => {
    record.chunkAutoReloadFired = true
    record.chunkAutoReloadCount++
    if (failure.blocked) record.chunkAutoReloadBlockedCount++
    record.lastChunkAutoReloadError = error
    record.lastChunkAutoReloadPath = failure.path
  })
}

export function recordServiceWorkerController(isControlled: boolean) {
  mutate(() => {
    record.serviceWorkerHasController = isControlled
  })
}

export function recordServiceWorkerControllerChange() {
  mutate(() => {
    record.serviceWorkerControllerChangeCount++
    record.serviceWorkerHasController = hasController()
  })
  warn('service worker controllerchange', { hasController: record.serviceWorkerHasController })
}

export function recordServiceWorkerUpdateFound() {
  mutate(() => record.serviceWorkerUpdateFoundCount++)
}

export function recordServiceWorkerInstallingStateChange() {
  mutate(() => record.serviceWorkerInstallingStateChangeCount++)
}

export function upsertLoadingDiagnostic(entry: LoadingEntry) {
  mutate(() => loadingEntries.set(entry.key, entry))
}

export function removeLoadingDiagnostic(key: string) {
  mutate(() => loadingEntries.delete(key))
}

export function instrumentRouter(router: AnyRouter) {
  const invalidate = router.invalidate
  router.invalidate = (...args) => {
    const scope = args.length > 0 ? 'scoped' : 'broad'
    warn('router.invalidate', { scope })
    mutate(() => {
      record.routerInvalidateCount++
      record.lastRouterInvalidateScope = scope
    })
    return invalidate(...args)
  }
}

export function instrumentQueryClient(queryClient: QueryClient) {
  const invalidate = queryClient.invalidateQueries
  queryClient.invalidateQueries = function (this: QueryClient, ...args: Parameters<typeof invalidate>) {
    const scope = getInvalidateScope(args[0])
    warn('query invalidation', { scope, filters: args[0] })
    mutate(() => {
      record.lastQueryInvalidationScope = scope
      if (scope === 'broad') record.broadQueryInvalidationCount++
      else record.scopedQueryInvalidationCount++
    })
    return invalidate.apply(queryClient, args)
  } as typeof invalidate

  const clear = queryClient.clear
  queryClient.clear = () => {
    warn('queryClient.clear')
    mutate(() => record.queryClearCount++)
    clear.call(queryClient)
  }

  queryClient.getQueryCache().subscribe(() => refreshFetchingCount(queryClient))
}

export function getInvalidateScope(filters: InvalidateQueryFilters | undefined): string {
  const key = filters?.queryKey
  return key?.length ? `scoped:${[key].flat().map(String).join('/')}` : 'broad'
}

function refreshFetchingCount(queryClient: QueryClient) {
  const count = queryClient.isFetching()
  mutate(() => {
    record.queryFetchStartCount += Math.max(0, count - record.activeQueryFetchCount)
    record.activeQueryFetchCount = count
  })
}

function incrementSessionCounter(key: string): number {
  try {
    const next = (Number(sessionStorage.getItem(key)) || 0) + 1
    sessionStorage.setItem(key, String(next))
    return next
  } catch {
    return 1
  }
}

/** Removes the query and the fragment, which may contain a sign-in code or a recovery token. */
function withoutSearch(address: string): string {
  return address.replace(/[?#].*/s, '')
}

function hasController(): boolean {
  return Boolean(navigator.serviceWorker?.controller)
}

function stringifyError(error: unknown): string {
  if (error instanceof Error) return `${error.name}: ${error.message}`
  if (typeof error === 'string') return error
  try {
    return JSON.stringify(error) ?? String(error)
  } catch {
    return String(error)
  }
}

function warn(event: string, ...details: unknown[]) {
  console.warn(`[holvane-debug] ${event}`, ...details)
}
