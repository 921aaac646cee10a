/*
 * Runs the automatic price pass for Riftbound, which has a single pass instead of lanes, and
 * provides its status, pinning and estimates. `pickRiftboundExpansions` chooses the sets for both
 * the real pass and the estimate, so the two follow the same order. Pins and the
 * `include_latest_sets` setting decide which sets take part.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { RIFTBOUND } from '@/lib/riftbound-scrydex.server'
import { listJobs } from '../scrydex/jobs.server'
import { cardsOfExpansion } from '../scrydex/rows'
import { upsertPricesOfCards } from '../scrydex/store.server'
import type { PricePass } from './page-step.server'
import { RIFTBOUND_COLUMNS } from './pass-columns'
import { type Candidate, planSets } from './pass-results'
import { longestWaitingFirst } from './pass-rules'
import { runPricePass } from './price-pass.server'

/**
 * The label is empty because there are no lanes to tell apart in the records.
 */
export const RIFTBOUND_PASS: PricePass = {
  name: 'riftbound',
  game: RIFTBOUND,
  columns: RIFTBOUND_COLUMNS,
  label: {},
  cardsKept: 'budget',
  writePrices: (cards, expansionId) => upsertPricesOfCards(RIFTBOUND, cardsOfExpansion(cards, expansionId)),
}

async function loadSettings() {
  const { data } = await supabaseAdmin
    .from('riftbound_scrydex_settings')
    .select('*')
    .maybeSingle()
    .throwOnError()
  return data
}

/**
 * The cursor columns must stay in this list, because the pass computes each set's next page and
 * its waiting time from these rows.
 */
const selectNewest = () =>
  supabaseAdmin
    .from('riftbound_scrydex_expansions')
    .select(
      'expansion_id, name, code, release_date, priority_pin, last_synced_at, last_error, last_auto_price_sync_at, auto_price_cursor_page, auto_price_last_page_fetched, auto_price_page_size, auto_price_page_limit, auto_price_total_count, auto_price_cursor_updated_at',
    )
    .order('release_date', { ascending: false, nullsFirst: false })
    .order('expansion_id')

/**
 * Returns the pinned sets, then the others if `includeLatest` is set or none is pinned. In both groups, the
 * sets that have waited longest come first.
 */
export async function pickRiftboundExpansions(
  maxSets: number,
  { includeLatest = false },
): Promise<Candidate[]> {
  const sets = await readAll(selectNewest)
  const pinned = sets.filter((set) => set.priority_pin)
  // Without this fallback, a pass would have nothing to do until a set is pinned.
  const others = includeLatest || pinned.length === 0 ? sets.filter((set) => !set.priority_pin) : []
  // The groups are sorted separately, so a pinned set goes before an unpinned one that has waited
  // longer. With 2 pinned sets, `maxSets` 6 and `includeLatest`, the pass gets both and 4 others.
  // With 6 or more pinned, the others get no place.
  return [...longestWaitingFirst(pinned), ...longestWaitingFirst(others)]
    .slice(0, maxSets)
    .map((set) => ({ ...set, reason: set.priority_pin ? 'pinned' : 'latest' }))
}

export async function runRiftboundAutoTick({ force = false } = {}) {
  const settingsRow = await loadSettings()
  // Only matters if the row exists, since `runPricePass` stops at once without one.
  const includeLatest = settingsRow?.include_latest_sets ?? false
  return runPricePass(RIFTBOUND_PASS, {
    settingsRow,
    pickSets: (maxSets) => pickRiftboundExpansions(maxSets, { includeLatest }),
    force,
    notes: { include_latest_sets: includeLatest },
  })
}

export async function readRiftboundStatus() {
  const [settings, { data: expansions }, recentJobs] = await Promise.all([
    loadSettings(),
    selectNewest().limit(80).throwOnError(),
    listJobs(RIFTBOUND, 10),
  ])
  return { settings, expansions, recentJobs }
}

/**
 * Pinning can change more than one set's turn: unless `include_latest_sets` is on, the first pin
 * removes all unpinned sets from the passes, and removing the last pin brings them back.
 */
export async function pinExpansion(expansionId: string, pinned: boolean) {
  await supabaseAdmin
    .from('riftbound_scrydex_expansions')
    .update({ priority_pin: pinned })
    .eq('expansion_id', expansionId)
    .throwOnError()
  return { ok: true }
}

/** Estimates a pass that uses its whole request budget. Ignores whether the pass may run at all. */
export async function estimateRiftboundPass() {
  const settings = await loadSettings()
  // The defaults here and below apply only while there is no settings row.
  const maxRequestsPerRun = settings?.max_requests_per_run ?? 6
  const includeLatest = settings?.include_latest_sets ?? false
  // Sets that aren't due are included, so a scheduled pass may process fewer.
  const candidates = await pickRiftboundExpansions(maxRequestsPerRun, { includeLatest })
  return {
    includeLatestSets: includeLatest,
    ...planSets(candidates),
    candidateSetsCount: candidates.length,
    maxRequestsPerRun,
    maxCardsPerRun: settings?.max_cards_per_run ?? 150,
    priceHistoryRequests: 0,
    visionRequests: 0,
  }
}

/**
 * Returns the estimate's selection and costs without the limits.
 */
export async function planRiftboundPass() {
  const { includeLatestSets, selectedSets, estimatedRequests, estimatedCredits } =
    await estimateRiftboundPass()
  return { includeLatestSets, selectedSets, estimatedRequests, estimatedCredits }
}
