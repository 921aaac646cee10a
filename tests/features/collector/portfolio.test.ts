import { afterAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import type { z } from 'zod'
import type { BackendClient } from '@/lib/backend/supabase'
import { combine } from '@/lib/collector/portfolio/combined'
import { readDiagnostics } from '@/lib/collector/portfolio/diagnostics.server'
import { AddHoldingInput, AddMultiHoldingInput } from '@/lib/collector/portfolio/holding-schema'
import { changeHolding, readSummary, storeHolding } from '@/lib/collector/portfolio/holdings.server'
import { computePortfolioIntel } from '@/lib/collector/portfolio/intelligence'
import {
  changeMultiHolding,
  readMultiPortfolio,
  storeMultiHolding,
} from '@/lib/collector/portfolio/multi-holdings.server'
import { quoteSlab } from '@/lib/collector/portfolio/reference-prices.server'
import { refreshPrices } from '@/lib/collector/portfolio/refresh-prices.server'
import {
  readOwnShare,
  refreshSnapshot,
  replaceToken,
  saveShare,
  switchShare,
} from '@/lib/collector/portfolio/share/own-share.server'
import { readPublicShare } from '@/lib/collector/portfolio/share/public-share.server'
import { ShareInput } from '@/lib/collector/portfolio/share/share-schema'
import { DEFAULT_SETTINGS } from '@/lib/collector/portfolio/share/share-settings'
import { readWatchList, storeWatch } from '@/lib/collector/portfolio/watch-list.server'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { buyer, asOwner } = market
afterAll(() => market.stop())
vi.mock('@/lib/backend/supabase-admin.server', () => ({
  get supabaseAdmin() {
    return market.serviceClient
  },
}))

const caller = { supabase: market.clientFor(buyer) as BackendClient, userId: buyer }
const holdPrint = (cardCode: string, fields = {}) =>
  storeHolding(AddHoldingInput.parse({ cardCode, raritySection: 'sr', quantity: 1, ...fields }), caller)
const holdCard = (fields: Partial<z.input<typeof AddMultiHoldingInput>>) =>
  storeMultiHolding(
    AddMultiHoldingInput.parse({
      game: 'pokemon',
      cardCode: 'base1-4',
      cardName: 'Charizard',
      quantity: 1,
      ...fields,
    }),
    caller,
  )
const summarize = () => readSummary(caller, Date.now())
const PSA_10 = { itemType: 'graded', gradingCompany: 'PSA', grade: '10' } as const

// A dollar is 50 pesos and a yen is 0.5, but stored prices always use 0.38 for a yen. OP01-001 has two tiles
// and a history, OP01-002 only a history.
for (const statement of [
  'update op_yuyutei_settings set auto_jpy_to_php = 0.5',
  `insert into holvane_fx_rates (base_currency, quote_currency, rate) values ('USD', 'PHP', 50)`,
  `insert into op_yuyutei_prices (card_id, rarity_section, price_jpy, source_url, last_synced_at)
   values ('OP01-001', 'SR', 800, 'shop', null), ('OP01-001', 'P-SR', 9000, 'shop', now())`,
  `insert into op_yuyutei_price_history (card_code, rarity_section, price_yen, captured_at)
   select code, 'SR', yen, now() - days * interval '1 day' from (values
     ('OP01-001', 500, 40.5), ('OP01-001', 1000, 20.5), ('OP01-001', 640, 10.5), ('OP01-002', 400, 35.5), ('OP01-002', 200, 1.5)
   ) as points (code, yen, days)`,
  `insert into gundam_yuyutei_prices (card_code, rarity_section, price_jpy, source_url)
   values ('GD01-001', 'LR', 100, 'shop'), ('GD01-001', 'LR+', 9000, 'shop')`,
  `insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, company, grade, market_price, currency)
   values ('base1-4', 'unlimitedHolofoil', 'NM', 'raw', '', '', 10, 'USD'),
     ('base1-4', 'firstEditionHolofoil', 'LP', 'raw', '', '', 100, 'USD'),
     ('base1-4', 'unlimitedHolofoil', 'NM', 'graded', 'PSA', '10', 30, 'USD'),
     ('base1-4', 'unlimitedHolofoil', 'NM', 'graded', 'PSA', '9', 40, 'USD'),
     ('neo1-9', 'firstEditionHolofoil', 'NM', 'graded', 'PSA', '10', 900, 'USD'),
     ('neo1-9', 'unlimitedHolofoil', 'NM', 'graded', 'PSA', '10', 20, 'USD'),
     ('jp-1', 'holofoil', 'NM', 'graded', 'PSA', '10', 10000, 'JPY'),
     ('jp-1', 'holofoil', 'NM', 'raw', '', '', 1000, 'JPY'),
     ('jp-1', 'holofoil', 'DM', 'raw', '', '', 1, 'USD')`,
  `insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price, is_signed)
   values ('base1-4', 'unlimitedHolofoil', 'NM', 'raw', 7000, true)`,
]) {
  await asOwner(statement)
}

beforeEach(async () => {
  for (const table of ['op_portfolio_holdings', 'portfolio_holdings', 'portfolio_shares'])
    await asOwner(`delete from ${table}`)
})

describe('One Piece holdings', () => {
  test('are valued by their tile, else by their price history, else not at all', async () => {
    expect(await summarize()).toMatchObject({ valueSeries: [], totals: { gainPhp: 0, gainPct: null } })
    await holdPrint('op01-001', { quantity: 2, costBasisPhp: 300 })
    await holdPrint('OP01-002')
    await holdPrint('OP01-003', { costBasisPhp: 150 })

    const summary = await summarize()
    expect(summary.topValuable).toMatchObject([
      {
        currentPhp: 800,
        gainPhp: 200,
        pct7d: 25,
        pct90d: null,
        intel: 'bullish',
        opportunity: { label: 'Accumulation Zone' },
      },
      { currentPhp: 100, gainPhp: null, pct30d: -50, intel: 'bearish' },
      { currentPhp: 0, gainPhp: null, opportunity: { label: 'Stable' } },
    ])
    expect(summary.totals).toMatchObject({ currentPhp: 900, costBasisPhp: 750, pct90d: null })
    // The cost of 002 and the price of 003 are unknown.
    expect(summary.totals).toMatchObject({ gainPhp: 200, gainPct: (200 / 600) * 100 })
    expect([41, 40, 30, 20, 0].map((days) => summary.valueSeries[180 - days]?.valuePhp)).toEqual([
      0, 500, 700, 1200, 740,
    ])
    expect(summary.topLosers).toMatchObject([{ cardCode: 'OP01-002' }])
    expect(summary.topGainers).not.toContainEqual(expect.objectContaining({ cardCode: 'OP01-002' }))
    expect((await readDiagnostics(caller)).onePiece).toMatchObject({ holdings: 3, priceHistoryPoints: 5 })

    const intel = computePortfolioIntel(summary, [{ activeAlertCount: 2 }])
    expect(intel).toMatchObject({ score: 50 + 4 - 18 + 10 - 6 + 2 + 4, scoreBand: 'High Risk' })
    expect(intel.opportunities.map(({ kind }) => kind).sort()).toEqual(['Accumulation', 'Cooling'])
    expect(intel.insights).toEqual([
      'Your portfolio is up 28.6% over 30D.',
      '89% of your portfolio value is held in one card (OP01-001).',
      '1 holding is down more than 10% over 30D.',
      '2 active price alerts across 1 watched card.',
      'Your highest-value holding has low liquidity.',
    ])
  })

  test('keep the past of their prices, however often syncs record the same one', async () => {
    await asOwner(
      `insert into op_yuyutei_price_history (card_code, rarity_section, price_yen, captured_at)
       select 'OP01-004', 'SR', case when hour between 2000 and 3000 then 300 else 100 end,
         now() - hour * interval '1 hour'
       from generate_series(4000, 1, -1) hour`,
    )
    await holdPrint('OP01-004')
    const { valueSeries } = await summarize()
    expect([170, 160, 100, 80, 0].map((days) => valueSeries[180 - days]?.valuePhp)).toEqual([
      0, 50, 150, 50, 50,
    ])
  })

  test('keep what an edit leaves out and lose what it sets to null', async () => {
    const { id } = await holdPrint('OP01-001', { costBasisPhp: 300, notes: 'Gift' })
    await changeHolding({ id, notes: null, quantity: null }, caller)
    await changeHolding({ id }, caller)
    expect((await summarize()).holdings).toMatchObject([{ quantity: 1, costBasisPhp: 300, notes: null }])
  })

  test('count as liquid only by sales that a buyer confirmed', async () => {
    await asOwner(
      `insert into verified_sales (title, game, category, card_number, final_price, transaction_type, buyer_confirmed, verified_at)
       select 'Zoro', 'one_piece', 'singles', 'op01-001 alt', 100, 'meetup', confirmed, now() from unnest('{t,t,f}'::boolean[]) confirmed`,
    )
    await holdPrint('OP01-001')
    expect((await summarize()).holdings).toMatchObject([{ liquiditySales: 2, liquidity: 'medium' }])
  })

  test('are never shown or shared as worthless because the prices could not be read', async () => {
    await holdPrint('OP01-001')
    await storeWatch({ cardCode: 'OP01-001', raritySection: 'SR' }, caller)
    await asOwner('revoke select on op_yuyutei_prices from service_role')
    const reads = await Promise.allSettled([
      summarize(),
      readWatchList(caller, 0),
      saveShare(ShareInput.parse({}), caller),
    ])
    await asOwner('grant select on op_yuyutei_prices to service_role')
    expect(reads.map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected'])
  })
})

test('cards without a cost or a price take no part in the gain of a collection', async () => {
  await holdPrint('OP01-001')
  await holdCard({ costBasisPhp: 200, referencePricePhp: 277 })
  await holdCard({ referencePricePhp: 22_532 })
  await holdCard({ costBasisPhp: 90 })
  const multi = await readMultiPortfolio(caller)
  expect(multi.totals).toMatchObject({ costBasisPhp: 290, gainPhp: 77, gainPct: 38.5 })
  expect(combine(await summarize(), multi)).toMatchObject({ costPhp: 290, gainPhp: 77, gainPct: 38.5 })
})

describe('stored prices', () => {
  test.each<[string, Parameters<typeof holdCard>[0], string, number | null]>([
    ['the usual print', {}, 'updated', 500],
    ['the own print', { variantKey: 'firstEditionHolofoil' }, 'updated', 5000],
    ['a card priced in yen', { cardCode: 'jp-1' }, 'updated', 380],
    ['a print without a price', { variantKey: 'shadowlessHolofoil' }, 'unpriced', null],
    ['a price that holds', { referencePricePhp: 500, referencePriceSource: 'external' }, 'unchanged', 500],
    ['a typed price', { referencePricePhp: 7 }, 'manualPreserved', 7],
    ['a slab', { ...PSA_10, referencePricePhp: 7 }, 'gradedUpdated', 1500],
    ['a slab of another print', { ...PSA_10, variantKey: 'firstEditionHolofoil' }, 'gradedSkipped', null],
    [
      'a slab of a card that only slabs are priced of',
      { ...PSA_10, cardCode: 'neo1-9' },
      'gradedUpdated',
      1000,
    ],
    ['a slab priced in yen', { ...PSA_10, cardCode: 'jp-1' }, 'gradedUpdated', 3800],
    ['a Gundam slab', { ...PSA_10, game: 'gundam', referencePricePhp: 7 }, 'gradedSkipped', null],
    ['a Gundam print', { game: 'gundam', cardCode: 'GD01-001', variantKey: 'LR+|1' }, 'updated', 3420],
    ['an unclear Gundam print', { game: 'gundam', cardCode: 'GD01-001' }, 'ambiguousSkipped', null],
    ['a Japanese One Piece card', { game: 'one_piece', cardCode: 'OP01-001' }, 'updated', 304],
    ['its English twin', { game: 'one_piece', cardCode: 'OP01-001', language: 'EN' }, 'unpriced', null],
  ])('a refresh of %s', async (_, card, counter, price) => {
    await holdCard(card)
    expect(await refreshPrices(caller)).toMatchObject({ total: 1, [counter]: 1 })
    expect((await readMultiPortfolio(caller)).holdings[0]?.referencePricePhp).toBe(price)
  })

  test.each([
    [{ cardCode: 'unknown' }, 'no_card'],
    [{ gradingCompany: 'BGS' }, 'no_company'],
    [{ grade: '10.0' }, 'no_grade'],
    [{ gradeDesignation: 'Pristine' }, 'no_designation'],
  ])('a slab lookup for %o says %s', async (change, reason) => {
    expect(await quoteSlab({ game: 'pokemon', cardCode: 'base1-4', ...PSA_10, ...change })).toMatchObject({
      reason,
    })
  })

  test("a slab priced below a lower grade is flagged until its price is the collector's own", async () => {
    const { id } = await holdCard({ ...PSA_10, condition: 'HP' })
    const read = async () => (await readMultiPortfolio(caller)).holdings[0]
    await refreshPrices(caller)
    expect(await read()).toMatchObject({ condition: 'NM', sourceAnomaly: { beatenBy: 'PSA 9' } })
    await changeMultiHolding({ id, gradedReferencePricePhp: 9000 }, caller)
    expect(await read()).toMatchObject({ referencePriceSource: 'manual', sourceAnomaly: null })
  })
})

describe('a share', () => {
  const share = async (input: z.input<typeof ShareInput> = {}) =>
    (await saveShare(ShareInput.parse(input), caller)).shareToken
  const visit = (token: string) => readPublicShare(token, Date.now())

  test('tells a visitor nothing that its owner hid', async () => {
    await holdPrint('OP01-002', { costBasisPhp: 4242.42, notes: 'From Ben' })
    const hidden = await holdPrint('OP01-001')
    await holdCard(PSA_10)
    const token = await share({
      mode: 'showcase',
      askingPricePhp: 7777.77,
      contactEnabled: true,
      contactNote: 'Call me',
      excludedItemIds: [hidden.id],
      settings: { ...DEFAULT_SETTINGS, showSlabs: false, showCostBasis: true, showTotalValue: false },
    })
    const answer = await visit(token)
    expect(answer).toMatchObject({
      items: [{ cardCode: 'OP01-002', referencePricePhp: null }],
      totals: { totalReferencePhp: null },
    })
    for (const secret of [
      buyer,
      token,
      hidden.id,
      'Charizard',
      '4242.42',
      'From Ben',
      '7777.77',
      'Call me',
    ]) {
      expect(JSON.stringify(answer)).not.toContain(secret)
    }
    await expect(share({ includedGames: ['Gundam'] })).rejects.toThrow('Select at least one game')
  })

  test('keeps a card hidden when a form that was opened earlier is saved', async () => {
    await holdPrint('OP01-002')
    const hidden = await holdPrint('OP01-001')
    const token = await share()
    const { updatedAt } = (await readOwnShare(caller))!
    // The second time is a retry, as after a lost response.
    for (const _attempt of [1, 2]) await share({ excludedItemIds: [hidden.id], updatedAt })
    await expect(share({ title: 'For sale', updatedAt })).rejects.toThrow('has changed since')
    expect(await visit(token)).toMatchObject({ items: [{ cardCode: 'OP01-002' }] })
  })

  test('adds up hidden prices unless its totals are hidden too', async () => {
    await holdPrint('OP01-001', { quantity: 2 })
    await holdPrint('OP01-001', { raritySection: 'p-sr' })
    await holdCard({ referencePricePhp: 500, quantity: 3 })
    await holdCard({ referencePricePhp: 70 })
    const visitWith = async (settings: Partial<typeof DEFAULT_SETTINGS>) =>
      visit(await share({ settings: { ...DEFAULT_SETTINGS, showItemReferenceValues: false, ...settings } }))

    const answer = await visitWith({})
    expect(answer).toMatchObject({
      totals: { totalReferencePhp: 6870 },
      byGame: { one_piece: { totalPhp: 5300 }, pokemon: { totalPhp: 1570 } },
    })
    for (const itemValue of ['400', '800', '4500', '500', '1500', '70'])
      expect(JSON.stringify(answer)).not.toMatch(new RegExp(`[:,]${itemValue}[,}]`))
    expect(await visitWith({ showTotalValue: false })).toMatchObject({
      totals: { totalReferencePhp: null },
      byGame: { one_piece: { totalPhp: null }, pokemon: { totalPhp: null } },
    })

    await asOwner('delete from op_portfolio_holdings')
    await holdPrint('OP01-001', { quantity: 2 })
    // If the sum of the other game were public, visitors could compute the price of the only One Piece print.
    expect(await visitWith({})).toMatchObject({
      totals: { totalReferencePhp: 2370 },
      byGame: { one_piece: { totalPhp: null }, pokemon: { totalPhp: null } },
    })
  })

  test('loses its badge when its owner does, and a suspended owner cannot publish it', async () => {
    const setProfile = (columns: string) => asOwner(`update profiles set ${columns} where id = $1`, [buyer])
    await holdPrint('OP01-001')
    await setProfile('verified = true')
    const token = await share()
    expect(await visit(token)).toMatchObject({ owner: { verified: true } })

    await setProfile('verified = false, banned = true')
    onTestFinished(async () => void (await setProfile('banned = false')))
    expect(await visit(token)).toMatchObject({ owner: { verified: false } })
    await expect(share()).rejects.toThrow('suspended')
    await expect(refreshSnapshot(caller)).rejects.toThrow('suspended')
    await expect(replaceToken(caller)).rejects.toThrow('suspended')
    await expect(switchShare(true, caller)).rejects.toThrow('suspended')
    expect(await switchShare(false, caller)).toEqual({ ok: true })
  })

  test('can contain 5,000 cards, but is refused if their data is too large', async () => {
    const hold = (count: number, padding: number) =>
      asOwner(
        `insert into portfolio_holdings (user_id, game, card_code, card_name, quantity, image_url)
         select $1, 'pokemon', 'base1-' || n, 'Charizard', 1, 'https://photos.test/' || repeat('x', $3)
         from generate_series(1, $2) n`,
        [buyer, count, padding],
      )
    await hold(5000, 60)
    expect(await visit(await share())).toMatchObject({ totals: { itemCount: 5000 } })
    await asOwner('delete from portfolio_shares')
    await hold(1000, 1900)
    await expect(share()).rejects.toThrow('too much for one link')
    expect(await asOwner('select from portfolio_shares')).toEqual([])
  })

  test('is one link, which shows its last snapshot until it is disabled, replaced or expired', async () => {
    await holdPrint('OP01-001')
    const [token, twin] = await Promise.all([share(), share()])
    expect(twin).toBe(token)
    await holdCard({})
    expect(await visit(token)).toMatchObject({ totals: { itemCount: 1 } })
    await refreshSnapshot(caller)
    expect(await visit(token)).toMatchObject({ totals: { itemCount: 2 } })

    await switchShare(false, caller)
    expect(await visit(token)).toEqual({ ok: false, reason: 'not_found' })
    expect(await share()).toBe(token)
    const { shareToken } = await replaceToken(caller)
    expect(await visit(token)).toEqual({ ok: false, reason: 'not_found' })

    await asOwner('update portfolio_shares set snapshot_json = null')
    expect(await visit(shareToken)).toMatchObject({ totals: { itemCount: 2 } })
    await asOwner(`update portfolio_shares set expires_at = now() - interval '1 minute'`)
    expect(await visit(shareToken)).toEqual({ ok: false, reason: 'expired' })
  })
})
