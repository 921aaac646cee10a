/*
 * Runs the scheduled syncs of the One Piece and Gundam shops, and the repricing of listings,
 * against a shop whose answers the tests set. Control goes from call through schedulerHook into
 * the job, or straight to the job where the HTTP answer does not matter. A tick reads its
 * settings, takes a lock, syncs the sets and sets off price alerts; repricing is a separate job
 * that has to run after the tick to pick up the new price.
 */
import { beforeEach, expect, test } from 'vitest'
import { runRepricingPass } from '@/lib/listings/reprice.server'
import { runAutoSyncTick, runGundamAutoSyncTick } from '@/lib/providers/scheduler/registry-tick.server'
import { schedulerHook } from '@/lib/providers/scheduler/scheduler-hook.server'
import { acquireSyncLock, readAutoSyncSettings } from '@/lib/providers/yuyutei/auto-sync.server'
import { ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
import { saveSet } from '@/lib/providers/yuyutei/registry.server'
import { syncAllOnePieceSets } from '@/lib/providers/yuyutei/sync-all.server'
import { startShop } from '../yuyutei/shop-backend'

const { sql, count, adminId, answerWith, without } = await startShop()
// The hook compares the apikey header with this value, which is also the default that call sends.
process.env.SYNC_HOOK_SECRET = 'secret'

/**
 * Sends a job through its hook and merges the HTTP status with the JSON body. The body is spread
 * last, so a status field in it would replace the HTTP status.
 */
async function call(kind: 'tick' | 'rate' | 'repricing', job: () => Promise<object>, apikey = 'secret') {
  const request = new Request('http://app', { method: 'POST', headers: { apikey } })
  const answer = await schedulerHook('hook', kind, job).POST({ request })
  return { status: answer.status, ...((await answer.json()) as object) }
}

// A manual rate of 1 makes yen and peso amounts equal, so that the prices, thresholds and listing
// prices below can be compared directly.
beforeEach(async () => {
  await sql(
    `update op_yuyutei_settings set auto_sync_interval = '6h', manual_override = true, manual_jpy_to_php = 1`,
  )
  await sql(`update gundam_yuyutei_settings set auto_sync_interval = '6h'`)
})

test('the shop lowers a price, a collector is told, and a linked listing follows', async () => {
  const sellAt = (yen: number) => answerWith([{ code: 'OP01-120', section: 'SEC', name: 'シャンクス', yen }])
  await saveSet(ONE_PIECE_SHOP, {
    setCode: 'OP01',
    url: 'https://yuyu-tei.jp/sell/opc/s/op01',
    isActive: true,
  })
  await sql(`insert into card_price_alerts (user_id, card_code, rarity_section, alert_type, threshold_amount)
    values ('${adminId}', 'OP01-120', 'SEC', 'below_target', 950)`)
  // The listing follows the market at 100 percent with a floor of 100, so a market price of 900
  // gives exactly 900. Its card id and variant key must match those of the synced card, OP01-120
  // in section SEC, or repricing finds no price for it.
  await sql(`insert into listings (
      seller_id, title, category, game, condition, price, status, approved_at, pricing_mode, market_link_update_mode,
      market_link_percentage, market_link_min_floor, market_reference_php, auto_pricing_status,
      market_reference_card_id, market_reference_variant_key
    ) values (
      '${adminId}', 'Shanks', 'singles', 'one_piece', 'near_mint', 1000, 'approved', now(), 'market_linked',
      'live_auto_update', 100, 100, 1000, 'active', 'OP01-120_SEC_1', 'SEC|1'
    )`)
  await sellAt(1000)
  // 1000 is not below the target of 950, so the first run stores the price without an alert. The
  // second call comes within the six hours and does nothing.
  expect(await call('tick', runAutoSyncTick)).toMatchObject({ setsSynced: 1, alertsTriggered: 0 })
  expect(await call('tick', runAutoSyncTick)).toEqual({ status: 200, ran: false, reason: 'not_due' })

  // Making the next run due now stands for the six hours passing. 900 is below 950, and the alert
  // is set off.
  await sql('update op_yuyutei_settings set next_auto_sync_at = now()')
  await sellAt(900)
  expect(await call('tick', runAutoSyncTick)).toMatchObject({ alertsTriggered: 1 })
  expect(await count(`notifications where type = 'price_alert'`)).toBe(1)
  expect(await call('repricing', runRepricingPass)).toMatchObject({ ok: true, updated: 1 })
  expect(await count('listings where price = 900')).toBe(1)

  // The alert is armed again with a target of 850. The price of 800 then arrives through the
  // admin's full sync, which has to notify collectors just as the tick does.
  await sql(`update card_price_alerts set is_armed = true, threshold_amount = 850`)
  await sellAt(800)
  await syncAllOnePieceSets(adminId)
  expect(await count(`notifications where type = 'price_alert'`)).toBe(2)
})

test.each([runAutoSyncTick, runGundamAutoSyncTick])('of two calls at once, one runs (%#)', async (tick) => {
  const results = await Promise.all([tick(), tick()])
  expect(results.map((result) => result.ran).sort()).toEqual([false, true])
})

test("a tick doesn't repeat a run that has ended since the tick read the settings", async () => {
  const seen = await readAutoSyncSettings(ONE_PIECE_SHOP)
  expect(await runAutoSyncTick()).toMatchObject({ ran: true })
  // The settings in seen date from before the finished run. The lock is free again by now, so
  // acquireSyncLock must also notice that they are out of date, or the same run would be done
  // twice.
  expect(await acquireSyncLock(ONE_PIECE_SHOP, seen)).toBeNull()
})

test('a tick that cannot read the settings or the sets reports a failure', async () => {
  const refused = await without('select on op_yuyutei_settings', () => call('tick', runAutoSyncTick))
  expect(refused).toMatchObject({ status: 500, ran: false })
  // If the settings are readable but the sets are not, the tick has already begun. It must record
  // the failure and still release its lock, or inProgress would stay true.
  await without('select on op_yuyutei_sets', runAutoSyncTick)
  expect(await readAutoSyncSettings(ONE_PIECE_SHOP)).toMatchObject({ status: 'partial', inProgress: false })
})

test('a hook refuses a wrong secret, and responds with 500 when its job fails', async () => {
  expect(await call('tick', runAutoSyncTick, 'guess')).toEqual({ status: 401, error: 'Unauthorized' })
  // The job returns normally here; ok: false in its result is enough for a 500.
  expect(await call('rate', async () => ({ ok: false }))).toEqual({ status: 500, ok: false })
})
