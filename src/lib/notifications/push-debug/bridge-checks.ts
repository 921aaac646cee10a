import { getLiveNativeBridge, pageBridge } from '@/lib/app/native/bridge'
import { getNativePluginDiagnostics, getNativeRuntimeSnapshot } from '@/lib/app/native/bridge-diagnostics'
import { formatError, toJson } from '../format-error'
import * as pushModule from '../native-push/push-plugin'
import type { Findings, OutputName, Workbench } from './workbench'

declare global {
  interface Window {
    /** The shell's own view of its plugins. Only some builds of the Android app have it. */
    HolvanePushDebugNative?: { getBridgeRegistrySnapshot?(): string; getPushPluginSnapshot?(): string }
  }
}

const { PUSH_PLUGIN_NAME, pushPlugin } = pushModule
const UNAVAILABLE = 'HolvanePushDebugNative bridge is unavailable'
/** Names under which a wrongly built shell might have registered the plugin. */
const CANDIDATES = [
  PUSH_PLUGIN_NAME,
  `${PUSH_PLUGIN_NAME}Plugin`,
  'pushNotifications',
  'Push',
  'FCM',
  'FirebaseMessaging',
]

export const PUSH_MODULE = { isLoaded: 'pushPlugin' in pushModule, exports: Object.keys(pushModule) }

export const readPlugins = () => getNativePluginDiagnostics([PUSH_PLUGIN_NAME, 'App', 'Browser'])

const pretty = (value: unknown) => toJson(value, 2)

/**
 * Returns an action that notes what `find` returns. If it fails, its output is cleared and the error becomes
 * `lastError`.
 */
export function check(name: string, output: OutputName | null, find: () => Findings | Promise<Findings>) {
  return async ({ note }: Workbench) => {
    try {
      note({ ...(await find()), lastError: undefined })
    } catch (error) {
      note({ ...(output && { [output]: undefined }), lastError: `${name} failed\n${formatError(error)}` })
    }
  }
}

/** Returns an action that calls one method of the plugin, and notes the time and the result. */
export function call(method: 'checkPermissions' | 'requestPermissions' | 'register') {
  return async ({ note }: Workbench) => {
    const stamp = new Date().toISOString()
    const output: OutputName = `${method}Call`
    try {
      const answer = await pushPlugin()[method]()
      note({ [output]: `${stamp}\nOK: ${answer ? pretty(answer) : '(void)'}`, lastError: undefined })
    } catch (error) {
      const text = formatError(error)
      note({ [output]: `${stamp}\nERROR: ${text}`, lastError: `${method} failed\n${text}` })
    }
  }
}

export function testAvailability(): Findings {
  const isAvailable = getLiveNativeBridge().isPluginAvailable?.(PUSH_PLUGIN_NAME) ?? false
  return { pluginAvailable: String(isAvailable), plugins: readPlugins() }
}

export function dumpPlugins(): Findings {
  const { pluginKeys, pluginHeaders } = readPlugins()
  const matrix = CANDIDATES.map((name) => ({
    name,
    available: askPageBridge(name),
    inPlugins: pluginKeys.includes(name),
    inHeaders: pluginHeaders.includes(name),
  }))
  return {
    pluginsDump: pretty(pluginKeys),
    headersDump: pretty(pluginHeaders),
    availabilityMatrix: pretty(matrix),
  }
}

function askPageBridge(name: string): boolean | 'throw' {
  try {
    return pageBridge.isPluginAvailable(name)
  } catch {
    return 'throw'
  }
}

export function dumpRuntime(): Findings {
  const registry = window.HolvanePushDebugNative?.getBridgeRegistrySnapshot?.()
  return {
    runtimeDump: pretty({
      importedPushModuleKeys: PUSH_MODULE.exports,
      importedPushHasProxy: PUSH_MODULE.isLoaded,
      runtime: getNativeRuntimeSnapshot(),
      nativeRegistry: registry === undefined ? UNAVAILABLE : (parseJson(registry) ?? registry),
    }),
  }
}

/**
 * Returns the versions of the shell's packages. The build copies only these from the package manifest, so
 * that nothing else in it reaches browsers.
 */
export const dumpVersions = (): Findings => ({
  versionDump: pretty(JSON.parse(import.meta.env.VITE_SHELL_PACKAGES)),
})

export function readNativeSnapshot(): Findings {
  const text = window.HolvanePushDebugNative?.getPushPluginSnapshot?.() ?? UNAVAILABLE
  const parsed = parseJson(text)
  return { nativeSnapshot: parsed === undefined ? text : pretty(parsed) }
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}
