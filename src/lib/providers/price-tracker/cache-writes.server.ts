/*
 * Writes the provider's records to the cache tables. Records are mapped to rows, and sets and
 * cards without an id are dropped before their gaps are filled from stored rows, because that
 * lookup needs the id. All writes end in one upsert helper that removes duplicate keys. The
 * returned numbers count the rows sent, not the rows that changed.
 */
import type { TablesInsert } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { fillFromStored } from '../fill-from-stored.server'
import type { JsonRecord } from '../lenient-readers'
import { type SetContext, toCardRow, toHistoryRow, toPopRow, toPriceRow, toSetRow } from './cache-rows'

const PRICE_KEY = ['provider_card_id', 'variant', 'condition', 'price_type', 'company', 'grade']
/**
 * The columns that identify a row in each table. They serve both to find duplicates and as the
 * conflict target, so each list must match a unique constraint in the database. History adds the
 * date to the price key, which allows one price per day.
 */
const KEYS = {
  pokemon_ppt_sets: ['provider_set_id'],
  pokemon_ppt_cards: ['provider_card_id'],
  pokemon_ppt_prices: PRICE_KEY,
  pokemon_ppt_price_history: [...PRICE_KEY, 'date'],
  pokemon_ppt_pop_reports: ['provider_card_id', 'company', 'grade'],
}

/**
 * Upserts the rows in one statement and returns their number. The database rejects duplicate keys, so only
 * the last row with each key is sent.
 */
async function upsert<Table extends keyof typeof KEYS>(
  table: Table,
  rows: TablesInsert<Table>[],
  ignoreDuplicates = false,
) {
  const key = KEYS[table]
  // JSON keeps the borders between values: ["a","bc"] and ["ab","c"] stay different, though both
  // would join to "abc".
  const keyOf = (row: object) => JSON.stringify(key.map((column) => (row as JsonRecord)[column]))
  const unique = [...new Map(rows.map((row) => [keyOf(row as object), row as object])).values()]
  // With no rows left, no request is sent.
  if (unique.length === 0) return 0
  await supabaseAdmin
    .from(table as 'pokemon_ppt_sets')
    .upsert(unique as TablesInsert<'pokemon_ppt_sets'>[], { onConflict: key.join(), ignoreDuplicates })
    .throwOnError()
  // With `ignoreDuplicates`, this number includes rows that the database skipped because they were
  // already stored.
  return unique.length
}

/**
 * Takes the time once, so all rows of a batch get the same value in both columns.
 */
function stamped<Row>(rows: Row[]) {
  const now = new Date().toISOString()
  return rows.map((row) => ({ ...row, last_synced_at: now, updated_at: now }))
}

/**
 * With `keepsStored`, sets that are already in the table stay untouched and only new ones are
 * added. Otherwise stored rows are updated, with their old values kept where the new record has
 * none.
 */
export async function upsertPptSets(sets: JsonRecord[], { keepsStored = false } = {}) {
  const rows = sets.map(toSetRow).filter((row) => row.provider_set_id)
  const table = { client: supabaseAdmin, table: 'pokemon_ppt_sets', key: 'provider_set_id' } as const
  return upsert('pokemon_ppt_sets', stamped(await fillFromStored(rows, table)), keepsStored)
}

/**
 * Upserts cards, but keeps stored values that are missing here: a set's list has fewer details than a single
 * card's response.
 */
export async function upsertPptCards(cards: JsonRecord[], context: SetContext = {}) {
  const rows = cards.map((card) => toCardRow(card, context)).filter((row) => row.provider_card_id)
  const table = { client: supabaseAdmin, table: 'pokemon_ppt_cards', key: 'provider_card_id' } as const
  return upsert('pokemon_ppt_cards', stamped(await fillFromStored(rows, table)))
}

/** Upserts a card's prices. A price without an amount never replaces a stored one. */
export async function upsertPptPrices(cardId: string, prices: JsonRecord[]) {
  const rows = stamped(prices.map((price) => toPriceRow(cardId, price)))
  // A row is bare only if both amounts are null. A low price of null with a market price of 5
  // gives 5, so that row has an amount, and so does one with a price of 0.
  const isBare = ({ low_price, market_price }: (typeof rows)[number]) => (low_price ?? market_price) === null
  // Two calls are needed because the choice to overwrite or to ignore applies to a whole
  // statement. Rows with an amount overwrite, while bare ones are added only if their key is new.
  const written = await upsert(
    'pokemon_ppt_prices',
    rows.filter((row) => !isBare(row)),
  )
  return written + (await upsert('pokemon_ppt_prices', rows.filter(isBare), true))
}

/**
 * Days fetched again overwrite the stored ones with the same key. These rows get no sync time,
 * unlike those of the other tables.
 */
export const upsertPptPriceHistory = (cardId: string, days: JsonRecord[]) =>
  upsert(
    'pokemon_ppt_price_history',
    days.map((day) => toHistoryRow(cardId, day)),
  )

export const upsertPptPopReports = (cardId: string, reports: JsonRecord[]) =>
  upsert('pokemon_ppt_pop_reports', stamped(reports.map((report) => toPopRow(cardId, report))))
