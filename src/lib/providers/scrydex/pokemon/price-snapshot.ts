import { isGradedPrice } from '../prices'

export type PriceCoverageCard = {
  scrydex_id: string
  holvane_card_id: string | null
  number: string | null
  name: string | null
}
type PriceKeyRow = { scrydex_card_id: string; price_type: string; company: string; grade: string }

const byValue = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' })

/** Sorts cards as in a binder: 2 before 10, and TG05 next to 5. */
export function compareScrydexCardOrder(a: PriceCoverageCard, b: PriceCoverageCard) {
  const [first, second] = [a.number ?? '', b.number ?? '']
  const gap = Number(/\d+/.exec(first)?.[0]) - Number(/\d+/.exec(second)?.[0])
  return gap || byValue.compare(first, second) || a.scrydex_id.localeCompare(b.scrydex_id)
}

export type PriceSelectionSnapshot = ReturnType<typeof buildPriceSelectionSnapshot>

/**
 * Determines which of an expansion's cards have raw and graded prices, and which cards a batch processes
 * next. Cards that lack only a graded price wait until every card has a raw one.
 */
export function buildPriceSelectionSnapshot(
  cards: PriceCoverageCard[],
  prices: PriceKeyRow[],
  limit: number,
) {
  const pricedIds = (isGraded: boolean) =>
    new Set(prices.filter((price) => isGradedPrice(price) === isGraded).map((price) => price.scrydex_card_id))
  const [rawPriced, gradedPriced] = [pricedIds(false), pricedIds(true)]
  const withRaw = cards.filter((card) => rawPriced.has(card.scrydex_id))
  const missingRaw = cards.filter((card) => !rawPriced.has(card.scrydex_id))
  const missingGraded = withRaw.filter((card) => !gradedPriced.has(card.scrydex_id))

  const candidates = missingRaw.length > 0 ? missingRaw : missingGraded
  const selectedMode = candidates === missingRaw ? 'raw' : 'graded'
  return {
    cards,
    rawPriced,
    gradedPriced,
    bothPriced: withRaw.map((card) => card.scrydex_id).filter((id) => gradedPriced.has(id)),
    rawCandidateCount: missingRaw.length,
    gradedCandidateCount: missingGraded.length,
    selectedMode: candidates.length === 0 ? 'none' : selectedMode,
    selectedCards: candidates.slice(0, Math.max(0, limit)),
  }
}

/** Returns the figures that a batch's estimate and its summary have in common. */
export const describeSelection = (snapshot: PriceSelectionSnapshot) => ({
  synced_card_count: snapshot.cards.length,
  raw_cards_before: snapshot.rawPriced.size,
  graded_cards_before: snapshot.gradedPriced.size,
  cards_with_both_raw_and_graded: snapshot.bothPriced.length,
  candidate_cards_count: snapshot.rawCandidateCount + snapshot.gradedCandidateCount,
  selected_card_ids: snapshot.selectedCards.map((card) => card.scrydex_id),
  first_selected_card: nameCard(snapshot.selectedCards[0]),
  last_selected_card: nameCard(snapshot.selectedCards.at(-1)),
})

const nameCard = (card: PriceCoverageCard | undefined) =>
  card ? { scrydex_id: card.scrydex_id, name: card.name, number: card.number } : null
