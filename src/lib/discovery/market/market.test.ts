/*
 * Tests the pure functions of the market folder: sale statistics, the signals of a listing, the
 * fastest rising card, market links and card codes. A fixed `now` and `daysAgo` place each sale at
 * an exact age, so the limits of 7 and 30 days can be hit precisely.
 */
import { expect, test } from 'vitest'
import { DAY } from '@/lib/base/time-units'
import { deriveCardCode } from './card-code'
import { linkToMarket } from './market-link'
import { deriveMarketSignals, type MarketContext } from './market-signals'
import { findFastestRising } from './rising-card'
import { summarizeSales } from './sale-statistics'

const now = Date.parse('2026-06-01T00:00:00Z')
const daysAgo = (days: number) => new Date(now - days * DAY).toISOString()

// With four prices the middle is 1.5, so the sorted prices 200 and 400 are averaged to 300. With
// three it is 1, and both indexes point at the same price.
test.each([
  [[], null],
  [[400, 100, 1000, 200], { count: 4, average: 425, median: 300, lowest: 100, highest: 1000 }],
  [[1000, 200, 300], { count: 3, average: 500, median: 300, lowest: 200, highest: 1000 }],
])('the prices %j give %j', (prices, figures) => {
  expect(summarizeSales(prices.map((final_price) => ({ final_price })))).toEqual(figures)
})

// The second market has two other listings and a sale exactly 30 days old, one short of each
// limit. The third has three others, three sales within 30 days and three watchers, which just
// reaches each of them.
test.each<[Partial<MarketContext>, string[]]>([
  [{ watchers: 2 }, ['warn Rarely listed: Only this one active', 'warn No recent sales: Hard to find']],
  [
    { otherPrices: [500, 900], saleTimes: [2, 10, 30].map(daysAgo) },
    ['warn Low supply: 3 active', 'ok Lowest active: ₱500', 'info Last sold: 2 days ago'],
  ],
  [
    { otherPrices: [450, 600, 900], saleTimes: [1, 10, 29].map(daysAgo), watchers: 3 },
    [
      'info Active listings: 4 on Holvane',
      'info Lowest active: ₱450',
      'info Last sold: 1 day ago',
      'ok Active demand: 3 sold · 30d',
      'info Watched: 3 watching',
    ],
  ],
])('a listing of ₱500 in the market %j', (context, texts) => {
  const signals = deriveMarketSignals({ otherPrices: [], saleTimes: [], watchers: 0, ...context }, 500, now)
  expect(signals.map(({ tone, label, value }) => `${tone} ${label}: ${value}`)).toEqual(texts)
})

test('a sold listing is not counted as an active one', () => {
  // With `null` as the price, no listing of the seller's own is added: one other listing reads "1
  // active", not "2 active".
  const describe = (otherPrices: number[]) =>
    deriveMarketSignals({ otherPrices, saleTimes: [], watchers: 0 }, null, now).map(({ value }) => value)
  expect(describe([])).toEqual(['None active', 'Hard to find'])
  expect(describe([900])).toEqual(['1 active', '₱900', 'Hard to find'])
})

// The prices are keyed by the age of the sale in days. In the first case the sale of day 7 still
// counts as recent, so the average of 1150 and 1050 is 1100, which is 10 % above 1000. A rise of
// exactly 5 % is not enough.
test.each<[string, string | null, Record<number, number>, number | undefined]>([
  ['two recent sales against an older one', 'OP01-016', { 1: 1150, 7: 1050, 20: 1000 }, 10],
  ['two sales are too few', 'OP01-016', { 1: 2000, 20: 1000 }, undefined],
  ['5 % is too little', 'OP01-016', { 1: 1050, 2: 1050, 20: 1000 }, undefined],
  ['nothing to compare with', 'OP01-016', { 1: 3000, 2: 2000, 3: 1000 }, undefined],
  ['auction sales name no card', null, { 1: 1150, 7: 1050, 20: 1000 }, undefined],
])('the rise of a card: %s', (_, card_id, prices, pct) => {
  // Integer keys are iterated in ascending order, so the sales come out newest first, as
  // `findFastestRising` expects.
  const sales = Object.entries(prices).map(([days, final_price]) => ({
    ...{
      title: 'Nami',
      game: 'one_piece',
      language: 'japanese',
      set_name: null,
      card_number: null,
      card_id,
      print: null,
    },
    ...{ final_price, verified_at: daysAgo(Number(days)) },
  }))
  expect(findFastestRising(sales, now)?.pct).toBe(pct)
})

test('sales of slabs, other prints and other languages do not make a card rise', () => {
  const card = {
    title: 'Shanks',
    game: 'one_piece',
    language: 'japanese',
    set_name: 'OP-01',
    card_number: 'OP01-120',
    card_id: 'OP01-120',
  }
  const sell = (print: string, final_price: number, days: number) => ({
    ...{ ...card, print, final_price, verified_at: daysAgo(days) },
  })
  // Grouped by print, the single PSA 10 sale is too few and the PSA 8 sales have no recent one. If
  // the grades were mixed, 50,000 against 3000 would win.
  const slabs = [sell('psa 10', 50_000, 1), sell('psa 8', 3000, 9), sell('psa 8', 3000, 12)]
  // These three would form a group with a huge rise, so they must be dropped for their print
  // before the grouping.
  slabs.push(sell('graded', 50_000, 1), sell('graded', 3000, 9), sell('graded', 3000, 12))
  const others = [...slabs, sell('manga', 92_000, 1), { ...sell('', 900, 1), language: 'english' }]
  const sales = [...others, sell('', 600, 2), sell('', 600, 10), sell('', 500, 20)]
  // Only the plain Japanese card is left: 600 two days ago against an average of 550 before. The
  // average identifies which group has won.
  expect(findFastestRising(sales, now)?.recentAvg).toBe(600)
})

test.each([
  [{ set_name: 'Base Set', card_number: '4/102', title: 'Charizard' }, 'base-set-4/102'],
  [{ set_name: 'Base Set', title: '100%  Mint Box' }, '100%-mint-box'],
  [{}, 'item'],
])('the market of %j has the slug %s', (product, slug) => {
  expect(linkToMarket({ game: 'pokemon', ...product }).params.slug).toBe(slug)
})

// The code may come from the set and number, from a full number, or from the title. A range of
// years such as "2024-25" must not pass for a code.
test.each([
  [' op01', '0 24', 'Luffy', 'OP01-024'],
  ['OP-01', 'OP01-024', 'Luffy', 'OP01-024'],
  ['OP-01', '24', 'Luffy', 'OP01-024'],
  [null, '024', 'Luffy op01-024', 'OP01-024'],
  [null, null, 'Luffy 2024-25', null],
])('set %s, number %s and title %s are the card %s', (set, number, title, code) => {
  expect(deriveCardCode(set, number, title)).toBe(code)
})
