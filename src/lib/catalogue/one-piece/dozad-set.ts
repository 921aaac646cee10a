/*
 * Defines how a set page of Yuyu-tei price cards is keyed, searched, filtered and sorted. Small
 * readers take the number, price and name from a card, and shared builders turn them into filters
 * and sorts.
 */
import type { DOZAD_SORTS } from '@/data/card-sorts'
import {
  alphabetical,
  FIRST_DIGITS,
  marketSorts,
  nameSorts,
  numberSorts,
  priceSorts,
  raritySorts,
  readCardNumber,
  recentSort,
  rising,
} from '@/lib/catalogue/card-database/orders'
import { marketFilter, SET_TEXTS, type SetDefinition } from '@/lib/catalogue/card-database/set-definition'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import { canonicalDozadRarityKey, dozadRarityLabel, dozadRarityRank } from './dozad-rarities'
import type { DozadPriceCard as Card } from './dozad-sets.server'

/**
 * `||` passes over empty names as well as null ones, so the code stands in whenever both names are
 * missing.
 */
export const dozadCardName = (card: Card) => card.official_name || card.jp_name || card.card_id

const AFTER_HYPHEN = /-(\d+)/
/**
 * In OP01-016 the digits after the hyphen are 016; the first digits would be the 01 of the set.
 */
const numberOf = ({ card_id }: Card) =>
  readCardNumber(card_id, AFTER_HYPHEN.test(card_id) ? AFTER_HYPHEN : FIRST_DIGITS)
const priceOf = (card: Card) => readPositive(card.price_jpy)
const hasMarket = (card: Card) => priceOf(card) !== null

export const DOZAD_SET: SetDefinition<Card, (typeof DOZAD_SORTS)[number]> = {
  // The card code would not do as a key, since several prints can share it.
  keyOf: (card) => card.id,
  search: {
    placeholder: 'Search name or OP01-001',
    matcher: (text) => (card) => containsCardWords([card.card_id, card.official_name, card.jp_name], text),
  },
  filters: [
    marketFilter(hasMarket, 'reference'),
    {
      key: 'rarity',
      title: 'Rarity',
      // The same key drives the rarity sort, so a parallel print listed under SR is both filtered
      // and sorted as alt-art.
      valuesOf: (card) => [canonicalDozadRarityKey(card)],
      order: rising(dozadRarityRank),
      labelOf: dozadRarityLabel,
      none: 'No rarity data available for this set yet.',
    },
  ],
  sorts: {
    ...numberSorts(numberOf),
    ...priceSorts(priceOf),
    ...nameSorts(alphabetical(dozadCardName)),
    ...raritySorts(rising((card: Card) => dozadRarityRank(canonicalDozadRarityKey(card)))),
    ...marketSorts(hasMarket),
    recent: recentSort((card) => card.last_synced_at),
  },
  resets: 'filters and sort',
  isDrawnInSlices: true,
  texts: SET_TEXTS,
}
