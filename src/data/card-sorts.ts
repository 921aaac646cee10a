// Sort keys in the URLs of the card databases. Routes validate them against these lists, and the folder of
// each game implements them.

const BY_PRICE_NAME_RARITY = [
  'price-desc',
  'price-asc',
  'name-asc',
  'name-desc',
  'rarity-desc',
  'rarity-asc',
] as const
const BY_MARKET = ['market-available', 'market-missing'] as const

export const MARKET_FILTERS = ['all', 'with', 'without'] as const

export const OP_EN_SORTS = ['number-asc', 'number-desc', ...BY_PRICE_NAME_RARITY] as const
export const POKEMON_SORTS = [...OP_EN_SORTS, ...BY_MARKET, 'recent'] as const
export const DOZAD_SORTS = POKEMON_SORTS
export const GUNDAM_SORTS = [
  'num-asc',
  'num-desc',
  ...BY_PRICE_NAME_RARITY,
  'market-first',
  'missing-first',
] as const
export const LORCANA_SORTS = [
  'expansion-asc',
  'expansion-desc',
  ...OP_EN_SORTS,
  'market-with-first',
  'market-without-first',
] as const
export const RIFTBOUND_SORTS = ['sort-asc', 'sort-desc', ...OP_EN_SORTS, ...BY_MARKET] as const

// The default order, newest first, isn't in these lists, since URLs leave it out.
export const LORCANA_LIST_SORTS = ['release-asc', 'name-asc', 'name-desc', 'cards-desc', 'cards-asc'] as const
export const RIFTBOUND_LIST_SORTS = [
  'release-asc',
  'name-asc',
  'name-desc',
  'count-desc',
  'count-asc',
] as const
