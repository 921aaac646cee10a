import type { LORCANA_LIST_SORTS, LORCANA_SORTS } from '@/data/card-sorts'
import {
  alphabetical,
  combineComparators,
  LAST_DIGITS,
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
import type { PrintedSetSummary } from '@/lib/catalogue/card-database/printings.server'
import { marketFilter, SET_TEXTS, type SetDefinition } from '@/lib/catalogue/card-database/set-definition'
import { containsCardWords, withTypedSize } from '@/lib/catalogue/cards/card-search'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import type { LorcanaVariantRow as Card } from './lorcana-cards.server'
import { humanizeVariantName, lorcanaCardName, lorcanaRarityRank } from './lorcana-printings'

const numberOf = (card: Card) => readCardNumber(card.number || card.scrydex_id, LAST_DIGITS)
const priceOf = (card: Card) => readPositive(card.market_usd)
const hasMarket = (card: Card) => priceOf(card) !== null
const variantLabel = (name: string) => humanizeVariantName(name) ?? name

const inExpansionOrder = rising((card: Card) => card.expansion_sort_order ?? numberOf(card))
const missingFirst = rising((card: Card) => Number(hasMarket(card)))

export const LORCANA_SET: SetDefinition<Card, (typeof LORCANA_SORTS)[number]> = {
  keyOf: (card) => card.variant_key,
  search: {
    placeholder: 'Search name, version, number',
    matcher: (text) => (card) =>
      containsCardWords(
        [card.name, card.version, withTypedSize(card.number, text), card.scrydex_id, card.variant_label],
        text,
      ),
  },
  filters: [
    marketFilter(hasMarket, 'reference', 'Market'),
    {
      key: 'rarity',
      title: 'Rarity',
      valuesOf: (card) => [card.rarity],
      order: reversed(rising(lorcanaRarityRank)),
    },
    { key: 'supertype', title: 'Supertype', valuesOf: (card) => [card.supertype], order: rising(String) },
    { key: 'ink', title: 'Ink', valuesOf: (card) => card.ink_types, order: rising(String) },
    { key: 'subtype', title: 'Subtype', valuesOf: (card) => card.subtypes, order: rising(String) },
    {
      key: 'variant',
      title: 'Variant',
      valuesOf: (card) => [card.variant_name],
      order: alphabetical(variantLabel),
      labelOf: variantLabel,
    },
  ],
  sorts: {
    'expansion-asc': { label: 'Expansion order: Low to High', compare: inExpansionOrder },
    'expansion-desc': { label: 'Expansion order: High to Low', compare: reversed(inExpansionOrder) },
    ...numberSorts(numberOf),
    ...priceSorts(priceOf, { isAlwaysOffered: true }),
    ...nameSorts(alphabetical<Card>(lorcanaCardName), ' → '),
    ...raritySorts(rising((card: Card) => lorcanaRarityRank(card.rarity))),
    'market-with-first': {
      label: 'Market: Available first',
      compare: combineComparators(reversed(missingFirst), inExpansionOrder),
    },
    'market-without-first': {
      label: 'Market: Missing first',
      compare: combineComparators(missingFirst, inExpansionOrder),
    },
  },
  resets: 'address',
  texts: {
    ...SET_TEXTS,
    filterTitle: 'Filter',
    closeFilters: 'Done',
    sortTitle: 'Sort',
    clearChips: null,
    noCards: 'No cards match your filters.',
  },
}

const fewestFirst = rising((set: PrintedSetSummary) => set.card_count)

export const LORCANA_SET_SORTS: Record<
  'release-desc' | (typeof LORCANA_LIST_SORTS)[number],
  Sort<PrintedSetSummary>
> = {
  'release-desc': { label: 'Release: Newest', compare: newestFirst },
  'release-asc': { label: 'Release: Oldest', compare: oldestFirst },
  ...nameSorts(
    alphabetical((set: PrintedSetSummary) => set.name),
    ' → ',
  ),
  'cards-desc': { label: 'Cards: Most first', compare: reversed(fewestFirst) },
  'cards-asc': { label: 'Cards: Fewest first', compare: fewestFirst },
}
