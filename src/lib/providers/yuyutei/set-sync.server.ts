/*
 * Takes one set from its page to the database. `runSyncForSet` stamps the run and passes it to
 * `syncPage`, which reads the baseline, fetches and parses the page, and compares it with the
 * stored tiles before it writes, deletes and appends history, in that order. The same `SyncRun`
 * goes through these steps, so the rows written by one run share one time. Failures arrive as an
 * `Outcome` or as an exception, and both end up in the log and in a result with `ok` false.
 */
import { failureMessage } from '@/lib/base/message-of'
import type { ShopGame } from './games'
import { parseYuyuteiHtml } from './page-parser'
import { readBaseline, recordRun, recordSyncFailure, updateRegistryAfterSuccess } from './run-log.server'
import { fetchYuyuteiPage } from './shop.server'
import { NO_COUNTS, type SetSyncResult, type SyncCounts, type SyncRequest, type SyncRun } from './sync-run'
import { compareTiles, findRefusal, type SyncFailure, toTileRow } from './tile-changes'
import {
  appendHistory,
  deleteTiles,
  readMatchedCodes,
  readStoredTiles,
  writeTiles,
} from './tile-store.server'

/**
 * `failure` alone decides how the run ends. A refused page has one and still reports what was
 * counted on it.
 */
type Outcome = { counts: SyncCounts; failure?: SyncFailure }

/**
 * Updates the stored tiles of one page, and records the outcome. If the page or our own tables cannot be
 * read, the run ends before it writes a tile, so that the last good prices stay.
 */
export async function runSyncForSet(game: ShopGame, request: SyncRequest): Promise<SetSyncResult> {
  const run = { ...request, game, attemptedAt: new Date().toISOString() }
  // Exceptions become failures here, so that they are recorded like a refused page.
  const { counts, failure } = await syncPage(run).catch(
    (error: unknown): Outcome => ({
      counts: NO_COUNTS,
      failure: { status: 'error', message: failureMessage(error, 'Fetch failed') },
    }),
  )
  // After a success, `syncPage` has already added the run row, so only the registry row is left to
  // update.
  if (failure) await recordSyncFailure(run, failure)
  else await updateRegistryAfterSuccess(run, counts)
  return { ok: !failure, ...(failure && { error: failure.message }), ...counts, elapsedMs: elapsedSince(run) }
}

const elapsedSince = (run: SyncRun) => Date.now() - Date.parse(run.attemptedAt)

async function syncPage(run: SyncRun): Promise<Outcome> {
  const baseline = await readBaseline(run)
  const { rows, pageCounts } = await readPage(run)
  // Must precede the comparison: tiles missing from a partial page would count as stale and be
  // deleted.
  const refusal = findRefusal(rows.length, baseline)
  if (refusal) return { counts: pageCounts, failure: refusal }

  const stored = await readStoredTiles(run)
  const changes = compareTiles(stored, rows)
  const { inserted, updated, failed } = await writeTiles(run, changes)
  // Unchanged tiles count as imported. Otherwise a page on which nothing has changed would end as
  // a failed insert.
  const imported = changes.unchanged + inserted + updated
  // Deletes only after writing, and only if at least one row is current, so that old tiles stay if
  // all writes fail.
  const deleted = imported > 0 ? await deleteTiles(run, changes.staleIds) : 0
  console.info(
    `${run.game.logPrefix} sync ${run.setCode} ${run.url} — fetched=${rows.length} prev=${stored.length}`,
    `inserted=${inserted} updated=${updated} unchanged=${changes.unchanged} deleted=${deleted} failed=${failed}`,
    `duration_ms=${elapsedSince(run)}`,
  )

  // Rows beyond one per card and section count as variants: 30 imported rows in 27 such pairs give
  // 3. Rejected rows can push `imported` below the number of pairs, hence the floor of 0.
  const cardsInSections = new Set(rows.map((row) => `${row.code}|${row.rarity_section}`))
  const counts = {
    ...pageCounts,
    imported,
    failed,
    variantRowsPreserved: Math.max(0, imported - cardsInSections.size),
    distinctCardCodes: new Set(rows.map((row) => row.code)).size,
  }
  if (imported === 0) {
    await recordRun(run, 'error', counts)
    const message = `Insert failed (${failed} rows rejected); previous public data preserved`
    return { counts, failure: { status: 'error', message } }
  }
  await appendHistory(run, rows)
  await recordRun(run, 'success', counts)
  return { counts }
}

async function readPage({ game, url, setCode }: SyncRun) {
  const page = parseYuyuteiHtml(game.pages, await fetchYuyuteiPage(url), url, setCode)
  // Repeated codes stay in the list, so `unmatched` counts tiles, not cards: an unknown card with
  // two tiles counts twice.
  const codes = page.tiles.map((tile) => tile.cardCode)
  const matched = await readMatchedCodes(game, codes)
  return {
    rows: page.tiles.map((tile) => toTileRow(game, tile, matched.has(tile.cardCode))),
    pageCounts: {
      ...NO_COUNTS,
      cardsFound: page.rawTileCount,
      unmatched: codes.filter((code) => !matched.has(code)).length,
      duplicatesSkipped: page.duplicateTilesRemoved,
      sectionsDetected: page.sectionsDetected,
      widgetRowsSkipped: page.widgetRowsSkipped,
      validReprintRows: page.validReprintRows,
    },
  }
}
