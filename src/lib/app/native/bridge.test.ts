import { afterEach, expect, test, vi } from 'vitest'
import { getLiveNativeBridge, isNativePlatform, nativePlugin } from './bridge'
import { getNativePluginDiagnostics, getNativeRuntimeSnapshot, summarizeObject } from './bridge-diagnostics'

afterEach(() => vi.unstubAllGlobals())

test('only the web view of the phone shell is native, whatever the page publishes', () => {
  expect(isNativePlatform()).toBe(false)
  vi.stubGlobal('window', { NativeBridge: { isNativePlatform: () => true } })
  expect(isNativePlatform()).toBe(false)
  vi.stubGlobal('window', { androidBridge: {} })
  expect(isNativePlatform()).toBe(true)
})

test('a plugin is looked up when it is used, since the shell may publish its bridge late', () => {
  vi.stubGlobal('window', { androidBridge: {} })
  expect(() => nativePlugin('Browser')).toThrow('The phone shell has no plugin "Browser".')
  const Browser = { open: async () => {}, close: async () => {} }
  window.NativeBridge = { plugins: { Browser } }
  expect(nativePlugin('Browser')).toBe(Browser)
})

test('the probes tolerate a bridge with missing, wrong and failing members', () => {
  const bridge = {
    isPluginAvailable: (name: string) => name === 'Camera',
    isNativePlatform: () => {
      throw new Error('not yet')
    },
    plugins: { App: {} },
    pluginHeaders: 'none',
  }
  vi.stubGlobal('window', { NativeBridge: bridge })
  expect(getLiveNativeBridge()).toBe(bridge)
  expect(getNativePluginDiagnostics(['App', 'Camera'])).toMatchObject({
    livePlatform: null,
    liveNative: null,
    liveBrowserAvailable: false,
    pluginHeaders: [],
    availability: {
      App: { imported: true, live: false, inPlugins: true, inHeaders: false },
      Camera: { imported: false, live: true, inPlugins: false, inHeaders: false },
    },
  })
  expect(getNativeRuntimeSnapshot()).toMatchObject({
    sameImportedAndLive: false,
    sameLiveAndWindow: true,
    livePluginHeaders: [],
  })
  expect(summarizeObject({ list: [1, 2, 3], none: null, run() {} })).toEqual({
    list: 'array(3)',
    none: 'null',
    run: 'function',
  })
  expect(summarizeObject(null)).toEqual({ type: 'object', value: null })
})
