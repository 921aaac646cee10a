/*
 * Reads the lists and the connection status for the Pokémon admin pages. The functions are
 * independent of each other and only read. The card, event and expansion lists are capped, so a
 * full list may not be everything.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { POKEMON } from '@/lib/scrydex.server'
import { countRows, readConnection } from '../status.server'

/**
 * Postgres puts nulls first in descending order, which would fill the top of a capped list with
 * undated rows.
 */
const NEWEST_FIRST = { ascending: false, nullsFirst: false }

export async function readPokemonStatus() {
  const cachedCardCount = await countRows(POKEMON, 'cards')
  // Only whether the secret is set goes into the result, never its value.
  const hasWebhookSecret = Boolean(process.env.SCRYDEX_WEBHOOK_SECRET)
  return { ...(await readConnection(POKEMON)), hasWebhookSecret, cachedCardCount }
}

/**
 * Lists cards whose link to a catalogue card is still null, grouped by expansion.
 */
export async function readUnmatchedCards() {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_cards')
    .select('scrydex_id, name, expansion_name, number, rarity, language_code, images, match_confidence')
    .is('holvane_card_id', null)
    .order('expansion_name', { nullsFirst: false })
    .order('expansion_sort_order')
    .limit(100)
    .throwOnError()
  return data
}

/**
 * An empty `match` adds no filter, so without `expansionId` the newest cards of all expansions are
 * returned.
 */
export async function readRecentCards({ expansionId, limit }: { expansionId?: string; limit: number }) {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_cards')
    .select(
      'scrydex_id, name, number, rarity, expansion_id, expansion_name, language_code, images, holvane_card_id, last_synced_at',
    )
    .match(expansionId ? { expansion_id: expansionId } : {})
    .order('last_synced_at', NEWEST_FIRST)
    .order('expansion_sort_order')
    .limit(limit)
    .throwOnError()
  return data
}

export async function readWebhookEvents() {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_webhook_events')
    .select('*')
    .order('received_at', NEWEST_FIRST)
    .limit(50)
    .throwOnError()
  return data
}

/**
 * Expansions released on the same day are ordered by id, so that the list and its cut at 500 stay
 * the same between calls.
 */
export async function readPokemonExpansions() {
  const { data } = await supabaseAdmin
    .from('pokemon_scrydex_expansions')
    .select('expansion_id, name, series, release_date, card_count, language_code, last_synced_at')
    .order('release_date', NEWEST_FIRST)
    .order('expansion_id')
    .limit(500)
    .throwOnError()
  return data
}
