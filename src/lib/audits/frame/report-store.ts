import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'

type FieldKind = 'string' | 'number' | 'boolean' | 'list' | 'record'

export type StoredAs = {
  key: string
  /** The fields by which a stored value is recognised. One that lacks any of them counts as no report. */
  shape: Record<string, FieldKind>
}

export function reportStore({ key, shape }: StoredAs) {
  const hasShape = (stored: unknown) =>
    isRecord(stored) && Object.entries(shape).every(([field, kind]) => kindOf(stored[field]) === kind)
  return browserStore<unknown>(key, () => null, hasShape)
}

function kindOf(value: unknown) {
  if (Array.isArray(value)) return 'list'
  return isRecord(value) ? 'record' : typeof value
}
