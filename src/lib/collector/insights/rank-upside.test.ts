/*
 * Tests the path from price rows through the best-price maps to the ranked list, plus the date
 * windows that set the scope. Time is fixed, and the exchange rate is 56, so the peso amounts can
 * be worked out by hand.
 */
import { expect, test } from 'vitest'
import { DAY } from '@/lib/base/time-units'
import { emptyPriceMaps, keepBestPsa10, keepBestRaw } from './best-prices'
import { rankUpside } from './rank-upside'
import { resolveScopeWindow } from './scope-window'
import { toSettings, type UpsideCategory } from './upside-settings'

const now = Date.parse('2024-03-01T10:00:00Z')

type Price = [dollars: number, ageDays?: number]

/**
 * Gives all rows the same variant, so a card's raw and PSA 10 prices always pair up. Null stands
 * for no saved settings, so the limits are those that toSettings supplies.
 */
function rank(category: UpsideCategory, cards: Record<string, { raw?: Price; psa10?: Price }>) {
  const maps = emptyPriceMaps()
  for (const [scrydex_card_id, { raw, psa10 }] of Object.entries(cards)) {
    const toRow = ([market_price, age = 0]: Price) => ({
      scrydex_card_id,
      market_price,
      variant: 'holofoil',
      condition: 'NM',
      last_synced_at: new Date(now - age * DAY).toISOString(),
    })
    if (raw) keepBestRaw(maps, [toRow(raw)])
    if (psa10) keepBestPsa10(maps, [toRow(psa10)])
  }
  return rankUpside(maps, { category, settings: toSettings(null, now), fx: 56, now })
}

test('every scanned card ends in exactly one counter, or in the list', () => {
  // Each card is named after its expected outcome. "stale" and "narrow" have the same prices and
  // differ only in age, which shows that age is checked before the upside.
  const { results, exclusion, scanned } = rank('premium', {
    eligible: { raw: [100], psa10: [1000] },
    noRaw: { psa10: [1000] },
    noSlab: { raw: [100] },
    cheap: { raw: [1], psa10: [1] },
    cheapSlab: { raw: [100], psa10: [200] },
    stale: { raw: [900, 8], psa10: [1000, 8] },
    narrow: { raw: [900], psa10: [1000] },
  })
  // The counters appear in the order in which noExclusions declares them. Six exclusions and one
  // eligible card add up to the 7 scanned.
  expect([scanned, Object.values(exclusion)]).toEqual([7, [1, 1, 1, 0, 1, 1, 1]])
  // (1,000 - 100) * 56 = 50,400, and a gain of 900 on 100 is 900 %.
  expect(results).toMatchObject([
    { rank: 1, estimated_net_upside_php: 50_400, estimated_upside_percent: 900, multiplier: 10 },
  ])
})

test('cheap cards are ranked by confidence before ratio, up to a maximum raw price', () => {
  // The ratios are 90, 20 and 4, the reverse of the expected order. "low" isn't stale despite its
  // raw price of 10 days ago, because its slab price is new. At 2 days, "high" still counts as
  // fresh.
  const { results, exclusion } = rank('hidden', {
    low: { raw: [10, 10], psa10: [900] },
    medium: { raw: [20, 3], psa10: [400] },
    high: { raw: [50], psa10: [200, 2] },
    dear: { raw: [100], psa10: [1000] },
  })
  expect(results.map((result) => `${result.scrydex_card_id} ${result.confidence}`)).toEqual([
    'high high',
    'medium medium',
    'low low',
  ])
  expect(exclusion.above_max_raw).toBe(1)
})

test('time ranges are counted in UTC days', () => {
  // 2024 is a leap year, so the window starts 365 days back, on 2 March and not on 1 March.
  expect(resolveScopeWindow('last_12_months', now)).toMatchObject({ from: '2023-03-02', to: '2024-03-01' })
  // Seven in the morning at +08:00 is still 23:00 UTC on 31 December 2024.
  expect(resolveScopeWindow('current_year', Date.parse('2025-01-01T07:00:00+08:00')).label).toBe('2024')
})

test('a raw card is compared with slabs of its own print', () => {
  const price = (scrydex_card_id: string, variant: string, market_price: number) => ({
    scrydex_card_id,
    variant,
    market_price,
    condition: 'NM',
    last_synced_at: new Date(now).toISOString(),
  })
  const maps = emptyPriceMaps()
  keepBestRaw(maps, [
    price('both', 'unlimitedHolofoil', 100),
    price('both', 'firstEditionHolofoil', 900),
    price('first', 'unlimitedHolofoil', 100),
    price('first', 'firstEditionHolofoil', 900),
    price('other', 'unlimitedHolofoil', 100),
    price('unnamed', 'unlimitedHolofoil', 100),
  ])
  // "unlimited-holofoil" must match "unlimitedHolofoil" despite the spelling. "other" has a slab
  // of another print only, so it is excluded, while the slab without a variant serves "unnamed".
  keepBestPsa10(maps, [
    price('both', 'firstEditionHolofoil', 9000),
    price('both', 'unlimited-holofoil', 1000),
    price('first', 'firstEditionHolofoil', 8000),
    price('other', 'firstEditionHolofoil', 7000),
    price('unnamed', '', 950),
  ])
  const { results, exclusion } = rankUpside(maps, {
    category: 'premium',
    settings: toSettings(null, now),
    fx: 56,
    now,
  })
  // Sorted by net upside in dollars: 7,100, then 900, then 850.
  expect(
    results.map((result) => [result.scrydex_card_id, result.raw_reference_usd, result.psa10_reference_usd]),
  ).toEqual([
    ['first', 900, 8000],
    ['both', 100, 1000],
    ['unnamed', 100, 950],
  ])
  expect(exclusion.missing_psa10).toBe(1)
})
