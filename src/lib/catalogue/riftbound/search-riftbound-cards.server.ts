/*
 * Looks up Riftbound cards through a database function, returns at most the given number, and
 * answers blank text without a query.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { RIFTBOUND_CARD_COLUMNS, toRiftboundCard } from './riftbound-card'

export async function findRiftboundCards(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .rpc('search_riftbound_cards', { _text: text })
    .select(RIFTBOUND_CARD_COLUMNS)
    .limit(limit)
    .throwOnError()
  return data.map(toRiftboundCard)
}
