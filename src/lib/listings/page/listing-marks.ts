import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { readAfterWrite } from '@/lib/backend/read-after-write'
import { explainRefusal } from '@/lib/backend/require-row'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'

/** The marks that a member can set on a listing. Their tables have one row per member and listing. */
const MARKS = {
  wishlists: {
    stateKey: 'wishlist-has',
    totalKey: 'saves-count',
    added: 'Saved to wishlist',
    removed: 'Removed from wishlist',
  },
  listing_interest: {
    stateKey: 'listing-interest-has',
    totalKey: 'listing-interest-count',
    added: "You're on the backup list. The seller will see your interest.",
    removed: 'Removed from queue',
  },
} as const

type MarkTable = keyof typeof MARKS
type Change = { userId: string; isOn: boolean }

export function useListingMark(table: MarkTable, listingId: string): { isOn: boolean; toggle: () => void } {
  const mark = MARKS[table]
  const { user } = useAuth()
  const passGate = useSignInGate(`/listing/${listingId}`)
  const queryClient = useQueryClient()
  const stored = useQuery({ ...markQuery(table, listingId, user?.id ?? ''), enabled: user !== null })
  const mutationKey = [table, listingId]
  const change = useMutation({
    mutationKey,
    mutationFn: (wanted: Change) => storeMark(table, listingId, wanted),
    onSuccess: async (_, { userId, isOn }) => {
      toast.success(isOn ? mark.added : mark.removed)
      queryClient.invalidateQueries({ queryKey: [mark.totalKey, listingId] })
      if (table === 'wishlists') {
        queryClient.invalidateQueries({ queryKey: ['wishlist', userId] })
        queryClient.invalidateQueries({ queryKey: ['saved-listings', userId] })
      }
      // The change counts as running until the new state was read, so the button never flickers back.
      await readAfterWrite(queryClient, [mark.stateKey, listingId])
    },
  })
  const isOn = change.isPending ? change.variables.isOn : (stored.data ?? false)

  function toggle() {
    const userId = passGate()
    // Checks the cache, since two quick clicks may both come before the next render.
    if (!userId || queryClient.isMutating({ mutationKey }) > 0) return
    change.mutate({ userId, isOn: !isOn })
  }
  return { isOn, toggle }
}

const markQuery = (table: MarkTable, listingId: string, userId: string) =>
  queryOptions({
    queryKey: [MARKS[table].stateKey, listingId, userId],
    queryFn: async () => {
      const { data } = await supabase
        .from(table)
        .select('id')
        .match({ user_id: userId, listing_id: listingId })
        .maybeSingle()
        .throwOnError()
      return data !== null
    },
  })

async function storeMark(table: MarkTable, listingId: string, { userId, isOn }: Change) {
  const row = { user_id: userId, listing_id: listingId }
  const change = isOn
    ? // It may be there already, from another tab.
      supabase.from(table).upsert(row, { onConflict: 'user_id,listing_id', ignoreDuplicates: true })
    : supabase.from(table).delete().match(row)
  const { error } = await change
  if (error) throw explainRefusal(error, 'This listing is no longer available.')
}
