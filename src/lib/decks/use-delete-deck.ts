import { useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { messageOf } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import { tryDeleteDeck, trySaveDeck } from './deck-actions'
import { NEEDS_ACCOUNT, publishingKey, withdrawPublicCopy } from './publishing/publishing-queries'
import { getDeck } from './store/holvane-decks'

/**
 * Returns a function that deletes a deck from this browser and returns whether it is gone. The published
 * version is deleted first: without the deck, the member could no longer unpublish it.
 */
export function useDeleteDeck() {
  const { user } = useAuth()
  const queryClient = useQueryClient()

  async function withdraw(deckId: string, publishedBy: string) {
    if (!user) throw new Error(NEEDS_ACCOUNT)
    if (user.id !== publishedBy)
      throw new Error('Only the account that published this deck can unpublish it.')
    if (queryClient.isMutating({ mutationKey: publishingKey(deckId) }))
      throw new Error('It is being published right now.')
    await withdrawPublicCopy(queryClient, user.id, deckId)
  }

  return async (deckId: string): Promise<boolean> => {
    const publishedBy = getDeck(deckId)?.publishedBy
    if (publishedBy) {
      try {
        await withdraw(deckId, publishedBy)
      } catch (error) {
        toast.error('The deck is still here, and may be public.', { description: messageOf(error) })
        return false
      }
      const deck = getDeck(deckId)
      // The builder may have the deck open and save it again, so its copy must lose `publishedBy`, too.
      if (deck) trySaveDeck({ ...deck, publishedBy: null })
    }
    return tryDeleteDeck(deckId)
  }
}
