import { reportLoadingTo } from '@/lib/base/use-loading-diagnostics'
import type * as Recorder from './recorder'

const DEBUG_FLAG_KEY = 'holvane_debug_runtime'

/**
 * What the frame does on this device, recorded for whoever has to explain something odd. Undefined unless the tab
 * was opened with `?debugRuntime`: then nothing is loaded, wrapped or stored, and `diagnostics?.record…` is all it costs.
 */
export let diagnostics: typeof Recorder | undefined

/** Has to be done before the router is made, since the recorder wraps it. */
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

/** The address decides, and its answer holds for the rest of the tab: `?debugRuntime=0` switches off again. */
export function isDevDiagnosticsEnabled(): boolean {
  try {
    const asked = new URLSearchParams(window.location.search).get('debugRuntime')
    if (asked !== null) sessionStorage.setItem(DEBUG_FLAG_KEY, ['', '1', 'true'].includes(asked) ? '1' : '0')
    return sessionStorage.getItem(DEBUG_FLAG_KEY) === '1'
  } catch {
    return false
  }
}
