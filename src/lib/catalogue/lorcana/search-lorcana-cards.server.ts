import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { LORCANA_CARD_COLUMNS, withPrintings } from './lorcana-cards.server'
import { lorcanaPrintingName } from './lorcana-printings'

/** Finds cards, with one hit for each of their prints. */
export async function findLorcanaPrints(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .rpc('search_lorcana_cards', { _text: text })
    .select(LORCANA_CARD_COLUMNS)
    .limit(limit)
    .throwOnError()
  const prints = await withPrintings(data)
  return prints.slice(0, limit).map((print) => ({ ...print, display_title: lorcanaPrintingName(print) }))
}
