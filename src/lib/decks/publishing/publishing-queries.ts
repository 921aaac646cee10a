import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { messageOf } from '@/lib/base/message-of'
import { SAVED_DECK_COLUMNS, type SavedDeck } from './saved-deck'

const LISTED = 500
const SHOWN = ['public', 'featured']

export const publicDecksQuery = () =>
  queryOptions({
    queryKey: ['deck-library', 'public', 'browser'],
    queryFn: async (): Promise<SavedDeck[]> => {
      const { data } = await supabase
        .from('saved_decks')
        .select(SAVED_DECK_COLUMNS)
        .in('visibility', SHOWN)
        .order('updated_at', { ascending: false })
        .limit(LISTED)
        .throwOnError()
      return data
    },
  })

/** The public copy of a member's deck, for a browser that never learnt its id. */
export const publicCopyQuery = (userId: string | undefined, deckId: string) =>
  queryOptions({
    queryKey: ['saved-decks', 'copy', userId, deckId],
    queryFn: async (): Promise<string | null> => {
      const { data } = await supabase
        .from('my_saved_decks')
        .select('id')
        .eq('source_deck_id', deckId)
        .in('visibility', SHOWN)
        .maybeSingle()
        .throwOnError()
      return data?.id ?? null
    },
    staleTime: 0,
    refetchOnReconnect: true,
  })

export async function countPublicDecks(): Promise<number> {
  const { count } = await supabase
    .from('saved_decks')
    .select('id', { count: 'exact', head: true })
    .in('visibility', SHOWN)
    .throwOnError()
  return count ?? 0
}

/** Every list of saved decks: the deck library's, the practice board's, the console's and the meta page's. */
export function markSavedDecksStale(queryClient: QueryClient): void {
  for (const queryKey of [['deck-library'], ['saved-decks'], ['eco', 'meta-snapshot']]) {
    void queryClient.invalidateQueries({ queryKey })
  }
}

export function publishRefusal(error: unknown): string {
  const message = messageOf(error)
  return message.startsWith('Unauthorized') ? 'Sign in to publish or unpublish a deck.' : message
}
