/*
 * Runs the app's own sync code several times at once against a race database, to check that its
 * locks let one run through. The same tests cover five scheduled ticks, which differ only in their
 * settings table, column prefix and interval column. After them come the lock for batches and the
 * first sync of a shop page, which reads from a local mock. The functions together and overtaken
 * are bound to this file's database, so asOwner sees what the app has written.
 */
import { afterAll, describe, expect, test, vi } from 'vitest'
import { runAutoSyncTick, runGundamAutoSyncTick } from '@/lib/providers/scheduler/registry-tick.server'
import { takeBatchLock } from '@/lib/providers/scrydex/pokemon/batch-lock.server'
import { runPokemonAutoLaneTick } from '@/lib/providers/sync-automation/pokemon-lanes.server'
import { runRiftboundAutoTick } from '@/lib/providers/sync-automation/riftbound-pass.server'
import { ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
import { runSyncForSet } from '@/lib/providers/yuyutei/set-sync.server'
import { startMock } from '../../../local-backend/providers/mock-provider.ts'
import { yuyuteiMock } from '../../../local-backend/providers/yuyutei/yuyutei.ts'
import { runAppInRace } from '../app-in-race.ts'
import { openRaceDatabase } from '../race-database.ts'

const track = await openRaceDatabase()
const { asOwner } = track
const { together, overtaken } = await runAppInRace(track)

type Tick = () => Promise<{ ran: boolean }>

// No set is registered, so no run sends a request to a provider.
describe.each<[name: string, table: string, prefix: string, interval: string, tick: Tick]>([
  ['One Piece', 'op_yuyutei_settings', '', 'auto_sync_interval', runAutoSyncTick],
  ['Gundam', 'gundam_yuyutei_settings', '', 'auto_sync_interval', runGundamAutoSyncTick],
  [
    'priority',
    'pokemon_scrydex_settings',
    '',
    'auto_sync_interval',
    () => runPokemonAutoLaneTick('priority'),
  ],
  [
    'older',
    'pokemon_scrydex_settings',
    'older_',
    'auto_sync_interval',
    () => runPokemonAutoLaneTick('older'),
  ],
  ['Riftbound', 'riftbound_scrydex_settings', '', 'auto_price_interval', runRiftboundAutoTick],
])('the %s tick', (_name, table, prefix, interval, tick) => {
  // Makes the tick due: the last run is years ago, the interval is twelve hours and no next time
  // is set. A value for lockedSince also leaves the lock taken since then; null leaves it free.
  // The prefix picks the lane within a shared table, so 'older_' sets older_auto_sync_interval and
  // the like.
  async function makeDue(lockedSince: string | null = null) {
    const forgiven = table.includes('scrydex') ? `, ${prefix}consecutive_failures = 0` : ''
    await asOwner(
      `update ${table} set ${prefix}${interval} = '12h', ${prefix}next_auto_sync_at = null,
         ${prefix}last_auto_sync_at = '2020-01-01', ${prefix}auto_sync_started_at = $1,
         ${prefix}auto_sync_in_progress = $2 ${forgiven}`,
      [lockedSince, lockedSince !== null],
    )
  }

  test.each([
    ['a free lock', null],
    ['the lock of a run that died', '2020-01-02'],
  ])('runs once when three calls find %s', async (_lock, lockedSince) => {
    await makeDue(lockedSince)
    const results = await together(table, tick, tick, tick)
    // A result without 'ran', such as an error, stays in the list as it is, so the comparison
    // fails and shows it. Sorting is needed because any of the three calls may win.
    expect(results.map((result) => ('ran' in result ? result.ran : result)).sort()).toEqual([
      false,
      false,
      true,
    ])
    // The winner has to release the lock afterwards, even one it took over from a dead run.
    expect(await asOwner(`select from ${table} where ${prefix}auto_sync_in_progress`)).toEqual([])
  })

  test('does not run if another one has finished since it found a run due', async () => {
    await makeDue()
    // Wrapped so that its result can be checked. Otherwise the slow tick could report false
    // without any other run having finished.
    const fast = vi.fn(tick)
    expect(await overtaken(tick, fast)).toMatchObject({ ran: false })
    expect(fast).toHaveResolvedWith(expect.objectContaining({ ran: true }))
  })
})

test('of two batches started together, one is told to wait', async () => {
  const outcomes = await together(
    'pokemon_scrydex_sync_jobs',
    () => takeBatchLock('cards', true),
    () => takeBatchLock('prices', true),
  )
  // Only errors are kept, so a single message also proves that the other batch got the lock.
  expect(outcomes.filter((outcome) => outcome instanceof Error).map(({ message }) => message)).toEqual([
    'Batch is still running. Try again in a minute.',
  ])
})

const shop = await startMock(yuyuteiMock)
afterAll(shop.stop)
// Top-level code runs while the tests are being collected, so these settings are in place before
// the first test, not just for the one below.
Object.assign(process.env, shop.settings)

test('two first syncs of one page store each tile once', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {})
  const page = { setCode: 'OP01', url: 'https://yuyu-tei.jp/sell/opc/s/op01', userId: null }
  const sync = () => runSyncForSet(ONE_PIECE_SHOP, page)
  const whole = { ok: true, imported: 30, failed: 0 }
  expect(await together('op_yuyutei_prices', sync, sync)).toMatchObject([whole, whole])
  // Each sync reports 30 imported tiles, but they write the same ones, so there are 30 rows and
  // not 60.
  expect(await asOwner('select from op_yuyutei_prices')).toHaveLength(30)
})
