/*
 * Reads pages of Pokémon cards, either of one set or for a search, and adds prices to them. Both
 * entry points fetch a window of cards with the total count, then pass it to `withPrices`, which
 * loads the prices of just those cards and converts the primary one to pesos. Cards of the Pocket
 * game are left out on both paths: by an early return for a set, and by query filters for a
 * search.
 */
import { readAllByIds, readCounted } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { ORDINARY_COPY } from '@/lib/catalogue/cards/external-price'
import { shorterSearches } from '@/lib/catalogue/cards/shorter-searches'
import {
  type PokemonCardListItem,
  type PokemonFx,
  previewPrices,
  projectCard,
  SAFE_CARD_COLS,
  type StoredPokemonCard,
} from './pokemon-card'
import { parseCardNumberQuery } from './pokemon-card-number'
import { readFx } from './pokemon-fx.server'
import { normalizeLangForQuery } from './pokemon-language'
import { isPocketExpansion } from './pokemon-pocket'
import { toPesos } from './pokemon-prices'

export type PokemonCardPage = { total: number; cards: PokemonCardListItem[]; fx?: PokemonFx }

type Window = { limit: number; offset?: number }

export async function fetchPokemonSetCards(expansionId: string, window: Window): Promise<PokemonCardPage> {
  if (isPocketExpansion({ expansion_id: expansionId })) return { total: 0, cards: [] }
  // The sort ends with the card's id, so that cards with equal order and number keep their places
  // from one page to the next.
  const inSet = () =>
    supabaseAdmin
      .from('pokemon_scrydex_cards')
      .select(SAFE_CARD_COLS, { count: 'exact' })
      .eq('expansion_id', expansionId)
      .order('expansion_sort_order')
      .order('number')
      .order('scrydex_id')
  return withPrices(await readCounted(inSet, window))
}

type CardSearch = Window & { query: string; language?: string; expansion_id?: string }

export async function findPokemonCatalogueCards({
  query,
  language,
  expansion_id,
  ...window
}: CardSearch): Promise<PokemonCardPage> {
  const languageCode = normalizeLangForQuery(language)
  const { isCollectorFormat, numeric, numberForms } = parseCardNumberQuery(query)
  // `_number` is passed to the database function, while `numbers` limits the result to cards whose
  // stored number is exactly one of the forms.
  const search = (_text: string, { _number, numbers }: { _number?: string; numbers?: string[] } = {}) =>
    readCounted(() => {
      const read = supabaseAdmin
        .rpc('search_pokemon_printings', { _text, _number }, { count: 'exact' })
        .select(SAFE_CARD_COLS)
      // The filter methods change the query in place, so their results needn't be kept.
      if (numbers) read.in('number', numbers)
      if (languageCode) read.eq('language_code', languageCode)
      if (expansion_id) read.eq('expansion_id', expansion_id)
      // In SQL, NOT ILIKE on a null isn't true, so without the `is.null` branches cards that lack
      // a set id or name would vanish.
      return read
        .or('expansion_id.is.null,expansion_id.not.ilike.tcgp-*')
        .or('expansion_name.is.null,expansion_name.not.ilike.*pocket*')
    }, window)

  if (!isCollectorFormat) {
    let found = await search(query, { _number: numeric?.toString() })
    // Shorter texts are tried only until one finds something, and without the number, which would
    // narrow them again.
    for (const shorter of shorterSearches(query)) if (found.total === 0) found = await search(shorter)
    return withPrices(found)
  }
  // If "4/102" finds nothing, the second search is for "#4" among the numbers 4, 04 and 004.
  const found = await search(query)
  // The visitor may have mistyped only the size of the set, so searches again by number alone.
  return withPrices(found.total > 0 ? found : await search(`#${numeric}`, { numbers: numberForms }))
}

async function withPrices({ rows, total }: { rows: StoredPokemonCard[]; total: number }) {
  const prices = await readAllByIds(
    rows.map((card) => card.scrydex_id),
    (ids) =>
      supabaseAdmin
        .from('pokemon_scrydex_prices')
        .select('scrydex_card_id, variant, condition, price_type, market_price, currency, last_synced_at')
        .in('scrydex_card_id', ids)
        .match(ORDINARY_COPY)
        .order('scrydex_card_id')
        .order('variant')
        .order('id'),
  )
  // Groups the prices once, so each card finds its own without scanning the whole list.
  const pricesOf = groupBy(prices, (price) => price.scrydex_card_id)
  const fx = await readFx()
  const cards = rows.map((card) => {
    // A card without prices gets an empty list, hence null amounts and no variants, but stays on
    // the page.
    const preview = previewPrices(pricesOf.get(card.scrydex_id) ?? [])
    const { primary_market_price: amount, primary_market_currency: currency } = preview
    return { ...projectCard(card), ...preview, primary_market_php: toPesos(amount, currency, fx) }
  })
  return { total, cards, fx }
}
