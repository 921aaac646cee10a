/*
 * Imports one page of an expansion's cards per call, and works out where the next call should
 * continue. `planPage` settles the page and limit first, from the input or from an earlier job's
 * cursor. `runJob` then gets either a dry-run estimate or the real import, both built from that
 * plan. The import drops cards of other expansions and cards already stored, saves up to the
 * limit, and stays on the page until no unseen cards are left. Position and counts go into the
 * job's summary as well as the result.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { POKEMON } from '@/lib/scrydex.server'
import { asRecord, type JsonRecord, pickBool, pickNum, pickText } from '../../lenient-readers'
import { fetchCardsPage, isDryRun } from '../client.server'
import {
  type Cursor,
  FIRST_PAGE,
  findSkippedPage,
  type PageChoice,
  type ResumeSource,
  resumeAfter,
} from '../cursor'
import type { PokemonPageInput } from '../input-schemas'
import { abortedJob, findCursor, type JobOutcome, runJob } from '../jobs.server'
import { findMissingCards, requireCompletePage } from '../missing-cards.server'
import { cardsOfExpansion, expansionIdOf, idsOf } from '../rows'
import { findStoredIds } from '../store.server'
import { upsertScrydexCards } from './pokemon-store.server'

const JOB_TYPE = 'expansion_cards'

const ABORTED =
  'Scrydex returned cards that do not belong to the selected expansion. Expansion filter may be incorrect. Import aborted.'

export type PokemonCardPageResult = {
  ok: boolean
  imported: number
  page: number
  nextPage: number | null
  done: boolean
  resumeSource: ResumeSource
  returnedCount: number
  expectedCount: number | null
  diagnostics: JsonRecord
} & JsonRecord

/** The page that a call imports, with all that is known before the request. */
type Plan = Awaited<ReturnType<typeof planPage>>
type Outcome = JobOutcome<PokemonCardPageResult>

/** Imports up to `limit` cards of one page, skipping those that are already stored. */
export async function importPokemonCardPage(input: PokemonPageInput) {
  // Made outside `runJob`, because both the work and the summary of a failed job use it.
  const plan = await planPage(input)
  const dryRun = isDryRun(input.dryRun)
  return runJob(
    POKEMON,
    { jobType: JOB_TYPE, expansionId: input.expansionId, dryRun },
    () => (dryRun ? describeDryRun(plan) : importPage(plan)),
    () => ({ ...plan.place, failed: true, diagnostics: plan.diagnostics }),
  )
}

async function planPage({ expansionId, page: givenPage, pageSize, limit: givenLimit }: PokemonPageInput) {
  // A given page makes the cursor unnecessary, so the lookup is skipped and the diagnostics show
  // no previous job.
  const cursor = givenPage ? null : await findCursor(POKEMON, 'cards', expansionId)
  // After a finished import, the next call starts again at the first page instead of continuing
  // past the end.
  const resumed = cursor?.isDone ? FIRST_PAGE : resumeAfter(cursor, pageSize)
  const choice: PageChoice = givenPage ? { page: givenPage, resumeSource: 'explicit' } : resumed
  const { page, resumeSource } = choice
  // One call handles one page, so the limit can't exceed its size: a limit of 300 with a page size
  // of 100 gives 100. Without a limit, the whole page is allowed.
  const limit = Math.min(givenLimit ?? pageSize, pageSize)
  // `place` holds the position for the job's summary and `result` the default fields of the
  // returned value. Later spreads override these defaults, so the order of the spreads matters.
  return {
    choice,
    request: { expansionId, page, pageSize },
    limit,
    place: { expansion: expansionId, page, page_size: pageSize, resume_source: resumeSource },
    result: { imported: 0, page, nextPage: null, done: false, resumeSource },
    diagnostics: {
      requestedExpansionId: expansionId,
      resolvedExpansionId: expansionId,
      requestedLanguage: null,
      resolvedLanguage: null,
      pageSource: resumeSource,
      resolvedPage: page,
      previousJobId: cursor?.jobId ?? null,
      previousJobRawSummary: cursor && summarizeCursorJob(cursor),
      requestedPageSize: pageSize,
      processLimit: limit,
    },
  }
}

/**
 * Shared by the dry run and the aborted import, which both store nothing. `done` is false so that
 * neither looks like a finished expansion.
 */
const NOTHING_STORED = { insertedCount: 0, skippedExistingCount: 0, nextPage: null, done: false }

/**
 * Makes no request, so the limit stands in for the number of returned cards. A limit of 50 gives
 * one expected request and 100 estimated credits.
 */
function describeDryRun({ request, limit, place, result, ...plan }: Plan): Outcome {
  const diagnostics = { ...plan.diagnostics, requestUrl: null, apiReturnedCount: limit, ...NOTHING_STORED }
  const estimatedCredits = 2 * limit
  const estimate = { returnedCount: limit, expectedCount: null, expectedRequests: 1, estimatedCredits }
  return {
    job: {
      cards_found: limit,
      credits_estimated: estimatedCredits,
      raw_summary: { dryRun: true, ...place, limit, diagnostics },
    },
    result: { ...result, ok: true, dryRun: true, expansionId: request.expansionId, ...estimate, diagnostics },
  }
}

async function importPage({ request, limit, place, result, ...plan }: Plan): Promise<Outcome> {
  const { expansionId, page, pageSize } = request
  const { expectedCount, language } = await readExpansion(expansionId)
  const { body, items, requestUrl } = await fetchCardsPage(POKEMON, 'cards', request)
  const returnedCount = items.length
  const answer = {
    requestUrl,
    expectedCount,
    returnedCount,
    sampleExpansionId: expansionIdOf(items[0] ?? {}),
  }
  const asked = {
    ...plan.diagnostics,
    requestedLanguage: language,
    requestUrl,
    apiReturnedCount: returnedCount,
  }

  const eligible = cardsOfExpansion(items, expansionId)
  // Aborts only if cards came back and none belong to the expansion. An empty page must pass,
  // since it can be the end of the list, and a partly matching page continues with the cards that
  // match.
  if (returnedCount > 0 && eligible.length === 0) {
    const raw_summary = { ...place, ...answer, mismatchedCount: returnedCount, warning: ABORTED }
    const diagnostics = { ...asked, resolvedLanguage: language, ...NOTHING_STORED }
    return {
      job: abortedJob(ABORTED, { cards_found: returnedCount, raw_summary }),
      result: { ...result, ...answer, ok: false, aborted: true, warning: ABORTED, diagnostics },
    }
  }

  // Looks up the stored ids before the upsert. Afterwards the new cards would count as already
  // stored.
  const stored = await findStoredIds(POKEMON, idsOf(eligible))
  // A card without an id can't be stored. If such cards counted as unseen, the cursor could stay on this page
  // forever.
  const unseen = eligible.filter((card) => card.id && !stored.has(String(card.id)))
  // Cards beyond the limit aren't lost: they are still unseen when the same page is requested
  // again.
  const { imported, pricesImported } = await upsertScrydexCards(unseen.slice(0, limit))

  // With 80 unseen cards and a limit of 50, the first call stores 50 and stays on the page. The
  // next one finds 30, stores them and moves on.
  const isExhausted = unseen.length <= limit
  // Runs after the upsert, so the cards of this call are already stored whatever it finds.
  const source = await requireCompletePage(POKEMON, JOB_TYPE, request, { body, returned: returnedCount })
  const sourceSize = source.actualPageSize
  const skippedPage = findSkippedPage(plan.choice, sourceSize)
  // All four conditions are needed: no unseen cards left over, no skipped page to go back to, a
  // page shorter than the source's page size, and the source's own sign that it is done.
  const done = isExhausted && !skippedPage && returnedCount < sourceSize && source.done
  // A skipped page takes precedence over the current position. Otherwise page 3 leads to 4 if it
  // is exhausted, and to 3 again if not.
  const nextPage = done ? null : (skippedPage ?? page + (isExhausted ? 1 : 0))
  // Also includes eligible cards without an id, as these are left out of `unseen`.
  const skippedExistingCount = eligible.length - unseen.length
  const skippedMismatched = returnedCount - eligible.length
  // The first warning that applies wins. Missing cards are looked for only when the import is
  // done, since before that some are expected to be missing.
  const warning =
    expectedCount !== null && expectedCount < returnedCount
      ? `Scrydex returned ${returnedCount} cards but expansion total is ${expectedCount}.`
      : (source.warning ?? (done ? await findMissingCards(POKEMON, expansionId) : null))
  const diagnostics = {
    ...asked,
    resolvedLanguage: pickText(unseen[0]?.language_code, language),
    eligibleCount: eligible.length,
    unseenCount: unseen.length,
    insertedCount: imported,
    skippedExistingCount,
    nextPage,
    done,
  }
  const outcome = { ...answer, done, imported, warning, diagnostics }
  // The position is stored with the counts because `summarizeCursorJob` reads these same keys from
  // an earlier job's summary.
  const raw_summary = {
    ...place,
    ...outcome,
    last_page: page,
    next_page: nextPage,
    source_page_size: sourceSize,
    limit,
    cards_imported: imported,
    mismatchedSkipped: skippedMismatched,
    skippedExistingCount,
  }
  const counts = {
    inserted: imported,
    skippedExisting: skippedExistingCount,
    skippedMismatched,
    pricesImported,
  }
  // Only the source's warning goes into the job's `error_message`. The other warnings appear in
  // the summary and the result, and `ok` stays true with any of them.
  return {
    job: {
      cards_found: returnedCount,
      cards_imported: imported,
      prices_imported: pricesImported,
      error_message: source.warning,
      raw_summary,
    },
    result: {
      ...result,
      ...outcome,
      ...counts,
      ok: true,
      status: 'success',
      dryRun: false,
      nextPage,
      pageSize,
      raw_summary,
    },
  }
}

/**
 * An expansion without a row doesn't throw, because `maybeSingle` then returns null data.
 */
async function readExpansion(expansionId: string) {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_expansions')
    .select('card_count, language_code, raw_payload')
    .eq('expansion_id', expansionId)
    .maybeSingle()
    .throwOnError()
  const payload = asRecord(data?.raw_payload)
  // The table's own columns are passed first, and the stored payload's fields serve as fallbacks.
  // If the count is null, the import skips its comparison with the number of returned cards.
  return {
    expectedCount: pickNum(data?.card_count, payload.total, payload.printed_total),
    language: pickText(data?.language_code, payload.language_code, payload.language),
  }
}

/** Returns the job's position and counts. Its whole summary would nest the diagnostics of earlier jobs. */
const summarizeCursorJob = ({ summary, nextPage, askedSize }: Cursor) => ({
  page: pickNum(summary.page),
  last_page: pickNum(summary.last_page),
  next_page: nextPage,
  page_size: askedSize,
  done: pickBool(summary.done),
  cards_imported: pickNum(summary.cards_imported, summary.imported, summary.importedCount),
  returnedCount: pickNum(summary.returnedCount, summary.returned_count),
  expectedCount: pickNum(summary.expectedCount, summary.expected_count),
  resume_source: summary.resume_source ?? summary.resumeSource ?? null,
  requestUrl: summary.requestUrl ?? null,
})
