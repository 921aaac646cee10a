/*
 * Configures the page of a Gundam set: how its tiles are identified, searched, filtered and
 * sorted. The sorts come from shared helpers, which get small functions that read a tile's number,
 * price, name or rarity. Filter and sorts use the same rarity code and comparison, so their orders
 * agree.
 */
import type { GUNDAM_SORTS } from '@/data/card-sorts'
import {
  alphabetical,
  LAST_DIGITS,
  marketSorts,
  nameSorts,
  numberSorts,
  priceSorts,
  raritySorts,
  readCardNumber,
} from '@/lib/catalogue/card-database/orders'
import { marketFilter, SET_TEXTS, type SetDefinition } from '@/lib/catalogue/card-database/set-definition'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { gundamEnglishAlias } from './gundam-aliases'
import { compareGundamRarity, GUNDAM_RARITY_ORDER, gundamRarityLabel } from './gundam-rarities'
import { rarityCodeOf } from './gundam-tile'
import type { GundamPriceRow as Tile } from './gundam-tiles.server'

/** Whether the tile has a price; 0 counts as a price. */
const hasMarket = (tile: Tile) => tile.price_jpy !== null

/**
 * The helpers return sorts under their own names; `sorts` below maps these to the keys used for
 * Gundam.
 */
const byNumber = numberSorts((tile: Tile) => readCardNumber(tile.card_code, LAST_DIGITS))
const byMarket = marketSorts(hasMarket)

export const GUNDAM_SET: SetDefinition<Tile, (typeof GUNDAM_SORTS)[number]> = {
  keyOf: (tile) => tile.id,
  search: {
    placeholder: 'Search name or GD03-001',
    delay: 250,
    // The English alias is searched too, so "aerial" can find a tile that has only a Japanese
    // name.
    matcher: (text) => (tile) =>
      containsCardWords([tile.card_code, tile.card_name_jp, gundamEnglishAlias(tile.card_name_jp)], text),
  },
  filters: [
    marketFilter(hasMarket, 'reference'),
    {
      key: 'parallel',
      title: 'Parallel',
      options: [
        { value: 'all', label: 'All', keeps: () => true },
        { value: 'parallel', label: 'Parallel only', keeps: (tile) => tile.is_parallel },
        { value: 'non-parallel', label: 'Non-parallel only', keeps: (tile) => !tile.is_parallel },
      ],
    },
    {
      key: 'rarity',
      title: 'Rarity',
      // The normalised rarity, or the section's if that is empty.
      valuesOf: (tile) => [rarityCodeOf(tile)],
      // A code outside the known order gets no option of its own.
      isOffered: (tile) => GUNDAM_RARITY_ORDER.includes(rarityCodeOf(tile)),
      order: compareGundamRarity,
      labelOf: gundamRarityLabel,
      // The code itself, next to its label: "LR" with "Legend Rare".
      noteOf: (code) => code,
      none: 'No rarity data available for this set yet.',
    },
  ],
  sorts: {
    'num-asc': byNumber['number-asc'],
    'num-desc': byNumber['number-desc'],
    ...priceSorts((tile: Tile) => tile.price_jpy),
    ...nameSorts(alphabetical((tile: Tile) => tile.card_name_jp)),
    ...raritySorts((a: Tile, b) => compareGundamRarity(rarityCodeOf(a), rarityCodeOf(b))),
    'market-first': byMarket['market-available'],
    'missing-first': byMarket['market-missing'],
  },
  resets: 'filters and sort',
  texts: { ...SET_TEXTS, noCards: 'No cards match the current filter.' },
}
