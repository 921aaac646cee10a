import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { ORDINARY_COPY } from '@/lib/catalogue/cards/external-price'
import { readJpyToPhp, readUsdToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { chooseGundamPrice } from './gundam-choice'
import { chooseLorcanaPrice, parseLorcanaCardId } from './lorcana-choice'
import { type MarketReference, type PriceChoice, toMarketReference, withoutPrice } from './market-reference'
import { chooseOnePiecePrice, parseOnePieceCode } from './one-piece-choice'
import { choosePokemonPrice } from './pokemon-choice'
import type { ReferenceRequest } from './reference-request'
import { chooseRiftboundPrice } from './riftbound-choice'
import { cleanCardCode } from './yuyutei-tiles'

type FindPrice = (cardId: string, variantKey: string | null) => Promise<PriceChoice>

const FIND_PRICE: Record<ReferenceRequest['game'], FindPrice> = {
  pokemon: findPokemonPrice,
  one_piece: findOnePiecePrice,
  gundam: findGundamPrice,
  riftbound: findRiftboundPrice,
  lorcana: findLorcanaPrice,
}

/**
 * Returns what a card variant is worth now. Throws if the backend cannot be read: callers that act on prices
 * must not mistake "unknown" for "no price".
 */
export async function findMarketReference(request: ReferenceRequest): Promise<MarketReference> {
  const choice = await FIND_PRICE[request.game](request.cardId, request.variantKey ?? null)
  return toMarketReference(request, choice, await readRate(choice.source_currency))
}

async function readRate(currency: PriceChoice['source_currency']): Promise<number | null> {
  if (currency === null) return null
  return currency === 'JPY' ? readJpyToPhp() : readUsdToPhp()
}

async function findPokemonPrice(cardId: string, variantKey: string | null): Promise<PriceChoice> {
  const { data: card } = await supabaseAdmin
    .from('pokemon_cards')
    .select('card_id, name, listed_as:pokemon_scrydex_cards(scrydex_id)')
    .eq('card_id', cardId)
    .maybeSingle()
    .throwOnError()
  if (!card) return withoutPrice(null, null)

  // If two Scrydex cards are linked to this one, neither can be trusted.
  const [listed, ...others] = card.listed_as
  if (!listed || others.length > 0) return withoutPrice(card.name, card.card_id)

  // Leaves out graded copies in the query: a famous card has hundreds, which would fill the limit.
  const { data: prices } = await supabaseAdmin
    .from('pokemon_scrydex_prices')
    .select('variant, condition, price_type, market_price, currency')
    .match({ scrydex_card_id: listed.scrydex_id, ...ORDINARY_COPY })
    .not('price_type', 'ilike', 'graded')
    .order('variant')
    .limit(200)
    .throwOnError()
  return choosePokemonPrice(card, prices, variantKey)
}

async function findLorcanaPrice(cardId: string, variantKey: string | null): Promise<PriceChoice> {
  const { scrydexId, variant } = parseLorcanaCardId(cardId)
  const { data: card } = await supabaseAdmin
    .from('lorcana_scrydex_cards')
    .select('name, version')
    .eq('scrydex_id', scrydexId)
    .maybeSingle()
    .throwOnError()
  const { data: prices } = await supabaseAdmin
    .from('lorcana_scrydex_prices')
    .select(
      'variant_name, condition, price_type, company, grade, is_perfect, is_signed, is_error, market_usd',
    )
    .eq('scrydex_card_id', scrydexId)
    .ilike('price_type', 'raw')
    .limit(200)
    .throwOnError()
  return chooseLorcanaPrice(scrydexId, card, prices, variantKey?.trim() || variant)
}

async function findRiftboundPrice(cardId: string): Promise<PriceChoice> {
  const { data: card } = await supabaseAdmin
    .from('riftbound_scrydex_cards')
    .select('name')
    .eq('scrydex_id', cardId)
    .maybeSingle()
    .throwOnError()
  const { data: prices } = await supabaseAdmin
    .from('riftbound_scrydex_prices')
    .select('variant_name, condition, price_type, market_usd, low_usd')
    .match({ scrydex_card_id: cardId, ...ORDINARY_COPY })
    .order('variant_name')
    .limit(200)
    .throwOnError()
  return chooseRiftboundPrice(cardId, card, prices)
}

async function findGundamPrice(cardId: string, variantKey: string | null): Promise<PriceChoice> {
  const code = cleanCardCode(cardId)
  const { data: tiles } = await supabaseAdmin
    .rpc('gundam_tiles', { _codes: [code] })
    .select('card_name_jp, price_jpy, yuyutei_variant_index, is_parallel, rarity_section, rarity_normalized')
    .order('yuyutei_variant_index')
    .order('rarity_section')
    .limit(50)
    .throwOnError()
  return chooseGundamPrice(code, tiles, variantKey)
}

async function findOnePiecePrice(cardId: string, variantKey: string | null): Promise<PriceChoice> {
  const wanted = parseOnePieceCode(cardId)
  const { data: card } = await supabaseAdmin
    .from('dozad_cards')
    .select('name, rarity')
    .eq('code', wanted.baseCode)
    .maybeSingle()
    .throwOnError()
  const { data: tiles } = await supabaseAdmin
    .rpc('one_piece_tiles', { _codes: [wanted.baseCode] })
    .select('card_name_jp, price_jpy, yuyutei_variant_index, rarity_section')
    .order('yuyutei_variant_index')
    .order('rarity_section')
    .limit(50)
    .throwOnError()
  return chooseOnePiecePrice(wanted, card, tiles, variantKey)
}
