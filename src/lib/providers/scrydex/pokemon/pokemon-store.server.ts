import { quoteForFilter } from '@/lib/backend/literal-search'
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { POKEMON, priceRowBase } from '@/lib/scrydex.server'
import { asRecords, type JsonRecord, pickNum, pickText } from '../../lenient-readers'
import type { PriceOwner } from '../game'
import { flattenCardPrices, gradeColumns, mergeByKey } from '../prices'
import { expansionFact, idsOf } from '../rows'
import { upsertCards, upsertPrices } from '../store.server'
import { matchToHolvane } from './match-ladder'

/** Maps the ids of the stored cards to their ids in our own catalogue, or to null if they aren't linked. */
async function readCatalogueLinks(cards: JsonRecord[]) {
  const rows = await readAllByIds(idsOf(cards), (ids) =>
    supabaseAdmin
      .from('pokemon_scrydex_cards')
      .select('scrydex_id, holvane_card_id')
      .in('scrydex_id', ids)
      .order('scrydex_id'),
  )
  return new Map(rows.map((row) => [row.scrydex_id, row.holvane_card_id]))
}

/** Saves cards with their catalogue links and prices. */
export async function upsertScrydexCards(cards: JsonRecord[]) {
  const [links, catalogue] = await Promise.all([readCatalogueLinks(cards), readSetsOf(cards)])
  const imported = await upsertCards(POKEMON, cards, (card) => {
    const { holvaneCardId, confidence } = matchToHolvane(card, links.get(String(card.id)), catalogue)
    return { holvane_card_id: holvaneCardId, match_confidence: confidence }
  })
  const { pricesImported } = await upsertLinkedPrices(cards)
  return { imported, pricesImported }
}

/**
 * Links stored cards to cards that were later added to our catalogue, since imports skip most stored cards.
 */
export async function linkStoredCards(arrived: { set_id: string; set_name?: string | null }[]) {
  const ofTheirSets = filterBySet(
    'expansion',
    arrived.map((card) => ({ id: card.set_id, name: card.set_name })),
  )
  if (!ofTheirSets) return
  const unlinked = await readAll(() =>
    supabaseAdmin
      .from('pokemon_scrydex_cards')
      .select(
        'scrydex_id, name, number, printed_number, expansion_id, expansion_name, language, language_code',
      )
      .is('holvane_card_id', null)
      .or(ofTheirSets)
      .order('scrydex_id'),
  )
  const catalogue = await readSetsOf(unlinked)
  const links = unlinked.flatMap((card) => {
    const { holvaneCardId, confidence } = matchToHolvane(card, null, catalogue)
    return holvaneCardId
      ? { scrydex_id: card.scrydex_id, holvane_card_id: holvaneCardId, match_confidence: confidence }
      : []
  })
  if (links.length > 0) {
    await supabaseAdmin
      .from('pokemon_scrydex_cards')
      .upsert(links, { onConflict: 'scrydex_id' })
      .throwOnError()
  }
}

/** Saves every price of these cards, each with its card's catalogue link. */
export async function upsertLinkedPrices(cards: JsonRecord[]) {
  const links = await readCatalogueLinks(cards)
  return upsertPrices(
    POKEMON,
    cards
      .filter((card) => card.id)
      .map((card) => ({
        owner: { cardId: String(card.id), holvaneCardId: links.get(String(card.id)) },
        entries: flattenCardPrices(POKEMON, card),
      })),
  )
}

export const flattenScrydexPriceHistory = (days: JsonRecord[]) =>
  days.flatMap(({ date, prices }) =>
    date ? asRecords(prices).map((entry): JsonRecord => ({ ...entry, date })) : [],
  )

export async function upsertScrydexPriceHistory(owner: PriceOwner, entries: JsonRecord[]) {
  const key = [...POKEMON.priceKey, 'date']
  const dated = entries.map((entry) => ({
    entry,
    row: { ...priceRowBase(entry, owner), date: String(entry.date) },
  }))
  const rows = mergeByKey(dated, key).map(({ row }) => row)
  if (rows.length > 0) {
    await supabaseAdmin
      .from('pokemon_scrydex_price_history')
      .upsert(rows, { onConflict: key.join() })
      .throwOnError()
  }
  return rows.length
}

/**
 * Saves how many copies each company has given each grade. Unused so far: no import requests these reports.
 */
export async function upsertScrydexPopReports({ cardId, holvaneCardId }: PriceOwner, entries: JsonRecord[]) {
  const key = ['scrydex_card_id', 'variant', 'company', 'grade']
  const reports = entries.map((entry) => ({
    entry,
    row: {
      scrydex_card_id: cardId,
      holvane_card_id: holvaneCardId ?? null,
      variant: pickText(entry.variant) ?? '',
      ...gradeColumns(entry),
      population: pickNum(entry.population),
      raw_payload: entry.raw ?? entry,
      last_synced_at: new Date().toISOString(),
    },
  }))
  const rows = mergeByKey(reports, key).map(({ row }) => row)
  if (rows.length > 0) {
    await supabaseAdmin
      .from('pokemon_scrydex_pop_reports')
      .upsert(rows, { onConflict: key.join() })
      .throwOnError()
  }
  return rows.length
}

/** Reads every catalogue card that could match one of these: `matchToHolvane` requires the same set. */
async function readSetsOf(cards: JsonRecord[]) {
  const ofTheirSets = filterBySet(
    'set',
    cards.map((card) => ({ id: expansionFact(card, 'id'), name: expansionFact(card, 'name') })),
  )
  if (!ofTheirSets) return []
  return readAll(() =>
    supabaseAdmin
      .from('pokemon_cards')
      .select('card_id, language, set_id, set_name, number, name')
      .or(ofTheirSets)
      .order('card_id'),
  )
}

/** Returns a filter for the rows of these sets, by id or name. It is empty if the sets have neither. */
const filterBySet = (prefix: 'set' | 'expansion', sets: { id: string | null; name?: string | null }[]) =>
  (['id', 'name'] as const)
    .flatMap((fact) =>
      [...new Set(sets.flatMap((set) => set[fact] || []))].map(
        (value) => `${prefix}_${fact}.eq.${quoteForFilter(value)}`,
      ),
    )
    .join()
