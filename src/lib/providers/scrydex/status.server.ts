/*
 * Gathers what a console shows about one game's Scrydex sync. `readStatus` first counts three
 * cache tables side by side, then adds the result of `readConnection`, so its answer contains the
 * config fields too.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { getScrydexConfig, pingScrydex } from './client.server'
import type { ScrydexGame } from './game'
import { jobsOf } from './jobs.server'

export async function countRows({ key }: ScrydexGame, table: 'expansions' | 'cards' | 'prices') {
  // `head: true` requests the exact count without transferring rows.
  const { count } = await supabaseAdmin
    .from(`${key}_scrydex_${table}`)
    .select('*', { count: 'exact', head: true })
    .throwOnError()
  return count ?? 0
}

/** Reads the status that every console shows first. With credentials, this costs a provider request. */
export async function readConnection(game: ScrydexGame) {
  const config = getScrydexConfig()
  // Postgres puts nulls first in a descending sort, so without `nullsFirst: false` a successful
  // job that lacks a finish time would hide the latest real one.
  const { data: job } = await jobsOf(game)
    .select('finished_at')
    .eq('status', 'success')
    .order('finished_at', { ascending: false, nullsFirst: false })
    .limit(1)
    .maybeSingle()
    .throwOnError()
  return {
    ...config,
    lastSuccessAt: job?.finished_at ?? null,
    ping: config.configured ? await pingScrydex(game) : null,
  }
}

export async function readStatus(game: ScrydexGame) {
  const [cachedExpansionCount, cachedCardCount, cachedPriceCount] = await Promise.all([
    countRows(game, 'expansions'),
    countRows(game, 'cards'),
    countRows(game, 'prices'),
  ])
  return { ...(await readConnection(game)), cachedExpansionCount, cachedCardCount, cachedPriceCount }
}
