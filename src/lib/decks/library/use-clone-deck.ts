/*
 * Clones a deck under the id that the save attempt supplies, then marks the saved decks stale so
 * that lists can pick up the copy.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { markSavedDecksStale } from '@/lib/decks/publishing/publishing-queries'
import { cloneSavedDeck } from '@/lib/saved-decks.functions'

type ClonedDeck = { id: string; deck_name: string }

/** Copies a public deck, or one of the member's own, to the member's decks. */
export function useCloneDeck(success: (deck: ClonedDeck) => string) {
  const queryClient = useQueryClient()
  return useSaveRow({
    mutationFn: ({ id }: ClonedDeck, row) =>
      row.store('saved_decks', () => cloneSavedDeck({ data: { id, new_id: row.id } })),
    about: ({ id }) => id,
    // The message is built from the deck that was copied, not from the returned copy.
    success: (_copy, deck) => success(deck),
    onSuccess: () => markSavedDecksStale(queryClient),
  })
}
