import { reportLoadingTo } from '@/lib/base/use-loading-diagnostics'
import type * as Recorder from './recorder'

const DEBUG_FLAG_KEY = 'holvane_debug_runtime'

/**
 * Records page loads, navigations and placeholders on this device, to explain odd behaviour. Undefined unless
 * the tab was opened with `?debugRuntime`: for all other visitors, the recorder isn't even loaded.
 */
export let diagnostics: typeof Recorder | undefined

/** Call this before the router is created, since the recorder wraps it. */
export async function loadDiagnostics(): Promise<void> {
  if (!isDevDiagnosticsEnabled()) return
  try {
    diagnostics = await import('./recorder')
    reportLoadingTo(diagnostics)
    diagnostics.recordDocumentLoad()
    diagnostics.installRuntimeLifecycleDebugging()
  } catch (error) {
    console.warn(error)
  }
}

/**
 * Whether diagnostics are on. `?debugRuntime` in the URL switches them on until the tab is closed;
 * `?debugRuntime=0` switches them off.
 */
export function isDevDiagnosticsEnabled(): boolean {
  try {
    const asked = new URLSearchParams(window.location.search).get('debugRuntime')
    if (asked !== null) sessionStorage.setItem(DEBUG_FLAG_KEY, ['', '1', 'true'].includes(asked) ? '1' : '0')
    return sessionStorage.getItem(DEBUG_FLAG_KEY) === '1'
  } catch {
    return false
  }
}
