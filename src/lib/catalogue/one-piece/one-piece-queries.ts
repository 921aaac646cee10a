/*
 * Builds the query options with which One Piece sets, cards and searches are loaded. Each key
 * contains the arguments that change the answer, so different sets and searches are cached apart.
 * Card lists and searches keep the previous result on display while a new key loads.
 */
import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { listDozadCardsBySet, listDozadSets } from '@/lib/dozad-cards.functions'
import { getOpEnCardDetail, listOpEnCardsByExpansion, listOpEnSets } from '@/lib/op-en-public.functions'

export const dozadSetsQuery = () =>
  queryOptions({ queryKey: ['dozad-sets'], queryFn: () => listDozadSets(), staleTime: 5 * MINUTE })

export const dozadSetCardsQuery = (setCode: string) =>
  queryOptions({
    queryKey: ['dozad-set-cards-full', setCode],
    queryFn: () => listDozadCardsBySet({ data: { set_code: setCode, limit: 1500 } }),
    placeholderData: keepPreviousData,
  })

/**
 * Has its own key, because a result of at most 100 matches must not replace the full list of the
 * set.
 */
export const dozadSearchQuery = (setPrefix: string, query: string) =>
  queryOptions({
    queryKey: ['dozad-search', setPrefix, query],
    queryFn: () => listDozadCardsBySet({ data: { set_code: setPrefix, query, limit: 100 } }),
    placeholderData: keepPreviousData,
  })

export const opEnSetsQuery = () =>
  queryOptions({ queryKey: ['op-en-sets'], queryFn: () => listOpEnSets(), staleTime: 5 * MINUTE })

export const opEnSetCardsQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['op-en-set-cards', expansionId],
    queryFn: () => listOpEnCardsByExpansion({ data: { expansionId } }),
    placeholderData: keepPreviousData,
  })

/**
 * The variant belongs to the key, since it is part of the request. There is no placeholder, so the
 * previous card's details don't appear under a new one.
 */
export const opEnCardQuery = (scrydexId: string, variant?: string) =>
  queryOptions({
    queryKey: ['op-en-card', scrydexId, variant ?? null],
    queryFn: () => getOpEnCardDetail({ data: { scrydexId, variant } }),
  })
