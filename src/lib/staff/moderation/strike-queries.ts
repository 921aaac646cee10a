import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import type { StaffAction } from '@/lib/staff/staff-action'

export const STRIKES_LIMIT = 100

export const strikesQuery = () => queryOptions({ queryKey: ['admin-strikes'], queryFn: fetchStrikes })

export type Strike = Awaited<ReturnType<typeof fetchStrikes>>[number]

async function fetchStrikes() {
  const { data } = await supabase
    .from('seller_strikes')
    .select('*, seller:profiles!seller_strikes_seller_id_fkey (display_name, username, strike_count, banned)')
    .order('created_at', { ascending: false })
    .limit(STRIKES_LIMIT)
    .throwOnError()
  return data
}

/** Asks for the reason; without one there is no strike. The database writes the log. */
export function issueStrike(
  sellerId: string,
  listingId?: string,
  success?: string,
): StaffAction<number> | null {
  const reason = window.prompt('Reason for strike?')
  if (!reason?.trim()) return null
  const strike = { _seller_id: sellerId, _reason: reason, _severity: 'minor', _listing_id: listingId }
  return {
    write: async () => (await supabase.rpc('add_seller_strike', strike).throwOnError()).data,
    success: success ?? ((total) => `Strike added (total: ${total})`),
    stale: ['admin-users', 'admin-strikes', 'admin-logs', 'admin-trust-suspicious', 'admin-listing-detail'],
  }
}
