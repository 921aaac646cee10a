/*
 * Measures an expansion's price coverage before and after asking the provider for prices, and
 * reports the difference. The first snapshot selects the cards, and `priceCards` requests and
 * saves them one at a time. A second snapshot of the same cards, built from freshly read rows,
 * then shows which ones gained raw or graded prices. That gain decides the expansion's flag and
 * the warning, so the order of these steps matters. Everything ends up in one `BatchStep`: job
 * columns, a detailed summary and a one-line message.
 */
import { failureMessage } from '@/lib/base/message-of'
import { POKEMON, priceRowBase } from '@/lib/scrydex.server'
import { fetchCardWithPrices } from '../client.server'
import { flattenCardPrices, isGradedPrice, keyOf } from '../prices'
import { upsertPrices } from '../store.server'
import type { BatchStep } from './batch-step'
import { listExpansionCardsForPriceCoverage, listPriceCoverageRows } from './price-coverage.server'
import { clearPriceFlag, markPriceUnavailable } from './price-flag.server'
import {
  buildPriceSelectionSnapshot,
  describeSelection,
  type PriceCoverageCard,
  type PriceSelectionSnapshot,
} from './price-snapshot'

/**
 * Caps the card limit of one step, whatever the caller asks for: a `cardLimit` of 250 is passed on
 * as 100.
 */
const MOST_CARDS = 100

type Answers = Awaited<ReturnType<typeof priceCards>>

/** Requests an expansion's missing prices, card by card, and reports which cards gained prices. */
export async function runPriceStep(
  { expansion_id }: { expansion_id: string },
  cardLimit: number,
): Promise<BatchStep> {
  const cards = await listExpansionCardsForPriceCoverage(expansion_id)
  const stored = await listPriceCoverageRows(cards)
  // Must be built before any price is saved, since it is the baseline for the gains and also picks
  // the cards to request.
  const before = buildPriceSelectionSnapshot(cards, stored, Math.min(cardLimit, MOST_CARDS))
  // The keys of the rows stored so far let `priceCards` tell updated rows from inserted ones.
  const answers = await priceCards(
    before.selectedCards,
    new Set(stored.map((row) => keyOf(row, POKEMON.priceKey))),
  )
  // Reads the rows again, as `stored` is out of date by now. The limit is 0 because only the
  // coverage sets of this snapshot are used, not its selection.
  const after = buildPriceSelectionSnapshot(cards, await listPriceCoverageRows(cards), 0)

  // Goes through the whole expansion, and keeps a card only if it is in the later set but not in
  // the earlier one.
  const gained = (kind: 'rawPriced' | 'gradedPriced') =>
    cards.map((card) => card.scrydex_id).filter((id) => after[kind].has(id) && !before[kind].has(id))
  const [newlyRaw, newlyGraded] = [gained('rawPriced'), gained('gradedPriced')]
  // The set counts a card once even if it gained both kinds: raw [a, b] and graded [b, c] make 3
  // covered cards, not 4.
  const covered = new Set([...newlyRaw, ...newlyGraded]).size
  const retryAfter = await updateFlag(expansion_id, covered, answers)
  const warning = chooseWarning(before, covered, retryAfter)
  // Looks at the stored coverage as well as the answers, so graded prices from an earlier run also
  // suppress the note.
  const hasOnlyRaw = answers.gradedCount === 0 && after.gradedPriced.size === 0 && after.rawPriced.size > 0
  const gradedNote =
    before.selectedMode === 'raw' && hasOnlyRaw
      ? 'Provider returned no graded references for this set. Raw market data may still be available.'
      : null

  const raw = [before.rawPriced.size, after.rawPriced.size]
  const graded = [before.gradedPriced.size, after.gradedPriced.size]
  // Counts the cards that the provider found, not those selected. With 10 selected, 1 failed and 1
  // not found, the message says 8/10.
  const processed = answers.processedIds.length
  const upserted = answers.inserted + answers.updated
  const raw_summary = {
    expansion_id,
    ...describeSelection(before),
    processed_card_ids: answers.processedIds,
    already_price_covered_skipped: before.bothPriced,
    provider_returned_prices_for: answers.pricedIds,
    newly_raw_covered_card_ids: newlyRaw,
    newly_graded_covered_card_ids: newlyGraded,
    raw_cards_after: after.rawPriced.size,
    graded_cards_after: after.gradedPriced.size,
    price_rows_inserted: answers.inserted,
    price_rows_updated: answers.updated,
    selected_mode: before.selectedMode,
    raw_candidate_cards_count: before.rawCandidateCount,
    graded_candidate_cards_count: before.gradedCandidateCount,
    raw_before_after: raw,
    graded_before_after: graded,
    newly_raw_covered: newlyRaw.length,
    newly_graded_covered: newlyGraded.length,
    provider_returned_raw_count: answers.rawCount,
    provider_returned_graded_count: answers.gradedCount,
    graded_note: gradedNote,
    marked_price_unavailable: retryAfter !== null,
    retry_after: retryAfter,
    mode: 'current_prices_only',
    endpoints_called: ['/pokemon/v1/cards/{id} (include=prices)'],
    current_price_requests: processed,
    price_history_requests: 0,
    estimated_credits: processed,
    warning,
  }
  const totals = {
    cards_processed: processed,
    cards_newly_price_covered: covered,
    price_rows_upserted: upserted,
    cards_with_existing_prices_skipped: before.bothPriced.length,
  }
  const selected = before.selectedCards.length
  const line = [
    `[${before.selectedMode === 'graded' ? 'graded mode' : 'raw mode'}] processed ${processed}/${selected} cards`,
    `newly covered ${covered} (raw ${raw.join('→')}, graded ${graded.join('→')})`,
    `price rows +${answers.inserted} inserted / ${answers.updated} updated`,
  ].join(' · ')
  const notes = [warning, gradedNote].filter(Boolean).join(' · ')
  return {
    job: {
      cards_found: selected,
      cards_imported: covered,
      prices_imported: upserted,
      raw_summary: { batch: true, ...raw_summary, ...totals },
    },
    message: notes ? `${line} — ${notes}` : line,
    imported: covered,
    raw_summary,
  }
}

/**
 * Imports the cards' prices, skipping cards that fail. Throws if all fail: the provider is probably down,
 * which doesn't mean that it has no prices.
 */
async function priceCards(cards: PriceCoverageCard[], knownKeys: Set<string>) {
  const answers = {
    processedIds: [] as string[],
    pricedIds: [] as string[],
    rawCount: 0,
    gradedCount: 0,
    inserted: 0,
    updated: 0,
  }
  const failures: unknown[] = []
  // Each card has its own try block and its own upsert, so an error loses only that card and keeps
  // the prices saved before it.
  for (const { scrydex_id, holvane_card_id } of cards) {
    try {
      const found = await fetchCardWithPrices(POKEMON, scrydex_id)
      // A card that isn't found is neither processed nor a failure, so one such card is enough to
      // prevent the throw after the loop.
      if (!found) continue
      // Recorded before the check for entries: `updateFlag` needs to know of cards that were found
      // but had no prices.
      answers.processedIds.push(found.id)
      const entries = flattenCardPrices(POKEMON, found.card)
      if (entries.length === 0) continue
      // Recorded before the upsert, so that a failed save isn't mistaken for a provider without
      // prices when the flag is chosen.
      answers.pricedIds.push(found.id)
      const owner = { cardId: scrydex_id, holvaneCardId: holvane_card_id }
      await upsertPrices(POKEMON, [{ owner, entries }])
      for (const row of entries.map((entry) => priceRowBase(entry, owner))) {
        const key = keyOf(row, POKEMON.priceKey)
        answers[isGradedPrice(row) ? 'gradedCount' : 'rawCount']++
        answers[knownKeys.has(key) ? 'updated' : 'inserted']++
        // If two entries share a new key, the first counts as inserted and the second as updated.
        knownKeys.add(key)
      }
    } catch (error) {
      console.error(`[scrydex price batch] card ${scrydex_id}: ${failureMessage(error)}`)
      failures.push(error)
    }
  }
  // Without the length check, an empty selection would count as a total failure (0 of 0) and throw
  // undefined.
  if (cards.length > 0 && failures.length === cards.length) throw failures[0]
  return answers
}

/**
 * Sets or clears the expansion's "price unavailable" flag, and returns the retry time if it was set. Never
 * throws, since the prices are already saved.
 */
async function updateFlag(expansionId: string, covered: number, { processedIds, pricedIds }: Answers) {
  try {
    // A gain clears the flag, and answers without a single price set it. Otherwise it stays as it
    // is, for example when prices came back but covered no new card.
    if (covered > 0) await clearPriceFlag(expansionId)
    else if (processedIds.length > 0 && pricedIds.length === 0)
      return await markPriceUnavailable(expansionId, processedIds.length)
  } catch (error) {
    console.error(`[scrydex price batch] exhaustion flag failed for ${expansionId}: ${failureMessage(error)}`)
  }
  return null
}

function chooseWarning(before: PriceSelectionSnapshot, covered: number, retryAfter: string | null) {
  // Comes first because setting the flag explains the missing coverage better than the general
  // warning at the end.
  if (retryAfter) {
    return `No usable prices found for selected cards. Marked as price unavailable until ${retryAfter.slice(0, 10)}.`
  }
  if (before.selectedMode === 'none') return 'All cards in this expansion already have raw and graded prices.'
  return covered === 0
    ? 'No new price coverage added. Provider returned no usable prices for the selected cards.'
    : null
}
