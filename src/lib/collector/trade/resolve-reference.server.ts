import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readCardCode } from '@/lib/catalogue/cards/card-code'
import { findGundamTile, findMarketPrice, findOnePieceTile, findPokemonSlab } from './price-sources.server'
import type { TradeGame } from './trade-item'
import { countOf, HEAD_COUNT } from './trade-reads'
import { type NoPrice, type StoredPrice, type TradeReference, toTradeReference } from './trade-reference'
import type { TradeReferenceRequest } from './trade-schema'

type Source = NoPrice | ((request: TradeReferenceRequest) => Promise<NoPrice | StoredPrice>)

type GameRules = Record<TradeReferenceRequest['format'], Source> & {
  /** Languages that have a price source. The language is checked before the format. */
  languages: TradeReferenceRequest['language'][]
  otherLanguage: NoPrice
}

const RULES: Record<TradeGame, GameRules> = {
  one_piece: {
    languages: ['Japanese'],
    otherLanguage: {
      rule: 'OP ENG → manual',
      reason: 'No English One Piece reference source connected yet.',
    },
    Slab: { rule: 'OP JP Slab → manual', reason: 'No reliable slab reference for One Piece yet.' },
    Raw: findOnePieceTile,
  },
  gundam: {
    languages: ['Japanese'],
    otherLanguage: {
      rule: 'Gundam ENG → manual',
      reason:
        'Manual estimate required — Holvane does not have an automated price source for non-Japanese Gundam yet.',
    },
    Slab: {
      rule: 'Gundam JP Slab → manual',
      reason: 'Manual estimate required — slab pricing for Gundam is not available yet.',
    },
    Raw: findGundamTile,
  },
  pokemon: {
    languages: ['English', 'Other'],
    otherLanguage: {
      rule: 'PKM JP → manual',
      reason: 'Japanese Pokémon needs manual estimate (no JP source connected).',
    },
    Slab: findPokemonSlab,
    Raw: findMarketPrice,
  },
  riftbound: {
    languages: ['English'],
    otherLanguage: {
      rule: 'RB non-ENG → manual',
      reason: 'Manual estimate required — Holvane has no automated source for non-English Riftbound yet.',
    },
    Slab: {
      rule: 'RB Slab → manual',
      reason: 'Manual estimate required — slab pricing for Riftbound is not available yet.',
    },
    Raw: findMarketPrice,
  },
}

export async function findTradeReference(request: TradeReferenceRequest): Promise<TradeReference> {
  const rules = RULES[request.game]
  const source = rules.languages.includes(request.language) ? rules[request.format] : rules.otherLanguage
  const [counts, outcome] = await Promise.all([
    countLocal(request),
    typeof source === 'function' ? source(request) : source,
  ])
  return toTradeReference(outcome, counts, request.variantKey)
}

async function countLocal({ game, cardId }: TradeReferenceRequest) {
  const hasPrintedCode = game === 'one_piece' || game === 'gundam'
  const card = { game, card_id: (hasPrintedCode && readCardCode(cardId)) || cardId }
  const [activeListingsCount, localSalesCount] = await Promise.all([
    countOf(
      supabaseAdmin
        .from('browse_listings')
        .select('id', HEAD_COUNT)
        .match(card)
        .in('status', ['approved', 'reserved']),
    ),
    countOf(supabaseAdmin.from('verified_sales_public').select('id', HEAD_COUNT).match(card)),
  ])
  return { activeListingsCount, localSalesCount }
}
