import type { POKEMON_SORTS } from '@/data/card-sorts'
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
import { readPositive } from '@/lib/catalogue/cards/external-price'
import { canonicalRarityKey, rarityLabel, rarityRank } from '@/lib/catalogue/cards/rarity-tiers'
import type { PokemonCardListItem as Card } from './pokemon-card'
import { cardMatchesNumberQuery, parseCardNumberQuery } from './pokemon-card-number'

/** Whether the card has any price row, even a graded one or one without an amount. */
export const cardHasMarket = (card: Card) => card.has_raw_prices || card.has_graded_prices

export const POKEMON_SET: SetDefinition<Card, (typeof POKEMON_SORTS)[number]> = {
  keyOf: (card) => card.scrydex_id,
  search: {
    placeholder: 'Search name or #087/086',
    letterCase: 'lower',
    matcher: (text) => {
      const query = parseCardNumberQuery(text)
      return (card) => cardMatchesNumberQuery(card, query, text)
    },
  },
  filters: [
    marketFilter(cardHasMarket, 'data'),
    {
      key: 'rarity',
      title: 'Rarity',
      valuesOf: (card) => [canonicalRarityKey(card.rarity)],
      isOffered: (card) => Boolean(card.rarity),
      order: rising(rarityRank),
      labelOf: rarityLabel,
      none: 'No rarity data available on this page.',
    },
  ],
  sorts: {
    ...numberSorts((card: Card) => readCardNumber(card.number, FIRST_DIGITS)),
    // Japanese sets have prices in yen and in dollars.
    ...priceSorts((card: Card) => readPositive(card.primary_market_php ?? card.primary_market_price)),
    ...nameSorts(alphabetical((card: Card) => card.name)),
    ...raritySorts(rising((card: Card) => rarityRank(card.rarity))),
    ...marketSorts(cardHasMarket),
    recent: recentSort((card) => card.last_priced_at ?? card.last_synced_at),
  },
  resets: 'filters and sort',
  texts: {
    ...SET_TEXTS,
    sortTitle: 'Sort By',
    clearChips: 'Clear all',
    failed: 'Unable to load cards for this set.',
    emptyHint: 'More sets are being added regularly.',
  },
}
