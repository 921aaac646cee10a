/*
 * Keeps two records of a sync: a row in the runs table, and the latest figures on the set's own
 * registry row. `readBaseline` reads those figures back at the next sync, so what a success stores
 * here decides whether a later page is refused as too short. A success needs both `recordRun` and
 * `updateRegistryAfterSuccess`, while `recordSyncFailure` writes to both tables itself. A refused
 * write is only logged, but a failed read of the baseline throws.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import type { SyncCounts, SyncRun } from './sync-run'
import type { SyncFailure } from './tile-changes'

// This module records syncs for the consoles. If recording fails, the outcome of the sync stays the same.

/** Returns how many tiles the last successful sync of the set imported. */
export async function readBaseline({ game, setCode }: SyncRun): Promise<number> {
  // A failed read throws and so ends the sync before the page is fetched. Without a baseline, a
  // partial page could not be told from a small one.
  const { data: set } = await supabaseAdmin
    .from(game.setsTable)
    .select('last_successful_imported, last_imported')
    .eq('set_code', setCode)
    .maybeSingle()
    .throwOnError()
  // A success writes the same number to both columns, so the larger one matters only if they
  // differ. An unregistered set gives 0, which is too low for `findRefusal` to suspect a partial
  // page.
  return Math.max(set?.last_successful_imported ?? 0, set?.last_imported ?? 0)
}

export async function recordRun(run: SyncRun, status: 'success' | 'error', counts: SyncCounts) {
  const write = supabaseAdmin.from(run.game.runsTable).insert({
    ...runColumns(run),
    status,
    cards_found: counts.cardsFound,
    imported: counts.imported,
    unmatched: counts.unmatched,
    failed: counts.failed,
    duplicates_skipped: counts.duplicatesSkipped,
    sections_detected: counts.sectionsDetected,
    variant_rows_preserved: counts.variantRowsPreserved,
    distinct_card_codes: counts.distinctCardCodes,
    widget_rows_skipped: counts.widgetRowsSkipped,
    valid_reprint_rows: counts.validReprintRows,
  })
  logRefusal(run, await write)
}

export async function updateRegistryAfterSuccess(run: SyncRun, counts: SyncCounts) {
  // Nothing is sent until the builder is awaited below, after `eq` has narrowed the update to this
  // set.
  const write = supabaseAdmin.from(run.game.setsTable).update({
    last_sync_at: run.attemptedAt,
    last_attempted_sync_at: run.attemptedAt,
    last_successful_sync_at: run.attemptedAt,
    last_sync_status: 'success',
    last_error: null,
    last_tiles_found: counts.cardsFound,
    last_imported: counts.imported,
    last_successful_imported: counts.imported,
    last_unmatched: counts.unmatched,
    last_failed: counts.failed,
    last_duplicates_skipped: counts.duplicatesSkipped,
    last_sections_detected: counts.sectionsDetected,
    last_variant_rows_preserved: counts.variantRowsPreserved,
    last_distinct_card_codes: counts.distinctCardCodes,
    last_widget_rows_skipped: counts.widgetRowsSkipped,
    last_valid_reprint_rows: counts.validReprintRows,
  })
  logRefusal(run, await write.eq('set_code', run.setCode))
}

/**
 * Records a failed sync. Keeps the figures of the last successful one, so that the baseline survives any
 * number of failures.
 */
export async function recordSyncFailure(run: SyncRun, { status, message }: SyncFailure) {
  const { runsTable, setsTable } = run.game
  const row = { ...runColumns(run), status, error_message: message }
  logRefusal(run, await supabaseAdmin.from(runsTable).insert(row))
  // The attempt time moves on even after a failure, so `readActiveSets` puts the set behind those
  // that have waited longer. Otherwise a set that keeps failing would take a place in each limited
  // run.
  const attempt = { last_attempted_sync_at: run.attemptedAt, last_sync_status: status, last_error: message }
  logRefusal(run, await supabaseAdmin.from(setsTable).update(attempt).eq('set_code', run.setCode))
}

const runColumns = (run: SyncRun) => ({ set_code: run.setCode, source_url: run.url, ran_by: run.userId })

/**
 * Relies on Supabase returning a refusal as `error` rather than throwing it.
 */
function logRefusal({ game, setCode }: SyncRun, { error }: { error: { message: string } | null }) {
  if (error) console.error(`${game.logPrefix} the sync of ${setCode} was not recorded:`, error.message)
}
