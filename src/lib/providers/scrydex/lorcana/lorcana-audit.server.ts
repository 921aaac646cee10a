/*
 * Audits one Lorcana expansion by following each variant from the provider's current list through
 * the stored cards and prices to the public listing. The provider's list sets the rows, so a
 * variant that exists only in storage gets none. Sets of keys built from the other three sources
 * then answer whether a row is stored, priced and public.
 */
import { listPrintingNames, variantKey } from '@/lib/catalogue/card-database/printings'
import { buildLorcanaPublicExpansion } from '@/lib/catalogue/lorcana/lorcana-cards.server'
import { humanizeVariantName } from '@/lib/catalogue/lorcana/lorcana-printings'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { textFields } from '../../lenient-readers'
import {
  AUDITED_CARDS,
  fetchSourceCards,
  printOf,
  readPlainRawPrices,
  readStoredCards,
  variantsOf,
} from '../audit-sources.server'

const EXAMPLES = 25

/** Compares the variants that the provider lists with those that are stored, priced and public. */
export async function auditLorcanaVariants(expansionId: string) {
  // With 100 cards per page and at most 20 pages, this reads up to 2000 cards, the same number as
  // `AUDITED_CARDS`. If only one of the two limits grew, the lists would cover different ranges.
  const sourceCards = await fetchSourceCards(LORCANA, expansionId, 100)
  const [storedCards, prices, { cards: publicRows }] = await Promise.all([
    readStoredCards('lorcana', expansionId),
    readPlainRawPrices('lorcana', expansionId),
    buildLorcanaPublicExpansion(expansionId, AUDITED_CARDS),
  ])
  const storedIds = new Set(storedCards.map((card) => card.scrydex_id))
  const storedKeys = new Set(
    storedCards.flatMap((card) =>
      listPrintingNames(card.variants).map((name) => variantKey(card.scrydex_id, name)),
    ),
  )
  const publicKeys = new Set(publicRows.map((row) => row.variant_key))

  // The checks go from the end of the chain to its start, and the first match wins: a card that
  // isn't stored is reported as such, not as a missing variant.
  function explainExclusion(cardId: string, key: string) {
    if (publicKeys.has(key)) return null
    if (!storedIds.has(cardId)) return 'missing_from_storage'
    return storedKeys.has(key) ? 'no_public_row' : 'variant_not_stored'
  }

  const rows = sourceCards.flatMap((sourceCard) => {
    const card = textFields(sourceCard, 'id', 'name', 'version', 'number', 'rarity')
    const cardId = card.id ?? ''
    // A card without variants still gives one row, with a null name, so it can't drop out of the
    // counts.
    return variantsOf(sourceCard.variants).map(({ name }) => {
      const key = variantKey(cardId, name)
      return {
        source_card_id: card.id,
        source_card_name: card.name,
        source_card_version: card.version,
        source_number: card.number,
        source_rarity: card.rarity,
        source_variant_name: name,
        source_variant_label: humanizeVariantName(name),
        variant_key: key,
        stored: storedIds.has(cardId),
        priced: prices.has(printOf(cardId, name)),
        public_visible: publicKeys.has(key),
        exclusion_reason: explainExclusion(cardId, key),
      }
    })
  })
  const missing = rows.filter((row) => !row.public_visible)
  // `stored` refers to the card, not the variant, so an unstored variant of a stored card can be
  // in both lists. Cards missing from storage are left out here.
  const unpriced = rows.filter((row) => row.stored && !row.priced)
  return {
    expansionId,
    source_variants_count: rows.length,
    stored_variants_count: storedKeys.size,
    public_visible_variants_count: publicRows.length,
    missing_source_variants_count: missing.length,
    missing_price_rows_count: unpriced.length,
    missing_examples: missing.slice(0, EXAMPLES),
    missing_price_examples: unpriced.slice(0, EXAMPLES),
  }
}
