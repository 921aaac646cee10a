import { readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { getPlayableBaseCode } from '@/lib/catalogue/cards/card-keys'
import { searchUntilFound } from '@/lib/catalogue/cards/shorter-searches'
import { applyMappingsToRows } from '@/lib/catalogue/one-piece/variant-mappings'

/**
 * Returns Yuyu-tei's tiles of these base codes. If several of its pages list a print, the tile on the page of
 * the card's own set comes first.
 */
export function fetchTilesOf(baseCodes: readonly string[]) {
  return readAllByIds(baseCodes, (codes) =>
    supabaseAdmin
      .from('op_yuyutei_prices')
      .select(
        `id, card_id, rarity_section, price_jpy, source_url, last_synced_at, stock_text, card_name_jp,
        yuyutei_variant_index, yuyutei_image_url, yuyutei_product_url, set_code, is_reprint`,
      )
      .in('card_id', codes)
      .order('rarity_section')
      .order('yuyutei_variant_index')
      .order('is_reprint')
      .order('source_url')
      .order('id'),
  ).then(markPricePages)
}

/**
 * Adds whether each tile has a price page. Tiles on several of the shop's pages may share a code, section and
 * index, but these stand for only one of them on price pages, in watches and in holdings.
 */
export async function markPricePages<Tile extends { id: string; card_id: string }>(tiles: Tile[]) {
  const known = await readAllByIds(
    tiles.map((tile) => tile.card_id),
    (codes) => supabaseAdmin.rpc('one_piece_tiles', { _codes: codes }).select('id').order('id'),
  )
  const ids = new Set(known.map(({ id }) => id))
  return tiles.map((tile) => ({ ...tile, has_price_page: ids.has(tile.id) }))
}

/** Returns the tiles that price exactly this printing. */
export async function fetchPricesForCard(cardCode: string) {
  const baseCode = getPlayableBaseCode(cardCode)
  const [tiles, { data: mappings }] = await Promise.all([
    fetchTilesOf([baseCode]),
    supabaseAdmin
      .from('op_yuyutei_variant_mappings')
      .select('*')
      .eq('base_card_code', baseCode)
      .throwOnError(),
  ])
  return applyMappingsToRows(tiles, mappings).filter(
    (tile) => tile.effective_card_id === cardCode.toUpperCase(),
  )
}

export type MappedYuyuteiPrice = Awaited<ReturnType<typeof fetchPricesForCard>>[number]

const RARITY_ORDER = ['SEC', 'P-SEC', 'SP', 'P-SR', 'SR', 'P-R', 'R']

function sectionRank({ rarity_section }: { rarity_section: string }): number {
  const rank = RARITY_ORDER.indexOf(rarity_section.toUpperCase())
  return rank === -1 ? RARITY_ORDER.length : rank
}

const priceRank = ({ price_jpy }: { price_jpy: number | null }) => price_jpy ?? Number.MAX_SAFE_INTEGER

/** Returns the priced cards that match a search text, each with all its tiles. */
export async function findCardsForPriceCheck(query: string, limit: number) {
  const printings = await searchUntilFound(query, async (_text) => {
    const { data } = await supabaseAdmin
      .rpc('search_one_piece_cards', { _text, _only_priced: true })
      .select('code, name, set_code, rarity, image_url, holvane_image_url')
      .throwOnError()
    return data
  })
  const cards = [...groupBy(printings, ({ code }) => getPlayableBaseCode(code))].slice(0, limit)
  const tilesOf = groupBy(await fetchTilesOf(cards.map(([code]) => code)), (tile) => tile.card_id)

  return cards.flatMap(([code, ofCard]) => {
    const card = ofCard.find((printing) => printing.code === code) ?? ofCard[0]!
    const prices = tilesOf
      .get(code)
      ?.sort((a, b) => sectionRank(a) - sectionRank(b) || priceRank(a) - priceRank(b))
    const { name, set_code, rarity } = card
    return prices ? [{ code, name, set_code, rarity, image_url: resolveCardImage(card), prices }] : []
  })
}

export type PriceCheckCard = Awaited<ReturnType<typeof findCardsForPriceCheck>>[number]
