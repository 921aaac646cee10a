import type { Tables } from '@/lib/backend/database-types'
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { buildNormalizedSearchText, deriveAliases } from './pokemon-rows'

type NamedCard = Pick<Tables<'pokemon_cards'>, 'card_id' | 'name' | 'set_name' | 'number' | 'rarity'>

const selectCards = () =>
  supabaseAdmin.from('pokemon_cards').select('card_id, name, set_name, number, rarity')

export async function editAliases({ cardId, aliases: typed }: { cardId: string; aliases: string[] }) {
  const aliases = [...new Set(typed.map((alias) => alias.trim()).filter(Boolean))]
  const { data: card } = await selectCards().eq('card_id', cardId).maybeSingle().throwOnError()
  if (!card) throw new Error('Card not found')
  await writeAliases(card, aliases)
  return { cardId, aliases }
}

/** Replaces the aliases of every Japanese card, including those edited by hand. */
export async function deriveAllAliases() {
  const cards = await readAll(() => selectCards().eq('language', 'jp').order('card_id'))
  let aliased = 0
  for (const card of cards) {
    const aliases = deriveAliases(card.name)
    await writeAliases(card, aliases)
    aliased += aliases.length
  }
  return { scanned: cards.length, updated: cards.length, aliased }
}

function writeAliases({ card_id, name, set_name, number, rarity }: NamedCard, aliases: string[]) {
  const searchText = buildNormalizedSearchText([name, ...aliases, set_name, card_id, number, rarity])
  return supabaseAdmin
    .from('pokemon_cards')
    .update({ search_aliases: aliases, normalized_search_text: searchText })
    .eq('card_id', card_id)
    .throwOnError()
}
