/*
 * Reads stored Pokémon sets and cards of one language from the database. Both queries end their
 * sorting with an id, so rows that tie on the leading column keep a stable order, and both throw
 * on a database error instead of returning nothing. A card search starts from either a database
 * function or the plain table, and the remaining filters then apply to both in the same way.
 */
import type { z } from 'zod'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import type { CatalogueLanguage, cardSearchSchema } from './pokemon-schemas'

export async function readSets(language: CatalogueLanguage) {
  const { data } = await supabaseAdmin
    .from('pokemon_sets')
    .select('set_id, name, series, printed_total, total, release_date, source_updated_at, language')
    .eq('language', language)
    .order('release_date', { ascending: false, nullsFirst: false })
    .order('set_id')
    .limit(500)
    .throwOnError()
  return data
}

export async function findCards(search: z.output<typeof cardSearchSchema>) {
  // Text made of spaces alone becomes "" here, and the search then reads the table as if no text
  // was given.
  const text = search.q?.trim()
  const cards = (
    text ? supabaseAdmin.rpc('search_pokemon_cards', { _text: text }) : supabaseAdmin.from('pokemon_cards')
  )
    .select(
      `card_id, name, set_id, set_name, number, rarity, supertype, types, image_small_url, holvane_image_url,
      language, search_aliases`,
    )
    .eq('language', search.language)
  // These filter methods change the query itself, so their return values can be dropped.
  if (search.setId) cards.eq('set_id', search.setId)
  if (search.rarity) cards.eq('rarity', search.rarity)
  if (search.supertype) cards.eq('supertype', search.supertype)
  // A JSON string such as ["Fire"] is passed on as it stands, while a plain array would be sent in
  // Postgres's own array syntax, which a JSON column can't match.
  if (search.type) cards.contains('types', JSON.stringify([search.type]))
  const { data } = await cards
    .order('set_id', { ascending: false })
    .order('card_id')
    .limit(search.limit)
    .throwOnError()
  return data.map((card) => ({ ...card, types: card.types as string[] }))
}

export type FoundPokemonCard = Awaited<ReturnType<typeof findCards>>[number]
