/*
 * Holds one snapshot for the whole module and tells subscribers whenever it is replaced. Log lines
 * take the same path as other changes, so each one also notifies. The push code reads the snapshot
 * back: `initialized` blocks a second setup, and `token` is what gets registered or deactivated.
 */
import { toJson } from '../format-error'

/** What native push has done since the app started. A page shows this, because phones have no console. */
export type PushDebugState = {
  initialized: boolean
  isNative: boolean
  permission: string | null
  registerCalled: boolean
  token: string | null
  registrationError: string | null
  /**
   * Null until a registration attempt has finished.
   */
  serverRegisterOk: boolean | null
  serverRegisterError: string | null
  lastReceived: unknown
  lastAction: unknown
  lastLog: string | null
}

let state: PushDebugState = {
  initialized: false,
  isNative: false,
  permission: null,
  registerCalled: false,
  token: null,
  registrationError: null,
  serverRegisterOk: null,
  serverRegisterError: null,
  lastReceived: null,
  lastAction: null,
  lastLog: null,
}
const listeners = new Set<() => void>()

export const getPushDebugState = (): Readonly<PushDebugState> => state

export function subscribePushDebug(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export function recordPush(change: Partial<PushDebugState>) {
  // Replaced before the loop, so that listeners already read the new state.
  state = { ...state, ...change }
  for (const listener of listeners) {
    // Without this, a throwing listener would keep later ones from running and break the push step
    // that recorded the change.
    try {
      listener()
    } catch (error) {
      console.error('[push] a debug listener failed', error)
    }
  }
}

export function logPush(message: string, data?: unknown) {
  // Only values that aren't strings are cut to 200 characters.
  const detail = typeof data === 'string' ? data : toJson(data).slice(0, 200)
  const lastLog = data === undefined ? message : `${message} ${detail}`
  console.log(lastLog)
  recordPush({ lastLog })
}
