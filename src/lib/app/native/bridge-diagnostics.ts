import { getLiveNativeBridge, type NativeBridge, pageBridge, safeNativeCall } from './bridge'

export type PluginAvailability = {
  imported: boolean
  live: boolean
  inPlugins: boolean
  inHeaders: boolean
}

export type NativePluginDiagnostics = ReturnType<typeof getNativePluginDiagnostics>
export type NativeRuntimeSnapshot = ReturnType<typeof getNativeRuntimeSnapshot>

const USED_PLUGINS = ['Browser', 'App', 'StatusBar', 'Camera', 'SplashScreen']

/** Returns which plugins the phone shell has, according to each part of the bridge's API. */
export function getNativePluginDiagnostics(names: string[] = USED_PLUGINS) {
  const live = getLiveNativeBridge()
  const pluginKeys = Object.keys(live.plugins ?? {})
  const pluginHeaders = readHeaders(live).flatMap((header) => header?.name || [])
  const isAvailable = (bridge: Partial<NativeBridge>, name: string) =>
    safeNativeCall(() => bridge.isPluginAvailable?.(name)) ?? false

  return {
    importedPlatform: safeNativeCall(() => pageBridge.getPlatform()),
    livePlatform: safeNativeCall(() => live.getPlatform?.()) ?? null,
    importedNative: safeNativeCall(() => pageBridge.isNativePlatform()),
    liveNative: safeNativeCall(() => live.isNativePlatform?.()) ?? null,
    importedBrowserAvailable: isAvailable(pageBridge, 'Browser'),
    liveBrowserAvailable: isAvailable(live, 'Browser'),
    hasWindowBridge: typeof window !== 'undefined' && Boolean(window.NativeBridge),
    hasAndroidBridge: typeof window !== 'undefined' && Boolean(window.androidBridge),
    liveBridgeKeys: Object.keys(live),
    pluginKeys,
    pluginHeaders,
    availability: Object.fromEntries(
      names.map((name): [string, PluginAvailability] => [
        name,
        {
          imported: pluginKeys.includes(name),
          live: isAvailable(live, name),
          inPlugins: pluginKeys.includes(name),
          inHeaders: pluginHeaders.includes(name),
        },
      ]),
    ),
  }
}

/**
 * Returns whether the page's own bridge, the live bridge and `window.NativeBridge` are the same object, and
 * which keys they have.
 */
export function getNativeRuntimeSnapshot() {
  const live = getLiveNativeBridge()
  const published = (typeof window !== 'undefined' && window.NativeBridge) || null
  return {
    sameImportedAndLive: pageBridge === live,
    sameImportedAndWindow: pageBridge === published,
    sameLiveAndWindow: live === published,
    importedBridgeKeys: Object.keys(pageBridge),
    liveBridgeKeys: Object.keys(live),
    livePluginsKeys: Object.keys(live.plugins ?? {}),
    livePluginHeaders: readHeaders(live).map((header) => ({
      name: header?.name ?? null,
      methodCount: Array.isArray(header?.methods) ? header.methods.length : 0,
    })),
    importedBridgeSummary: summarizeObject(pageBridge),
    liveBridgeSummary: summarizeObject(live),
    windowBridgeSummary: summarizeObject(published),
  }
}

/** Returns the type of each property instead of its value, so that the result can be printed. */
export function summarizeObject(value: unknown): Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return { type: typeof value, value: value ?? null }
  return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, kindOf(member)]))
}

function kindOf(value: unknown): string {
  if (Array.isArray(value)) return `array(${value.length})`
  return value === null ? 'null' : typeof value
}

function readHeaders(bridge: Partial<NativeBridge>): Partial<NativeBridge['pluginHeaders'][number]>[] {
  return Array.isArray(bridge.pluginHeaders) ? bridge.pluginHeaders : []
}
