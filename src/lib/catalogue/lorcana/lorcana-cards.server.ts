import type { Json } from '@/lib/backend/database-types'
import { readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { isRecord } from '@/lib/base/own-keys'
import {
  choosePrinting,
  describePrinting,
  listPrintingNames,
  type PrintedCard,
  readTexts,
} from '@/lib/catalogue/card-database/printings'
import {
  fetchPrintedSet,
  fetchPrintingPrices,
  readDollarFx,
} from '@/lib/catalogue/card-database/printings.server'
import { LORCANA_PRINTINGS } from './lorcana-printings'

export const LORCANA_CARD_COLUMNS =
  `scrydex_id, name, version, number, rarity, supertype, subtypes, ink_types,
  language, expansion_id, expansion_name, expansion_code, expansion_sort_order, images, variants` as const

type StoredCard = PrintedCard & { subtypes: Json; ink_types: Json; language: string | null }

/** Returns the fields that all printings of a card share. */
function describeCard<Card extends StoredCard>({
  images: _images,
  variants: _variants,
  subtypes,
  ink_types,
  language,
  ...card
}: Card) {
  return {
    ...card,
    subtypes: readTexts(subtypes),
    ink_types: readTexts(ink_types),
    language: language || 'en',
  }
}

/** Returns one row for each printing of these cards, with its price. */
export async function withPrintings<Card extends StoredCard>(cards: readonly Card[]) {
  const pricesOf = await fetchPrintingPrices('lorcana', cards)
  return cards.flatMap((card) =>
    listPrintingNames(card.variants).map((name) => ({
      ...describeCard(card),
      ...describePrinting(card, name, pricesOf(card), LORCANA_PRINTINGS),
    })),
  )
}

/** Returns a set as its public page lists it. `limit` and `total` count cards, not printings. */
export async function buildLorcanaPublicExpansion(expansionId: string, limit = 1500) {
  const [set, { rows, total }] = await Promise.all([
    fetchPrintedSet('lorcana', expansionId),
    readCounted(
      () =>
        supabaseAdmin
          .from('lorcana_scrydex_cards')
          .select(LORCANA_CARD_COLUMNS, { count: 'exact' })
          .eq('expansion_id', expansionId)
          .order('expansion_sort_order')
          .order('number')
          .order('scrydex_id'),
      { limit },
    ),
  ])
  const cards = await withPrintings(rows)
  return { cards, total, expansion: set && { ...set, card_count: rows.length, variant_count: cards.length } }
}

export type LorcanaVariantRow = Awaited<ReturnType<typeof buildLorcanaPublicExpansion>>['cards'][number]

export async function fetchLorcanaCardDetail(scrydexId: string, variant?: string) {
  const [{ data: card }, pricesOf, fx] = await Promise.all([
    supabaseAdmin
      .from('lorcana_scrydex_cards')
      .select(
        `${LORCANA_CARD_COLUMNS}, cost, strength, willpower, lore_value, inkwell, source, flavor_text, artists,
        keywords, abilities`,
      )
      .eq('scrydex_id', scrydexId)
      .maybeSingle()
      .throwOnError(),
    fetchPrintingPrices('lorcana', [{ scrydex_id: scrydexId }], 'all'),
    readDollarFx(),
  ])
  if (!card) return { card: null, primary: null, fx }
  const { printing, primary } = choosePrinting(card, pricesOf(card), variant, LORCANA_PRINTINGS)
  const texts = {
    artists: readTexts(card.artists),
    keywords: readTexts(card.keywords),
    abilities: Array.isArray(card.abilities) ? card.abilities.map(readAbility) : null,
  }
  return { card: { ...describeCard(card), ...texts, ...printing }, primary, fx }
}

export type LorcanaCardRecord = NonNullable<Awaited<ReturnType<typeof fetchLorcanaCardDetail>>['card']>

function readAbility(ability: Json) {
  const { name, text } = isRecord(ability) ? ability : {}
  return { name: typeof name === 'string' ? name : null, text: typeof text === 'string' ? text : null }
}
