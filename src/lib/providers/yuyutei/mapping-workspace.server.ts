/*
 * Reads and changes the links between the shop's tiles and our own printings of a card.
 * `readMappingWorkspace` loads tiles, printings and stored mappings, then joins them in memory by
 * tile key. `saveMapping` starts from a price row and copies the columns that place the tile into
 * the mapping, which is what lets a later read find it again.
 */
import { containsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { getPlayableBaseCode } from '@/lib/catalogue/cards/card-keys'
import { tileKey } from '@/lib/catalogue/one-piece/variant-mappings'
import { fetchTilesOf } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { suggestVariantForTile } from './variant-suggestion'

const mappingsTable = () => supabaseAdmin.from('op_yuyutei_variant_mappings')

/** Reads the shop's tiles of a card, and our printings of it. */
export async function readMappingWorkspace(cardCode: string) {
  const baseCode = getPlayableBaseCode(cardCode)
  const [tiles, variants, { data: mappings }] = await Promise.all([
    fetchTilesOf([baseCode]),
    readVariants(baseCode),
    mappingsTable().select('*').eq('base_card_code', baseCode).throwOnError(),
  ])
  // What remains in `place` after the named columns are taken out goes into the key. The lookup
  // below must build its key from the same parts, or a stored mapping would not be found.
  const byTile = new Map(
    mappings.map(({ id, holvane_card_id, confidence, mapping_status: status, ...place }) => [
      tileKey(baseCode, place),
      { id, holvane_card_id, confidence, status },
    ]),
  )
  return {
    baseCode,
    variants,
    tiles: tiles.map(({ id, card_id, stock_text: _stock, last_synced_at: _syncedAt, ...tile }) => {
      const mapping = byTile.get(tileKey(card_id, tile)) ?? null
      // A stored mapping rules out a suggestion, so a tile has at most one of the two.
      const suggestion = mapping ? null : suggestVariantForTile(tile, variants, baseCode)
      return { price_row_id: id, ...tile, mapping, suggestion }
    }),
  }
}

export type VariantMappingWorkspace = Awaited<ReturnType<typeof readMappingWorkspace>>

async function readVariants(baseCode: string) {
  if (!baseCode) return []
  const { data: cards } = await supabaseAdmin
    .from('dozad_cards')
    .select('code, name, rarity, set_code, image_url, holvane_image_url')
    .or(containsText('code', baseCode))
    .order('code')
    .throwOnError()
  // The query finds the code anywhere in a text, so it can return too much. For "OP01-001" this
  // keeps "OP01-001" and "OP01-001_P1" but drops "OP01-0011".
  return cards
    .filter(({ code }) => code === baseCode || code.toUpperCase().startsWith(`${baseCode}_`))
    .map((card) => {
      const { code, name, rarity, set_code } = card
      return { code, name, rarity, set_code, image_url: resolveCardImage(card) }
    })
}

/**
 * Saves a tile's mapping. An upsert replaces the old mapping, so that the tile never has two mappings, or
 * none.
 */
export async function saveMapping(priceRowId: string, cardCode: string, userId: string) {
  // The lookup and the stored mapping both use upper case, so "op01-001" and "OP01-001" name the
  // same card.
  const target = cardCode.toUpperCase()
  const [{ data: tile }, { data: card }] = await Promise.all([
    supabaseAdmin
      .from('op_yuyutei_prices')
      .select('card_id, source_url, rarity_section, yuyutei_variant_index, yuyutei_image_url')
      .eq('id', priceRowId)
      .maybeSingle()
      .throwOnError(),
    supabaseAdmin.from('dozad_cards').select('code').eq('code', target).maybeSingle().throwOnError(),
  ])
  if (!tile) throw new Error('Yuyutei price row not found')
  if (!card) throw new Error(`Holvane card not found: ${target}`)

  // The image URL is among these columns but not in the conflict target below. A tile with a new
  // image therefore updates its mapping instead of getting a second one.
  const { card_id, ...place } = tile
  const { data: mapping } = await mappingsTable()
    .upsert(
      {
        ...place,
        base_card_code: card_id.toUpperCase(),
        holvane_card_id: target,
        yuyutei_price_row_id: priceRowId,
        confidence: 1,
        mapping_status: 'manual',
        created_by: userId,
      },
      { onConflict: 'base_card_code,source_url,rarity_section,yuyutei_variant_index' },
    )
    .select('id')
    .single()
    .throwOnError()
  return { ok: true, id: mapping.id }
}

/**
 * An id without a row also gives `ok: true`. Once its mapping is gone, the tile can get a
 * suggestion again at the next read.
 */
export async function deleteMapping(id: string) {
  await mappingsTable().delete().eq('id', id).throwOnError()
  return { ok: true }
}
