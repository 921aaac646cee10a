/*
 * Loads what a price batch needs to choose its cards: the stored cards of an expansion and the
 * keys of the prices they already have. If a read fails, the error says which of the two it was.
 */
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { failureMessage } from '@/lib/base/message-of'
import { compareScrydexCardOrder, type PriceCoverageCard } from './price-snapshot'

export async function listExpansionCardsForPriceCoverage(expansionId: string) {
  const cards = await readAll(() =>
    supabaseAdmin
      .from('pokemon_scrydex_cards')
      .select('scrydex_id, holvane_card_id, number, name')
      .eq('expansion_id', expansionId)
      .order('scrydex_id'),
  ).catch(failAs(`Failed to load cached cards for ${expansionId}`))
  // Card numbers are text, which a database would sort with "10" before "2", so the binder order
  // is applied here.
  return cards.sort(compareScrydexCardOrder)
}

/** Reads the key columns of every stored price of these cards. */
export const listPriceCoverageRows = (cards: PriceCoverageCard[]) =>
  readAllByIds(
    cards.map((card) => card.scrydex_id),
    (ids) =>
      supabaseAdmin
        .from('pokemon_scrydex_prices')
        .select(
          'scrydex_card_id, variant, condition, price_type, company, grade, is_perfect, is_signed, is_error',
        )
        .in('scrydex_card_id', ids)
        .order('scrydex_card_id')
        .order('id'),
  ).catch(failAs('Failed to load cached price coverage'))

/**
 * Builds a handler for `catch`. Its return type `never` keeps the type of the rows unchanged for
 * the callers.
 */
const failAs =
  (what: string) =>
  (cause: unknown): never => {
    // The original error stays attached as the cause.
    throw new Error(`${what}: ${failureMessage(cause)}`, { cause })
  }
