export type Game = 'pokemon' | 'lorcana' | 'onepiece' | 'riftbound'
export type Expansion = {
  id: string
  name: string
  total: number
  release_date: string
  language_code: string
}

const expansion = (id: string, name: string, total: number, release_date: string, language_code = 'EN') => ({
  id,
  name: `Mock ${name}`,
  total,
  release_date,
  language_code,
})

export const EXPANSIONS: Record<Game, Expansion[]> = {
  pokemon: [
    expansion('si1', 'Meadows', 120, '2019/03/01'),
    expansion('si2', 'Caverns', 30, '2019/06/01'),
    expansion('si3_ja', 'Harbour', 12, '2019/09/01', 'JA'),
  ],
  lorcana: [expansion('SIL', 'Lanterns', 120, '2022/03/01'), expansion('SIM', 'Mirrors', 30, '2022/06/01')],
  onepiece: [expansion('SI01', 'Voyage', 120, '2021/03/01'), expansion('SI02', 'Harbour', 30, '2021/06/01')],
  riftbound: [expansion('SIR', 'Rifts', 260, '2024/03/01'), expansion('SIS', 'Spires', 30, '2024/06/01')],
}

const KINDS = [
  'Amber',
  'Brisk',
  'Coral',
  'Dusky',
  'Ember',
  'Frost',
  'Gilded',
  'Hollow',
  'Ivory',
  'Jade',
  'Keen',
]
const BEINGS = ['Heron', 'Tarsier', 'Gecko', 'Carabao', 'Firefly', 'Marlin', 'Civet', 'Hornbill', 'Mantis']
const RARITIES = ['Common', 'Uncommon', 'Rare']
const CONDITIONS = ['NM', 'LP', 'MP', 'HP']
const VARIANTS: Record<Game, string[]> = {
  pokemon: ['normal', 'holofoil'],
  lorcana: ['normal', 'coldFoil'],
  onepiece: ['normal', 'altArt'],
  riftbound: ['normal', 'foil'],
}

const GAME_FIELDS: Record<Game, (number: number, set: Expansion) => object> = {
  pokemon: (number, set) => ({
    supertype: 'Pokémon',
    types: ['Grass'],
    hp: 60 + (number % 9) * 10,
    printed_number: `${number}/${set.total}`,
  }),
  lorcana: (number) => ({
    version: `Wanderer ${number}`,
    supertype: 'Character',
    ink_types: ['Amber'],
    inkwell: number % 2 === 0,
    cost: 1 + (number % 7),
    artist: 'Nobody',
  }),
  onepiece: (number, set) => ({
    type: 'Character',
    colors: ['Red'],
    power: 1000 * (1 + (number % 9)),
    printed_number: `${set.id}-${String(number).padStart(3, '0')}`,
    printings: [set.id],
  }),
  riftbound: (number, set) => ({ type: 'Unit', domain: ['Fury'], printed_number: `${number}/${set.total}` }),
}

/**
 * Returns a made-up card, always the same one for the same number. With `hasPrices`, it has ten prices: two
 * variants, each in four conditions and one grade.
 */
export function makeCard(game: Game, set: Expansion, number: number, hasPrices: boolean) {
  return {
    id: `${set.id}-${number}`,
    name: `${KINDS[number % KINDS.length]} ${BEINGS[number % BEINGS.length]}`,
    number: String(number),
    rarity: RARITIES[number % RARITIES.length],
    images: [],
    expansion: { id: set.id, name: set.name, code: set.id, series: 'Mock' },
    expansion_sort_order: number,
    language_code: set.language_code,
    variants: VARIANTS[game].map((name, place) => ({
      name,
      prices: hasPrices ? makePrices(dollarsOf(number) * (1 + 2 * place)) : [],
    })),
    ...GAME_FIELDS[game](number, set),
  }
}

export type PricedCard = { variants: { name: string; prices: { low: number; market: number }[] }[] }

/** Returns the history of a card's first price, which has fallen by 1 % of today's price per day. */
export function makeHistory({ variants: [variant] }: PricedCard, days: number) {
  const { low, market, ...price } = variant?.prices[0] ?? { low: 0, market: 0 }
  return Array.from({ length: days }, (_, day) => ({
    date: new Date(Date.now() - day * 86_400_000).toISOString().slice(0, 10),
    prices: [
      { variant: variant?.name, ...price, low: low * (1 + day / 100), market: market * (1 + day / 100) },
    ],
  }))
}

const dollarsOf = (number: number) => 1 + (number % 20)

function makePrices(dollars: number) {
  const amounts = (factor: number) => ({
    low: Math.round(dollars * factor * 80) / 100,
    market: Math.round(dollars * factor * 100) / 100,
    currency: 'USD',
    trends: {
      days_1: { price_change: 0.05, percent_change: 1.2 },
      days_7: { price_change: -0.1, percent_change: -2.4 },
    },
  })
  return [
    ...CONDITIONS.map((condition, wear) => ({ type: 'raw', condition, ...amounts(1 - wear / 5) })),
    { type: 'graded', company: 'PSA', grade: 10, ...amounts(6) },
  ]
}
