import { containsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { ORDINARY_COPY } from '@/lib/catalogue/cards/external-price'
import { readJpyToPhp, readUsdToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { findMarketReference } from '@/lib/catalogue/market-reference/find-reference.server'
import { cleanCardCode } from '@/lib/catalogue/market-reference/yuyutei-tiles'
import { byPokemonPrint } from '@/lib/catalogue/pokemon/pokemon-primary-price'
import { logFailedRead, rowsOf } from './trade-reads'
import type { NoPrice, StoredPrice } from './trade-reference'
import type { TradeReferenceRequest } from './trade-schema'

type Outcome = Promise<NoPrice | StoredPrice>
type Tile = { id: string; rarity_section: string; yuyutei_variant_index: number; price_jpy: number | null }

const TILE_COLUMNS = 'id, rarity_section, yuyutei_variant_index, price_jpy'
const MOST_ROWS = 200

async function convert(sourceAmount: number | null, currency: 'JPY' | 'USD') {
  const fxRate = await (currency === 'JPY' ? readJpyToPhp() : readUsdToPhp()).catch(logFailedRead)
  return { currency, sourceAmount, fxRate, php: fxRate && sourceAmount && sourceAmount * fxRate }
}

/**
 * Returns the first priced tile that matches the key, which may contain a section, an index, both or neither.
 */
function pickTile(tiles: Tile[], variantKey = ''): Tile | undefined {
  const [section = '', index = ''] = variantKey.split('#')
  const isAnySection = section === '' || section === 'default'
  const isAnyIndex = !/^\d+$/.test(index)
  return tiles.find(
    (tile) =>
      (tile.price_jpy ?? 0) > 0 &&
      (isAnySection || tile.rarity_section === section) &&
      (isAnyIndex || tile.yuyutei_variant_index === Number(index)),
  )
}

const isSpecial = (tile: Tile) => Number(/^(P-|SP$|TR$)/.test(tile.rarity_section))
const plainFirst = (tiles: Tile[]) => tiles.toSorted((a, b) => isSpecial(a) - isSpecial(b))

async function priceTile(
  tile: Tile,
  rule: string,
  matchedTable: string,
  reason: string,
): Promise<StoredPrice> {
  const matchedVariantKey = `${tile.rarity_section || 'default'}#${tile.yuyutei_variant_index}`
  return {
    rule,
    label: 'Holvane Reference',
    ...(await convert(tile.price_jpy, 'JPY')),
    debug: { matchedTable, matchedRowId: tile.id, matchedVariantKey, reason },
  }
}

export async function findOnePieceTile({ cardId, variantKey }: TradeReferenceRequest): Outcome {
  const tiles = await rowsOf(
    supabaseAdmin
      .rpc('one_piece_tiles', { _codes: [cleanCardCode(cardId)] })
      .select(TILE_COLUMNS)
      .order('yuyutei_variant_index')
      .order('rarity_section')
      .limit(MOST_ROWS),
  )
  const tile = pickTile(plainFirst(tiles), variantKey)
  if (!tile) {
    const reason = variantKey
      ? 'No Yuyutei row for this variant.'
      : 'No cached Yuyutei reference for this card.'
    return { rule: 'OP JP Raw → no cache', reason }
  }
  const reason = variantKey ? 'matched variant key' : 'fallback first variant'
  return priceTile(tile, 'OP JP Raw → Yuyutei', 'op_yuyutei_prices', reason)
}

export async function findGundamTile({ cardId, variantKey }: TradeReferenceRequest): Outcome {
  const tiles = await rowsOf(
    supabaseAdmin
      .rpc('gundam_tiles', { _codes: [cleanCardCode(cardId)] })
      .select(TILE_COLUMNS)
      .order('is_parallel')
      .order('yuyutei_variant_index')
      .order('rarity_section')
      .limit(MOST_ROWS),
  )
  const tile = pickTile(plainFirst(tiles), variantKey)
  if (!tile) {
    const reason =
      tiles.length > 0
        ? 'No matching reference for this variant — try another variant or enter a manual estimate.'
        : 'Manual estimate required — Holvane has no cached reference for this Gundam card yet.'
    return { rule: 'Gundam JP Raw → no cache', reason }
  }
  const reason = variantKey ? 'matched variant key' : 'fallback primary variant'
  return priceTile(tile, 'Gundam JP Raw → Yuyutei', 'gundam_yuyutei_prices', reason)
}

export async function findPokemonSlab({
  cardId,
  gradingCompany = '',
  grade = '',
}: TradeReferenceRequest): Outcome {
  const [link, rival] = await rowsOf(
    supabaseAdmin.from('pokemon_scrydex_cards').select('scrydex_id').eq('holvane_card_id', cardId).limit(2),
  )
  // If two Scrydex cards are linked to this one, neither can be trusted.
  if (!link || rival) {
    const reason = 'Manual estimate required — no Holvane reference link for this card yet.'
    return { rule: 'PKM ENG Slab → manual', reason }
  }

  const company = gradingCompany.toUpperCase()
  const slab = await findSlabRow(link.scrydex_id, company, grade)
  if (!slab) return { rule: 'PKM ENG Slab → manual', reason: 'No slab reference for this grader/grade.' }
  return {
    rule: 'PKM ENG Slab → Scrydex',
    label: `Holvane Slab Reference — ${company || 'PSA'} ${grade || '?'}`,
    ...(await convert(slab.market_price, slab.currency === 'JPY' ? 'JPY' : 'USD')),
    debug: {
      matchedTable: 'pokemon_scrydex_prices',
      matchedRowId: slab.id,
      matchedVariantKey: `${company}/${grade}`,
      reason: 'graded match',
    },
  }
}

/** Returns the price row of an ordinary slab of the primary print. */
async function findSlabRow(scrydexId: string, company: string, grade: string) {
  let read = supabaseAdmin
    .from('pokemon_scrydex_prices')
    .select('id, variant, market_price, currency')
    .match({ scrydex_card_id: scrydexId, price_type: 'graded', ...ORDINARY_COPY })
    .in('currency', ['USD', 'JPY'])
    .gt('market_price', 0)
  if (company) read = read.or(containsText('company', company, { atStart: true, atEnd: true }))
  if (grade) read = read.eq('grade', grade)

  const rows = await rowsOf(read.order('id').limit(MOST_ROWS))
  return rows.sort(byPokemonPrint)[0]
}

export async function findMarketPrice({ game, language, cardId }: TradeReferenceRequest): Outcome {
  const reference = await findMarketReference({ game, cardId })
  if (reference.php === null) {
    const reason = 'Manual estimate required — no cached Holvane reference for this card yet.'
    return { rule: `${game} ${language} Raw → no cache`, reason }
  }
  const label = 'Holvane Market Reference'
  return {
    rule: `${game} ${language} Raw → ${label}`,
    label,
    php: reference.php,
    currency: reference.source_currency,
    sourceAmount: reference.source_amount,
    fxRate: reference.fx_rate,
    debug: {
      matchedTable: `${game}_scrydex_prices`,
      matchedRowId: null,
      matchedVariantKey: reference.variant,
      reason: 'market-reference primary pick',
    },
  }
}
