import { holdsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { LORCANA_CARD_COLUMNS, withPrintings } from './lorcana-cards.server'
import { lorcanaPrintingName } from './lorcana-printings'

const SEARCHED = [
  'scrydex_id',
  'name',
  'version',
  'expansion_name',
  'expansion_id',
  'expansion_code',
  'number',
  'rarity',
]

/** Finds cards, with one hit for each of their prints. */
export async function findLorcanaPrints(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .from('lorcana_scrydex_cards')
    .select(LORCANA_CARD_COLUMNS)
    .or(SEARCHED.map((column) => holdsText(column, text)).join(','))
    .order('name')
    .order('scrydex_id')
    .limit(limit)
    .throwOnError()
  const prints = await withPrintings(data)
  return prints.slice(0, limit).map((print) => ({ ...print, display_title: lorcanaPrintingName(print) }))
}
