import type { Json } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'

// For JSON without a fixed shape, from providers and from stored summaries: numbers and flags may be texts.

export type JsonRecord = { [key: string]: Json | undefined }

export const asRecord = (value: unknown): JsonRecord => (isRecord(value) ? (value as JsonRecord) : {})

/** The records of a list; none for anything else. */
export const asRecords = (value: unknown): JsonRecord[] =>
  Array.isArray(value) ? (value.filter(isRecord) as JsonRecord[]) : []

/** Returns the first value that is a finite number, or a text that consists of one. */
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

/** Returns the first value that is neither null nor missing, as text. An empty text counts. */
export function pickText(...values: unknown[]): string | null {
  const value = values.find((one) => one !== null && one !== undefined)
  if (value === undefined) return null
  return typeof value === 'object' ? JSON.stringify(value) : String(value)
}

/** These fields as texts, null where missing. */
export const textFields = <Name extends string>(record: JsonRecord, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, pickText(record[name])])) as Record<Name, string | null>

/** These fields as they came, null where missing. */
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

/** The elements of a list as texts; none for anything else. */
export const pickTexts = (value: unknown): string[] => (Array.isArray(value) ? value.map(String) : [])
