import { queryOptions, skipToken } from '@tanstack/react-query'
import { containsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { resolveEnglishAlias } from '@/lib/catalogue/pokemon/pokemon-display'
import { matchPokemonCard } from './card-match'
import { marketQueries } from './hub-queries'

const MAX_ID_LENGTH = 200

export type HubPokemon = NonNullable<Awaited<ReturnType<typeof fetchPokemonCard>>>

export const pokemonCardQuery = (id: string) =>
  queryOptions({ queryKey: ['pokemon-card', id.toLowerCase()], queryFn: () => fetchPokemonCard(id) })

export async function fetchPokemonCard(id: string) {
  if (id.length > MAX_ID_LENGTH) return null
  const { data } = await supabase
    .from('pokemon_cards')
    .select(
      `card_id, name, supertype, types, hp, number, printed_total, rarity, artist, regulation_mark, evolves_from,
      evolves_to, retreat_cost, abilities, attacks, weaknesses, resistances, rules, holvane_image_url, image_large_url,
      image_small_url, set_id, set_name, language, search_aliases`,
    )
    .or(containsText('card_id', id, { atStart: true, atEnd: true }))
    .order('card_id')
    .limit(1)
    .throwOnError()
  return data[0] ?? null
}

/** Finds a card by the name of its set and its number as sellers write it: "Base" and "4/102". */
export async function findPokemonOfSet(setName: string, cardNumber: string) {
  const number = cardNumber.replace(/\/.*/, '')
  const { data } = await supabase
    .from('pokemon_cards')
    .select('name, language, search_aliases')
    .or(containsText('set_name', setName, { atStart: true, atEnd: true }))
    .in('number', [number, number.replace(/^0+/, '')])
    .order('card_id')
    .limit(1)
    .throwOnError()
  return data[0] ?? null
}

export const pokemonSetQuery = (setId: string | undefined) =>
  queryOptions({
    queryKey: ['pokemon-set', setId],
    queryFn: setId ? () => fetchPokemonSet(setId) : skipToken,
  })

async function fetchPokemonSet(setId: string) {
  const read = supabase.from('pokemon_sets').select('name, printed_total, total').eq('set_id', setId)
  return (await read.maybeSingle().throwOnError()).data
}

/** Returns the words that identify the card in titles. Sellers write a Japanese card's name in English. */
export function matchTokensOf(card: Pick<HubPokemon, 'name' | 'language' | 'search_aliases'>): string[] {
  const words = (resolveEnglishAlias(card) ?? card.name)
    .toLowerCase()
    // Posts about any card of the game may contain this word.
    .replace('pokémon', '')
    .split(/[^a-z0-9]+/)
    .filter(Boolean)
  const long = words.filter((word) => word.length >= 3)
  // Ho-Oh and N have only shorter words.
  return (long.length > 0 ? long : words).slice(0, 2)
}

export const pokemonMarketQueries = (card: HubPokemon) =>
  marketQueries({
    name: 'pkm-hub',
    card: [card.card_id],
    findMatch: () => matchPokemonCard(card.card_id, matchTokensOf(card)),
    salesLimit: 60,
  })
