/*
 * Loads a member's rows of `card_watches` and caches them by user id.
 */
import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'

export type SavedCard = Awaited<ReturnType<typeof fetchSavedCards>>[number]

/** The cards that a member watches, the latest first. */
export const savedCardsQuery = (userId: string) =>
  queryOptions({ queryKey: ['saved-cards', userId], queryFn: () => fetchSavedCards(userId) })

function fetchSavedCards(userId: string) {
  // The order by `id` settles ties in `created_at`, so that rows keep their place from one read to
  // the next.
  return readAll(() =>
    supabase
      .from('card_watches')
      .select('id, card_key, card_number, set_code, name')
      .eq('user_id', userId)
      .order('created_at', { ascending: false })
      .order('id'),
  )
}
