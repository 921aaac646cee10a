import type { AnyRouter } from '@tanstack/react-router'
import type { NativePluginDiagnostics } from '@/lib/app/native/bridge-diagnostics'
import type { PushDebugState } from '../native-push/push-debug-state'

/** The outputs of the single tests, each with the text that the page shows. */
export type OutputName =
  | 'pluginAvailable'
  | 'permissionsResult'
  | 'lastError'
  | 'pluginsDump'
  | 'headersDump'
  | 'availabilityMatrix'
  | 'checkPermissionsCall'
  | 'requestPermissionsCall'
  | 'registerCall'
  | 'nativeSnapshot'
  | 'runtimeDump'
  | 'versionDump'
  | 'tokens'
  | 'user'
  | 'directFcmResult'
  | 'fanoutResult'
  | 'resultLine'
  | 'flowToken'
  | 'flowError'

/** All that the page of push diagnostics has found out so far. */
export type Findings = Partial<Record<OutputName, string>> & {
  pushState?: PushDebugState
  plugins?: NativePluginDiagnostics
  flowLog?: string[]
  hasListeners?: boolean
}

/** The functions that an action of that page can use. */
export type Workbench = {
  router: AnyRouter
  note: (found: Findings) => void
  /** Adds a line to the log of the registration flow. The console gets `forConsole`, where that differs. */
  flowLog: (message: string, forConsole?: string) => void
  /** Takes a function that removes a listener, and calls it when the page is left. */
  keep: (remove: () => void) => void
}
