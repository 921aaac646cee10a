/*
 * Compares an expansion's variants as the provider lists them with what is stored and what the
 * public page shows. The provider's cards are fetched first and flattened to one row per variant,
 * then stored cards, prices and the public build are read and indexed by id or variant key. Each
 * source row that belongs to the expansion is joined with these indexes, and gets a reason if the
 * public page lacks it. Nothing is written here.
 */
import { conditionRank, variantKey } from '@/lib/catalogue/card-database/printings'
import { pickFrontImage } from '@/lib/catalogue/cards/provider-images'
import { buildOpEnPublicExpansion } from '@/lib/catalogue/one-piece/op-en-cards.server'
import { classifyVariantOwnership, humanizeVariantName } from '@/lib/catalogue/one-piece/op-en-printings'
import { OP_EN } from '@/lib/op-en-scrydex.server'
import { asRecords, type JsonRecord, pickNum, pickText } from '../../lenient-readers'
import {
  AUDITED_CARDS,
  fetchSourceCards,
  isPlainRawPrice,
  printOf,
  readPlainRawPrices,
  readStoredCards,
  variantsOf,
} from '../audit-sources.server'

/**
 * Tested against the readable label, not the raw variant name. `sp` must stand as a word of its
 * own, while the other words also match inside longer ones.
 */
const CHASE_VARIANT = /manga|special|treasure|wanted|parallel|\bsp\b/i

/**
 * Lists an expansion's variants, the most valuable first, and explains which are missing on the public page.
 */
export async function auditOpEnVariants(expansionId: string) {
  const sourceCards = await fetchSourceCards(OP_EN, expansionId, 250)
  const sourceRows = sourceCards.flatMap((card) => describeSourceVariants(card, expansionId))
  // These reads don't depend on each other, so they run together. If one fails, the audit fails as
  // a whole instead of reporting false gaps.
  const [storedCards, prices, build] = await Promise.all([
    readStoredCards('op_en', expansionId),
    readPlainRawPrices('op_en', expansionId),
    buildOpEnPublicExpansion(expansionId, AUDITED_CARDS),
  ])
  const storedIds = new Set(storedCards.map((card) => card.scrydex_id))
  const publicRows = new Map(build.cards.map((row) => [row.variant_key, row]))
  const decisions = new Map(build.decisions.map((decision) => [decision.variant_key, decision]))

  // Variants of other expansions only count towards `source_all_variants_count`. In the sort
  // below, a variant without a price counts as -1 and so comes after one priced at 0. Equal prices
  // are ordered by card id.
  const rows = sourceRows
    .filter((row) => row.source_membership === 'in_expansion')
    .map((row) => {
      const { source_card_id: cardId, variant_key: key } = row
      const isStored = storedIds.has(cardId ?? '')
      const shown = publicRows.get(key)
      // The earliest gap wins: a card that isn't stored can't have a public row. For a stored
      // card, the public build's own reason is used, or `missing_public_row` if the build made no
      // decision on this variant.
      const reason = isStored ? (decisions.get(key)?.reason ?? 'missing_public_row') : 'missing_from_storage'
      return {
        ...row,
        stored_card_id: isStored ? cardId : null,
        stored_variant_key: isStored || decisions.has(key) ? key : null,
        stored_price_row_id: bestRaw(prices.get(printOf(cardId, row.source_variant_name)) ?? [])?.id ?? null,
        public_included: shown !== undefined,
        exclusion_reason: shown ? null : reason,
        selected_public_price: shown?.market_usd ?? null,
        selected_public_image: shown?.image_large ?? shown?.image_small ?? null,
      }
    })
    .sort(
      (a, b) =>
        (b.source_market_usd ?? -1) - (a.source_market_usd ?? -1) ||
        (a.source_card_id ?? '').localeCompare(b.source_card_id ?? ''),
    )
  // `rows` is already sorted, so the 20 examples are the most valuable missing variants. The
  // stored and public counts come from the build instead of from `rows`, so they needn't add up
  // with the missing count.
  const missing = rows.filter((row) => !row.public_included)
  return {
    expansionId,
    grouping_field: 'variant.printings (fallback: card.printings) against the requested expansion code',
    source_all_variants_count: sourceRows.length,
    source_variants_count: rows.length,
    stored_variants_count: decisions.size,
    public_visible_variants_count: build.cards.length,
    missing_source_variants_count: missing.length,
    missing_chase_variants_count: missing.filter((row) => CHASE_VARIANT.test(row.source_variant_label ?? ''))
      .length,
    missing_examples: missing.slice(0, 20),
    rows,
  }
}

/**
 * The `variant_key` made here must have the same form as the keys of the public build, or each
 * variant would be reported as missing.
 */
function describeSourceVariants(card: JsonRecord, expansionId: string) {
  const cardId = pickText(card.id)
  return variantsOf(card.variants).map(({ variant, name }) => {
    const { include, reason } = classifyVariantOwnership({
      expansionId,
      expansionCode: expansionId,
      cardPrintings: card.printings,
      variantName: name,
      variantsJson: card.variants,
    })
    const price = bestRaw(asRecords(variant.prices))
    return {
      source_item_name: pickText(card.name),
      source_card_id: cardId,
      source_printed_code: pickText(card.printed_number, card.number),
      source_variant_name: name,
      source_variant_label: humanizeVariantName(name),
      source_membership: include ? 'in_expansion' : 'cross_expansion',
      source_membership_reason: reason,
      source_image_url: pickFrontImage(variant.images ?? card.images).large,
      source_market_usd: pickNum(price?.market, price?.market_usd),
      variant_key: variantKey(cardId ?? '', name),
    }
  })
}

/** Returns the plain raw price for the best condition. */
function bestRaw<Price extends JsonRecord>(prices: Price[]): Price | undefined {
  const rank = (price: Price) => conditionRank(pickText(price.condition) ?? '')
  // `filter` makes a new array, so sorting leaves the caller's prices in their order. Among equal
  // ranks the first price wins, and without a plain raw price the result is undefined.
  return prices.filter(isPlainRawPrice).sort((a, b) => rank(a) - rank(b))[0]
}
