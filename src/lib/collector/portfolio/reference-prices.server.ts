import { readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readUsdToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { FOREX_FALLBACK_RATE } from '@/lib/catalogue/exchange-rates/jpy-to-php'
import { findMarketReference } from '@/lib/catalogue/market-reference/find-reference.server'
import { roundToCents } from './figures'
import type { PortfolioGame } from './holding-terms'
import {
  chooseGundamTile,
  chooseRawPokemonPrice,
  chooseSlabPrice,
  type Slab,
  type SlabMiss,
  type SourcePrice,
} from './reference-choice'

type Card = { game: PortfolioGame; cardCode: string }
type RawCard = Card & { rarity?: string | null; variantKey?: string | null; language?: string | null }

export type SlabReason = SlabMiss | 'no_fx' | 'unsupported_game' | 'error'
export type ReferenceOutcome =
  { kind: 'ok'; php: number } | { kind: 'none'; reason?: SlabReason } | { kind: 'ambiguous' }

/** Saved reference prices are converted from yen at this fixed rate, not at the current one. */
const JPY_TO_PHP_FALLBACK = FOREX_FALLBACK_RATE

const NONE = { kind: 'none' } as const

const fromYen = (yen: number): ReferenceOutcome => ({ kind: 'ok', php: yen * JPY_TO_PHP_FALLBACK })

async function fromDollars(dollars: number): Promise<ReferenceOutcome> {
  const rate = await readUsdToPhp()
  return rate === null ? { kind: 'none', reason: 'no_fx' } : { kind: 'ok', php: dollars * rate }
}

const convert = ({ amount, isYen }: SourcePrice) => (isYen ? fromYen(amount) : fromDollars(amount))

export const readPokemonPrices = (scrydexIds: string[]) =>
  readAllByIds(scrydexIds, (some) =>
    supabaseAdmin
      .from('pokemon_scrydex_prices')
      .select(
        'scrydex_card_id, price_type, company, grade, is_perfect, is_signed, is_error, variant, condition, currency, market_price, low_price',
      )
      .in('scrydex_card_id', some)
      .order('variant')
      .order('market_price', { ascending: false, nullsFirst: false })
      .order('id'),
  )

const RAW_RESOLVERS: Record<PortfolioGame, (card: RawCard) => Promise<ReferenceOutcome>> = {
  async pokemon({ cardCode, variantKey }) {
    const price = chooseRawPokemonPrice(await readPokemonPrices([cardCode]), variantKey)
    return price ? convert(price) : NONE
  },

  async riftbound({ cardCode }) {
    const reference = await findMarketReference({ game: 'riftbound', cardId: cardCode })
    const dollars = reference.source_amount
    return dollars === null || reference.card_name === null ? NONE : fromDollars(dollars)
  },

  async gundam(card) {
    const { data: tiles } = await supabaseAdmin
      .rpc('gundam_tiles', { _codes: [card.cardCode] })
      .select('price_jpy, rarity_section, rarity_normalized, yuyutei_variant_index')
      .not('price_jpy', 'is', null)
      .order('last_synced_at', { ascending: false, nullsFirst: false })
      .order('id')
      .throwOnError()
    if (tiles.length === 0) return NONE
    const yen = chooseGundamTile(tiles, card)?.price_jpy
    return yen == null ? { kind: 'ambiguous' } : fromYen(yen)
  },

  async one_piece({ cardCode, variantKey, language }) {
    // An English card's id may equal the code of its Japanese counterpart, whose price doesn't apply.
    if (language?.toLowerCase().startsWith('en')) return NONE
    const { source_amount: yen } = await findMarketReference({
      game: 'one_piece',
      cardId: cardCode,
      variantKey,
    })
    return yen === null ? NONE : fromYen(yen)
  },
}

/** Never throws: a holding without a new price keeps its old one. */
export async function resolveRawReference(card: RawCard): Promise<ReferenceOutcome> {
  try {
    return await RAW_RESOLVERS[card.game](card)
  } catch (error) {
    console.error('[portfolio] resolveRawReference failed', card.game, card.cardCode, error)
    return NONE
  }
}

export async function resolveGradedReference(slab: Card & Slab): Promise<ReferenceOutcome> {
  if (slab.game !== 'pokemon') return { kind: 'none', reason: 'unsupported_game' }
  try {
    const price = chooseSlabPrice(await readPokemonPrices([slab.cardCode]), slab)
    if ('miss' in price) return { kind: 'none', reason: price.miss }
    return await convert(price)
  } catch (error) {
    console.error('[portfolio] resolveGradedReference failed', slab.game, slab.cardCode, error)
    return { kind: 'none', reason: 'error' }
  }
}

export async function quoteRawCard(card: RawCard) {
  const outcome = await resolveRawReference(card)
  return { referencePricePhp: outcome.kind === 'ok' ? outcome.php : null, status: outcome.kind }
}

export async function quoteSlab(slab: Card & Slab) {
  const outcome = await resolveGradedReference(slab)
  return {
    gradedReferencePricePhp: outcome.kind === 'ok' ? roundToCents(outcome.php) : null,
    status: outcome.kind,
    reason: outcome.kind === 'none' ? (outcome.reason ?? null) : null,
  }
}
