/*
 * Reads the state of the Pokémon lanes, moves sets between them, estimates passes and syncs a
 * single set by hand. Estimates and plans share `readLane`, which picks candidates with the same
 * function as a real pass, so both see the same order. Of these functions, only `syncOneSet`
 * fetches prices. It reuses the lane's pass description and page step, but runs in its own job
 * instead of going through `runPricePass`.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { POKEMON } from '@/lib/scrydex.server'
import type { Lane, SetLane } from '@/lib/sync-automation-shared'
import { getScrydexConfig } from '../scrydex/client.server'
import { listJobs, runJob } from '../scrydex/jobs.server'
import { describePageJob, refreshNextPage } from './page-step.server'
import { laneCols, settingsIn } from './pass-columns'
import { planSets } from './pass-results'
import { DEFAULT_PAGE_SIZE, isSetDue } from './pass-rules'
import {
  lanePass,
  loadSettings,
  pickLaneExpansions,
  selectCandidates,
  selectExpansions,
} from './pokemon-lanes.server'

const LISTED =
  'expansion_id, name, series, language_code, release_date, sync_lane, priority_pin, last_auto_price_sync_at, last_auto_price_sync_at_older, last_synced_at'
const MOST_LISTED = 2000
/**
 * Stands in for the settings only while the settings row doesn't exist, so that a lane can still
 * be estimated.
 */
const WITHOUT_SETTINGS = { auto_sync_interval: 'off', max_requests_per_run: 8, max_cards_per_run: 200 }

export async function readPokemonStatus() {
  // The query sorts the newest sets first, so the limit drops the oldest ones.
  const listLane = async (lane: Lane, limit: number) =>
    (await selectExpansions(LISTED).eq('sync_lane', lane).limit(limit).throwOnError()).data
  const [settings, prioritySets, olderSets, recentJobs] = await Promise.all([
    loadSettings(),
    listLane('priority', 200),
    listLane('older', 500),
    listJobs(POKEMON, 30),
  ])
  return { settings, prioritySets, olderSets, recentJobs, priorityExpansions: prioritySets }
}

export const listAllExpansions = async () =>
  (await readAll(() => selectExpansions(LISTED))).slice(0, MOST_LISTED)

/**
 * Moves a set to a lane. The cursors of both lanes are kept, so a set that returns continues where it
 * stopped.
 */
export async function moveToLane(expansionId: string, lane: SetLane) {
  // Both columns change in one update, so they can't disagree: "priority" pins the set, and
  // another lane unpins it.
  await supabaseAdmin
    .from('pokemon_scrydex_expansions')
    .update({ sync_lane: lane, priority_pin: lane === 'priority' })
    .eq('expansion_id', expansionId)
    .throwOnError()
  return { ok: true }
}

async function readLane(lane: Lane) {
  const row = await loadSettings()
  const settings = row ? settingsIn(row, laneCols(lane)) : WITHOUT_SETTINGS
  // A real pass may pick fewer sets, since it also respects the daily cap. With 8 requests per run
  // and 3 left for the day, it picks 3 where this picks 8.
  return { settings, candidates: await pickLaneExpansions(lane, settings.max_requests_per_run) }
}

/** Estimates a pass over the due sets. Ignores the card budget, and whether the pass may run at all. */
export async function estimateLane(lane: Lane) {
  const { settings, candidates } = await readLane(lane)
  // The candidates were already cut to the request limit, so sets that aren't due lower the count:
  // 8 candidates with 3 synced recently leave 5.
  const due = candidates.filter((set) => isSetDue(set, settings.auto_sync_interval, Date.now()))
  return {
    lane,
    ...planSets(due),
    candidateSetsCount: due.length,
    totalLaneSets: candidates.length,
    maxRequestsPerRun: settings.max_requests_per_run,
    maxCardsPerRun: settings.max_cards_per_run,
    priceHistoryRequests: 0,
    visionRequests: 0,
  }
}

/** Lists what a forced pass would process: every candidate, due or not. */
export const planLane = async (lane: Lane) => ({ lane, ...planSets((await readLane(lane)).candidates) })

/** Syncs one page of a set, regardless of its lane's limits, and without counting towards them. */
export async function syncOneSet(expansionId: string) {
  const { data: stored } = await selectExpansions('sync_lane')
    .eq('expansion_id', expansionId)
    .maybeSingle()
    .throwOnError()
  if (!stored) throw new Error('Set not found')
  // Both checks come before `runJob`, so an unknown set or a missing configuration doesn't start a
  // job.
  if (!getScrydexConfig().configured) throw new Error('Scrydex not configured')

  // A set outside both lanes is read with the priority lane's cursor. The result below still
  // reports the stored lane.
  const lane = stored.sync_lane === 'older' ? 'older' : 'priority'
  const { data: row } = await selectCandidates(lane).eq('expansion_id', expansionId).single().throwOnError()
  const set = { ...row, reason: 'manual' }
  const jobType = 'manual_expansion_prices'
  return runJob(POKEMON, { jobType, expansionId, dryRun: false }, async () => {
    const page = await refreshNextPage(lanePass(lane), set, { cardsLeft: DEFAULT_PAGE_SIZE, jobType })
    return {
      job: describePageJob(set, page, { lane: 'manual', manual: true, trigger: 'manual_set' }),
      result: { ok: true, lane: stored.sync_lane, cards: page.cards_processed, prices: page.prices_updated },
    }
  })
}
