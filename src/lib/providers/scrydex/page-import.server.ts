/*
 * Imports one page of cards or prices per call for the games that are paged this way.
 * `syncCardPage` and `syncPricePage` only differ in what they write, while `syncPage` does the
 * rest: it chooses the page, fetches it, writes its cards, checks that it is complete and works
 * out the next page. The outcome is logged as a job, whose `raw_summary` holds the position, and a
 * later call finds its page through the cursor of earlier jobs. A call therefore depends on what
 * the previous ones logged.
 */
import type { JsonRecord } from '../lenient-readers'
import { runCardImport } from '../reidentify-cards.server'
import { fetchCardsPage, isDryRun } from './client.server'
import { FIRST_PAGE, findSkippedPage, type PageChoice, type ResumeSource, resumeAfter } from './cursor'
import { FOREIGN_PAGE, type PageKind, type ScrydexGame } from './game'
import type { PageInput } from './input-schemas'
import { abortedJob, findCursor, type JobOutcome, type JobPatch, runJob } from './jobs.server'
import { findMissingCards, requireCompletePage } from './missing-cards.server'
import { cardsOfExpansion, idsOf } from './rows'
import { findStoredIds, upsertCards, upsertPricesOfCards } from './store.server'

/** A game that is imported one page per call. Each call resumes where the last one stopped. */
export type PagedGame = ScrydexGame<'lorcana' | 'op_en'> & {
  /** What marks the last page of cards: reaching the provider's total, if any, or only a short page. */
  cardsEndBy: 'total' | 'short page'
  /** What happens to a page that contains only cards of other expansions. */
  foreignPage: 'passed over' | 'aborted'
  /**
   * If set, a finished import only runs again with `restart` or an explicit `page`. Price imports are
   * finished after the last page, since some cards have no price. Card imports are only finished once all
   * cards are stored.
   */
  hasAllCards?: (expansionId: string) => Promise<boolean>
}

/**
 * `nextPage` is null after the last page, but also for dry runs and aborted pages, so only `done`
 * tells whether the import has ended.
 */
type PageResult<Counts> = Counts & {
  ok: boolean
  status: 'success' | 'complete' | 'error'
  expansionId: string
  page: number | null
  nextPage: number | null
  done: boolean
  pageSize: number
  resumeSource: ResumeSource | 'complete'
  returnedCount: number
  requestUrl?: string
  dryRun?: boolean
  alreadyComplete?: boolean
  message?: string
  aborted?: boolean
  warning?: string
}

/**
 * The counts of calls that write nothing: dry runs, aborted pages and imports that are already
 * complete. They also define which counts a result has.
 */
const NO_CARDS = { imported: 0, inserted: 0, skippedExisting: 0, pricesImported: 0 }
const NO_PRICES = { rawInserted: 0, gradedInserted: 0, cardsWithPrices: 0, pricesImported: 0 }
export type CardPageResult = PageResult<typeof NO_CARDS>
export type PricePageResult = PageResult<typeof NO_PRICES>

/**
 * Imports one page of cards. Stored cards are updated, too: `skippedExisting` only counts them separately.
 */
export function syncCardPage(game: PagedGame, input: PageInput): Promise<CardPageResult> {
  const sync = () =>
    syncPage(game, 'cards', input, NO_CARDS, async (cards) => {
      const ids = idsOf(cards)
      // This must be read before the upsert, after which every card of the page would count as
      // stored. If 100 cards are imported and 30 were stored, `inserted` is 70 and
      // `skippedExisting` is 30.
      const stored = await findStoredIds(game, ids)
      const imported = await upsertCards(game, cards)
      const { pricesImported } = await upsertPricesOfCards(game, cards)
      return {
        counts: { imported, inserted: imported - stored.size, skippedExisting: stored.size, pricesImported },
        job: { cards_imported: imported, prices_imported: pricesImported },
      }
    })
  return game.key === 'lorcana' ? runCardImport(game.key, sync) : sync()
}

export function syncPricePage(game: PagedGame, input: PageInput): Promise<PricePageResult> {
  return syncPage(game, 'prices', input, NO_PRICES, async (cards) => {
    const counts = await upsertPricesOfCards(game, cards)
    // For a price job, `cards_imported` holds the number of cards that got prices.
    return { counts, job: { cards_imported: counts.cardsWithPrices, prices_imported: counts.pricesImported } }
  })
}

async function syncPage<Counts extends Record<string, number>>(
  game: PagedGame,
  kind: PageKind,
  input: PageInput,
  noCounts: Counts,
  write: (cards: JsonRecord[]) => Promise<{ counts: Counts; job: JobPatch }>,
): Promise<PageResult<Counts>> {
  const { expansionId, pageSize } = input
  const untouched = {
    ...noCounts,
    ok: true,
    expansionId,
    pageSize,
    nextPage: null,
    done: false,
    returnedCount: 0,
  }
  const choice = await choosePage(game, kind, input)
  // Returns before `runJob`, so a finished import neither sends a request nor logs a job.
  if ('completeAt' in choice) return { ...untouched, ...describeComplete(kind, choice.completeAt) }

  const { page, resumeSource, cardsRead, missing } = choice
  const dryRun = isDryRun(input.dryRun)
  const place = { expansion: expansionId, page, page_size: pageSize, resume_source: resumeSource }
  const result = { ...untouched, status: 'success' as const, page, resumeSource }

  const target = { jobType: `expansion_${kind}`, expansionId, dryRun }

  async function work(): Promise<JobOutcome<PageResult<Counts>>> {
    // A dry run is still logged through `runJob`, but returns before anything is requested or
    // written.
    if (dryRun)
      return {
        job: { credits_estimated: 1, raw_summary: { dryRun, ...place } },
        result: { ...result, dryRun },
      }

    const request = { expansionId, page, pageSize }
    const { body, items, requestUrl } = await fetchCardsPage(game, kind, request)
    const returnedCount = items.length
    const cards = cardsOfExpansion(items, expansionId)
    // This has to come before `write` and the completeness check, so that a page of foreign cards
    // ends as an aborted job. An empty page is not foreign and goes on to the check.
    if (kind === 'cards' && game.foreignPage === 'aborted' && returnedCount > 0 && cards.length === 0) {
      return {
        job: abortedJob(FOREIGN_PAGE, { raw_summary: { ...place, failed: true, warning: FOREIGN_PAGE } }),
        result: {
          ...result,
          ok: false,
          status: 'error',
          aborted: true,
          returnedCount,
          warning: FOREIGN_PAGE,
        },
      }
    }

    // Writing comes before the check, which may throw. The cards that did arrive are then kept,
    // and the next run upserts the same page again. The check gets `returnedCount`, which includes
    // cards of other expansions, since they take up places on the provider's page too.
    const { counts, job } = await write(cards)
    const source = await requireCompletePage(game, target.jobType, request, {
      body,
      returned: returnedCount,
      missing,
    })
    const skippedPage = findSkippedPage({ page, resumeSource, cardsRead }, source.actualPageSize)
    // For games that end on a short page, reaching the total isn't enough for cards. With a page
    // size of 100, a page of 100 cards leads to another request, and one of 40 may be the last.
    // Price imports trust the total.
    const mayBeLast =
      kind === 'prices' || game.cardsEndBy === 'total' || returnedCount < source.actualPageSize
    const done = source.done && mayBeLast && !skippedPage
    // A skipped page goes first, even if this page reached the end of the set.
    const nextPage = done ? null : (skippedPage ?? page + 1)
    // Read after `write`, so that this page's cards are counted. This warning only goes to the
    // caller: `error_message` below gets `source.warning` alone, and that field decides whether
    // later runs stop for missing cards.
    const leftOut = done && kind === 'cards' ? await findMissingCards(game, expansionId) : null
    const warning = source.warning ?? leftOut ?? undefined
    const raw_summary = {
      ...place,
      ...counts,
      last_page: page,
      next_page: nextPage,
      source_page_size: source.actualPageSize,
      source_total_count: source.totalCount,
      missing_cards: source.missing,
      // The coverage views read this field to tell whether all pages are imported. Prices are done even if
      // cards are missing, or each further run would waste a credit.
      done: done && (kind === 'prices' || source.missing === 0),
      returnedCount,
      requestUrl,
    }
    // The result's `done` can be true while the one in `raw_summary` is false, namely when a card
    // import reached its last page with cards missing.
    return {
      job: { ...job, cards_found: returnedCount, error_message: source.warning, raw_summary },
      result: { ...result, ...counts, nextPage, done, returnedCount, requestUrl, warning },
    }
  }

  return runJob(game, target, work, (error) => ({ ...place, failed: true, error }))
}

async function choosePage(
  game: PagedGame,
  kind: PageKind,
  { expansionId, page, pageSize, restart }: PageInput,
): Promise<PageChoice | { completeAt: number | null }> {
  // `restart` wins over `page`, and both win over the cursor. An explicit page carries no count of
  // missing cards, so that count starts at 0 again.
  if (restart) return FIRST_PAGE
  if (page) return { page, resumeSource: 'explicit' }
  const cursor = await findCursor(game, kind, expansionId)
  // `hasAllCards` is only called for cards, since for prices the last page is enough. A game
  // without it never counts as complete here and goes on to `resumeAfter`.
  if (cursor?.isDone && game.hasAllCards && (kind === 'prices' || (await game.hasAllCards(expansionId)))) {
    return { completeAt: cursor.lastPage }
  }
  return resumeAfter(cursor, pageSize)
}

/**
 * Spread over `untouched`, so `done` and `page` here replace the defaults.
 */
const describeComplete = (kind: PageKind, page: number | null) =>
  ({
    status: 'complete',
    alreadyComplete: true,
    done: true,
    page,
    resumeSource: 'complete',
    message: `${kind === 'cards' ? 'Cards' : 'Prices'} already complete · last page ${page ?? '?'}. Use Restart to redo.`,
  }) as const
