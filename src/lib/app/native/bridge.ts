/**
 * The phone shell is an Android app that shows these pages in a web view. The bridge to it has two halves:
 * `pageBridge`, which every browser has, and the live one, which the shell publishes on `window` with its
 * plugins.
 */
export type NativeBridge = {
  getPlatform(): string
  isNativePlatform(): boolean
  isPluginAvailable(name: string): boolean
  plugins: Partial<NativePlugins>
  pluginHeaders: { name: string; methods: string[] }[]
  /** The shell sends its events into the page through this. */
  triggerEvent?: (...args: unknown[]) => void
}

/** The parts of the shell's plugins that this app uses. */
export type NativePlugins = {
  App: {
    getInfo(): Promise<{ version: string; build: string }>
    exit(): Promise<void>
    /** The hardware back button; `canGoBack` tells whether the web view has a page to go back to. */
    onBackPress(listener: (press: { canGoBack: boolean }) => void): Promise<RemoveListener>
    /** A "holvane://" URL that another app opened. */
    onUrlOpen(listener: (event: { url?: string }) => void): Promise<RemoveListener>
  }
  /** A browser window above the app, for pages that must not run inside it. */
  Browser: { open(url: string): Promise<void>; close(): Promise<void> }
  Camera: {
    getPhoto(options: {
      source: 'camera' | 'gallery'
      /** 0 to 100. */
      quality: number
      allowEditing: boolean
      saveToGallery: boolean
      correctOrientation: boolean
    }): Promise<{ dataUrl?: string; format?: string }>
  }
  PushNotifications: {
    checkPermissions(): Promise<PushPermission>
    requestPermissions(): Promise<PushPermission>
    /** The token, or the failure, arrives later as an event. */
    register(): Promise<void>
    onRegistration(listener: (event: { token: string }) => void): Promise<RemoveListener>
    onRegistrationError(listener: (error: unknown) => void): Promise<RemoveListener>
    /** A push message that arrives while the app is open. The phone doesn't display it. */
    onReceived(listener: (message: NativePushMessage) => void): Promise<RemoveListener>
    onTapped(listener: (action: { notification?: NativePushMessage }) => void): Promise<RemoveListener>
  }
  StatusBar: {
    setStyle(style: 'dark' | 'light'): Promise<void>
    setBackgroundColor(color: string): Promise<void>
    setOverlaysPage(overlays: boolean): Promise<void>
  }
  SplashScreen: { hide(options: { fadeMs: number }): Promise<void> }
}

export type PushPermission = { receive: 'prompt' | 'prompt-with-rationale' | 'granted' | 'denied' }
export type NativePushMessage = { title?: string; body?: string; data?: Record<string, unknown> }

export type RemoveListener = () => void

declare global {
  interface Window {
    /** The shell may set this late or replace it, and any property may be missing. */
    NativeBridge?: Partial<NativeBridge>
    /** The web view's interface to the Android app. It exists before any script of the page runs. */
    androidBridge?: object
  }
}

const isInShell = () => typeof window !== 'undefined' && Boolean(window.androidBridge)

/** The page's own half of the bridge to the phone shell. `isNativePlatform` relies on this half alone. */
export const pageBridge: NativeBridge = {
  getPlatform: () => (isInShell() ? 'android' : 'web'),
  isNativePlatform: isInShell,
  isPluginAvailable: (name) => isInShell() && name in (window.NativeBridge?.plugins ?? {}),
  plugins: {},
  pluginHeaders: [],
}

/** True only inside the phone shell. */
export function isNativePlatform(): boolean {
  return safeNativeCall(pageBridge.isNativePlatform) ?? false
}

export function getLiveNativeBridge(): Partial<NativeBridge> {
  return (typeof window !== 'undefined' && window.NativeBridge) || pageBridge
}

/** Returns a plugin of the live bridge. Throws if the shell doesn't have it. */
export function nativePlugin<Name extends keyof NativePlugins>(name: Name): NativePlugins[Name] {
  const plugin = getLiveNativeBridge().plugins?.[name]
  if (!plugin) throw new Error(`The phone shell has no plugin "${name}".`)
  return plugin
}

/** Calls a function that a bridge may lack. Returns `null` if it is missing or throws. */
export function safeNativeCall<T>(probe: (() => T) | undefined): T | null {
  try {
    return probe?.() ?? null
  } catch {
    return null
  }
}
