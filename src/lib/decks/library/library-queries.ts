/*
 * Builds the query options for a user's own decks and for decks shown to others, with cache keys
 * that start with the shelf.
 */
import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { listSavedDecks } from '@/lib/saved-decks.functions'
import { SAVED_DECK_COLUMNS, type SavedDeck } from '../publishing/saved-deck'

/**
 * First part of the query key. The deck pickers use `deck-library`; the load dialog and the console use
 * `saved-decks`.
 */
type Shelf = 'deck-library' | 'saved-decks'

const LISTED: Record<Shelf, number> = { 'deck-library': 500, 'saved-decks': 200 }

/**
 * The user id is only part of the key, which keeps the cached decks of different users apart; the
 * request itself sends just the scope.
 */
export const ownDecksQuery = (shelf: Shelf, userId: string | undefined) =>
  queryOptions({
    queryKey: [shelf, 'mine', userId],
    queryFn: (): Promise<SavedDeck[]> => listSavedDecks({ data: { scope: 'mine' } }),
  })

/**
 * The shelf must be in the key because it sets the limit: a cached list of 200 would otherwise
 * serve a picker that asks for 500.
 */
export const shownDecksQuery = (shelf: Shelf, visibility: 'public' | 'featured') =>
  queryOptions({
    queryKey: [shelf, visibility],
    queryFn: async (): Promise<SavedDeck[]> => {
      const { data } = await supabase
        .from('saved_decks')
        .select(SAVED_DECK_COLUMNS)
        .eq('visibility', visibility)
        .order('updated_at', { ascending: false })
        .limit(LISTED[shelf])
        .throwOnError()
      return data
    },
  })
