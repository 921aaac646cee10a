import { holdsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { RIFTBOUND_CARD_COLUMNS, toRiftboundCard } from './riftbound-card'

const SEARCHED = ['name', 'scrydex_id', 'number', 'printed_number', 'expansion_code', 'rarity', 'type']

export async function findRiftboundCards(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .from('riftbound_scrydex_cards')
    .select(RIFTBOUND_CARD_COLUMNS)
    .or(SEARCHED.map((column) => holdsText(column, text)).join(','))
    .order('expansion_sort_order', { nullsFirst: false })
    .order('scrydex_id')
    .limit(limit)
    .throwOnError()
  return data.map(toRiftboundCard)
}
