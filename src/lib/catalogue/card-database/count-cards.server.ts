import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'

type CardTable =
  'gundam_yuyutei_prices' | 'lorcana_scrydex_cards' | 'op_en_scrydex_cards' | 'riftbound_scrydex_cards'

/**
 * Returns 0 if counting fails, so that the game picker hides only this game instead of failing altogether.
 */
export async function countCards(table: CardTable): Promise<number> {
  const { count, error } = await supabaseAdmin.from(table).select('*', { count: 'exact', head: true })
  if (error) console.error(`[card-database] ${table} cannot be counted:`, error)
  return count ?? 0
}
