import type { AnyRouter } from '@tanstack/react-router'
import type { NativePluginDiagnostics } from '@/lib/app/native/bridge-diagnostics'
import type { PushDebugState } from '../native-push/push-debug-state'

/** Names of the tests' outputs, which the page shows as text. */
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

/** Everything that the push diagnostics page has found out so far. */
export type Findings = Partial<Record<OutputName, string>> & {
  pushState?: PushDebugState
  plugins?: NativePluginDiagnostics
  flowLog?: string[]
  hasListeners?: boolean
}

/** What an action on the push diagnostics page can use. */
export type Workbench = {
  router: AnyRouter
  note: (found: Findings) => void
  /** Adds a line to the registration log. If `forConsole` is given, the console gets that text instead. */
  flowLog: (message: string, forConsole?: string) => void
  /** Registers a function that removes a listener, to be called when the user leaves the page. */
  keep: (remove: () => void) => void
}
