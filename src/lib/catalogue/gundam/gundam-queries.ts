/*
 * Defines the cached queries of the Gundam pages. Each key contains the query's argument, if it
 * has one, so that sets, cards and searches are cached separately.
 */
import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import {
  getGundamCardVariants,
  listGundamCardsBySet,
  listGundamPublicSets,
  searchGundamCards,
} from '@/lib/gundam-public.functions'

const staleTime = 5 * MINUTE

export const gundamSetsQuery = () =>
  queryOptions({ queryKey: ['gundam-public-sets'], queryFn: () => listGundamPublicSets(), staleTime })

export const gundamSetCardsQuery = (setCode: string) =>
  queryOptions({
    queryKey: ['gundam-set', setCode],
    queryFn: () => listGundamCardsBySet({ data: { setCode } }),
    staleTime,
  })

export const gundamCardQuery = (cardCode: string) =>
  queryOptions({
    queryKey: ['gundam-card', cardCode],
    queryFn: () => getGundamCardVariants({ data: { cardCode } }),
    staleTime,
  })

/**
 * Keeps showing the previous results while those for a new text load, so the list doesn't go blank
 * during typing.
 */
export const gundamSearchQuery = (query: string) =>
  queryOptions({
    queryKey: ['gundam-search', query],
    queryFn: () => searchGundamCards({ data: { query } }),
    placeholderData: keepPreviousData,
  })
