import { isRecord } from './own-keys'

/** One key of the browser's local or session storage. On the server it is always empty and saves nothing. */
export type BrowserStore<Value> = {
  /** Returns the fallback if the key is missing or invalid, or the storage is blocked. */
  read: () => Value
  /** Throws if the storage is full or blocked. Use this for data that users would miss. */
  write: (value: Value) => void
  /** Returns whether the value was saved, and never throws. Use this for caches and conveniences. */
  tryWrite: (value: Value) => boolean
  remove: () => void
  /** Whether the key exists, even if its value is an empty string. */
  exists: () => boolean
}

type Area = 'localStorage' | 'sessionStorage'

type Format<Value> = { parse: (text: string) => Value; stringify: (value: Value) => string }

/** A value stored as JSON. */
export function browserStore<Value>(
  key: string,
  fallback: () => Value,
  hasShape: (stored: unknown) => boolean,
  area?: Area,
): BrowserStore<Value> {
  const parse = (text: string) => {
    const stored = JSON.parse(text)
    return hasShape(stored) ? stored : fallback()
  }
  return openKey(key, fallback, { parse, stringify: JSON.stringify }, area)
}

/** A list stored as JSON. Invalid elements are left out, so that the valid ones aren't lost. */
export function browserList<Item>(key: string, hasShape: (item: unknown) => boolean): BrowserStore<Item[]> {
  const parse = (text: string): Item[] => {
    const stored = JSON.parse(text)
    return Array.isArray(stored) ? stored.filter(hasShape) : []
  }
  return openKey(key, () => [], { parse, stringify: JSON.stringify })
}

/**
 * An object stored as JSON, returned as a `Map` so that any text is a safe key. Invalid values are left out.
 */
export function browserMap<Value>(
  key: string,
  hasShape: (value: unknown) => boolean = isRecord,
): BrowserStore<Map<string, Value>> {
  const parse = (text: string) => {
    const stored: unknown = JSON.parse(text)
    const entries = isRecord(stored) ? Object.entries(stored) : []
    return new Map(entries.filter(([, value]) => hasShape(value)) as [string, Value][])
  }
  return openKey(key, () => new Map(), { parse, stringify: (map) => JSON.stringify(Object.fromEntries(map)) })
}

/** A text stored as it is; empty if the key is missing. */
export function browserText(key: string): BrowserStore<string> {
  return openKey(key, () => '', { parse: String, stringify: String })
}

/** Like `browserText`, but it lasts only as long as the tab. */
export function tabText(key: string): BrowserStore<string> {
  return openKey(key, () => '', { parse: String, stringify: String }, 'sessionStorage')
}

function openKey<Value>(
  key: string,
  fallback: () => Value,
  format: Format<Value>,
  area: Area = 'localStorage',
): BrowserStore<Value> {
  const storage = () => (typeof window === 'undefined' ? undefined : window[area])
  const write = (value: Value) => storage()?.setItem(key, format.stringify(value))
  return {
    read() {
      try {
        const text = storage()?.getItem(key)
        return text ? format.parse(text) : fallback()
      } catch {
        return fallback()
      }
    },
    write,
    tryWrite: (value) => succeeds(() => write(value)),
    remove: () => void succeeds(() => storage()?.removeItem(key)),
    exists() {
      try {
        return typeof storage()?.getItem(key) === 'string'
      } catch {
        return false
      }
    },
  }
}

function succeeds(change: () => void): boolean {
  try {
    change()
    return true
  } catch {
    return false
  }
}
