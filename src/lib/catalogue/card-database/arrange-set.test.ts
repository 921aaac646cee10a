import { describe, expect, test } from 'vitest'
import { GUNDAM_SET } from '@/lib/catalogue/gundam/gundam-set'
import { LORCANA_SET } from '@/lib/catalogue/lorcana/lorcana-set'
import { DOZAD_SET } from '@/lib/catalogue/one-piece/dozad-set'
import { OP_EN_SET } from '@/lib/catalogue/one-piece/op-en-set'
import { POKEMON_SET } from '@/lib/catalogue/pokemon/pokemon-set'
import { RIFTBOUND_SET } from '@/lib/catalogue/riftbound/riftbound-set'
import { arrangeSet, resetChange, type UrlSearch } from './arrange-set'
import type { SetDefinition } from './set-definition'

/** `cases` maps query strings to the rows that should be shown, as letters: `a` is the first row. */
function describeSet<Row>(
  name: string,
  definition: SetDefinition<Row>,
  partial: Partial<Row>[],
  cases: Record<string, string>,
) {
  const rows = partial as Row[]
  const at = (query: string) => arrangeSet(rows, Object.fromEntries(new URLSearchParams(query)), definition)
  describe(name, () => {
    test.each(Object.entries(cases))('?%s shows "%s"', (query, letters) => {
      expect(
        at(query)
          .shown.map((row) => 'abcd'[rows.indexOf(row)])
          .join(''),
      ).toBe(letters)
    })
  })
  return at
}

const pokemon = describeSet(
  'Pokémon',
  POKEMON_SET,
  [
    { number: 'TG01', rarity: 'Promo', has_graded_prices: true },
    { number: '?', rarity: null },
    { number: '1', rarity: 'Common', primary_market_price: 9, has_raw_prices: true },
    // In yen.
    {
      number: '025',
      rarity: 'Common',
      primary_market_price: 20,
      primary_market_php: 8,
      has_raw_prices: true,
    },
  ],
  {
    '': 'acdb',
    'sort=number-desc': 'bdac',
    'sort=price-asc': 'dcab',
    'sort=price-desc': 'cdab',
    'sort=rarity-desc': 'bacd',
    'sort=constructor': 'acdb',
    'market=with': 'acd',
    'rarity=other,promo': 'ab',
    'rarity=foo': '',
    'q=25/102': 'd',
    'q=5/102': '',
    'q=1/': 'ac',
  },
)

describeSet(
  'Japanese One Piece',
  DOZAD_SET,
  [
    { card_id: 'OP01-012', rarity_section: 'SEC', jp_name: 'ナミ(パラレル)', price_jpy: 0 },
    { card_id: 'P-001', rarity_section: 'P-SR', official_name: 'Luffy', price_jpy: 50 },
    { card_id: 'OP01-002', rarity_section: 'Uncommon', price_jpy: 80 },
  ],
  {
    '': 'bca',
    'rarity=alt-art': 'a',
    'sort=rarity-asc': 'cab',
    'market=with': 'bc',
    'q=op01 002': 'c',
    'q=LUF': 'b',
  },
)

describeSet(
  'English One Piece',
  OP_EN_SET,
  [
    { number: 'OP01-003', rarity: 'C', colors: ['Red', 'Green'], variant_name: null },
    { number: 'OP01-002', rarity: 'New', colors: ['Green'], variant_name: 'altArt', market_usd: 0 },
    { number: 'OP01-001', rarity: 'Uncommon', colors: null, variant_name: 'foil', market_usd: 3 },
  ],
  {
    '': 'cba',
    'sort=rarity-desc': 'cba',
    'color=Red,Green': 'ba',
    'color=Green&variant=altArt,foil': 'b',
    'market=without': 'ba',
  },
)

const gundam = describeSet(
  'Gundam',
  GUNDAM_SET,
  [
    { card_code: 'GD01-001', rarity_normalized: 'C+', is_parallel: true, price_jpy: 0 },
    { card_code: 'GD01-002', rarity_section: 'XYZ', card_name_jp: 'メッサーラ', price_jpy: null },
    { card_code: 'GD01-003', rarity_section: 'LR', price_jpy: 90 },
  ],
  {
    'sort=price-asc': 'acb',
    'sort=rarity-desc': 'bca',
    'rarity=C%2B': 'a',
    'parallel=non-parallel': 'bc',
    'q=gd01001': 'a',
    'q=messala': 'b',
  },
)

describeSet(
  'Lorcana',
  LORCANA_SET,
  [
    { number: '9', expansion_sort_order: 1, rarity: 'Rare' },
    { number: '8', expansion_sort_order: 7, rarity: 'Iconic', market_usd: 1 },
    { number: '3', expansion_sort_order: null, rarity: 'Promo', market_usd: 2, variant_label: 'Cold Foil' },
  ],
  { '': 'acb', 'sort=market-with-first': 'cba', 'sort=rarity-desc': 'abc', 'q=cold': 'c', 'q=8/204': 'b' },
)

const riftbound = describeSet(
  'Riftbound',
  RIFTBOUND_SET,
  [
    {
      name: 'B',
      number: '7',
      printed_number: '7/298',
      rarity: 'Rare',
      domain: ['Fury', 'Calm'],
      primary_market_usd: null,
      primary_low_usd: null,
    },
    {
      name: 'a',
      number: '7',
      rarity: 'Rare',
      domain: ['Fury'],
      primary_market_usd: null,
      primary_low_usd: null,
    },
    {
      name: 'C',
      number: '9',
      printed_number: '2/298',
      rarity: 'Showcase',
      domain: [],
      primary_market_usd: null,
      primary_low_usd: null,
    },
  ],
  {
    '': 'cba',
    'sort=sort-desc': 'abc',
    'sort=rarity-asc': 'bac',
    'sort=price-desc': 'cba',
    'q=%237/298': 'a',
  },
)

test('filter options come from the whole set, not only from the cards shown', () => {
  const labels = (set: { groups: { options: { label: string }[] }[] }) =>
    set.groups.at(-1)!.options.map(({ label }) => label)
  expect(labels(pokemon('rarity=promo'))).toEqual(['Common', 'Promo'])
  expect(labels(gundam(''))).toEqual(['Common+ (C+)', 'Legend Rare (LR)'])
  expect(labels(riftbound(''))).toEqual(['Calm (1)', 'Fury (2)'])
  expect(riftbound('').sorts).toHaveLength(10)
})

test('each choice has a chip that removes only it, and the sort is not counted as a filter', () => {
  const { chips, filterCount } = gundam('market=with&rarity=LR,XYZ,LR&sort=name-asc')
  expect(chips).toEqual([
    { key: 'market', label: 'With market reference' },
    { key: 'rarity', label: 'Legend Rare', rest: 'XYZ' },
    { key: 'rarity', label: 'XYZ', rest: 'LR' },
    { key: 'sort', label: 'Name: A to Z' },
  ])
  expect(filterCount).toBe(3)
})

test('each game decides which URL parameters Reset keeps', () => {
  const address: UrlSearch = { q: 'a', from: '/', sort: 'name-asc', rarity: 'Rare' }
  const left = <Row>(definition: SetDefinition<Row>) =>
    Object.keys(address).filter((key) => !(key in resetChange(definition, address)))
  expect(left(POKEMON_SET)).toEqual(['q', 'from'])
  expect(left(RIFTBOUND_SET)).toEqual(['q', 'from', 'sort'])
  expect(left(LORCANA_SET)).toEqual([])
})
