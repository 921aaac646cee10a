import { infiniteQueryOptions, keepPreviousData, queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import {
  getPokemonCardDetail,
  getPokemonSet,
  listPokemonCardsByExpansion,
  listPokemonSets,
  listPokemonVariantsForCard,
  searchPokemonCards,
} from '@/lib/pokemon-public.functions'
import { sortVariants } from './pokemon-variants'

const SETS_PER_PAGE = 24
const CARDS_PER_PAGE = 60
const SEARCH_LIMIT = 50

const retriedTwice = { retry: 2, retryDelay: (failures: number) => Math.min(1500, 400 * 2 ** failures) }

/** An empty language means all languages. */
export const pokemonSetsQuery = ({ search = '', language = 'en', showAll = false } = {}) =>
  infiniteQueryOptions({
    queryKey: ['pokemon-sets-infinite', search, language, showAll],
    queryFn: ({ pageParam }) =>
      listPokemonSets({
        data: {
          search: search || undefined,
          language: language || undefined,
          includeEmpty: showAll,
          limit: SETS_PER_PAGE,
          offset: pageParam * SETS_PER_PAGE,
        },
      }),
    initialPageParam: 0,
    getNextPageParam: ({ total }, pages) => (pages.length * SETS_PER_PAGE < total ? pages.length : undefined),
    placeholderData: keepPreviousData,
    ...retriedTwice,
  })

export const pokemonSearchQuery = (query: string, language: string | undefined) =>
  queryOptions({
    queryKey: ['pokemon-search', 'v2', query, language?.toLowerCase() || 'all', SEARCH_LIMIT],
    queryFn: () => searchPokemonCards({ data: { query, language, limit: SEARCH_LIMIT } }),
    placeholderData: keepPreviousData,
    ...retriedTwice,
  })

export const pokemonSetQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['pokemon-set-meta', expansionId],
    queryFn: () => getPokemonSet({ data: { expansion_id: expansionId } }),
    staleTime: 5 * MINUTE,
    placeholderData: keepPreviousData,
  })

export const pokemonSetCardsQuery = (expansionId: string) =>
  infiniteQueryOptions({
    queryKey: ['pokemon-set-cards-infinite', expansionId, CARDS_PER_PAGE],
    queryFn: ({ pageParam: offset }) =>
      listPokemonCardsByExpansion({ data: { expansion_id: expansionId, limit: CARDS_PER_PAGE, offset } }),
    initialPageParam: 0,
    getNextPageParam: ({ cards, total }, _pages, offset) => {
      const loaded = offset + cards.length
      return cards.length === CARDS_PER_PAGE && loaded < total ? loaded : undefined
    },
    placeholderData: keepPreviousData,
  })

export const pokemonCardQuery = (scrydexId: string) =>
  queryOptions({
    queryKey: ['pokemon-card-detail', scrydexId],
    queryFn: () => getPokemonCardDetail({ data: { scrydex_id: scrydexId, history_days: 30 } }),
  })

/** Query for the priced prints of a card in our own catalogue. Without a card, it doesn't run. */
export const pokemonVariantsQuery = (cardId: string | null) =>
  queryOptions({
    queryKey: ['sell-pokemon-variants', cardId],
    queryFn: cardId ? () => listPokemonVariantsForCard({ data: { cardId } }) : skipToken,
    select: ({ variants }) => sortVariants(variants),
    staleTime: 5 * MINUTE,
  })
