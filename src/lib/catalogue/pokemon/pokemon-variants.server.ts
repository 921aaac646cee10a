import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { ORDINARY_COPY } from '@/lib/catalogue/cards/external-price'
import { findPricedVariants, type PokemonPricedVariant } from './pokemon-variants'

export async function fetchPricedVariants(cardId: string): Promise<PokemonPricedVariant[]> {
  // If two Scrydex cards are linked to this one, neither can be trusted, and `maybeSingle` returns no data.
  const { data: listed } = await supabaseAdmin
    .from('pokemon_scrydex_cards')
    .select('scrydex_id')
    .eq('holvane_card_id', cardId)
    .maybeSingle()
  if (!listed) return []

  // Leaves out graded copies in the query: a famous card has hundreds, which would fill the limit.
  const { data: prices } = await supabaseAdmin
    .from('pokemon_scrydex_prices')
    .select('variant, condition, market_price, low_price, currency')
    .match({ scrydex_card_id: listed.scrydex_id, ...ORDINARY_COPY })
    .not('price_type', 'ilike', 'graded')
    .order('market_price')
    .limit(200)
    .throwOnError()
  return findPricedVariants(prices)
}
