/*
 * Imports Riftbound cards and prices, for a whole expansion or a single card, with each import run
 * as a job. Both expansion imports go through `walkExpansion`, which stores each page before it
 * requests the next and gathers the totals in one `walk` object. `requireCompleteSet` then gets
 * the finished walk and may return a warning, and the describe functions turn the same walk into
 * the job's summary. Cards are stored before their prices, and imports that write cards do so
 * inside `runCardImport`.
 */
import { RIFTBOUND } from '@/lib/riftbound-scrydex.server'
import { type JsonRecord, pickNum } from '../../lenient-readers'
import { runCardImport } from '../../reidentify-cards.server'
import { fetchCardsPage, fetchCardWithPrices, isDryRun } from '../client.server'
import { FOREIGN_PAGE, type PageKind } from '../game'
import { type JobOutcome, runJob } from '../jobs.server'
import { requireCompleteSet } from '../missing-cards.server'
import { cardsOfExpansion } from '../rows'
import { upsertCards, upsertPricesOfCards } from '../store.server'

export const RIFTBOUND_PAGE_SIZE = 250
const MOST_PAGES = 50

type ExpansionInput = { expansionId: string; dryRun: boolean }
export type CardSyncDiagnostics = ReturnType<typeof describeCardWalk>

/**
 * The optional fields come from the walk, so a dry run's result lacks them.
 */
type CardSyncResult = {
  ok: true
  dryRun: boolean
  expansionId: string
  imported: number
  prices: number
  pages?: number
  totalCount?: number | null
  cardsReceived?: number
  diagnostics?: CardSyncDiagnostics
  warning?: string | null
}

/**
 * Imports all cards of an expansion. These imports save no cursor, so every run starts with the first page.
 */
export function importRiftboundCards(input: ExpansionInput & { includePrices: boolean }) {
  const { expansionId, includePrices } = input
  const dryRun = isDryRun(input.dryRun)
  // A dry run returns this as it is; a real run overwrites the zeros with the figures of its walk.
  const result = { ok: true as const, dryRun, expansionId, imported: 0, prices: 0 }
  const target = { jobType: 'expansion_cards', expansionId, dryRun }
  return runJob(RIFTBOUND, target, async (): Promise<JobOutcome<CardSyncResult>> => {
    if (dryRun) return { job: dryJob({ expansion: expansionId }), result }
    const walk = await runCardImport('riftbound', () => walkExpansion('cards', expansionId, includePrices))
    const { imported, prices, cardsReceived, totalCount } = walk
    const pages = walk.pages.length
    const diagnostics = describeCardWalk(walk)
    const counts = { cards_found: cardsReceived, cards_imported: imported, prices_imported: prices }
    // The warning goes into the job's `error_message` as well as the result, although the import
    // still counts as `ok`.
    const warning = await requireCompleteSet(RIFTBOUND, target, walk)
    return {
      job: { ...counts, credits_estimated: pages, error_message: warning, raw_summary: diagnostics },
      result: { ...result, imported, prices, pages, totalCount, cardsReceived, diagnostics, warning },
    }
  })
}

export function importRiftboundPrices({ expansionId, ...input }: ExpansionInput) {
  const dryRun = isDryRun(input.dryRun)
  const target = { jobType: 'expansion_prices', expansionId, dryRun }
  return runJob(RIFTBOUND, target, async () => {
    if (dryRun) return { job: dryJob(), result: { ok: true, dryRun, prices: 0 } }
    // For the kind "prices", the walk writes no cards, so `includePrices` must be true for it to
    // store anything.
    const walk = await walkExpansion('prices', expansionId, true)
    const pages = walk.pages.length
    const diagnostics = describeWalk(walk)
    const warning = await requireCompleteSet(RIFTBOUND, target, walk)
    return {
      job: {
        prices_imported: walk.prices,
        credits_estimated: pages,
        error_message: warning,
        raw_summary: diagnostics,
      },
      result: { ok: true, dryRun, prices: walk.prices, pages, diagnostics, warning },
    }
  })
}

export function importRiftboundCard({ scrydexId, ...input }: { scrydexId: string; dryRun: boolean }) {
  const dryRun = isDryRun(input.dryRun)
  return runJob(RIFTBOUND, { jobType: 'card', scrydexCardId: scrydexId, dryRun }, async () => {
    if (dryRun) return { job: dryJob(), result: { ok: true, dryRun } }
    const found = await fetchCardWithPrices(RIFTBOUND, scrydexId)
    if (!found) throw new Error('Scrydex returned no card payload')
    await runCardImport('riftbound', () => upsertCards(RIFTBOUND, [found.card]))
    const { pricesImported: prices } = await upsertPricesOfCards(RIFTBOUND, [found.card])
    return {
      job: { cards_found: 1, cards_imported: 1, prices_imported: prices, credits_estimated: 1 },
      result: { ok: true, dryRun, prices },
    }
  })
}

/**
 * The estimate is one credit whatever the size of the expansion, because a dry run doesn't know
 * the number of pages.
 */
const dryJob = (summary?: JsonRecord) => ({ credits_estimated: 1, raw_summary: { dryRun: true, ...summary } })

type Walk = Awaited<ReturnType<typeof walkExpansion>>

async function walkExpansion(kind: PageKind, expansionId: string, includePrices: boolean) {
  const walk = {
    expansionId,
    includePrices,
    pageSize: RIFTBOUND_PAGE_SIZE,
    totalCount: null as number | null,
    cardsReceived: 0,
    imported: 0,
    prices: 0,
    pages: [] as JsonRecord[],
  }
  // The limit ends the walk even if the provider's figures never do. At 250 cards per page, it
  // allows 12,500 cards.
  for (let page = 1; page <= MOST_PAGES; page++) {
    const request = { expansionId, page, pageSize: RIFTBOUND_PAGE_SIZE, includePrices }
    const { body, items } = await fetchCardsPage(RIFTBOUND, kind, request)
    // The provider may use smaller pages than requested. Compared with our size, its first page would look
    // like the last.
    const answeredSize = pickNum(body.pageSize, body.page_size) ?? items.length
    // An empty page that names no size would give 0. Keeping the earlier size lets such a page
    // still count as short, since 0 < 0 would not end a walk without a total.
    if (answeredSize > 0) walk.pageSize = answeredSize
    // If a response is empty by mistake, its total is wrong, too.
    if (items.length > 0 || walk.totalCount === null) {
      walk.totalCount = pickNum(body.totalCount, body.total_count) ?? walk.totalCount
    }
    // Counted before the filter, because it is compared with the provider's total, which may
    // include cards that are skipped here.
    walk.cardsReceived += items.length

    const cards = cardsOfExpansion(items, expansionId)
    if (kind === 'cards') {
      // Some foreign cards on a page are merely skipped, but a page with nothing else means that
      // the provider answered for another expansion. An empty page is no error.
      if (items.length > 0 && cards.length === 0) throw new Error(FOREIGN_PAGE)
      walk.imported += await upsertCards(RIFTBOUND, cards)
    }
    const prices = includePrices ? (await upsertPricesOfCards(RIFTBOUND, cards)).pricesImported : 0
    walk.prices += prices
    walk.pages.push({
      page,
      requested_page_size: RIFTBOUND_PAGE_SIZE,
      returned_page_size: answeredSize,
      cards_in_page: items.length,
      belonged: cards.length,
      prices_in_page: prices,
      total_count: walk.totalCount,
    })
    // Counting positions as well as cards keeps a short page in the middle from causing extra
    // requests: with size 50 and a total of 120, page 3 reaches 150 and ends the walk even if page
    // 2 had 30 cards. The received count matters when no size is named: pages of 250 and 30 cards
    // set the size to 30, so the position is just 60, but 280 of 280 cards have arrived.
    const read = Math.max(walk.cardsReceived, page * walk.pageSize)
    // Without a total, a page that is shorter than the page size is taken as the last.
    if (walk.totalCount === null ? items.length < walk.pageSize : read >= walk.totalCount) break
    // A single empty page may be a mistake, so the walk goes on; two in a row end it.
    if (walk.pages.slice(-2).filter((one) => one.cards_in_page === 0).length === 2) break
  }
  return walk
}

const describeWalk = (walk: Walk) => ({
  expansion_id: walk.expansionId,
  requested_page_size: RIFTBOUND_PAGE_SIZE,
  effective_page_size: walk.pageSize,
  pages_fetched: walk.pages.length,
  total_count_from_provider: walk.totalCount,
  cards_received: walk.cardsReceived,
  price_rows_upserted: walk.prices,
  current_price_requests: walk.includePrices ? walk.pages.length : 0,
  price_history_requests: 0,
  estimated_credits: walk.pages.length,
  actual_requests_made: walk.pages.length,
})

/**
 * Adds what only a card import needs: the upserted cards, each page's figures, and a note if the
 * provider's page size differed from ours.
 */
const describeCardWalk = (walk: Walk) => ({
  ...describeWalk(walk),
  cards_upserted: walk.imported,
  page_size_mismatch:
    walk.pageSize === RIFTBOUND_PAGE_SIZE
      ? null
      : `Requested ${RIFTBOUND_PAGE_SIZE} but Scrydex returned ${walk.pageSize}; continued paginating with returned size.`,
  pages: walk.pages,
})
