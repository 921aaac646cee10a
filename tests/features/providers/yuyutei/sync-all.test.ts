/*
 * Runs whole batches of set syncs for both games and checks which sets are taken, what the batch
 * reports and what it leaves in the settings. Gundam batches have a limit per run and hold a lock
 * in the settings row, so their tests read that row after a run to see the lock released and the
 * outcome recorded. One Piece goes through its active sets in a single call.
 */
import { expect, test } from 'vitest'
import { HOUR } from '@/lib/base/time-units'
import {
  acquireSyncLock,
  readAutoSyncSettings,
  releaseSyncLock,
  updateAutoSyncSettings,
} from '@/lib/providers/yuyutei/auto-sync.server'
import { GUNDAM_SHOP, ONE_PIECE_SHOP, type ShopGame } from '@/lib/providers/yuyutei/games'
import { readGundamAliasCoverage, saveSet } from '@/lib/providers/yuyutei/registry.server'
import { syncAllGundamSets, syncAllOnePieceSets } from '@/lib/providers/yuyutei/sync-all.server'
import { startShop } from './shop-backend'

const { shop, sql, adminId, answerWith, without } = await startShop()
const readSettings = () => readAutoSyncSettings(GUNDAM_SHOP)

/**
 * The two games have separate sections on the shop, so the address depends on the game.
 */
async function register(game: ShopGame, setCodes: string[], isActive = true) {
  for (const setCode of setCodes) {
    const url = `https://yuyu-tei.jp/sell/${game === GUNDAM_SHOP ? 'gcg' : 'opc'}/s/${setCode.toLowerCase()}`
    await saveSet(game, { setCode, url, isActive })
  }
}

test('One Piece syncs every active set, past one that fails', async () => {
  // Registered in reverse, yet the results come sorted by set code. OP03 is inactive and does not
  // appear.
  await register(ONE_PIECE_SHOP, ['OP02', 'OP01'])
  await register(ONE_PIECE_SHOP, ['OP03'], false)
  await shop.addFault({ when: ['op01'], answer: { status: 404 } })
  // `setsSynced` includes the set that failed, while the 30 imported rows are those of OP02.
  expect(await syncAllOnePieceSets(adminId)).toMatchObject({
    setsSynced: 2,
    totalImported: 30,
    results: [
      { setCode: 'OP01', ok: false, error: 'Upstream responded 404' },
      { setCode: 'OP02', ok: true },
    ],
  })
})

test('Gundam syncs some sets at a time, each in its turn, and the batch moves the next automatic run', async () => {
  await register(GUNDAM_SHOP, ['ST01', 'GD02', 'GD01'])
  await updateAutoSyncSettings(GUNDAM_SHOP, { interval: '12h' }, adminId)
  // Saved in a second call to show that it does not reset the interval; the 12 hours below depend
  // on that.
  await updateAutoSyncSettings(GUNDAM_SHOP, { maxSetsPerRun: 2 }, adminId)
  expect(await syncAllGundamSets(adminId)).toMatchObject({
    truncated: true,
    limitApplied: 2,
    results: [{ setCode: 'GD01' }, { setCode: 'GD02' }],
  })
  const settings = await readSettings()
  expect(settings).toMatchObject({ inProgress: false, status: 'success', lastError: null })
  expect(Date.parse(settings.nextAutoSyncAt!) - Date.parse(settings.lastAutoSyncAt!)).toBe(12 * HOUR)
  // ST01 was left out before and must have its turn now, with GD01 in the other place.
  expect(await syncAllGundamSets(adminId)).toMatchObject({
    results: [{ setCode: 'GD01' }, { setCode: 'ST01' }],
  })
  // The argument overrides the stored limit of 2, and three sets of 30 tiles make 90.
  expect(await syncAllGundamSets(adminId, 3)).toMatchObject({
    truncated: false,
    setsSucceeded: 3,
    totalTiles: 90,
  })
})

test('a Gundam batch fails if a price cannot be stored or the sets cannot be read', async () => {
  await register(GUNDAM_SHOP, ['GD01'])
  const tile = { code: 'GD01-001', section: 'R', name: 'ジム', yen: 30 }
  await answerWith([tile])
  await syncAllGundamSets(adminId)
  // The first tile is already stored and needs no insert. The second has another price under the
  // same code, needs a new row and fails, which gives one imported and one failed.
  await answerWith([tile, { ...tile, yen: 50 }])
  const batch = await without('insert on gundam_yuyutei_prices', () => syncAllGundamSets(adminId))
  expect(batch).toMatchObject({ setsFailed: 1, totalImported: 1, totalFailed: 1 })
  expect(await readSettings()).toMatchObject({ status: 'partial', lastError: 'GD01: failed' })

  // Here the batch throws, but it still has to release the lock and record the error.
  await expect(without('select on gundam_yuyutei_sets', () => syncAllGundamSets(adminId))).rejects.toThrow()
  expect(await readSettings()).toMatchObject({
    inProgress: false,
    lastError: expect.stringContaining('denied'),
  })
})

test('one run holds the lock; one that was taken over leaves the new lock alone', async () => {
  // The call that loses gets a falsy value instead of an exception.
  const locks = await Promise.all([acquireSyncLock(GUNDAM_SHOP), acquireSyncLock(GUNDAM_SHOP)])
  expect(locks.filter(Boolean)).toHaveLength(1)
  await expect(syncAllGundamSets(adminId)).rejects.toThrow('A Gundam sync is already running.')

  // Half an hour is old enough for the lock to be taken over.
  const startedAt = new Date(Date.now() - HOUR / 2).toISOString()
  await sql(`update gundam_yuyutei_settings set auto_sync_started_at = '${startedAt}'`)
  const next = await acquireSyncLock(GUNDAM_SHOP)
  // The old run releases with its own start time. The row now has a later one, so the new lock
  // stays.
  await releaseSyncLock({ game: GUNDAM_SHOP, startedAt }, 'off', null)
  expect((await readSettings()).inProgress).toBe(true)
  await releaseSyncLock(next!, 'off', null)
  expect(await readSettings()).toMatchObject({ inProgress: false, nextAutoSyncAt: null })
})

test('the alias report reads past 1000 rows', async () => {
  // The row number serves as the source URL, which keeps 1001 otherwise equal rows distinct.
  await sql(`insert into gundam_yuyutei_prices (card_code, rarity_section, source_url, card_name_jp)
    select 'GD01-001', 'R', n::text, 'ガンダム' from generate_series(1, 1001) n`)
  expect(await readGundamAliasCoverage()).toMatchObject({ totalRows: 1001, distinctJpNames: 1 })
})
