/*
 * Gives the starter, public and own decks one common shape, whichever source is chosen. Two
 * queries are declared, at most one is enabled, and its rows are converted to library decks.
 */
import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { type LibrarySource, rowToDeck, STARTER_LIBRARY } from './library-deck'
import { ownDecksQuery, shownDecksQuery } from './library-queries'

/** The decks of one source. Only that source is fetched. */
export function useDeckLibrary(source: LibrarySource) {
  const { user } = useAuth()
  const signedIn = user !== null
  // Hooks must run in the same order on every render, so `enabled` makes the choice instead of a
  // condition around the calls.
  const own = useQuery({ ...ownDecksQuery('deck-library', user?.id), enabled: source === 'mine' && signedIn })
  const shown = useQuery({ ...shownDecksQuery('deck-library', 'public'), enabled: source === 'public' })
  const { data: rows, isLoading, error, refetch } = source === 'mine' ? own : shown

  return useMemo(() => {
    const always = { signedIn, retry: () => void refetch() }
    // For "starter", `shown` was selected above but is disabled, so its state is ignored here.
    if (source === 'starter') return { ...always, decks: STARTER_LIBRARY, loading: false, error: null }
    const decks = (rows ?? []).map((row) => rowToDeck(row, source))
    // An error is passed on only without rows, so a failed refetch leaves the loaded decks on
    // screen.
    return { ...always, decks, loading: isLoading, error: rows ? null : error }
  }, [source, signedIn, rows, isLoading, error, refetch])
}
