/*
 * Translates between the common column names and those that each price pass stores. A
 * `PassColumns` object carries the translation as `nameOf`: `settingsIn` and `selectCursor` use it
 * for reading, and `toStored` uses it for writing. Both directions must go through the same
 * object, or a pass would read one lane's columns and write another's.
 */
import type { Tables } from '@/lib/backend/database-types'
import type { Lane } from '@/lib/sync-automation-shared'

// The three price passes name the same columns differently. The code that they share uses the priority lane's
// names.

const SETTINGS = [
  'auto_sync_interval',
  'max_cards_per_run',
  'max_requests_per_run',
  'daily_request_cap',
  'requests_today',
  'requests_today_date',
  'auto_sync_in_progress',
  'auto_sync_started_at',
  'next_auto_sync_at',
  'last_auto_sync_at',
  'consecutive_failures',
  'last_error',
  'last_result',
  'emergency_paused',
] as const

/**
 * These names don't follow one prefix rule, so they are listed. The keys also define which columns
 * make up a cursor, both for `SetCursor` and for `selectCursor`.
 */
const OLDER_CURSOR = {
  last_auto_price_sync_at: 'last_auto_price_sync_at_older',
  auto_price_cursor_page: 'older_cursor_page',
  auto_price_last_page_fetched: 'older_last_page_fetched',
  auto_price_page_size: 'older_page_size',
  auto_price_page_limit: 'older_page_limit',
  auto_price_total_count: 'older_total_count',
  auto_price_cursor_updated_at: 'older_cursor_updated_at',
}

const CURSOR = Object.keys(OLDER_CURSOR) as (keyof SetCursor)[]

export type PassSettings = Pick<Tables<'pokemon_scrydex_settings'>, (typeof SETTINGS)[number]>
export type SetCursor = Pick<Tables<'pokemon_scrydex_expansions'>, keyof typeof OLDER_CURSOR>

export type PassColumns = {
  jobType: string
  nameOf: (column: keyof PassSettings | keyof SetCursor) => string
}

export function laneCols(lane: Lane): PassColumns {
  if (lane === 'priority') return { jobType: 'auto_priority_prices', nameOf: (column) => column }
  return {
    jobType: 'auto_older_prices',
    // Cursor columns come from the table, and settings get a prefix: `auto_price_cursor_page`
    // becomes `older_cursor_page`, and `max_cards_per_run` becomes `older_max_cards_per_run`. The
    // cast only satisfies the type, since a settings name finds no entry.
    nameOf: (column) => OLDER_CURSOR[column as keyof SetCursor] ?? `older_${column}`,
  }
}

export const RIFTBOUND_COLUMNS: PassColumns = {
  jobType: 'auto_expansion_prices',
  nameOf: (column) => (column === 'auto_sync_interval' ? 'auto_price_interval' : column),
}

export const settingsIn = (row: Record<string, unknown>, { nameOf }: PassColumns) =>
  Object.fromEntries(SETTINGS.map((column) => [column, row[nameOf(column)]])) as PassSettings

/** Returns the part of a `select` that reads a pass's cursor under the common names. */
export const selectCursor = ({ nameOf }: PassColumns) =>
  CURSOR.map((column) => `${column}:${nameOf(column)}`).join()

/** Renames values to the columns in which this pass stores them. */
export function toStored(values: Partial<PassSettings & SetCursor>, { nameOf }: PassColumns): object {
  // Only the keys that are present are renamed, so a partial update leaves the other columns
  // alone.
  const columns = Object.keys(values) as (keyof typeof values)[]
  return Object.fromEntries(columns.map((column) => [nameOf(column), values[column]]))
}
