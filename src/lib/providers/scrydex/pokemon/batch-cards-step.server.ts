/*
 * Imports a limited number of new Pokémon cards for one expansion as a step of a batch.
 * `runCardsStep` derives the start page and the limit from the coverage counts, and `scanPages`
 * fetches and stores page by page until it has a reason to stop. That reason then decides on the
 * warning and on the cursor, which is logged with the job so that a later page import knows where
 * to continue.
 */
import { POKEMON } from '@/lib/scrydex.server'
import type { JsonRecord } from '../../lenient-readers'
import { fetchCardsPage } from '../client.server'
import { answeredPageSize } from '../cursor'
import { readCounts } from '../paged-coverage'
import { cardsOfExpansion } from '../rows'
import type { BatchStep } from './batch-step'
import type { CoverageRecord } from './coverage.server'
import { upsertScrydexCards } from './pokemon-store.server'
import { listExpansionCardsForPriceCoverage } from './price-coverage.server'

const MAX_PAGES_PER_EXPANSION = 5

type Scan = Awaited<ReturnType<typeof scanPages>>

/**
 * Imports up to `cardLimit` new cards, starting with the page where the stored ones should end. Cards on
 * these pages that are already stored are updated.
 */
export async function runCardsStep(target: CoverageRecord, cardLimit: number): Promise<BatchStep> {
  const { expected, synced } = readCounts(target)
  // 0 means either that the total is unknown or that it is reached. In both cases `cardLimit`
  // alone limits the scan below.
  const remaining = expected === null ? 0 : Math.max(0, expected - synced)
  const pageSize = Math.min(100, Math.max(25, cardLimit))
  // Assumes that the stored cards fill the first pages. With 90 of 120 cards stored and a limit of
  // 50, the page size is 50, the scan starts on page 2 and wants 30 cards.
  const startPage = expected === null ? 1 : Math.floor(synced / pageSize) + 1
  const scan = await scanPages(
    target.expansion_id,
    startPage,
    pageSize,
    Math.min(cardLimit, remaining || cardLimit),
  )

  const uniqueAfter = synced + scan.added
  const warning =
    expected !== null && uniqueAfter < expected ? explainShortfall(scan, uniqueAfter, expected) : null
  const lastPage = startPage + scan.pages - 1
  const raw_summary = {
    expansion_id: target.expansion_id,
    start_page: startPage,
    last_page: lastPage,
    pages_scanned: scan.pages,
    returned_count: scan.returned,
    new_cards_inserted: scan.added,
    existing_cards_updated: scan.updated,
    unique_count_after: uniqueAfter,
    expected_count: expected,
    stop_reason: scan.stopReason,
    warning,
  }
  // The page import resumes from this job, with another page size, and must not skip the cards left out here.
  const isCutShort = ['empty_page', 'short_page'].includes(scan.stopReason) && uniqueAfter < (expected ?? 0)
  // `next_page` is the last page scanned, not the one after it, so that its remaining cards are
  // read again. Without left-out cards, the field is absent.
  const cursor = {
    page_size: pageSize,
    source_page_size: scan.sourceSize,
    ...((scan.hasLeftCards || isCutShort) && { next_page: lastPage }),
  }
  const line = `new ${scan.added} · updated ${scan.updated} · returned ${scan.returned} · pages ${scan.pages} (from ${startPage}) · unique ${uniqueAfter}/${expected ?? '?'}`
  return {
    job: {
      cards_found: scan.returned,
      cards_imported: scan.added,
      prices_imported: scan.prices,
      raw_summary: { batch: true, ...raw_summary, ...cursor },
    },
    message: warning ? `${line} — ${warning}` : line,
    imported: scan.added,
    raw_summary,
  }
}

async function scanPages(expansionId: string, startPage: number, pageSize: number, wanted: number) {
  // Ids are added during the scan as well, so a card that the provider returns twice counts as new
  // only once.
  const known = new Set(
    (await listExpansionCardsForPriceCoverage(expansionId)).map((card) => card.scrydex_id),
  )
  const scan = {
    pages: 0,
    returned: 0,
    added: 0,
    updated: 0,
    prices: 0,
    sourceSize: pageSize,
    hasLeftCards: false,
  }

  while (scan.pages < MAX_PAGES_PER_EXPANSION) {
    // `pages++` yields the old count: a scan from page 2 requests 2, then 3. An empty page counts
    // as scanned, too.
    const { body, items } = await fetchCardsPage(POKEMON, 'cards', {
      expansionId,
      page: startPage + scan.pages++,
      pageSize,
    })
    const cards = cardsOfExpansion(items, expansionId)
    scan.returned += cards.length
    scan.sourceSize = answeredPageSize(body, pageSize)
    if (cards.length === 0) return { ...scan, stopReason: 'empty_page' }

    const taken: JsonRecord[] = []
    for (const card of cards) {
      // Checked before each card, so once the limit is reached, even stored cards further down the
      // page are left out. `hasLeftCards` records this.
      if (scan.added === wanted) break
      if (!card.id) continue
      taken.push(card)
      scan[known.has(String(card.id)) ? 'updated' : 'added']++
      known.add(String(card.id))
    }
    // Each page is stored before the next is requested, so a later failure doesn't lose it.
    scan.prices += (await upsertScrydexCards(taken)).pricesImported
    // Comes before the check for a short page, so a scan that meets its limit on the last page
    // counts as satisfied, not as cut short.
    if (scan.added === wanted)
      return { ...scan, hasLeftCards: taken.length < cards.length, stopReason: 'want_satisfied' }
    if (cards.length < scan.sourceSize) return { ...scan, stopReason: 'short_page' }
  }
  return { ...scan, stopReason: 'max_pages' }
}

function explainShortfall({ added, pages, stopReason }: Scan, uniqueAfter: number, expected: number) {
  // If cards were added, falling short is normal for a limited run, and only the page limit is
  // worth a message.
  if (added > 0) {
    return stopReason === 'max_pages'
      ? `Hit page scan limit (${MAX_PAGES_PER_EXPANSION}); rerun to continue.`
      : null
  }
  return stopReason === 'max_pages'
    ? `No new cards found across ${pages} page(s). Provider may report total higher than available cards or pagination mismatch.`
    : `Only ${uniqueAfter} unique cards available from provider; expected total is ${expected}.`
}
