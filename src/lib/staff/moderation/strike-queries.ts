import { queryOptions } from '@tanstack/react-query'
import { useRef } from 'react'
import { supabase } from '@/lib/backend/supabase'
import { newId } from '@/lib/base/new-id'
import { useStaffAction } from '@/lib/staff/staff-action'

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

const STANDS_ALREADY = '23505'

type Struck = { sellerId: string; listingId?: string; success?: string }

/**
 * Asks for the reason; without one there is no strike. After a failure the prompt starts with the last reason, and what
 * is sent then is the same strike: it may have been stored already. The database writes the log.
 */
export function useStrike() {
  const { run } = useStaffAction()
  const next = useRef<{ id: string; reason: string }>(null)

  return async ({ sellerId, listingId, success }: Struck) => {
    const reason = window.prompt('Reason for strike?', next.current?.reason)
    if (!reason?.trim()) return
    const strike = { id: next.current?.id ?? newId(), reason }
    next.current = strike
    const finish = () => {
      if (next.current?.id === strike.id) next.current = null
    }
    await run({
      async write() {
        try {
          const total = await addStrike(strike, sellerId, listingId)
          finish()
          return total
        } catch (error) {
          if ((error as { code?: string }).code === STANDS_ALREADY) finish()
          throw error
        }
      },
      success: success ?? ((total) => `Strike added (total: ${total})`),
      stale: ['admin-users', 'admin-strikes', 'admin-logs', 'admin-trust-suspicious', 'admin-listing-detail'],
    })
  }
}

async function addStrike(
  { id, reason }: { id: string; reason: string },
  sellerId: string,
  listingId?: string,
) {
  const strike = {
    _id: id,
    _seller_id: sellerId,
    _reason: reason,
    _severity: 'minor',
    _listing_id: listingId,
  }
  return (await supabase.rpc('add_seller_strike', strike).throwOnError()).data
}
