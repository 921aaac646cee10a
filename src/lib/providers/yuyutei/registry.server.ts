/*
 * Manages the registered sets of a game: lists, saves and deletes them, reads their run logs, and
 * starts the sync of a single set. The functions that take a `ShopGame` find their tables through
 * it, so both games share one implementation. An address is checked against the shop before it is
 * stored. Runs belong to a set by its code, not its id, so they stay readable once the set is
 * gone. Saving and deleting throw if the database refuses, whereas `syncSet` only logs a refused
 * registration.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { summarizeGundamAliasCoverage } from '@/lib/catalogue/gundam/gundam-aliases'
import type { ShopGame } from './games'
import type { SetInput, SetPageInput } from './registry-schema'
import { runSyncForSet } from './set-sync.server'
import { assertShopUrl } from './shop.server'

const RUNS_IN_LIST = 25
const RUNS_IN_DETAIL = 10
const ROWS_IN_ALIAS_REPORT = 10_000

const setsOf = (game: ShopGame) => supabaseAdmin.from(game.setsTable)

/**
 * Sorted newest first, so that a `limit` added by the caller keeps the latest runs.
 */
const newestRunsOf = (game: ShopGame) =>
  supabaseAdmin.from(game.runsTable).select('*').order('created_at', { ascending: false })

export async function listSets(game: ShopGame) {
  // Neither read needs the other, so both run at once. With `head: true` the count arrives without
  // any price rows.
  const [sets, { count }] = await Promise.all([
    readAll(() => setsOf(game).select('*').order('set_code')),
    supabaseAdmin.from(game.pricesTable).select('id', { count: 'exact', head: true }).throwOnError(),
  ])
  return { sets, totalPricesStored: count ?? 0 }
}

export type RegistrySet = Awaited<ReturnType<typeof listSets>>['sets'][number]

/** Reads the active sets. Those that have waited longest for a sync come first. */
export const readActiveSets = (game: ShopGame) =>
  readAll(() =>
    setsOf(game)
      .select('set_code, yuyutei_url')
      .eq('is_active', true)
      .order('last_attempted_sync_at', { nullsFirst: true })
      .order('set_code'),
  )

/** Creates the set with this code, or updates it. Changing a set's code therefore creates another set. */
export async function saveSet(game: ShopGame, { setCode, setName, url, isActive }: SetInput) {
  // Has to come before the upsert: it throws for an address outside the shop, and then nothing is
  // stored.
  assertShopUrl(url)
  // A missing name is written as null, which also clears the name of an existing set. A missing
  // `isActive` activates the set.
  const set = { set_code: setCode, set_name: setName ?? null, yuyutei_url: url, is_active: isActive ?? true }
  await setsOf(game).upsert(set, { onConflict: 'set_code' }).throwOnError()
  return { ok: true }
}

/** Deletes a set, but keeps its prices, runs and history. */
export async function deleteSet(game: ShopGame, id: string) {
  // An id without a row deletes nothing and still returns `ok`.
  await setsOf(game).delete().eq('id', id).throwOnError()
  return { ok: true }
}

/** Syncs a set, and registers or reactivates it. A registered set keeps its name. */
export async function syncSet(game: ShopGame, { setCode, url }: SetPageInput, userId: string) {
  assertShopUrl(url)
  // Leaves out `set_name`, because an upsert overwrites only the columns it is given.
  const set = { set_code: setCode, yuyutei_url: url, is_active: true }
  const { error } = await setsOf(game).upsert(set, { onConflict: 'set_code' })
  if (error) console.error(`${game.logPrefix} ${setCode} was not registered:`, error.message)
  return runSyncForSet(game, { setCode, url, userId })
}

export async function listRuns(game: ShopGame) {
  const { data: runs } = await newestRunsOf(game).limit(RUNS_IN_LIST).throwOnError()
  return { runs }
}

export type RegistryRun = Awaited<ReturnType<typeof listRuns>>['runs'][number]

export async function readSetDetail(game: ShopGame, setCode: string) {
  // `maybeSingle` gives null for an unknown code instead of an error, so `set` can be null while
  // `runs` still has entries.
  const [{ data: set }, { data: runs }] = await Promise.all([
    setsOf(game).select('*').eq('set_code', setCode).maybeSingle().throwOnError(),
    newestRunsOf(game).eq('set_code', setCode).limit(RUNS_IN_DETAIL).throwOnError(),
  ])
  return { set, runs }
}

export async function readGundamAliasCoverage() {
  const rows = await readAll(
    () => supabaseAdmin.from('gundam_yuyutei_prices').select('card_name_jp').order('id'),
    {
      limit: ROWS_IN_ALIAS_REPORT,
    },
  )
  return summarizeGundamAliasCoverage(rows)
}
