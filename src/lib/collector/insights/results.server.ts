/*
 * Reads grading upside results back from the database for the public page, the admin preview and
 * the list of runs. The public path goes from the settings to the published run's id, then to that
 * run's rows, and ends by filling in missing card data. The preview takes the newest successful
 * run instead and ignores the visibility setting. Failed run and result queries throw, while
 * failed settings or card reads fall back to defaults or to no details.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { closeInterruptedJobs } from '@/lib/providers/job-lifecycle.server'
import { resolveScopeWindow, scopePublicTitle } from './scope-window'
import { readSettings } from './settings.server'
import { CARD_COLUMNS, type CardDetails, extractCardImage, type GradingUpsideResult } from './upside-result'
import type { Scope, UpsideCategory, UpsideCategorySettings } from './upside-settings'

const LISTED_RUNS = 30

export type PublicUpsideResults = Awaited<ReturnType<typeof readPublicResults>>

const runs = () => supabaseAdmin.from('insight_grading_upside_runs')
const resultsOf = (runId: string) =>
  supabaseAdmin.from('insight_grading_upside_results').select().eq('run_id', runId).order('rank')

export async function readPublicResults(category: UpsideCategory, now: number) {
  const { visibility, scope, [category]: thresholds } = await readSettings()
  const published = visibility === 'public' ? await readPublished(thresholds) : null
  // A list keeps its label until the next one is generated, even if the scope or the year has changed.
  const listed = (published?.scope ?? scope) as Scope
  // Label and title follow the moment the list was finished: a current-year list finished in
  // December 2024 still says 2024 in January 2025. Parsing an empty text gives NaN, so `now` takes
  // over when there is no run.
  const time = Date.parse(published?.run.finished_at ?? '') || now
  return {
    category,
    visibility,
    scope,
    scope_label: resolveScopeWindow(listed, time).label,
    title: scopePublicTitle(listed, time),
    settings: { max_public_results: thresholds.max_public_results },
    run: published?.run ?? null,
    results: published?.results ?? [],
  }
}

async function readPublished(thresholds: UpsideCategorySettings) {
  if (!thresholds.published_run_id) return null
  // The id must belong to a run with status 'success'; otherwise `data` is null and the page gets
  // an empty list. The scope comes from the snapshot stored with the run, not from the current
  // settings.
  const { data } = await runs()
    .select('id, finished_at, scope:settings_snapshot->>scope')
    .match({ id: thresholds.published_run_id, status: 'success' })
    .maybeSingle()
    .throwOnError()
  if (!data) return null

  const { scope, ...run } = data
  const results = resultsOf(run.id).limit(thresholds.max_public_results)
  // Both 'hide' and 'admin' drop low-confidence rows here; 'below' keeps them at their stored
  // rank. The filter joins the same request as the limit and the database applies it first, so
  // dropped rows don't use up places.
  const shown = thresholds.low_confidence_visibility === 'below' ? results : results.neq('confidence', 'low')
  return { run, scope, results: await hydrateResultImages((await shown.throwOnError()).data) }
}

/** Returns the newest successful run, published or not, with all its rows. */
export async function readAdminPreview(category: UpsideCategory) {
  const { data: run } = await runs()
    .select(
      'id, category, finished_at, status, exclusion_breakdown, cards_scanned, cards_eligible, cards_excluded, results_count',
    )
    .match({ category, status: 'success' })
    .order('finished_at', { ascending: false })
    .limit(1)
    .maybeSingle()
    .throwOnError()
  const results = run ? await hydrateResultImages((await resultsOf(run.id).throwOnError()).data) : []
  return { category, run, results }
}

export async function listRuns() {
  // Awaited before the query, so that the list shows the state after this step.
  await closeInterruptedJobs('insight_grading_upside_runs')
  const { data } = await runs()
    .select(
      'id, category, status, started_at, finished_at, cards_scanned, cards_eligible, cards_excluded, results_count, exclusion_breakdown, error_message',
    )
    .order('started_at', { ascending: false })
    .limit(LISTED_RUNS)
    .throwOnError()
  return data
}

/** Returns no details if the read fails, since the figures are useful without them. */
export async function readCardDetails(results: GradingUpsideResult[]): Promise<CardDetails[]> {
  if (results.length === 0) return []
  const ids = results.map(({ scrydex_card_id }) => scrydex_card_id)
  const { data, error } = await supabaseAdmin
    .from('pokemon_scrydex_cards')
    .select(CARD_COLUMNS)
    .in('scrydex_id', ids)
  if (error) console.error('[insights] the cards of a snapshot cannot be read:', error)
  return data ?? []
}

/** Adds pictures and card ids that were missing when the snapshot was made. */
async function hydrateResultImages(results: GradingUpsideResult[]): Promise<GradingUpsideResult[]> {
  // Complete rows are left out, and readCardDetails returns early on an empty list, so a snapshot
  // without gaps costs no query.
  const cards = await readCardDetails(
    results.filter((result) => !result.image_url || !result.holvane_card_id),
  )
  return results.map((result) => {
    const card = cards.find(({ scrydex_id }) => scrydex_id === result.scrydex_card_id)
    if (!card) return result
    // `||` fills empty strings as well as nulls. Values already in the snapshot win here, whereas
    // withCardDetails overwrites them.
    return {
      ...result,
      image_url: result.image_url || extractCardImage(card.images),
      holvane_card_id: result.holvane_card_id || card.holvane_card_id,
    }
  })
}
