/*
 * Chooses the expansions for a batch import and estimates its size and cost. Coverage rows are
 * filtered by what they lack, sorted by release date and cut to the requested number. For prices,
 * each chosen expansion is then examined card by card, and those without any candidate are
 * dropped. The sums are built from what remains.
 */
import type { BatchEstimateInput } from '../input-schemas'
import { readCounts } from '../paged-coverage'
import { type CoverageRecord, readCoverage } from './coverage.server'
import { isPriceUnavailableActive } from './coverage-status'
import { listExpansionCardsForPriceCoverage, listPriceCoverageRows } from './price-coverage.server'
import { buildPriceSelectionSnapshot, describeSelection } from './price-snapshot'

const CREDITS_PER_CARD = 2

/** Returns the expansions that lack cards or prices, in the order in which a batch processes them. */
export function chooseCandidates(
  rows: CoverageRecord[],
  { kind, order, maxExpansions, includePocket }: BatchEstimateInput,
) {
  // Rows without a release date count as the earliest: last for `newest`, first otherwise. Sorting
  // comes before the cut, so the order also decides which expansions are left out.
  const direction = order === 'newest' ? -1 : 1
  return rows
    .filter(
      (row) => (includePocket || !row.is_pocket) && (kind === 'cards' ? lacksCards(row) : lacksPrices(row)),
    )
    .sort((a, b) => direction * (a.release_date ?? '').localeCompare(b.release_date ?? ''))
    .slice(0, maxExpansions)
}

function lacksCards(row: CoverageRecord) {
  const { expected, synced } = readCounts(row)
  // A set without cards is always chosen. If the total is unknown, one stored card is enough to
  // pass it over.
  return synced === 0 || synced < (expected ?? 0)
}

function lacksPrices(row: CoverageRecord) {
  const { synced, priced } = readCounts(row)
  // A set can be "ready" although some cards have no price, so comparing the counts alone would
  // choose it again in each batch.
  return priced < synced && row.status !== 'ready' && !isPriceUnavailableActive(row, Date.now())
}

export type EstimatedExpansion = ReturnType<typeof describeExpansion> &
  Partial<Omit<Awaited<ReturnType<typeof describePrices>>, 'synced_card_count'>>

/** Estimates what a run would process and cost. Writes nothing and takes no lock. */
export async function estimateBatch(input: BatchEstimateInput) {
  const { kind, cardLimitPerExpansion: limit } = input
  const candidates = chooseCandidates(await readCoverage({ language: input.language }), input)
  const described: EstimatedExpansion[] = await Promise.all(
    candidates.map(async (row) => ({
      ...describeExpansion(row),
      ...(kind === 'prices' && (await describePrices(row, limit))),
    })),
  )
  // Card estimates have no `candidate_cards_count`, and undefined passes this filter. For prices,
  // dropped expansions aren't replaced, so fewer than `maxExpansions` may remain.
  const expansions = described.filter((expansion) => expansion.candidate_cards_count !== 0)
  // With a limit of 50, a price run with 12 candidates adds 12, and a card run for a set of 120
  // adds 50. For cards this uses the size of the whole set, including cards already stored. If
  // that is unknown, the full limit counts.
  const estimatedCards = expansions.reduce(
    (sum, expansion) =>
      sum + Math.min(limit, expansion.candidate_cards_count ?? expansion.expected_card_count ?? limit),
    0,
  )
  return {
    kind,
    expansions,
    estimatedCards,
    estimatedRequests: expansions.length,
    estimatedCredits: CREDITS_PER_CARD * estimatedCards,
    warning:
      expansions.length === 0
        ? 'No expansions match the selected filters.'
        : 'Estimates are approximate. Limits are enforced per expansion.',
  }
}

function describeExpansion(row: CoverageRecord) {
  const {
    expansion_id,
    name,
    series,
    language_code,
    expected_card_count,
    synced_card_count,
    cards_with_prices,
    status,
  } = row
  return {
    expansion_id,
    name,
    series,
    language_code,
    expected_card_count,
    synced_card_count,
    cards_with_prices,
    status,
  }
}

async function describePrices({ expansion_id }: CoverageRecord, limit: number) {
  const cards = await listExpansionCardsForPriceCoverage(expansion_id)
  // Takes the same `limit` as the sum above, so that the selection described is the one for a run
  // of this size.
  const snapshot = buildPriceSelectionSnapshot(cards, await listPriceCoverageRows(cards), limit)
  return {
    ...describeSelection(snapshot),
    cards_with_raw_prices: snapshot.rawPriced.size,
    cards_with_graded_prices: snapshot.gradedPriced.size,
  }
}
