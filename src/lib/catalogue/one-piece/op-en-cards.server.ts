/*
 * Builds the data of English One Piece cards, either a whole set with one entry per printing or a
 * single card in detail. For a set, each card is expanded into its variants, which are joined with
 * prices and classified; the included ones become the page's cards, while the decisions cover them
 * all. The detail path skips the classification and chooses one printing. Both paths describe the
 * shared fields in the same way.
 */
import type { Json } from '@/lib/backend/database-types'
import { readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import {
  choosePrinting,
  describePrinting,
  type PrintedCard,
  type PrintingPrice,
  readTexts,
  readVariantNames,
} from '@/lib/catalogue/card-database/printings'
import {
  fetchPrintedSet,
  fetchPrintingPrices,
  readDollarFx,
} from '@/lib/catalogue/card-database/printings.server'
import { classifyVariantOwnership, OP_EN_PRINTINGS } from './op-en-printings'

/**
 * The client infers the row type from this literal text, so a column added here also appears in
 * the type.
 */
const CARD_COLUMNS = `scrydex_id, name, number, printed_number, rarity, type, colors, language, expansion_id,
  expansion_name, expansion_code, images, variants, printings` as const

type StoredCard = PrintedCard & { colors: Json; printings: Json; language: string | null }

/** Returns the fields that all printings of a card share. */
function describeCard<Card extends StoredCard>({
  images: _images,
  variants: _variants,
  printings: _printings,
  colors,
  language,
  ...card
}: Card) {
  // Passes on whatever was not taken out above, so a new column in CARD_COLUMNS reaches the public
  // cards unless it is removed here too. Colours that are not an array become null, and an array
  // without readable texts becomes an empty list.
  return {
    ...card,
    colors: Array.isArray(colors) ? (readTexts(colors) ?? []) : null,
    language: language || 'en',
  }
}

/**
 * Returns a set as its public page lists it and, for audits, the reason why each variant is included or not.
 * `limit` counts cards, not printings.
 */
export async function buildOpEnPublicExpansion(expansionId: string, limit = 1500) {
  // The set and its cards don't depend on each other, so they are read together. The prices need
  // the rows and have to wait.
  const [set, { rows, total }] = await Promise.all([
    fetchPrintedSet('op_en', expansionId),
    readCounted(
      () =>
        supabaseAdmin
          .from('op_en_scrydex_cards')
          .select(CARD_COLUMNS, { count: 'exact' })
          .eq('expansion_id', expansionId)
          .order('expansion_sort_order')
          .order('number')
          .order('scrydex_id'),
      { limit },
    ),
  ])
  const pricesOf = await fetchPrintingPrices('op_en', rows)

  const variants = rows.flatMap((card) => {
    const { names, source } = listVariants(card, pricesOf(card))
    return names.map((variantName) => {
      const printing = describePrinting(card, variantName, pricesOf(card), OP_EN_PRINTINGS)
      const { variant_key, variant_name, variant_label } = printing
      // `include` goes into the decision as `included`, and the remaining fields, which explain
      // it, are copied as they are.
      const { include, ...why } = classifyVariantOwnership({
        expansionId: card.expansion_id,
        expansionCode: card.expansion_code,
        cardPrintings: card.printings,
        variantName,
        variantsJson: card.variants,
      })
      return {
        card: { ...describeCard(card), ...printing },
        decision: {
          scrydex_id: card.scrydex_id,
          variant_key,
          variant_name,
          variant_label,
          included: include,
          ...why,
          source,
        },
      }
    })
  })
  const cards = variants.filter(({ decision }) => decision.included).map(({ card }) => card)
  // `card_count` includes cards whose printings were all left out, while `variant_count` counts
  // only listed printings: three cards with five variants, one of them excluded, give 3 and 4.
  return {
    cards,
    total,
    expansion: set && { ...set, card_count: rows.length, variant_count: cards.length },
    decisions: variants.map(({ decision }) => decision),
  }
}

export type OpEnExpansionBuild = Awaited<ReturnType<typeof buildOpEnPublicExpansion>>
export type OpEnVariantCard = OpEnExpansionBuild['cards'][number]
export type OpEnVariantDecision = OpEnExpansionBuild['decisions'][number]

/**
 * Tries the names in the card's own data, then those found in its prices, and finally a single
 * null for an unnamed printing. The list is therefore never empty, and each card gets at least one
 * decision. `source` records which step supplied the names.
 */
function listVariants(card: PrintedCard, prices: readonly PrintingPrice[]) {
  const listed = readVariantNames(card.variants)
  if (listed.length > 0) return { names: listed, source: 'variant_node' as const }
  // Trimming before the set merges names that differ only in outer blanks, and a blank name
  // becomes null.
  const priced = [...new Set(prices.map((price) => price.variant_name.trim() || null))]
  if (priced.length > 0) return { names: priced, source: 'price_fallback' as const }
  return { names: [null], source: 'base_fallback' as const }
}

/** Returns a card with every printing, including those that belong to other sets. */
export async function fetchOpEnCardDetail(scrydexId: string, variant?: string) {
  // The prices need only the id, so all three reads can run at once, even though the card may turn
  // out not to exist.
  const [{ data: card }, pricesOf, fx] = await Promise.all([
    supabaseAdmin
      .from('op_en_scrydex_cards')
      .select(`${CARD_COLUMNS}, subtypes, attribute, power, life, rules`)
      .eq('scrydex_id', scrydexId)
      .maybeSingle()
      .throwOnError(),
    fetchPrintingPrices('op_en', [{ scrydex_id: scrydexId }], 'all'),
    readDollarFx(),
  ])
  if (!card) return { card: null, primary: null, fx }
  const { printing, primary } = choosePrinting(card, pricesOf(card), variant, OP_EN_PRINTINGS)
  const texts = {
    printings: readTexts(card.printings),
    subtypes: readTexts(card.subtypes),
    rules: readTexts(card.rules),
    attribute: readTexts(card.attribute)?.join(' / ') ?? null,
  }
  // The order matters: `describeCard` drops the raw printings, `texts` puts them back as plain
  // texts and replaces the raw subtypes, rules and attribute, and the fields of the chosen
  // printing win over any of the same name.
  return { card: { ...describeCard(card), ...texts, ...printing }, primary, fx }
}

export type OpEnCardDetail = NonNullable<Awaited<ReturnType<typeof fetchOpEnCardDetail>>['card']>
