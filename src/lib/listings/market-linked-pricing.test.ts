/*
 * Checks which items may have a market-linked price and what that price comes to. The refusal
 * texts are spelled out instead of imported, so a change of wording fails here too.
 */
import { expect, test } from 'vitest'
import type { MarketReference } from '@/lib/catalogue/market-reference/market-reference'
import { computeMarketLinkedPrice, resolveMarketLinkedEligibility } from './market-linked-pricing'

const NOT_YET = 'Market-Linked Pricing is not available for this item yet.'
const NO_REFERENCE = 'No reliable Holvane Market Reference was found for this item. Use Fixed Price.'
const SEALED = 'Sealed products are not supported by Market-Linked Pricing yet.'
const SLABS = 'Slabs for this game are not supported by Market-Linked Pricing yet.'

// A null reason means eligible. The rows also fix the order of the checks: language before
// category, and category before the reference, which is why a sealed item without a price still
// expects SEALED. The `constructor` row would find an inherited property if the markets were
// looked up in a plain object.
test.each([
  ['pokemon', 'english', 'singles', 1000, null],
  ['pokemon', 'English', 'slabs', 1000, null],
  ['one_piece', 'japanese', 'singles', 1000, null],
  ['one_piece', 'english', 'sealed', 1000, NOT_YET],
  ['constructor', 'english', 'singles', 1000, NOT_YET],
  ['pokemon', '', 'singles', 1000, NOT_YET],
  ['pokemon', 'english', 'sealed', null, SEALED],
  ['gundam', 'japanese', 'slabs', null, SLABS],
  ['lorcana', 'english', 'slabs', null, NO_REFERENCE],
])('%s in %s as %s worth %s: %s', (game, language, category, php, reason) => {
  const ref = { php, source_amount: null } as MarketReference
  expect(resolveMarketLinkedEligibility({ game, language, category, ref })).toMatchObject({
    eligible: reason === null,
    reason,
  })
})

test('only supported games tell where their references come from', () => {
  // Korean without a reference is refused for both games, so the source must depend on the game
  // alone.
  const basisOf = (game: string) =>
    resolveMarketLinkedEligibility({ game, language: 'korean', category: 'singles', ref: null }).sourceBasis
  expect([basisOf('gundam'), basisOf('mtg')]).toEqual(['Supported Japanese market reference', null])
})

// In the fifth row, 80% of 1000 is 800, the floor raises it to 900, and the ceiling, applied last,
// cuts it to 700. '0' and 'none' count as no limit.
test.each([
  [1000, 95, '', '', 950],
  ['10', 95, '', '', 10],
  [1000, 80, '900', '', 900],
  [1000, 80, '', '700', 700],
  [1000, 80, '900', '700', 700],
  [1000, 80, '0', 'none', 800],
  [0, 80, '900', '', null],
  [null, 80, '900', '', null],
  [Number.NaN, 80, '900', '', null],
])('%s at %s %% between "%s" and "%s" costs %s', (referencePhp, percentage, minFloor, maxCeiling, price) => {
  expect(computeMarketLinkedPrice({ referencePhp, percentage, minFloor, maxCeiling })).toBe(price)
})
