/*
 * Derives a key from the card's details and passes it to `useMark`, with the details and a
 * callback for changes. The callback marks the watch queries as stale, shows a toast and, for a
 * new watch only, sends a signal.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useMark } from '@/lib/backend/use-mark'
import { toast } from '@/lib/base/toast'
import { deriveCardKey } from '@/lib/catalogue/cards/card-keys'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'
import { markWatchesStale } from './watch-queries'

export type WatchedCard = Partial<
  Record<'set_code' | 'set_name' | 'card_number' | 'title' | 'name', string | null>
>

/** Watches or unwatches a whole card, as opposed to a single variant with alerts. */
export function useCardWatch(card: WatchedCard) {
  const queryClient = useQueryClient()
  const cardKey = deriveCardKey(card)
  const name = card.name || card.title || null
  // `||` rather than `??`, so that empty text also falls through to the next value or `null`.
  const details = {
    set_code: card.set_code || card.set_name || null,
    card_number: card.card_number || null,
    name,
  }
  function reportChange(isWatching: boolean) {
    void markWatchesStale(queryClient)
    toast.success(isWatching ? 'Watching this card' : 'Stopped watching')
    if (!isWatching) return
    const setName = card.set_name || card.set_code || null
    void trackSignal({ type: 'watch_card', setName, meta: { card_key: cardKey, name } })
  }
  // An empty key identifies no card, so it can't be watched.
  return { canWatch: cardKey !== '', ...useMark('card_watches', cardKey, reportChange, details) }
}
