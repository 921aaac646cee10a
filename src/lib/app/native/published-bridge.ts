import type { NativeBridge } from './bridge'
import { safeLog } from './safe-log'

type PublishedBridge = Partial<NativeBridge>

/**
 * Resolves when the shell has published its bridge. Adds a missing `triggerEvent` to that bridge, and to any
 * that replaces it later.
 */
export function watchPublishedBridge(): Promise<void> {
  return new Promise((resolve) => {
    let current: PublishedBridge | undefined
    const accept = (source: 'module' | 'late', bridge: PublishedBridge | undefined) => {
      current = bridge
      ensureTriggerEventShim(source, bridge)
      if (bridge) resolve()
    }
    accept('module', window.NativeBridge)
    Object.defineProperty(window, 'NativeBridge', {
      configurable: true,
      enumerable: true,
      get: () => current,
      set: (bridge: PublishedBridge | undefined) => accept('late', bridge),
    })
  })
}

/** Adds an empty `triggerEvent` if there is none, since the shell calls it without checking. */
export function ensureTriggerEventShim(source: 'module' | 'late', bridge: PublishedBridge | undefined) {
  if (!bridge || typeof bridge.triggerEvent === 'function') return
  bridge.triggerEvent = () => {}
  safeLog(`triggerEvent shim installed (${source})`)
}
