import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import type { BackendClient } from '@/lib/backend/supabase'
import { fetchPriceIntelligence } from '@/lib/catalogue/price-pages/price-intelligence.server'
import { deleteWatch, readWatchList, storeWatch } from '@/lib/collector/portfolio/watch-list.server'
import { type AlertConfig, UpsertAlertsInput } from '@/lib/discovery/price-alerts/alert-schema'
import { countAlerts, readAlerts, replaceAlerts } from '@/lib/discovery/price-alerts/own-alerts.server'
import { evaluateAllPriceAlerts } from '@/lib/discovery/price-alerts/price-alerts.server'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { buyer, other, admin, asOwner } = market
afterAll(() => market.stop())
vi.mock('@/lib/backend/supabase-admin.server', () => ({
  get supabaseAdmin() {
    return market.serviceClient
  },
}))

const clientOf = (user: string | null) => market.clientFor(user) as BackendClient
const caller = { supabase: clientOf(buyer), userId: buyer }
const variant = { cardCode: 'op01-001', raritySection: 'sr', variantIndex: 1 }
const above = (threshold_amount: number): AlertConfig => ({ alert_type: 'above_target', threshold_amount })
const save = (alerts: AlertConfig[], watchId?: string, user = buyer) =>
  replaceAlerts(UpsertAlertsInput.parse({ ...variant, alerts, watchId }), clientOf(user))
const listRules = async (user = buyer) => (await readAlerts(variant, clientOf(user))).alerts
const listNotifications = () => asOwner(`select user_id, body from notifications where type = 'price_alert'`)

/** Stores one price for each day, up to now. */
const storeHistory = (prices: number[], page = 'op01') =>
  asOwner(
    `insert into op_yuyutei_price_history (card_code, rarity_section, price_yen, captured_at, source_url)
     select 'OP01-001', 'SR', price, now() - (cardinality($1::int[]) - day) * interval '1 day' - interval '1 minute', $2
     from unnest($1::int[]) with ordinality as p (price, day)`,
    [`{${prices}}`, page],
  )

beforeEach(async () => {
  for (const table of ['card_price_alerts', 'card_watches', 'op_yuyutei_price_history', 'notifications']) {
    await asOwner(`delete from ${table}`)
  }
})

test('a save keeps the rows of the rules that stay, and a refused one changes nothing', async () => {
  await save([{ alert_type: 'new_ath' }, above(1500), { alert_type: 'daily_move', move_pct: 10 }])
  const [high, target, daily] = await listRules()
  await save([
    { alert_type: 'new_ath' },
    above(2000),
    above(2000),
    { alert_type: 'daily_move', move_pct: 15, enabled: false },
  ])
  const rules = await listRules()
  expect(rules).toMatchObject([high!, { id: daily!.id, move_pct: 15 }, { threshold_amount: 2000 }])
  expect(rules.map(({ id }) => id)).not.toContain(target!.id)
  expect(await countAlerts(caller.supabase)).toEqual({ 'OP01-001|SR|1': 2 })

  const broken = { ...variant, alerts: [{ alert_type: 'moon', currency: 'PHP', enabled: true }] }
  await expect(replaceAlerts(broken as never, caller.supabase)).rejects.toThrow()
  expect(await listRules()).toEqual(rules)
})

test('only their owner can access alert rules, and only the job writes their trigger state', async () => {
  await save([above(1)])
  await save([], undefined, other)
  expect([await listRules(other), await listRules(admin)]).toEqual([[], []])
  await expect(readAlerts(variant, clientOf(null))).rejects.toThrow('permission denied')
  const rule = { user_id: buyer, card_code: 'X', rarity_section: 'C', alert_type: 'new_ath' }
  const refused = await Promise.all([
    clientOf(other).from('card_price_alerts').insert(rule),
    caller.supabase.from('card_price_alerts').update({ is_armed: false }).eq('user_id', buyer),
    caller.supabase.rpc('record_alert_verdicts', { _verdicts: [] }),
  ])
  expect(refused.map(({ error }) => error?.code)).toEqual(['42501', '42501', '42501'])
  expect(await listRules()).toHaveLength(1)
})

test('the job reads a long history to its end, and two runs at once notify once', async () => {
  await save([above(1000), { alert_type: 'new_atl' }, { alert_type: 'new_ath', enabled: false }])
  await storeHistory([...Array(1200).fill(2000), 3000])
  const runs = await Promise.all([evaluateAllPriceAlerts(), evaluateAllPriceAlerts()])
  expect(runs.map(({ triggered }) => triggered).sort()).toEqual([0, 1])
  expect(await evaluateAllPriceAlerts()).toEqual({ evaluated: 2, triggered: 0 })
  expect(await listNotifications()).toEqual([{ user_id: buyer, body: 'Current: ₱1,140 • Target: ₱1,000' }])

  await storeHistory([2500])
  expect((await evaluateAllPriceAlerts()).triggered).toBe(0)
  await storeHistory([3000])
  expect((await evaluateAllPriceAlerts()).triggered).toBe(1)
})

test('a reprint on another page of the shop moves no price', async () => {
  await asOwner(`insert into op_yuyutei_prices (card_id, set_code, rarity_section, price_jpy, source_url)
    values ('OP01-001', 'EB-01', 'SR', 600, 'eb01'), ('OP01-001', 'OP-01', 'SR', 3000, 'op01')`)
  onTestFinished(async () => void (await asOwner('delete from op_yuyutei_prices')))
  await save([{ alert_type: 'new_atl' }, { alert_type: 'below_target', threshold_amount: 1000 }])
  await storeHistory([3000, 3000])
  await storeHistory([600, 600], 'eb01')
  expect(await evaluateAllPriceAlerts()).toEqual({ evaluated: 2, triggered: 0 })

  await storeWatch({ cardCode: 'OP01-001', raritySection: 'SR', variantIndex: 1 }, caller)
  const prices = { currentJpy: 3000, atlJpy: 3000, pct24h: 0 }
  expect((await readWatchList(caller, Date.now())).watches).toMatchObject([prices])
  const print = { cardCode: 'OP01-001', raritySection: 'SR', variantIndex: 1 }
  expect(await fetchPriceIntelligence(print, Date.now())).toMatchObject({
    currentJpy: 3000,
    atl: { price: 3000 },
  })
})

test('a card that is watched on its hub is known by its code, and priced as its ordinary print', async () => {
  await asOwner(
    `insert into dozad_cards (code, name, rarity) values ('OP01-016', 'Nami', 'R'), ('ST01-001', 'Luffy', 'L')`,
  )
  await asOwner(`insert into op_yuyutei_prices (card_id, rarity_section, price_jpy, source_url)
    values ('OP01-016', 'P-R', 9000, 'shop'), ('OP01-016', 'R', 500, 'shop'), ('ST01-001', 'L', 700, 'shop')`)
  const watch = (name: string, set_code: string, card_number: string) =>
    caller.supabase
      .from('card_watches')
      .insert({ user_id: buyer, card_key: name, name, set_code, card_number })
      .throwOnError()
  await watch('Gundam 001', 'ST01', '001')
  await watch('Nami 016', 'OP01', '016')
  for (const card_number of ['OP01-016', 'OP02-016'])
    await market.makeListing({ game: 'one_piece', card_number })
  expect((await readWatchList(caller, Date.now())).watches).toMatchObject([
    { name: 'Nami', cardCode: 'OP01-016', raritySection: null, currentJpy: 500, liquidityListings: 1 },
    { name: 'Gundam 001', cardCode: 'ST01-001', currentJpy: null },
  ])
})

test('an alert whose notification could not be stored is sent by the next run', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  await save([above(1000)])
  await storeHistory([3000])
  await asOwner(`alter table notifications add constraint broken check (false)`)
  expect(await evaluateAllPriceAlerts()).toEqual({ evaluated: 1, triggered: 0 })
  expect(log).toHaveBeenCalledWith('[price-alerts] notify insert failed', expect.any(String))
  await asOwner(`alter table notifications drop constraint broken`)
  expect((await evaluateAllPriceAlerts()).triggered).toBe(1)
})

test('the watch list prices a variant, but no card that the shop does not list', async () => {
  const print = { cardCode: 'OP01-001', raritySection: 'SR', variantIndex: 1, name: 'Zoro' }
  await storeWatch({ ...print, alertAbovePhp: 5 }, caller)
  await storeWatch(print, caller)
  await storeWatch({ cardCode: 'op01-001' }, caller)
  await storeHistory([4000, ...Array(30).fill(1000), 2000])
  await market.makeListing({ game: 'one_piece', card_number: 'OP01-001 SR' })
  const { watches } = await readWatchList(caller, Date.now())
  expect(watches).toMatchObject([
    { name: 'op01-001', variantIndex: null, currentJpy: null, intel: 'neutral', liquidityListings: 1 },
    { currentPhp: 760, athJpy: 4000, positionVsAth: 50, pct24h: 100, intel: 'bullish', alertAbovePhp: null },
  ])

  await save([above(1)], watches[1]!.id)
  expect((await readWatchList(caller, Date.now())).watches[1]!.activeAlertCount).toBe(1)
})

test('deleting a watch deletes its own rules, including those saved without its id', async () => {
  const print = { cardCode: 'op01-001', raritySection: 'sr', variantIndex: 1 }
  await storeWatch(print, caller)
  await storeWatch({ ...print, variantIndex: 2 }, caller)
  await save([above(1)])
  await save([above(1)], undefined, other)
  const others = { ...variant, variantIndex: 2, alerts: [above(1)] }
  await replaceAlerts(UpsertAlertsInput.parse(others), caller.supabase)

  const { watches } = await readWatchList(caller, Date.now())
  await deleteWatch(watches.find(({ variantIndex }) => variantIndex === 1)!.id, caller)
  expect(await countAlerts(caller.supabase)).toEqual({ 'OP01-001|SR|2': 1 })
  expect(await listRules(other)).toHaveLength(1)
})
