import type { Tables } from '@/lib/backend/database-types'
import { holdsText } from '@/lib/backend/literal-search'
import { readAll, readAllByIds, readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'

/** The Japanese sets, as the shop and our own catalogue know them. */
export async function fetchDozadSets() {
  const sets = await readAll(() => supabaseAdmin.from('dozad_public_sets').select('*').order('set_code'))
  return sets
    .map((set) => ({
      ...set,
      set_code: set.set_code!,
      market_count: set.market_count!,
      official_count: set.official_count!,
      has_market_data: set.market_count! > 0,
    }))
    .sort((a, b) => a.set_code.localeCompare(b.set_code, 'en', { numeric: true }))
}

export type DozadSetSummary = Awaited<ReturnType<typeof fetchDozadSets>>[number]

/** One print of a card as the shop lists it, or a card of our catalogue that it does not list. */
export type DozadPriceCard = {
  id: string
  card_id: string
  set_code: string | null
  rarity_section: string
  variant_index: number
  jp_name: string | null
  image_url: string | null
  product_url: string | null
  price_jpy: number | null
  last_synced_at: string | null
} & ReturnType<typeof officialFacts>

const CATALOGUE_COLUMNS =
  'code, name, set_code, rarity, color, type, image_url, holvane_image_url, updated_at'

type SetRequest = { set_code: string; query?: string; limit: number; offset: number }

/** The shop's tiles of a set; where it has none, the cards of our catalogue without prices. */
export async function fetchDozadSetCards({
  set_code,
  query,
  ...window
}: SetRequest): Promise<{ cards: DozadPriceCard[]; total: number }> {
  const setCode = set_code.toUpperCase()
  const { rows: tiles, total } = await readCounted(() => {
    const read = supabaseAdmin
      .from('op_yuyutei_prices')
      .select(
        `id, card_id, set_code, rarity_section, variant_index:yuyutei_variant_index, jp_name:card_name_jp,
        image_url:yuyutei_image_url, product_url:yuyutei_product_url, price_jpy, last_synced_at`,
        { count: 'exact' },
      )
      .in('set_code', [setCode, setCode.replaceAll('-', '')])
    if (query) read.or(`${holdsText('card_id', query)},${holdsText('card_name_jp', query)}`)
    return read.order('card_id').order('rarity_section').order('yuyutei_variant_index').order('id')
  }, window)
  if (tiles.length === 0) return fetchCatalogueCards({ set_code: setCode, query, ...window })

  const official = await readAllByIds(
    tiles.map((tile) => tile.card_id),
    (codes) => supabaseAdmin.from('dozad_cards').select(CATALOGUE_COLUMNS).in('code', codes).order('code'),
  )
  const byCode = new Map(official.map((card) => [card.code, card]))
  const cards = tiles.map((tile) => {
    const card = byCode.get(tile.card_id)
    return { ...tile, ...officialFacts(card), image_url: tile.image_url || resolveCardImage(card) }
  })
  return { cards, total }
}

async function fetchCatalogueCards({ set_code, query, ...window }: SetRequest) {
  const { rows, total } = await readCounted(() => {
    const read = supabaseAdmin
      .from('dozad_cards')
      .select(CATALOGUE_COLUMNS, { count: 'exact' })
      .eq('set_code', set_code)
    if (query) read.or(`${holdsText('code', query)},${holdsText('name', query)}`)
    return read.order('code')
  }, window)
  const cards = rows.map((card) => ({
    id: card.code,
    card_id: card.code,
    set_code,
    rarity_section: card.rarity || '—',
    variant_index: 1,
    jp_name: null,
    image_url: resolveCardImage(card),
    product_url: null,
    price_jpy: null,
    last_synced_at: card.updated_at,
    ...officialFacts(card),
  }))
  return { cards, total }
}

function officialFacts(card?: Pick<Tables<'dozad_cards'>, 'name' | 'color' | 'type' | 'holvane_image_url'>) {
  return {
    official_name: card?.name ?? null,
    color: card?.color ?? null,
    type: card?.type ?? null,
    holvane_image_url: card?.holvane_image_url ?? null,
  }
}
