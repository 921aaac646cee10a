import { useQueryClient } from '@tanstack/react-query'
import { toast } from '@/lib/base/toast'
import { unpublishDeck } from '@/lib/saved-decks.functions'
import { tryDeleteDeck, trySaveDeck } from './deck-actions'
import { markSavedDecksStale, publishRefusal } from './publishing/publishing-queries'
import { getDeck } from './store/holvane-decks'
import { NOT_PUBLISHED } from './working-deck'

/**
 * Deletes a deck of this browser and answers whether it is gone. Its published version goes first: only the deck
 * knows which one that is.
 */
export function useDeleteDeck() {
  const queryClient = useQueryClient()
  return async (deckId: string): Promise<boolean> => {
    const { publishedSnapshotId: id, publishDetails } = getDeck(deckId) ?? {}
    if (id || publishDetails) {
      try {
        await unpublishDeck({ data: { id, source_deck_id: deckId } })
      } catch (error) {
        const state = id
          ? 'The deck is still here and published.'
          : 'The deck is still here, and may be public.'
        toast.error(state, { description: publishRefusal(error) })
        return false
      }
      markSavedDecksStale(queryClient)
      const deck = getDeck(deckId)
      // The builder may have the deck open, and must not go on updating what is gone.
      if (deck) trySaveDeck({ ...deck, ...NOT_PUBLISHED })
    }
    return tryDeleteDeck(deckId)
  }
}
