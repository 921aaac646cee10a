import type { Json } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'

// These functions read JSON without a fixed shape, from providers and saved summaries. Its numbers and
// booleans may be strings.

export type JsonRecord = { [key: string]: Json | undefined }

export const asRecord = (value: unknown): JsonRecord => (isRecord(value) ? (value as JsonRecord) : {})

/** Returns the objects in an array, or an empty array for any other value. */
export const asRecords = (value: unknown): JsonRecord[] =>
  Array.isArray(value) ? (value.filter(isRecord) as JsonRecord[]) : []

/** Returns the first finite number among the values. Numeric strings count, too. */
export function pickNum(...values: unknown[]): number | null {
  for (const value of values) {
    const number = typeof value === 'string' && value.trim() ? Number(value) : value
    if (typeof number === 'number' && Number.isFinite(number)) return number
  }
  return null
}

export function pickBool(...values: unknown[]): boolean | null {
  const flag = values.find((value) => typeof value === 'boolean' || value === 'true' || value === 'false')
  return flag === undefined ? null : String(flag) === 'true'
}

/** Returns the first value that is neither null nor undefined, as a string. An empty string counts. */
export function pickText(...values: unknown[]): string | null {
  const value = values.find((one) => one !== null && one !== undefined)
  if (value === undefined) return null
  return typeof value === 'object' ? JSON.stringify(value) : String(value)
}

/** Returns these fields as strings, or null if they are missing. */
export const textFields = <Name extends string>(record: JsonRecord, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, pickText(record[name])])) as Record<Name, string | null>

/** Returns these fields unchanged, or null if they are missing. */
export const jsonFields = <Name extends string>(record: JsonRecord, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, record[name] ?? null])) as Record<Name, Json>

/** Reads a job's summary, even if it was stored as JSON text. An unreadable one counts as empty. */
export function parseSummary(stored: unknown): JsonRecord {
  if (typeof stored !== 'string') return asRecord(stored)
  try {
    return asRecord(JSON.parse(stored))
  } catch {
    return {}
  }
}

/** Returns an array's elements as strings, or an empty array for any other value. */
export const pickTexts = (value: unknown): string[] => (Array.isArray(value) ? value.map(String) : [])
