/*
 * Checks how the picked card, its market reference and the price rule become a listing's columns.
 * `columnsOf` overrides parts of one complete, live-updating rule, so a difference from the first
 * case comes only from the fields that a test names. Where columns have to be absent, the
 * comparison is `toEqual`; elsewhere `toMatchObject` looks at the relevant ones only.
 */
import { expect, test } from 'vitest'
import type { MarketReference } from '@/lib/catalogue/market-reference/market-reference'
import { toMarketLinkColumns } from './market-link-columns'

const reference = {
  game: 'one_piece',
  card_id: 'OP01-120_SEC',
  php: 1000,
  variant: 'P-SEC',
} as MarketReference
const pricing = {
  card: { code: 'OP01-120_SEC', name: 'Shanks', variantKey: 'P-SEC|1' },
  reference,
  pricingMode: 'market_linked',
  percentage: 90,
  minFloor: '500',
  maxCeiling: '',
  updateMode: 'live_auto_update',
} as const

const columnsOf = (change: Partial<Parameters<typeof toMarketLinkColumns>[0]>) =>
  toMarketLinkColumns({ ...pricing, ...change })

test('a linked listing keeps the exact print and the rule of its price', () => {
  expect(columnsOf({})).toMatchObject({
    market_reference_enabled: true,
    market_reference_card_id: 'OP01-120_SEC',
    market_reference_variant: 'P-SEC',
    market_reference_variant_key: 'P-SEC|1',
    market_link_percentage: 90,
    market_link_min_floor: 500,
    market_link_max_ceiling: null,
    market_link_status: 'active',
    market_link_update_mode: 'live_auto_update',
    auto_pricing_status: 'active',
  })
})

test('the only variant of a card is not stored as the print that the seller chose', () => {
  // The card keeps its key here; `isOnlyVariant` alone turns the stored key into null, while the
  // reference's variant is still saved.
  const card = { ...pricing.card, isOnlyVariant: true }
  expect(columnsOf({ card })).toMatchObject({
    market_reference_variant: 'P-SEC',
    market_reference_variant_key: null,
  })
})

test('without a floor the price does not change by itself', () => {
  // Neither text is a positive number, so the requested live mode falls back to computing on edit.
  for (const minFloor of ['', '0']) {
    expect(columnsOf({ minFloor })).toMatchObject({
      market_link_update_mode: 'compute_on_edit',
      auto_pricing_status: 'disabled',
    })
  }
})

test('price limits outside the allowed range are stored as its nearest end', () => {
  // -5 is raised to 0, and 1e12 is cut to `MAX_PRICE`.
  expect(columnsOf({ minFloor: '-5', maxCeiling: '1e12' })).toMatchObject({
    market_link_min_floor: 0,
    market_link_max_ceiling: 100_000_000,
  })
})

test('a listing with a detached reference keeps only the print of it', () => {
  // `toEqual` fails if a percentage, floor, ceiling or card id is still written without a
  // reference.
  expect(columnsOf({ reference: null })).toEqual({
    market_reference_enabled: false,
    market_reference_variant_key: 'P-SEC|1',
    pricing_mode: 'market_linked',
    market_link_status: 'unsupported',
  })
  // Only market-linked pricing writes a `market_link_status`, so a fixed price has none.
  expect(columnsOf({ reference: null, pricingMode: 'fixed' })).toEqual({
    market_reference_enabled: false,
    market_reference_variant_key: 'P-SEC|1',
    pricing_mode: 'fixed',
  })
})
