import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { sendWithRetries } from '@/lib/backend/send-with-retries'
import { supabase } from '@/lib/backend/supabase'
import { unpublishDeck } from '@/lib/saved-decks.functions'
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

/** The public copy of a deck in this browser, if the member has published it. There is at most one. */
export const publicCopyQuery = (userId: string | undefined, deckId: string) =>
  queryOptions({
    queryKey: ['saved-decks', 'copy', userId, deckId],
    queryFn: async (): Promise<SavedDeck | null> => {
      const { data } = await supabase
        .from('my_saved_decks')
        .select(SAVED_DECK_COLUMNS)
        .eq('source_deck_id', deckId)
        .in('visibility', SHOWN)
        .maybeSingle()
        .throwOnError()
      // A view's columns are all typed as nullable.
      return data as SavedDeck | null
    },
    staleTime: 0,
    // Another tab may publish or unpublish the deck.
    refetchOnWindowFocus: true,
    refetchOnReconnect: true,
    // Publishing and deleting wait for this read, so it must fail immediately when offline, not pause.
    networkMode: 'always',
  })

export async function withdrawPublicCopy(queryClient: QueryClient, userId: string, deckId: string) {
  const query = publicCopyQuery(userId, deckId)
  const copy = await queryClient.fetchQuery(query)
  if (copy) await sendWithRetries(() => unpublishDeck({ data: { id: copy.id } }))
  queryClient.setQueryData(query.queryKey, null)
  markSavedDecksStale(queryClient)
}

/** Key of the mutation that publishes a deck. */
export const publishingKey = (deckId: string) => ['publish-deck', deckId]

export const NEEDS_ACCOUNT = 'Sign in to publish or unpublish a deck.'

export async function countPublicDecks(): Promise<number> {
  const { count } = await supabase
    .from('saved_decks')
    .select('id', { count: 'exact', head: true })
    .in('visibility', SHOWN)
    .throwOnError()
  return count ?? 0
}

/**
 * Key prefixes of all lists of saved decks: the deck library's, the practice board's, the console's and the
 * meta page's.
 */
export const SAVED_DECK_LISTS = [['deck-library'], ['saved-decks'], ['eco', 'meta-snapshot']]

export function markSavedDecksStale(queryClient: QueryClient): void {
  for (const queryKey of SAVED_DECK_LISTS) void queryClient.invalidateQueries({ queryKey })
}
