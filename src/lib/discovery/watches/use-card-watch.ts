import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { deriveCardKey } from '@/lib/catalogue/cards/card-keys'
import { addMark } from '@/lib/community/own-marks'
import { trackSignal } from '@/lib/discovery/interest/interest-signals'
import { markWatchesStale } from './watch-queries'

export type WatchedCard = Partial<
  Record<'set_code' | 'set_name' | 'card_number' | 'title' | 'name', string | null>
>

/** The watch of a whole card, without alerts. */
export function useCardWatch(card: WatchedCard) {
  const { user } = useAuth()
  const queryClient = useQueryClient()
  const cardKey = deriveCardKey(card)
  const name = card.name || card.title || null
  const queryKey = ['card-watch', user?.id, cardKey]

  const { data: isWatching = false } = useQuery({
    queryKey,
    enabled: Boolean(user && cardKey),
    queryFn: async () => {
      const own = supabase.from('card_watches').select('id').match({ user_id: user?.id, card_key: cardKey })
      return (await own.maybeSingle().throwOnError()).data !== null
    },
  })

  const toggle = useMutation({
    // Each card has its own key, because the page may open another card during the request.
    mutationKey: queryKey,
    mutationFn: async ({ userId, isOn }: { userId: string; isOn: boolean }) => {
      const watches = supabase.from('card_watches')
      const own = { user_id: userId, card_key: cardKey }
      if (!isOn) return void (await watches.delete().match(own).throwOnError())
      const facts = {
        set_code: card.set_code || card.set_name || null,
        card_number: card.card_number || null,
        name,
      }
      await addMark(watches.insert({ ...own, ...facts }))
    },
    onSuccess: async (_, { isOn: isNowWatching }) => {
      // A pending first read would put the old state back.
      await queryClient.cancelQueries({ queryKey })
      queryClient.setQueryData(queryKey, isNowWatching)
      void markWatchesStale(queryClient)
      toast.success(isNowWatching ? 'Watching this card' : 'Stopped watching')
      if (!isNowWatching) return
      const setName = card.set_name || card.set_code || null
      void trackSignal({ type: 'watch_card', setName, meta: { card_key: cardKey, name } })
    },
    onError: (error) => toast.error(error.message),
  })

  return { isWatching, canWatch: cardKey !== '', toggle }
}
