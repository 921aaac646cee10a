import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { cleanCardCode } from '@/lib/catalogue/market-reference/yuyutei-tiles'

// We have no Gundam catalogue of our own: its cards are Yuyu-tei's price tiles.

/** The columns of a price tile that pages show. */
export const TILE_COLUMNS =
  `id, card_code, set_code, rarity_section, rarity_normalized, is_parallel, card_name_jp,
  price_jpy, stock_text, yuyutei_variant_index, yuyutei_image_url, yuyutei_product_url` as const

const readTiles = () =>
  supabaseAdmin
    .from('gundam_yuyutei_prices')
    .select(TILE_COLUMNS)
    .order('card_code')
    .order('yuyutei_variant_index')
    .order('is_parallel')
    .order('rarity_section')
    .order('source_url')

export async function fetchGundamSets() {
  const sets = await readAll(() => supabaseAdmin.from('gundam_public_sets').select('*').order('set_code'))
  return sets.map((set) => ({
    set_code: set.set_code!,
    set_name: set.set_name,
    category_label: categoryFor(set.set_code!),
    card_count: set.card_count!,
    market_count: set.market_count!,
  }))
}

export type GundamPublicSet = Awaited<ReturnType<typeof fetchGundamSets>>[number]

function categoryFor(code: string): string {
  if (code.startsWith('ST')) return 'Starter Deck'
  if (code.startsWith('GD')) return 'Main Booster'
  return /^P|PR/.test(code) ? 'Promo' : 'Set'
}

export async function fetchGundamSetCards(setCode: string) {
  const code = setCode.toUpperCase()
  const [{ data: set }, cards] = await Promise.all([
    supabaseAdmin
      .from('gundam_yuyutei_sets')
      .select('set_name')
      .eq('set_code', code)
      .maybeSingle()
      .throwOnError(),
    readAll(() => readTiles().eq('set_code', code), { limit: 2000 }),
  ])
  return { cards, setName: set?.set_name ?? null }
}

export const fetchGundamVariants = (cardCode: string) =>
  readAll(() => readTiles().eq('card_code', cleanCardCode(cardCode)), { limit: 50 })

export type GundamPriceRow = Awaited<ReturnType<typeof fetchGundamVariants>>[number]
