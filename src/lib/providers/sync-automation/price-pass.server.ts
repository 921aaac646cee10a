/*
 * Runs one price pass for any game or lane: it checks the settings, takes the lock, refreshes sets
 * one by one and records the end. `refreshSet` adds its counts, results and errors to a shared
 * `Progress` object, from which `describePassEnd` derives the values to store. Once the lock is
 * taken, control must reach `closePass`, or the lock blocks scheduled passes until it expires.
 */
import { failureMessage } from '@/lib/base/message-of'
import { computeNextRun } from '@/lib/sync-automation-shared'
import type { JsonRecord } from '../lenient-readers'
import { getScrydexConfig } from '../scrydex/client.server'
import { finishJob, recordExpansionSyncFailure, startJob } from '../scrydex/jobs.server'
import { describePageJob, type PricePass, refreshNextPage, writeCursor } from './page-step.server'
import { type PassSettings, settingsIn } from './pass-columns'
import { type AutoTickResult, type Candidate, identityOf, type PassRun } from './pass-results'
import { choosePage, findSkipReason, isSetDue, requestBudget } from './pass-rules'
import { closePass, takeLock } from './pass-settings.server'

const ERRORS_KEPT = 5
const NO_OTHER_REQUESTS = { price_history_requests: 0, vision_requests: 0 }

type PassRequest = {
  settingsRow: Record<string, unknown> | null
  /**
   * Must return at most `maxSets` sets, since the loop doesn't check the request budget again.
   * Their order decides which sets get the card budget.
   */
  pickSets: (maxSets: number) => Promise<Candidate[]>
  force?: boolean
  /** Further fields for the record of the pass. */
  notes?: JsonRecord
}

/**
 * Changed in place during the pass, so what was counted before an error is still recorded.
 */
type Progress = PassRun & { cardsTouched: number; trigger: string }

/**
 * Imports one page of prices for each due set, within the budgets. Once the pass has started, errors are
 * returned as part of the result.
 */
export async function runPricePass(pass: PricePass, request: PassRequest): Promise<AutoTickResult> {
  const { settingsRow, pickSets, force, notes } = request
  const start = Date.now()
  if (!settingsRow) return { ran: false, reason: 'no_settings' }
  const settings = settingsIn(settingsRow, pass.columns)
  const reason = findSkipReason(settings, start, force)
  if (reason) return { ran: false, reason }
  // A forced pass runs even if another one holds the lock, and then leaves the lock alone.
  const lock = await takeLock(pass, settings)
  // The lock is also refused if another pass finished after the settings were read, because the
  // checks above then used old values.
  if (!lock && !force) return { ran: false, reason: 'already_running' }

  const progress: Progress = {
    trigger: force ? 'manual_run' : 'auto_tick',
    setsProcessed: 0,
    pricesImported: 0,
    requestsMade: 0,
    cardsTouched: 0,
    sets: [],
    errors: [],
  }
  try {
    // Thrown inside the `try`, so a missing configuration counts as a failed pass and the lock is
    // still released.
    if (!getScrydexConfig().configured) throw new Error('Scrydex not configured')
    // Each set takes one request, so limiting the sets also limits the requests.
    for (const set of await pickSets(requestBudget(settings, start))) {
      const cardsLeft = settings.max_cards_per_run - progress.cardsTouched
      // `choosePage` divides by the number of cards it asks for, so it must not be called with an
      // empty budget.
      if (cardsLeft <= 0) break
      if (force || isSetDue(set, settings.auto_sync_interval, Date.now())) {
        await refreshSet(pass, set, cardsLeft, progress)
      }
    }
  } catch (error) {
    // Reached if the sets can't be picked or a job can't be created. The remaining sets are
    // skipped.
    progress.errors.push(failureMessage(error))
  }

  if (progress.errors.length > 0)
    console.error(`[sync-automation] the ${pass.name} pass had errors: ${progress.errors[0]}`)
  const values = describePassEnd(settings, progress, { ...pass.label, ...notes })
  await closePass(pass, { lock, requestsMade: progress.requestsMade, values })
  const { setsProcessed, pricesImported, requestsMade, sets, errors } = progress
  return {
    ran: true,
    setsProcessed,
    pricesImported,
    requestsMade,
    sets,
    errors,
    elapsedMs: Date.now() - start,
  }
}

/** Imports a set's next page and records errors. Throws only if its job row cannot be created. */
async function refreshSet(pass: PricePass, set: Candidate, cardsLeft: number, progress: Progress) {
  const { game, columns } = pass
  const expansionId = set.expansion_id
  const origin = { ...pass.label, trigger: progress.trigger }
  const outcome = { ...identityOf(set), ...origin }
  const jobId = await startJob(game, { jobType: columns.jobType, expansionId, dryRun: false })
  try {
    const page = await refreshNextPage(pass, set, {
      cardsLeft,
      // Counted on the answer and not after the page is done, so a request still counts towards
      // the daily cap if a later step fails.
      onAnswer(cardsKept) {
        progress.requestsMade += 1
        progress.cardsTouched += cardsKept
      },
    })
    progress.setsProcessed += 1
    progress.pricesImported += page.prices_updated
    progress.sets.push({ ...outcome, ...page, status: 'ok' })
    await finishJob(game, jobId, describePageJob(set, page, { auto: true, ...origin, ...NO_OTHER_REQUESTS }))
  } catch (thrown) {
    const error = failureMessage(thrown)
    // Finds the attempted page again from the same inputs. With the cursor at page 3 of 100 cards
    // and 50 cards left, 200 cards are read, so it is page 5 of 50. It is also the next page,
    // since the position doesn't move.
    const { page } = choosePage(set, cardsLeft)
    progress.errors.push(`${expansionId}: ${error}`)
    progress.sets.push({ ...outcome, status: 'error', error, page_fetched: page, next_page: page })
    // Updates only the time of the last turn, which sends the set to the back of the queue.
    // Otherwise a set that keeps failing could come first in every pass.
    await writeCursor(pass, expansionId, { auto_price_cursor_updated_at: new Date().toISOString() })
    await recordExpansionSyncFailure(game, expansionId, error)
    await finishJob(game, jobId, {}, 'error', error)
  }
}

function describePassEnd(
  settings: PassSettings,
  progress: Progress,
  notes: JsonRecord,
): Partial<PassSettings> {
  const now = new Date().toISOString()
  const errors = progress.errors.slice(0, ERRORS_KEPT)
  // One processed set is enough for the pass to count as successful, and so is a pass without
  // errors in which no set was due. Both reset the counter. A third failure in a row raises it
  // from 2 to 3, which stops scheduled passes.
  const hasFailed = errors.length > 0 && progress.setsProcessed === 0
  return {
    last_auto_sync_at: now,
    next_auto_sync_at: computeNextRun(settings.auto_sync_interval),
    last_error: errors.join(' | ') || null,
    consecutive_failures: hasFailed ? settings.consecutive_failures + 1 : 0,
    last_result: {
      ran_at: now,
      ...notes,
      trigger: progress.trigger,
      sets_processed: progress.setsProcessed,
      prices_imported: progress.pricesImported,
      requests_made: progress.requestsMade,
      cards_touched: progress.cardsTouched,
      sets: progress.sets,
      ...NO_OTHER_REQUESTS,
      errors,
    },
  }
}
