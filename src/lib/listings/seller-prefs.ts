import { queryOptions } from '@tanstack/react-query'
import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'

/** The terms a seller usually offers. Every field is a column of `listings`, too. */
export type SellerPrefs = Omit<Tables<'seller_preferences'>, 'user_id' | 'updated_at' | 'shipping_notes'> & {
  shipping_notes: string
}

export const EMPTY_PREFS: SellerPrefs = {
  gcash_accepted: false,
  maya_accepted: false,
  downpayment_accepted: false,
  reservation_available: false,
  show_sold_price: true,
  shipping_available: true,
  ships_lbc: false,
  ships_jnt: false,
  ships_lalamove: false,
  same_day_delivery: false,
  shipping_notes: '',
  meetup_available: false,
  meetup_locations: [],
}

const COLUMNS = Object.keys(EMPTY_PREFS).join(', ') as '*'

const toSellerPrefs = (row: Tables<'seller_preferences'>): SellerPrefs => ({
  ...row,
  shipping_notes: row.shipping_notes ?? '',
})

export const sellerPrefsQuery = (userId: string) =>
  queryOptions({ queryKey: ['seller-prefs', userId], queryFn: () => loadSellerPrefs(userId) })

/** Returns the seller's saved terms, or `null` if there are none. */
export async function loadSellerPrefs(userId: string): Promise<SellerPrefs | null> {
  const { data } = await supabase
    .from('seller_preferences')
    .select(COLUMNS)
    .eq('user_id', userId)
    .maybeSingle()
    .throwOnError()
  return data && toSellerPrefs(data)
}

/**
 * Saves the given terms and returns all of the seller's terms. Omitted fields keep their saved values, or
 * start as in `EMPTY_PREFS`.
 */
export async function saveSellerPrefs(userId: string, prefs: Partial<SellerPrefs>): Promise<SellerPrefs> {
  const { data } = await supabase
    .from('seller_preferences')
    .upsert({ ...prefs, user_id: userId }, { onConflict: 'user_id' })
    .select(COLUMNS)
    .single()
    .throwOnError()
  return toSellerPrefs(data)
}

export async function resetSellerPrefs(userId: string) {
  await supabase.from('seller_preferences').delete().eq('user_id', userId).throwOnError()
}

/** Returns the terms that differ from `start`, so that the others keep their saved values. */
export function findChangedPrefs(prefs: Partial<SellerPrefs>, start = EMPTY_PREFS): Partial<SellerPrefs> {
  return Object.fromEntries(
    Object.entries(prefs).filter(
      ([name, value]) => String(value) !== String(start[name as keyof SellerPrefs]),
    ),
  )
}
