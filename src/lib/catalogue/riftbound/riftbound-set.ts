/*
 * Configures how Riftbound sets and their cards are searched, filtered and sorted. `RIFTBOUND_SET`
 * describes the page of one set, built from shared sort and filter helpers plus the readers
 * defined above it, and `RIFTBOUND_SET_SORTS` orders the list of sets. `tidySetQuery` writes the
 * state of a set page back as a query string, so its parameters and defaults must match the
 * definition.
 */
import type { RIFTBOUND_LIST_SORTS, RIFTBOUND_SORTS } from '@/data/card-sorts'
import { stringifySearch } from '@/lib/app/router/search-text'
import type { UrlSearch } from '@/lib/catalogue/card-database/arrange-set'
import {
  alphabetical,
  combineComparators,
  FIRST_DIGITS,
  marketSorts,
  nameSorts,
  newestFirst,
  numberSorts,
  oldestFirst,
  priceSorts,
  raritySorts,
  readCardNumber,
  reversed,
  rising,
  type Sort,
} from '@/lib/catalogue/card-database/orders'
import { marketFilter, SET_TEXTS, type SetDefinition } from '@/lib/catalogue/card-database/set-definition'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import type { RiftboundSetCard as Card } from './riftbound-cards.server'
import type { RiftboundSetSummary } from './riftbound-sets.server'

/**
 * The position in this list is the rank, from lowest to highest rarity.
 */
const RARITIES = ['common', 'uncommon', 'rare', 'epic', 'legendary', 'mythic', 'promo']

function rarityRank(rarity: string | null): number {
  const rank = RARITIES.indexOf((rarity ?? '').toLowerCase().replace(/[^a-z]/g, ''))
  // Missing and unknown rarities share rank 99 and so come after the listed ones in rising order.
  return rank === -1 ? 99 : rank
}

const numberOf = ({ printed_number, number }: Card) =>
  Math.min(readCardNumber(printed_number, FIRST_DIGITS), readCardNumber(number, FIRST_DIGITS))

export const riftboundPriceOf = (card: Card) => card.primary_market_usd ?? card.primary_low_usd
const hasMarket = (card: Card) => card.has_prices

/**
 * Ignores case and accents, so "a", "A" and "á" compare as equal.
 */
const byLettersAlone = new Intl.Collator('en', { sensitivity: 'base' })
const byName = alphabetical((card: Card) => card.name, byLettersAlone)
/**
 * A card without a sort order is placed by its number instead: number 12 lands beside a sort order
 * of 12. The id comes last, to give cards with the same number and name a fixed order.
 */
const baseOrder = combineComparators(
  rising((card: Card) => card.expansion_sort_order ?? numberOf(card)),
  rising(numberOf),
  byName,
  alphabetical((card) => card.scrydex_id, byLettersAlone),
)

/**
 * Spread this before a filter's own fields: the rarity filter replaces the alphabetical order with
 * its ranks, which works because its `order` comes later.
 */
const counted = { order: alphabetical(String), noteOf: (_value: string, count: number) => count }

export const RIFTBOUND_SET: SetDefinition<Card, (typeof RIFTBOUND_SORTS)[number]> = {
  keyOf: (card) => card.scrydex_id,
  search: {
    placeholder: 'Search name, #296/298, rarity, domain, type',
    letterCase: 'lower',
    // The domains are spread in beside the other facts, since a card may have several.
    matcher: (text) => (card) => {
      const facts = [card.name, card.scrydex_id, card.number, card.printed_number, card.rarity, card.type]
      return containsCardWords([...facts, ...card.domain], text)
    },
  },
  filters: [
    marketFilter(hasMarket, 'data'),
    {
      ...counted,
      key: 'rarity',
      title: 'Rarity',
      valuesOf: (card) => [card.rarity],
      order: rising(rarityRank),
    },
    { ...counted, key: 'domain', title: 'Domain', valuesOf: (card) => card.domain },
    { ...counted, key: 'type', title: 'Type', valuesOf: (card) => [card.type] },
  ],
  sorts: {
    'sort-asc': { label: 'Expansion Sort Order: Low → High', compare: baseOrder },
    'sort-desc': { label: 'Expansion Sort Order: High → Low', compare: reversed(baseOrder) },
    ...numberSorts(numberOf),
    ...priceSorts(riftboundPriceOf),
    ...nameSorts(byName),
    ...raritySorts(rising((card: Card) => rarityRank(card.rarity))),
    ...marketSorts(hasMarket),
  },
  tieOrder: baseOrder,
  resets: 'filters',
  isDrawnInSlices: true,
  texts: {
    ...SET_TEXTS,
    sortTitle: 'Sort By',
    clearChips: 'Clear all',
    failed: 'Unable to load cards for this set.',
  },
}

/**
 * Returns the canonical query string of a set page: its own parameters in a fixed order, without defaults.
 */
export function tidySetQuery({ from, q, sort, market, rarity, domain, type }: UrlSearch): string {
  // A set page with "sort-asc" and one without a sort get the same string. Parameters not named
  // here are dropped, so a new filter on the page needs its key here too.
  return stringifySearch({
    from,
    q,
    sort: sort === 'sort-asc' ? undefined : sort,
    market: market === 'all' ? undefined : market,
    rarity,
    domain,
    type,
  })
}

const fewestFirst = rising((set: RiftboundSetSummary) => set.synced_card_count)

/**
 * The key type makes a missing entry for any of the list's sorts a compile error.
 */
export const RIFTBOUND_SET_SORTS: Record<
  'release-desc' | (typeof RIFTBOUND_LIST_SORTS)[number],
  Sort<RiftboundSetSummary>
> = {
  'release-desc': { label: 'Release: Newest first', compare: newestFirst },
  'release-asc': { label: 'Release: Oldest first', compare: oldestFirst },
  ...nameSorts(
    alphabetical((set: RiftboundSetSummary) => set.name),
    '–',
  ),
  'count-desc': { label: 'Card count: High → Low', compare: reversed(fewestFirst) },
  'count-asc': { label: 'Card count: Low → High', compare: fewestFirst },
}
