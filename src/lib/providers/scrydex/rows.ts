import { asRecord, type JsonRecord, jsonFields, pickNum, pickText, textFields } from '../lenient-readers'

/** Returns the id of the expansion that a card belongs to, according to the provider. */
export const expansionIdOf = (card: JsonRecord) => pickText(asRecord(card.expansion).id, card.expansion_id)

export const cardsOfExpansion = (cards: JsonRecord[], expansionId: string) =>
  cards.filter((card) => expansionIdOf(card) === expansionId)

export const idsOf = (cards: JsonRecord[]) => cards.flatMap((card) => pickText(card.id) || [])

/** Returns a detail of a card's expansion, from its flat field or else from the nested record. */
export const expansionFact = (card: JsonRecord, name: 'id' | 'name' | 'code' | 'series') =>
  pickText(card[`expansion_${name}`], asRecord(card.expansion)[name])

/** Returns the columns that the card tables of all games share. */
export const cardColumns = (card: JsonRecord) => ({
  ...textFields(card, 'name', 'number', 'language', 'language_code'),
  // Filters and sorts know only the English rarities.
  rarity: pickText(asRecord(asRecord(card.translation).en).rarity, card.rarity),
  ...jsonFields(card, 'rules', 'images', 'variants'),
  expansion: card.expansion ?? {},
  expansion_id: expansionFact(card, 'id'),
  expansion_name: expansionFact(card, 'name'),
  expansion_sort_order: pickNum(card.expansion_sort_order),
  raw_payload: card,
})

/** Returns the expansion columns for games with `hasFailureStamp`. */
export const expansionColumns = (item: JsonRecord, now: string) => ({
  ...textFields(item, 'name', 'code', 'type', 'logo', 'language', 'language_code'),
  release_date: pickText(item.release_date)?.replaceAll('/', '-') || null,
  total: pickNum(item.total),
  printed_total: pickNum(item.printed_total),
  raw_payload: item,
  last_synced_at: now,
  last_attempted_sync_at: now,
})
