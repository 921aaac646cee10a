import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { gundamJapaneseFromEnglishQuery } from './gundam-aliases'
import { TILE_COLUMNS } from './gundam-tiles.server'

/** Finds the price tiles of cards by code, set or name; each print of a card is a tile of its own. */
export async function searchGundamTiles(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .rpc('search_gundam_tiles', { _texts: [text, ...gundamJapaneseFromEnglishQuery(text)] })
    .select(TILE_COLUMNS)
    .order('card_code')
    .order('is_parallel')
    .order('rarity_section')
    .order('yuyutei_variant_index')
    .order('source_url')
    .limit(limit)
    .throwOnError()
  return data
}
