/*
 * Reads the Japanese One Piece sets and the cards of one set. The shop's tiles come first and are
 * completed by card code with facts from the catalogue; a set without tiles falls back to
 * catalogue cards in the same shape, without prices. A plain request hands its window to the
 * database read, while a search reads the whole set, filters it in memory and cuts out the page
 * last.
 */
import type { Tables } from '@/lib/backend/database-types'
import { readAll, readAllByIds, readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { markPricePages } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { normalizeSetCode } from './set-codes'

/** Returns the Japanese sets of Yuyu-tei and of our own catalogue. */
export async function fetchDozadSets() {
  const sets = await readAll(() => supabaseAdmin.from('dozad_public_sets').select('*').order('set_code'))
  // The numeric comparison puts OP-9 before OP-10, which a comparison as text would reverse.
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

/** One print of a card as Yuyu-tei lists it, or a card of our catalogue that it does not list. */
export type DozadPriceCard = {
  /**
   * Row id of the tile, or the card code for a catalogue card.
   */
  id: string
  card_id: string
  /**
   * A tile keeps its stored spelling, which may lack the hyphen of the requested code.
   */
  set_code: string | null
  /**
   * For a catalogue card, its rarity, or a dash if it has none.
   */
  rarity_section: string
  variant_index: number
  /**
   * Null for catalogue cards, whose name is in `official_name`.
   */
  jp_name: string | null
  image_url: string | null
  product_url: string | null
  price_jpy: number | null
  /**
   * For catalogue cards, the time when the card was last updated.
   */
  last_synced_at: string | null
  has_price_page: boolean
} & ReturnType<typeof officialFacts>

/**
 * Both catalogue queries share these columns, which have to cover what `officialFacts` and
 * `resolveCardImage` read.
 */
const CATALOGUE_COLUMNS =
  'code, name, set_code, rarity, color, type, image_url, holvane_image_url, updated_at'

type SetRequest = { set_code: string; query?: string; limit: number; offset: number }

export async function fetchDozadSetCards({ query, ...request }: SetRequest) {
  if (!query) return readSetCards(request)
  const isWanted = (card: DozadPriceCard) =>
    containsCardWords([card.card_id, card.official_name, card.jp_name], query)
  // Filters here, not in the query: pages show our catalogue's names, but tiles have only Japanese ones.
  const { cards } = await readSetCards({ set_code: request.set_code })
  let found = cards.filter(isWanted)
  // The shop may have tiles for the set but none for the wanted card, so a search without hits
  // tries the catalogue too.
  if (found.length === 0) {
    const catalogue = await readCatalogueCards(request.set_code.toUpperCase(), {})
    found = catalogue.cards.filter(isWanted)
  }
  // The total counts all matches, not the page: of 120 matches, offset 100 and limit 50 return 20
  // cards and a total of 120.
  return { cards: found.slice(request.offset, request.offset + request.limit), total: found.length }
}

/** Returns Yuyu-tei's tiles of a set; if it has none, the cards of our catalogue, without prices. */
async function readSetCards({
  set_code,
  ...window
}: Partial<SetRequest> & { set_code: string }): Promise<{ cards: DozadPriceCard[]; total: number }> {
  const setCode = set_code.toUpperCase()
  // Tiles are found with or without the hyphen: OP-01 also finds OP01. Ordering by id last settles
  // every tie; otherwise a tile could appear in two windows or in none.
  const { rows: tiles, total } = await readCounted(
    () =>
      supabaseAdmin
        .from('op_yuyutei_prices')
        .select(
          `id, card_id, set_code, rarity_section, variant_index:yuyutei_variant_index, jp_name:card_name_jp,
          image_url:yuyutei_image_url, product_url:yuyutei_product_url, source_url, price_jpy, last_synced_at`,
          { count: 'exact' },
        )
        .in('set_code', [setCode, setCode.replaceAll('-', '')])
        .order('card_id')
        .order('rarity_section')
        .order('yuyutei_variant_index')
        .order('id'),
    window,
  )
  if (tiles.length === 0) return readCatalogueCards(setCode, window)

  const official = await readAllByIds(
    tiles.map((tile) => tile.card_id),
    (codes) => supabaseAdmin.from('dozad_cards').select(CATALOGUE_COLUMNS).in('code', codes).order('code'),
  )
  // All prints of a card share one catalogue row. A tile whose code the catalogue lacks keeps its
  // shop data and gets null facts.
  const byCode = new Map(official.map((card) => [card.code, card]))
  // `source_url` is taken out of the card and serves only as the fallback for the product link.
  const cards = (await markPricePages(tiles)).map(({ source_url, ...tile }) => {
    const card = byCode.get(tile.card_id)
    return {
      ...tile,
      ...officialFacts(card),
      image_url: tile.image_url || resolveCardImage(card),
      product_url: tile.product_url || source_url,
    }
  })
  return { cards, total }
}

async function readCatalogueCards(set_code: string, window: { limit?: number; offset?: number }) {
  const { rows, total } = await readCounted(
    () =>
      supabaseAdmin
        .from('dozad_cards')
        .select(CATALOGUE_COLUMNS, { count: 'exact' })
        .in('set_code', [set_code, normalizeSetCode(set_code), set_code.replaceAll('-', '')])
        .order('code'),
    window,
  )
  // Fills in the fields of a tile, so callers can treat both kinds alike. `set_code` is the
  // requested spelling, not the stored one.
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
    has_price_page: true,
    ...officialFacts(card),
  }))
  return { cards, total }
}

/**
 * Returns the same four fields even without a card, so no key is ever missing from a price card.
 */
function officialFacts(card?: Pick<Tables<'dozad_cards'>, 'name' | 'color' | 'type' | 'holvane_image_url'>) {
  return {
    official_name: card?.name ?? null,
    color: card?.color ?? null,
    type: card?.type ?? null,
    holvane_image_url: card?.holvane_image_url ?? null,
  }
}
