/*
 * Runs the automatic price passes of the two Pokémon lanes and holds the queries they need. Each
 * lane is described by a `PricePass` with its own columns, and `runPricePass` does the work with
 * the sets that `pickLaneExpansions` chooses. The lanes' settings are in one row, which is loaded
 * again for each lane's pass.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { POKEMON } from '@/lib/scrydex.server'
import type { Lane } from '@/lib/sync-automation-shared'
import { upsertLinkedPrices } from '../scrydex/pokemon/pokemon-store.server'
import type { PricePass } from './page-step.server'
import { laneCols, selectCursor } from './pass-columns'
import type { Candidate } from './pass-results'
import { longestWaitingFirst } from './pass-rules'
import { runPricePass } from './price-pass.server'

export const lanePass = (lane: Lane): PricePass => ({
  name: lane,
  game: POKEMON,
  columns: laneCols(lane),
  label: { lane },
  cardsKept: 'asked',
  writePrices: upsertLinkedPrices,
})

export async function loadSettings() {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_settings')
    .select('*')
    .maybeSingle()
    .throwOnError()
  return data
}

/** Selects expansions, the newest first and those without a date last. */
export const selectExpansions = <Columns extends string>(columns: Columns) =>
  supabaseAdmin
    .from('pokemon_scrydex_expansions')
    .select(columns)
    .order('release_date', { ascending: false, nullsFirst: false })
    .order('expansion_id')

/** Selects expansions with this lane's cursor. */
export const selectCandidates = (lane: Lane) =>
  selectExpansions(`expansion_id, name, language_code, release_date, ${selectCursor(laneCols(lane))}` as '*')

/** Returns the sets that have waited longest. A new lane begins with its newest sets. */
export async function pickLaneExpansions(lane: Lane, maxSets: number): Promise<Candidate[]> {
  // Sorting needs the whole lane, so the cut to `maxSets` comes last. The sort is stable, so sets
  // without any timestamp keep the query's order, newest first. A set's last turn is the later of
  // its sync and its cursor update, so one that failed an hour ago waits behind one synced
  // yesterday.
  const sets = await readAll(() => selectCandidates(lane).eq('sync_lane', lane))
  return longestWaitingFirst(sets)
    .slice(0, maxSets)
    .map((set) => ({ ...set, reason: lane }))
}

export async function runPokemonAutoLaneTick(lane: Lane, { force = false } = {}) {
  const result = await runPricePass(lanePass(lane), {
    settingsRow: await loadSettings(),
    pickSets: (maxSets) => pickLaneExpansions(lane, maxSets),
    force,
  })
  return { ...result, lane }
}

export async function runPokemonAutoTick(options?: { force?: boolean }) {
  // The lanes run one after the other. If the priority lane throws, for example because its
  // settings can't be read, the older lane doesn't start.
  const priority = await runPokemonAutoLaneTick('priority', options)
  const older = await runPokemonAutoLaneTick('older', options)
  // Skipped lanes have no counts or lists, so they are left out of the totals. Their reasons
  // remain visible in `priority` and `older`.
  const runs = [priority, older].filter((result) => result.ran)
  const total = (count: 'setsProcessed' | 'pricesImported' | 'requestsMade') =>
    runs.reduce((sum, run) => sum + run[count], 0)
  return {
    ran: runs.length > 0,
    priority,
    older,
    setsProcessed: total('setsProcessed'),
    pricesImported: total('pricesImported'),
    requestsMade: total('requestsMade'),
    sets: runs.flatMap((run) => run.sets),
    errors: runs.flatMap((run) => run.errors),
  }
}
