/*
 * Estimates or generates the ranked lists of grading upside. Settings, exchange rate and price
 * maps are loaded once and shared by the categories, so both rank the same data. An estimate stops
 * after ranking and saves nothing. Generating first inserts a run as 'running', then ranks, and
 * finally either publishes the results through a database function or marks the run as failed.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readUsdToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { loadBestPriceMaps, loadScopedCardIds } from './prices.server'
import { rankUpside } from './rank-upside'
import { readCardDetails } from './results.server'
import { fetchSettings } from './settings.server'
import { type GradingUpsideResult, withCardDetails } from './upside-result'
import { type CategoryChoice, categoriesOf, type UpsideCategory } from './upside-settings'
import { NO_RATE_MESSAGE } from './upside-texts'

export type UpsideSnapshotSummary = {
  category: UpsideCategory
  /** Null for an estimate, which isn't saved. */
  runId: string | null
  /**
   * Null if no exchange rate was available; the counts are then 0 and the preview is empty.
   */
  fx_rate: number | null
  scanned: number
  eligible: number
  excluded: number
  results_count: number
  exclusion: Record<string, number>
  /**
   * Holds all the ranked rows, not a sample: runSnapshot publishes exactly this list.
   */
  preview: GradingUpsideResult[]
}

export type SnapshotSummaries = { [Category in UpsideCategory]?: UpsideSnapshotSummary }

type SharedMaps = Awaited<ReturnType<typeof loadSharedMaps>>

const runs = () => supabaseAdmin.from('insight_grading_upside_runs')

/** Loads the data that both categories use. */
async function loadSharedMaps(now: number) {
  const settings = await fetchSettings()
  const fx = await readUsdToPhp()
  const { ids } = await loadScopedCardIds(settings.scope, now)
  return { settings, fx, now, maps: await loadBestPriceMaps(ids) }
}

export async function estimateSnapshots(now: number): Promise<SnapshotSummaries> {
  const shared = await loadSharedMaps(now)
  // Can run in parallel because neither category writes anything.
  const [premium, hidden] = await Promise.all([
    buildCategorySnapshot('premium', shared),
    buildCategorySnapshot('hidden', shared),
  ])
  return { premium, hidden }
}

/** Generates snapshots. Each one that succeeds is published immediately. */
export async function generateSnapshots(choice: CategoryChoice, now: number): Promise<SnapshotSummaries> {
  const shared = await loadSharedMaps(now)
  const summaries: SnapshotSummaries = {}
  // Runs one category after the other. If the second throws, the first stays published, but the
  // caller gets the error instead of the summaries.
  for (const category of categoriesOf(choice)) summaries[category] = await runSnapshot(category, shared)
  return summaries
}

async function buildCategorySnapshot(
  category: UpsideCategory,
  { maps, settings, fx, now }: SharedMaps,
): Promise<UpsideSnapshotSummary> {
  const { results, exclusion, scanned, eligible } =
    fx === null
      ? { results: [], exclusion: { no_fx_rate: 1 }, scanned: 0, eligible: 0 }
      : rankUpside(maps, { category, settings, fx, now })
  return {
    category,
    runId: null,
    fx_rate: fx,
    scanned,
    eligible,
    excluded: scanned - eligible,
    results_count: results.length,
    exclusion,
    preview: withCardDetails(results, await readCardDetails(results)),
  }
}

async function runSnapshot(category: UpsideCategory, shared: SharedMaps): Promise<UpsideSnapshotSummary> {
  const { settings, fx } = shared
  // Keeps the settings that produced this run. `scope` must stay at the top level, since the
  // public page reads it from there to label the list.
  const settings_snapshot = { ...settings, _category: category, thresholds: settings[category] }
  // Inserted before the ranking starts, so that a later failure has a row to be recorded on. If
  // the insert itself fails, the error goes straight to the caller.
  const { data: run } = await runs()
    .insert({ category, status: 'running', settings_snapshot, fx_rate: fx })
    .select('id')
    .single()
    .throwOnError()

  try {
    const summary = await buildCategorySnapshot(category, shared)
    const { preview: results, scanned, eligible, exclusion } = summary
    if (fx === null) {
      await markFailed(run.id, NO_RATE_MESSAGE, exclusion)
    } else {
      await supabaseAdmin
        .rpc('publish_grading_upside_run', { run: run.id, results, scanned, eligible, exclusion })
        .throwOnError()
    }
    // Also reached when the rate was missing and the run was marked as failed, so a `runId` alone
    // doesn't mean that something was published.
    return { ...summary, runId: run.id }
  } catch (error) {
    await markFailed(run.id, (error as Error).message)
    throw error
  }
}

async function markFailed(
  runId: string,
  error_message: string,
  exclusion_breakdown?: Record<string, number>,
) {
  // An error here is logged, not thrown, so that it can't replace the failure that runSnapshot is
  // about to rethrow. An undefined breakdown is not sent and leaves its column unchanged.
  const { error } = await runs()
    .update({ status: 'error', error_message, exclusion_breakdown, finished_at: new Date().toISOString() })
    // Leaves a finished run alone: if only the response to its publication was lost, it has succeeded.
    .match({ id: runId, status: 'running' })
  if (error) console.error('[insights] a failed run cannot be closed:', error)
}
