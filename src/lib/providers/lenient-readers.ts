import type { Json } from '@/lib/backend/database-types'
import { isRecord } from '@/lib/base/own-keys'

// Providers and stored summaries are JSON of no promised shape: numbers and flags may come as texts.

export type JsonRecord = { [key: string]: Json | undefined }

export const asRecord = (value: unknown): JsonRecord => (isRecord(value) ? (value as JsonRecord) : {})

/** The records of a list; none for anything else. */
export const asRecords = (value: unknown): JsonRecord[] =>
  Array.isArray(value) ? (value.filter(isRecord) as JsonRecord[]) : []

/** The first value that is a finite number, or a text that is one as a whole. */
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

/** The first value that is there, as text. An empty text is there. */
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

/** A job's summary, also when it was stored as JSON text. Anything unreadable is an empty one. */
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
