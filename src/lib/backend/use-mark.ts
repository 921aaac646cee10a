import { skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { explainRefusal } from './require-row'
import { supabase } from './supabase'

/** The tables of saves, watches and follows, each with the column that refers to what is marked. */
const COLUMNS = {
  wishlists: 'listing_id',
  listing_interest: 'listing_id',
  auction_watches: 'auction_id',
  card_watches: 'card_key',
  lf_saves: 'lf_post_id',
  lf_follows: 'lf_post_id',
  breaker_follows: 'breaker_id',
} as const

const QUERY_NAMES = {
  wishlists: 'wishlist-has',
  listing_interest: 'listing-interest-has',
  auction_watches: 'auction-watch',
  card_watches: 'card-watch',
  lf_follows: 'lf-follow',
  breaker_follows: 'breaker-follow',
} as const

type MarkTable = keyof typeof COLUMNS
type ReadableTable = keyof typeof QUERY_NAMES
export type MarkChange = { userId: string; isOn: boolean }

/** Returns the start of a mark's query key. The user's id follows. */
export const markKey = (table: ReadableTable, id: string) => [QUERY_NAMES[table], id]

/**
 * Reads and toggles one of the user's marks. `onChange` runs after each saved change, and `change` stays
 * pending until its promise resolves. `details` are saved in the other columns of a new mark.
 */
export function useMark(
  table: ReadableTable,
  id: string,
  onChange: (isOn: boolean) => unknown,
  details?: object,
) {
  const userId = useAuth().user?.id
  const queryClient = useQueryClient()
  const { data: isOn = false } = useQuery({
    queryKey: [...markKey(table, id), userId],
    queryFn: userId && id ? () => fetchIsMarked(table, id, userId) : skipToken,
  })
  // Each item has its own key, because the page may open another one during the request.
  const mutationKey = markKey(table, id)
  const change = useMutation({
    mutationKey,
    mutationFn: (wanted: MarkChange) => storeMark(table, id, wanted, details),
    onSuccess: async (_, wanted) => {
      const queryKey = [...markKey(table, id), wanted.userId]
      // A pending first read would overwrite this with the old state.
      await queryClient.cancelQueries({ queryKey })
      queryClient.setQueryData(queryKey, wanted.isOn)
      await onChange(wanted.isOn)
    },
  })

  /** Does nothing without a user, so that it can be called with the result of `useSignInGate`. */
  function toggle(userId: string | null) {
    // Checks the cache for a pending change, since two quick clicks may both come before the next render.
    if (userId && queryClient.isMutating({ mutationKey }) === 0) change.mutate({ userId, isOn: !isOn })
  }
  return { isOn, change, toggle }
}

async function fetchIsMarked(table: MarkTable, id: string, userId: string) {
  const own = supabase
    .from(table)
    .select('id')
    .match({ user_id: userId, [COLUMNS[table]]: id })
  return (await own.throwOnError()).data.length > 0
}

/** Saves or removes a mark. It isn't an error if another tab has done that already. */
export async function storeMark(
  table: MarkTable,
  id: string,
  { userId, isOn }: MarkChange,
  details?: object,
) {
  const column = COLUMNS[table]
  const own = { user_id: userId, [column]: id }
  const marks = supabase.from(table)
  const ifMissing = { onConflict: `user_id,${column}`, ignoreDuplicates: true }
  const change = isOn ? marks.upsert({ ...own, ...details } as never, ifMissing) : marks.delete().match(own)
  try {
    await change.throwOnError()
  } catch (error) {
    const thing = column === 'listing_id' ? 'This listing' : 'This'
    throw explainRefusal(error as Error, `${thing} is no longer available.`)
  }
}
