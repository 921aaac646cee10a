import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { asRecords, type JsonRecord, pickText } from '../lenient-readers'
import { fetchCardsPage } from './client.server'
import { resolveSourcePageState } from './cursor'
import type { ScrydexGame } from './game'

const MOST_PAGES = 20

/** How many cards an audit requests from the public listing. */
export const AUDITED_CARDS = 2000

/** Fetches the provider's current cards of an expansion for an audit, without recording a job. */
export async function fetchSourceCards(game: ScrydexGame, expansionId: string, pageSize: number) {
  const cards: JsonRecord[] = []
  for (let page = 1; page <= MOST_PAGES; page++) {
    const { body, items } = await fetchCardsPage(game, 'cards', { expansionId, page, pageSize })
    cards.push(...items)
    if (items.length === 0 || resolveSourcePageState(body, page, pageSize, items.length).done) break
  }
  return cards
}

/** Returns a card's variants. If it lists none, it has a single one without a name. */
export function variantsOf(variants: unknown) {
  const listed = asRecords(variants)
  return (listed.length > 0 ? listed : [{} as JsonRecord]).map((variant) => ({
    variant,
    name: pickText(variant.name)?.trim() || null,
  }))
}

/**
 * Returns whether the price is for an ungraded copy that is neither perfect, signed nor misprinted. Accepts
 * both provider entries and stored rows.
 */
export const isPlainRawPrice = (price: JsonRecord) =>
  !(price.company || price.grade || price.is_perfect || price.is_signed || price.is_error) &&
  pickText(price.type, price.price_type)?.toLowerCase() === 'raw'

/** Returns a key for a card's variant. Ignores the letter case of its name, which varies in stored prices. */
export const printOf = (cardId: string | null, variantName: string | null) =>
  `${cardId}|${variantName?.toLowerCase() ?? ''}`

export const readStoredCards = (key: 'lorcana' | 'op_en', expansionId: string) =>
  readAll(() =>
    supabaseAdmin
      .from(`${key}_scrydex_cards`)
      .select('scrydex_id, variants')
      .eq('expansion_id', expansionId)
      .order('scrydex_id'),
  )

/** Reads an expansion's stored prices of plain raw copies, grouped by `printOf`. */
export async function readPlainRawPrices(key: 'lorcana' | 'op_en', expansionId: string) {
  const prices = await readAll(() =>
    supabaseAdmin
      .from(`${key}_scrydex_prices`)
      .select(
        'id, scrydex_card_id, variant_name, condition, price_type, company, grade, is_perfect, is_signed, is_error',
      )
      .eq('expansion_id', expansionId)
      .order('id'),
  )
  return groupBy(prices.filter(isPlainRawPrice), (price) =>
    printOf(price.scrydex_card_id, price.variant_name),
  )
}
