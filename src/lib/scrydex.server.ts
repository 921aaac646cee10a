import { type JsonRecord, jsonFields, pickNum, pickText, textFields } from '@/lib/providers/lenient-readers'
import type { PriceOwner, ScrydexGame } from '@/lib/providers/scrydex/game'
import { GRADED_PRICE_KEY, gradeColumns, priceColumns } from '@/lib/providers/scrydex/prices'
import { cardColumns, expansionFact } from '@/lib/providers/scrydex/rows'

/** Returns the columns that a current price and a day of its history share. */
export const priceRowBase = (entry: JsonRecord, owner: PriceOwner) => ({
  ...priceColumns(entry, owner),
  ...gradeColumns(entry),
  holvane_card_id: owner.holvaneCardId ?? null,
  variant: pickText(entry.variant) ?? '',
  price_type: pickText(entry.price_type, entry.type) ?? '',
  low_price: pickNum(entry.low_price, entry.low),
  market_price: pickNum(entry.market_price, entry.market),
})

export const POKEMON: ScrydexGame<'pokemon'> = {
  key: 'pokemon',
  apiPrefix: '/pokemon/v1',
  // Admins type paths for the raw API test by hand, and some put the version first.
  rewritePath: (path) => path.replace(/^\/v1\/pokemon(?=\/|$)/, '/pokemon/v1'),
  ping: {
    path: '/pokemon/v1/cards',
    queries: [{ select: 'id,name', page_size: 1 }, { select: 'id,name' }, {}],
    notConfigured: 'Scrydex API key not configured',
  },
  pageAskedBy: { cards: 'path', prices: 'search' },
  cataloguePages: 20,
  hasFailureStamp: false,
  variantField: 'variant',
  hasCardPrices: true,
  priceKey: GRADED_PRICE_KEY.map((column) => (column === 'variant_name' ? 'variant' : column)),

  toExpansionRow: (item, now) => ({
    ...textFields(item, 'name', 'series'),
    release_date: pickText(item.release_date, item.released_at) || null,
    card_count: pickNum(item.card_count, item.total, item.printed_total),
    language_code: pickText(item.language_code, item.language),
    raw_payload: item,
    last_synced_at: now,
  }),

  toCardRow: (card) => ({
    ...cardColumns(card),
    ...textFields(
      card,
      'supertype',
      'printed_number',
      'rarity_code',
      'artist',
      'flavor_text',
      'regulation_mark',
    ),
    ...jsonFields(card, 'subtypes', 'types', 'evolves_from', 'ancient_trait', 'national_pokedex_numbers'),
    ...jsonFields(card, 'abilities', 'attacks', 'weaknesses', 'resistances', 'retreat_cost'),
    hp: pickText(card.hp || null),
    level: pickText(card.level || null),
    converted_retreat_cost: pickNum(card.converted_retreat_cost),
    expansion_series: expansionFact(card, 'series'),
  }),

  toPriceRow: priceRowBase,
}
