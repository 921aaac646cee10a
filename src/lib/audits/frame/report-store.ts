import { type BrowserStore, browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'

type FieldKind = 'string' | 'number' | 'boolean' | 'list' | 'record'

export type StoredAs = {
  key: string
  /** The fields that a stored value must have to count as a report. */
  shape: Record<string, FieldKind>
  /** Saves repeated records only once, since the browser's storage is small and shared with the games. */
  foldsRepeats?: boolean
}

export function reportStore({ key, shape, foldsRepeats }: StoredAs): BrowserStore<unknown> {
  const fields = Object.entries(foldsRepeats ? { ...shape, parts: 'list' } : shape)
  const hasShape = (stored: unknown) =>
    isRecord(stored) && fields.every(([field, kind]) => kindOf(stored[field]) === kind)
  const store = browserStore<unknown>(key, () => null, hasShape)
  if (!foldsRepeats) return store
  return {
    ...store,
    read: () => unfoldRepeats(store.read() as Folded | null),
    tryWrite: (report) => store.tryWrite(foldRepeats(report as object)),
  }
}

/** `parts` contains each list and record of a report once. Elsewhere, `[n]` refers to part n. */
type Folded = { parts: object[] }

function foldRepeats(report: object): Folded {
  const parts: object[] = []
  const places = new Map<string, number>()
  function refer(value: unknown): unknown {
    if (typeof value !== 'object' || value === null) return value
    const part = mapFields(value, refer)
    const text = JSON.stringify(part)
    const place = places.get(text) ?? parts.push(part) - 1
    places.set(text, place)
    return [place]
  }
  return { ...mapFields(report, refer), parts }
}

function unfoldRepeats(folded: Folded | null): object | null {
  if (!folded) return null
  const { parts, ...report } = folded
  const whole: object[] = []
  const look = (value: unknown) => (Array.isArray(value) ? whole[value[0]] : value)
  // Parts only refer to earlier parts.
  for (const part of parts) whole.push(mapFields(part, look))
  return mapFields(report, look)
}

function mapFields(value: object, change: (field: unknown) => unknown): object {
  if (Array.isArray(value)) return value.map(change)
  return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, change(field)]))
}

function kindOf(value: unknown) {
  if (Array.isArray(value)) return 'list'
  return isRecord(value) ? 'record' : typeof value
}
