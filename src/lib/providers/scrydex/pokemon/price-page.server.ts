/*
 * Imports the prices of one page of an expansion's cards, or of a part of that page, as a recorded
 * job. The starting point is either the page that was asked for or the place where the last run
 * stopped. The job then fetches the page, stores the prices, checks that the page was complete and
 * works out where to go on. That position goes into the job's summary, which a later run gets back
 * through its cursor.
 */
import { POKEMON } from '@/lib/scrydex.server'
import { asRecords, type JsonRecord } from '../../lenient-readers'
import { fetchCardsPage, isDryRun } from '../client.server'
import { findSkippedPage, type PageChoice, type ResumeSource, resumeAfter } from '../cursor'
import type { PokemonPageInput } from '../input-schemas'
import { findCursor, type JobOutcome, runJob } from '../jobs.server'
import { requireCompletePage } from '../missing-cards.server'
import { flattenCardPrices } from '../prices'
import { upsertLinkedPrices } from './pokemon-store.server'

/**
 * Which optional fields are set depends on the outcome: a dry run adds only the estimate, while
 * `status`, `alreadyComplete` and `message` belong to an expansion that was already complete.
 */
export type PokemonPricePageResult = {
  ok: true
  dryRun: boolean
  page: number | null
  pageSize: number
  resumeSource: ResumeSource | 'complete'
  estimatedCredits?: number
  status?: 'complete'
  alreadyComplete?: boolean
  message?: string
  nextPage?: number | null
  done?: boolean
  /**
   * Counts all cards on the provider's page, even if `limit` let only some of them be imported.
   */
  returnedCount?: number
  cardsWithPrices?: number
  rawInserted?: number
  gradedInserted?: number
  pricesImported?: number
  requestUrl?: string
  warning?: string | null
  samplePriceRow?: JsonRecord | null
}

const JOB_TYPE = 'expansion_prices'
const DRY_RUN_CREDITS = 50

/**
 * Imports the prices of a page's cards. With a `limit`, the next run continues after the last imported card.
 */
export async function importPokemonPricePage(input: PokemonPageInput): Promise<PokemonPricePageResult> {
  const { expansionId, pageSize, limit } = input
  // An explicit page ignores the cursor, so even a completed expansion can be imported again.
  const cursor = input.page ? null : await findCursor(POKEMON, 'prices', expansionId)
  if (cursor?.isDone) return describeComplete(cursor.lastPage, pageSize)

  const choice: PageChoice = input.page
    ? { page: input.page, resumeSource: 'explicit' }
    : resumeAfter(cursor, pageSize)
  const { page, resumeSource } = choice
  // The offset counts cards within a page, so it only holds for the page size it was recorded
  // with. With another size, it would point at different cards.
  const offset = cursor?.askedSize === pageSize ? cursor.nextOffset : 0
  const dryRun = isDryRun(input.dryRun)
  const place = { expansion: expansionId, page, page_size: pageSize, resume_source: resumeSource }
  const result = { ok: true as const, dryRun, page, pageSize, resumeSource }

  async function work(): Promise<JobOutcome<PokemonPricePageResult>> {
    // A dry run ends before the request and stores no prices. Its estimate is the same for any
    // page size or limit.
    if (dryRun) {
      return {
        job: { credits_estimated: DRY_RUN_CREDITS, raw_summary: { dryRun, ...place } },
        result: { ...result, estimatedCredits: DRY_RUN_CREDITS },
      }
    }
    const request = { expansionId, page, pageSize }
    const { body, requestUrl, status } = await fetchCardsPage(POKEMON, 'prices', request)
    // The name of the list that was found is also kept in the summary.
    const arrayLocation = ['data', 'results'].find((key) => Array.isArray(body[key])) ?? null
    const returned = asRecords(arrayLocation && body[arrayLocation])
    // With an offset of 40 and a limit of 20, this run takes the cards at positions 40 to 59, and
    // `end` is 60. `end` may exceed the page, which `slice` tolerates.
    const end = limit ? offset + limit : returned.length
    const cards = returned.slice(offset, end)
    const counts = await upsertLinkedPrices(cards)

    const isExhausted = end >= returned.length
    const source = await requireCompletePage(POKEMON, JOB_TYPE, request, {
      body,
      returned: returned.length,
      missing: choice.missing,
    })
    const sourceSize = source.actualPageSize
    const skippedPage = findSkippedPage(choice, sourceSize)
    // Earlier pages count, too: a last page without prices doesn't make the whole expansion look
    // unpriced.
    const hasPrices = counts.pricesImported > 0 || cursor?.summary.has_prices === true
    // Only a page with fewer cards than its full size can be the last. If the size is 100, a page
    // of 37 may end the expansion, but a page of exactly 100 leads to one more run.
    const isLast = isExhausted && !skippedPage && returned.length < sourceSize && source.done
    // A new set has no prices in its first days, so the next run starts over.
    const done = isLast && hasPrices
    // From page 3, the next run stays on 3 if the limit cut the page short and otherwise goes to
    // 4, unless a skipped page has to be read first. A last page leads back to 1 as long as no
    // prices were found.
    const nextPage = done ? null : isLast ? 1 : (skippedPage ?? page + (isExhausted ? 1 : 0))
    const samplePriceRow = cards.flatMap((card) => flattenCardPrices(POKEMON, card))[0] ?? null
    const warning =
      counts.pricesImported === 0 && returned.length > 0
        ? `Scrydex returned ${returned.length} cards but no price entries on page ${page}.`
        : source.warning
    const outcome = { ...counts, requestUrl, done, returnedCount: returned.length, samplePriceRow, warning }
    // `next_offset` is `end` only while the same page goes on. If page 1 is also the last page and
    // has no prices, the next page is 1 again, and `!isLast` makes that run start at its first
    // card.
    const raw_summary = {
      ...place,
      ...outcome,
      status,
      topLevelKeys: Object.keys(body),
      arrayLocation,
      last_page: page,
      next_page: nextPage,
      next_offset: nextPage === page && !isLast ? end : 0,
      has_prices: hasPrices,
      source_page_size: sourceSize,
      // If the limit cut this page short, the next run reads it again and counts its missing cards.
      missing_cards: isExhausted ? source.missing : choice.missing,
      expectedCount: pageSize,
      sampleCardId: cards[0]?.id ?? null,
      sampleCardKeys: Object.keys(cards[0] ?? {}).slice(0, 30),
      samplePriceKeys: Object.keys(samplePriceRow ?? {}),
      limit: limit ?? null,
    }
    // `error_message` takes the warning about the page itself, which the one about missing prices
    // may have replaced in `warning`.
    return {
      job: {
        cards_found: returned.length,
        cards_imported: counts.cardsWithPrices,
        prices_imported: counts.pricesImported,
        error_message: source.warning,
        raw_summary,
      },
      result: { ...result, ...outcome, nextPage },
    }
  }

  // A failed run records the place it tried but no last or next page, so it claims no progress.
  return runJob(POKEMON, { jobType: JOB_TYPE, expansionId, dryRun }, work, (error) => ({
    ...place,
    last_page: null,
    next_page: null,
    done: false,
    error,
  }))
}

/**
 * Answers without a request or a new job. `dryRun` is `false` even if a dry run was asked for, so
 * `reportPriceSync` says that the prices are complete instead of showing an estimate that doesn't
 * exist.
 */
const describeComplete = (page: number | null, pageSize: number): PokemonPricePageResult => ({
  ok: true,
  dryRun: false,
  status: 'complete',
  alreadyComplete: true,
  done: true,
  page,
  nextPage: null,
  pageSize,
  resumeSource: 'complete',
  returnedCount: 0,
  cardsWithPrices: 0,
  rawInserted: 0,
  gradedInserted: 0,
  pricesImported: 0,
  message: `Prices already complete — last page ${page ?? '?'}. Pass page:1 to restart.`,
})
