/*
 * Answers questions about the cached PPT data: its status, and its sets, jobs and cards. The lists
 * come from the database alone, while the status may also ping the provider. Listing jobs writes
 * as well, because it first closes the rows of interrupted runs. The queries here throw on a
 * database error.
 */
import { containsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { getPptConfig, pingPpt } from '@/lib/ppt.server'
import { closeInterruptedJobs } from '../job-lifecycle.server'
import { asRecord, pickText } from '../lenient-readers'

/**
 * With `head`, the database returns the exact count but no rows.
 */
async function countRows(table: 'pokemon_ppt_sets' | 'pokemon_ppt_cards') {
  const { count } = await supabaseAdmin
    .from(table)
    .select('id', { count: 'exact', head: true })
    .throwOnError()
  return count ?? 0
}

/** If an API key is set, each call sends a request to the provider. */
export async function readStatus() {
  const config = getPptConfig()
  // The three queries don't depend on each other, so they run in parallel. If no job has succeeded
  // yet, maybeSingle gives null and `lastSuccessAt` becomes null.
  const [{ data: lastSuccess }, cachedSetCount, cachedCardCount] = await Promise.all([
    supabaseAdmin
      .from('pokemon_ppt_sync_jobs')
      .select('finished_at')
      .eq('status', 'success')
      .order('finished_at', { ascending: false, nullsFirst: false })
      .limit(1)
      .maybeSingle()
      .throwOnError(),
    countRows('pokemon_ppt_sets'),
    countRows('pokemon_ppt_cards'),
  ])
  // The ping waits for the queries, so no request goes out if one of them fails. Without a
  // configured key, it is null.
  const ping = config.configured ? await pingPpt() : null
  return { ...config, lastSuccessAt: lastSuccess?.finished_at ?? null, cachedSetCount, cachedCardCount, ping }
}

export async function listSets() {
  const { data } = await supabaseAdmin
    .from('pokemon_ppt_sets')
    .select(
      'provider_set_id, tcg_player_numeric_id, set_code, name, series, language, card_count, release_date, last_synced_at',
    )
    .order('release_date', { ascending: false, nullsFirst: false })
    .limit(500)
    .throwOnError()
  return data
}

export async function listJobs() {
  // This must finish before the query below, or dead runs would still be listed as "running". If
  // it fails, that is only logged and the list is read anyway.
  await closeInterruptedJobs('pokemon_ppt_sync_jobs')
  const { data } = await supabaseAdmin
    .from('pokemon_ppt_sync_jobs')
    .select('*')
    .order('created_at', { ascending: false })
    .limit(50)
    .throwOnError()
  return data
}

type CardFilter = { providerSetId?: string; search?: string; limit: number }

/**
 * Lists cached cards, the most recently updated first. An empty set id or search text counts as no
 * filter.
 */
export async function listCards({ providerSetId, search, limit }: CardFilter) {
  let cards = supabaseAdmin
    .from('pokemon_ppt_cards')
    .select(
      'provider_card_id, provider_set_id, set_code, name, number, rarity, raw_price, image_url, last_synced_at, raw_payload',
    )
  if (providerSetId) cards = cards.eq('provider_set_id', providerSetId)
  if (search) cards = cards.or(containsText('name', search))
  // Cards written together share one `updated_at`, so the card id is needed to keep their order
  // stable.
  const { data } = await cards
    .order('updated_at', { ascending: false })
    .order('provider_card_id')
    .limit(limit)
    .throwOnError()
  // The raw payload is fetched just for the three ids in it and is left out of the result. Numeric
  // ids become strings, and missing ones null.
  return data.map(({ raw_payload, ...card }) => {
    const { tcgPlayerId, cardId, id } = asRecord(raw_payload)
    return { ...card, tcg_player_id: pickText(tcgPlayerId), card_id: pickText(cardId), raw_id: pickText(id) }
  })
}
