import type { NativeBridge } from './bridge'
import { safeLog } from './safe-log'

type PublishedBridge = Partial<NativeBridge>

/** Resolves when the shell has published its bridge. Every object that it puts in place later is made ready too. */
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

/** The shell calls `triggerEvent` without asking whether it is there. */
export function ensureTriggerEventShim(source: 'module' | 'late', bridge: PublishedBridge | undefined) {
  if (!bridge || typeof bridge.triggerEvent === 'function') return
  bridge.triggerEvent = () => {}
  safeLog(`triggerEvent shim installed (${source})`)
}
