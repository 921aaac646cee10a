import { holdsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { gundamJapaneseFromEnglishQuery } from './gundam-aliases'
import { TILE_COLUMNS } from './gundam-tiles.server'

/** Finds the price tiles of cards by code, set or name; each print of a card is a tile of its own. */
export async function searchGundamTiles(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .from('gundam_yuyutei_prices')
    .select(TILE_COLUMNS)
    .or(
      [
        holdsText('card_code', text),
        holdsText('card_code', withHyphen(text)),
        holdsText('set_code', text),
        holdsText('card_name_jp', text),
        ...gundamJapaneseFromEnglishQuery(text).map((name) => holdsText('card_name_jp', name)),
      ].join(','),
    )
    .order('card_code')
    .order('is_parallel')
    .order('rarity_section')
    .order('yuyutei_variant_index')
    .order('source_url')
    .limit(limit)
    .throwOnError()
  return data
}

/** GD01001 means GD01-001. */
function withHyphen(text: string): string {
  return text.replace(/^([a-z]{1,4}\d{1,3})(\d{3})$/i, '$1-$2')
}
