import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import { useDebouncedValue } from '@/lib/base/use-debounced-value'
import { resolveTradeReference, searchTradeCards } from '@/lib/trade-resolver.functions'
import type { TradeItem } from './trade-item'

const SEARCH_DELAY_MS = 250
const SHORTEST_SEARCH = 2

export function useCardSearch({ game, language }: TradeItem, text: string) {
  const typed = text.trim()
  const query = useDebouncedValue(typed, SEARCH_DELAY_MS)
  const isLongEnough = Math.min(typed.length, query.length) >= SHORTEST_SEARCH
  const { data, isFetching } = useQuery({
    queryKey: ['trade-search', game, language, query],
    queryFn: () => searchTradeCards({ data: { game, language, query, limit: 12 } }),
    enabled: isLongEnough,
    placeholderData: keepPreviousData,
    retry: false,
  })
  // The previous hits stay until the next ones have loaded. Those of another game are hidden, since they must
  // not be chosen.
  const hits = isLongEnough && data ? data.hits.filter((hit) => hit.game === game) : []
  return { hits, isSearching: isFetching }
}

/**
 * Updates an item's reference price whenever its card, language, format or grade changes. The response to an
 * earlier lookup is ignored.
 */
export function useReferenceLookup(item: TradeItem, onChange: (change: Partial<TradeItem>) => void) {
  const { game, language, format, gradingCompany, grade } = item
  const cardId = item.card?.card_id
  const variantKey = item.card?.variant_key ?? undefined
  const change = useEffectEvent(onChange)

  useEffect(() => {
    if (!cardId) return change({ ref: null, refLoading: false })
    let isWanted = true
    // Until the response arrives, the item must not show, or share, the price of another card or grade.
    change({ ref: null, refLoading: true })
    void resolveTradeReference({
      data: { game, language, format, cardId, variantKey, gradingCompany, grade },
    })
      // Without a reference, the item asks for an estimate.
      .catch(() => null)
      .then((ref) => isWanted && change({ ref, refLoading: false }))
    return () => {
      isWanted = false
    }
  }, [game, language, format, cardId, variantKey, gradingCompany, grade])
}
