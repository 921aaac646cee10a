import { queryOptions, useQueryClient } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { useSaveRow } from '@/lib/backend/use-save-row'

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

const SHOW_STRIKES = [
  'admin-users',
  'admin-strikes',
  'admin-logs',
  'admin-trust-suspicious',
  'admin-listing-detail',
]

/** Adds strikes for one seller. The database writes the log entries. */
export function useStrike(_seller_id: string, _listing_id?: string, success?: string) {
  const queryClient = useQueryClient()
  const adding = useSaveRow({
    async mutationFn(_reason: string, { id, store }) {
      const strike = { _id: id, _seller_id, _reason, _severity: 'minor', _listing_id }
      return store('seller_strikes', () => supabase.rpc('add_seller_strike', strike).throwOnError())
    },
    success: (answer) => success ?? (answer ? `Strike added (total: ${answer.data})` : 'Strike added'),
    onSettled() {
      for (const key of SHOW_STRIKES) void queryClient.invalidateQueries({ queryKey: [key] })
    },
  })

  /**
   * Asks for the reason, which is required. After a failure, the prompt is prefilled with the last reason.
   */
  function strike() {
    const reason = window.prompt('Reason for strike?', adding.isError ? adding.variables : '')
    if (reason?.trim()) adding.mutate(reason)
  }
  return { strike, isPending: adding.isPending }
}
