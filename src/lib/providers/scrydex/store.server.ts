import { readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { uniformRows } from '@/lib/backend/uniform-rows'
import { inChunks } from '@/lib/base/in-chunks'
import { fillFromStored } from '../fill-from-stored.server'
import { type JsonRecord, pickText } from '../lenient-readers'
import type { PriceOwner, ScrydexGame } from './game'
import { flattenCardPrices, isGradedPrice, mergeByKey, scorePrice } from './prices'
import { expansionIdOf } from './rows'

// These functions write many records at a time, never card by card, and none deletes a row.

/**
 * The maximum number of prices per write. The site's queries wait while the local backend writes, so large
 * pages are split.
 */
const PRICES_PER_WRITE = 1000

/**
 * Upserts expansions and returns how many were written. Columns that aren't imported, such as the sync lane,
 * stay unchanged.
 */
export async function upsertExpansions(game: ScrydexGame, items: JsonRecord[], { keepsStored = false } = {}) {
  const now = new Date().toISOString()
  const rows = lastOfEach(items, (item) => pickText(item.id, item.expansion_id, item.code)).map(
    ([id, item]) => ({
      ...game.toExpansionRow(item, now),
      expansion_id: id,
    }),
  )
  if (rows.length === 0) return 0
  const table = `${game.key}_scrydex_expansions` as 'lorcana_scrydex_expansions'
  const known = await fillFromStored(rows, { client: supabaseAdmin, table, key: 'expansion_id' })
  const { data } = await supabaseAdmin
    .from(table)
    .upsert(game.hasFailureStamp ? known.map((row) => ({ ...row, last_error: null })) : known, {
      onConflict: 'expansion_id',
      ignoreDuplicates: keepsStored,
    })
    .select('expansion_id')
    .throwOnError()
  return data.length
}

/** Upserts cards and returns how many. `moreColumns` adds columns that can't be read from the card alone. */
export async function upsertCards(
  game: ScrydexGame,
  cards: JsonRecord[],
  moreColumns?: (card: JsonRecord) => object,
) {
  const now = new Date().toISOString()
  const rows = lastOfEach(cards, (card) => pickText(card.id)).map(([id, card]) => ({
    ...game.toCardRow(card),
    ...moreColumns?.(card),
    scrydex_id: id,
    last_synced_at: now,
  }))
  if (rows.length === 0) return 0
  const table = `${game.key}_scrydex_cards`
  const known = await fillFromStored(rows, { client: supabaseAdmin, table, key: 'scrydex_id' })
  await cardsOf(game).upsert(uniformRows(known), { onConflict: 'scrydex_id' }).throwOnError()
  return rows.length
}

export type CardPrices = { owner: PriceOwner; entries: JsonRecord[] }

export async function upsertPrices(game: ScrydexGame, cards: CardPrices[]) {
  const now = new Date().toISOString()
  const prices = mergeByKey(
    cards.flatMap(({ owner, entries }) =>
      entries.map((entry) => ({ entry, row: { ...game.toPriceRow(entry, owner), last_synced_at: now } })),
    ),
    game.priceKey,
  )
  const rows = prices.map(({ row }) => row)
  // An entry without an amount must not replace a stored price or its date.
  for (const keepsStored of [false, true]) {
    const some = prices.filter(({ entry }) => (scorePrice(entry) === 0) === keepsStored).map(({ row }) => row)
    for (const chunk of inChunks(some, PRICES_PER_WRITE)) {
      await supabaseAdmin
        .from(`${game.key}_scrydex_prices`)
        .upsert(uniformRows(chunk), { onConflict: game.priceKey.join(), ignoreDuplicates: keepsStored })
        .throwOnError()
    }
  }
  const gradedInserted = prices.filter(({ entry }) => isGradedPrice(entry)).length
  return {
    pricesImported: prices.length,
    rawInserted: prices.length - gradedInserted,
    gradedInserted,
    cardsWithPrices: new Set(rows.map((row) => row.scrydex_card_id)).size,
  }
}

/** Upserts all prices of these cards, each with its card's expansion. */
export function upsertPricesOfCards(game: ScrydexGame, cards: JsonRecord[]) {
  return upsertPrices(
    game,
    cards.flatMap((card) => {
      const cardId = pickText(card.id)
      return cardId
        ? { owner: { cardId, expansionId: expansionIdOf(card) }, entries: flattenCardPrices(game, card) }
        : []
    }),
  )
}

export async function findStoredIds(game: ScrydexGame, ids: string[]) {
  const rows = await readAllByIds(ids, (some) =>
    cardsOf(game).select('scrydex_id').in('scrydex_id', some).order('scrydex_id'),
  )
  return new Set(rows.map((row) => row.scrydex_id))
}

/** Typed as one of the four card tables: the code here only names columns that they share. */
const cardsOf = ({ key }: ScrydexGame) =>
  supabaseAdmin.from(`${key}_scrydex_cards` as 'lorcana_scrydex_cards')

/**
 * Keeps the last record with each id, since an upsert must not contain one twice. Drops those without an id.
 */
function lastOfEach(records: JsonRecord[], idOf: (record: JsonRecord) => string | null) {
  const byId = new Map<string, JsonRecord>()
  for (const record of records) {
    const id = idOf(record)
    if (id) byId.set(id, record)
  }
  return [...byId]
}
