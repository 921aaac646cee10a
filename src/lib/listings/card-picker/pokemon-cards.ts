/*
 * Searches Pokémon cards in the database and converts the rows for the card picker. The matches
 * are read first, because they show which sets must be asked for a missing printed total. Only
 * then can each number be formatted with its total. One signal aborts both requests, and an error
 * in either rejects the whole search.
 */
import { supabase } from '@/lib/backend/supabase'
import { formatPrintedNumber, parseCardNumberQuery } from '@/lib/catalogue/pokemon/pokemon-card-number'
import { formatPokemonDisplayName } from '@/lib/catalogue/pokemon/pokemon-display'
import type { PickedCard } from './picked-card'

type Language = 'en' | 'jp'

export async function findPokemonCards(
  text: string,
  signal: AbortSignal,
  language: Language,
): Promise<PickedCard[]> {
  const cards = await readCards(text, signal, language)
  const totals = await readSetTotals(cards, signal)
  // The card's own total takes precedence over the one of its set. If neither is known, the number
  // is formatted without a total.
  return cards.map((card) => toPickedCard(card, card.printed_total ?? totals.get(card.set_id)))
}

async function readCards(text: string, signal: AbortSignal, language: Language) {
  const { isCollectorFormat, numeric } = parseCardNumberQuery(text)
  // If the text contains no number, `_number` is undefined and is thus left out of the request.
  const { data } = await supabase
    .rpc('search_pokemon_cards', { _text: text, _language: language, _number: numeric?.toString() })
    .select(
      `card_id, name, language, set_id, set_name, number, printed_total, rarity, holvane_image_url,
      image_small_url, image_large_url, search_aliases, listed_as:pokemon_scrydex_cards(scrydex_id)`,
    )
    .limit(isCollectorFormat ? 20 : 16)
    .abortSignal(signal)
    .throwOnError()
  return data
}

/**
 * Derived from the query, so a column added to or removed from its `select` changes this type too.
 */
type StoredCard = Awaited<ReturnType<typeof readCards>>[number]

/** Returns the printed total of each set, for cards whose own row doesn't contain it. */
async function readSetTotals(cards: StoredCard[], signal: AbortSignal) {
  const unknown = cards.filter((card) => card.printed_total === null)
  // Saves a request if there are no cards, or if each has its own total.
  if (unknown.length === 0) return new Map<string, number | null>()
  // The `Set` asks only once for a set that several cards share.
  const { data } = await supabase
    .from('pokemon_sets')
    .select('set_id, printed_total, total')
    .in('set_id', [...new Set(unknown.map((card) => card.set_id))])
    .abortSignal(signal)
    .throwOnError()
  // A set without a printed total falls back to its full total: null and 102 give 102.
  return new Map(data.map((set) => [set.set_id, set.printed_total ?? set.total]))
}

/**
 * Prefers the stored picture, then the small one, then the large one. Any language other than `jp`
 * is reported as English.
 */
function toPickedCard(card: StoredCard, total: number | null | undefined): PickedCard {
  const number = formatPrintedNumber(card, total)
  return {
    code: card.card_id,
    name: formatPokemonDisplayName(card),
    set_code: card.set_id,
    set_name: card.set_name,
    number,
    printed_number: number,
    rarity: card.rarity,
    image_url: card.holvane_image_url ?? card.image_small_url ?? card.image_large_url,
    scrydex_id: card.listed_as[0]?.scrydex_id,
    language: card.language === 'jp' ? 'japanese' : 'english',
  }
}
