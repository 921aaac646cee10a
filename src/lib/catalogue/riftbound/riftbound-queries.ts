/*
 * Defines how pages fetch and cache Riftbound sets and cards. Each key contains the argument of
 * its query, so every search, set or card has its own cache entry.
 */
import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import {
  getRiftboundCardDetail,
  getRiftboundSet,
  listAllRiftboundCardsByExpansion,
  listRiftboundSets,
} from '@/lib/riftbound-public.functions'

export const riftboundSetsQuery = (search = '') =>
  queryOptions({
    queryKey: ['riftbound-sets', search],
    // An empty search is sent as undefined, while the key keeps the empty string.
    queryFn: () => listRiftboundSets({ data: { search: search || undefined, includeEmpty: false } }),
    placeholderData: keepPreviousData,
  })

export const riftboundSetQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['rb-set', expansionId],
    queryFn: () => getRiftboundSet({ data: { expansion_id: expansionId } }),
    staleTime: 5 * MINUTE,
    placeholderData: keepPreviousData,
  })

export const riftboundSetCardsQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['rb-set-cards', expansionId],
    // The limit is fixed and thus not in the key; if it became an argument, it would have to join
    // it.
    queryFn: () => listAllRiftboundCardsByExpansion({ data: { expansion_id: expansionId, max: 800 } }),
    placeholderData: keepPreviousData,
  })

export const riftboundCardQuery = (cardId: string) =>
  queryOptions({
    queryKey: ['rb-card', cardId],
    // Without placeholder data, the previous card isn't shown while another one loads.
    queryFn: () => getRiftboundCardDetail({ data: { scrydex_id: cardId } }),
  })
