/*
 * Defines the React Query options for reading ecosystem data through server functions. Each key
 * starts with 'eco' and a name of its own, followed by the code or id if there is one. Queries by
 * card code stay idle through skipToken until a code is given.
 */
import { queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import {
  getArchetypeForLeader,
  getCardFamily,
  getEcoForCard,
  getEcoForDeck,
  getEcoMetaSnapshot,
} from '@/lib/holvane-ecosystem.functions'
import { isPossibleDeckId } from './deck-id'

export const metaSnapshotQuery = () =>
  queryOptions({ queryKey: ['eco', 'meta-snapshot'], queryFn: () => getEcoMetaSnapshot(), staleTime: MINUTE })

/**
 * The second part of the key keeps this apart from the other queries for the same code, whose
 * results have another shape.
 */
export const cardEcosystemQuery = (code: string | undefined) =>
  queryOptions({
    queryKey: ['eco', 'card', code],
    queryFn: code ? () => getEcoForCard({ data: { code } }) : skipToken,
    staleTime: MINUTE,
  })

export const cardFamilyQuery = (code: string | undefined) =>
  queryOptions({
    queryKey: ['eco', 'family', code],
    queryFn: code ? () => getCardFamily({ data: { code } }) : skipToken,
    staleTime: 5 * MINUTE,
  })

export const leaderArchetypeQuery = (code: string | undefined) =>
  queryOptions({
    queryKey: ['eco', 'archetype', code],
    queryFn: code ? () => getArchetypeForLeader({ data: { code } }) : skipToken,
    staleTime: MINUTE,
  })

/** Returns `null` for an invalid id, just as for a deck that doesn't exist. */
export const publicDeckQuery = (id: string) =>
  queryOptions({
    queryKey: ['eco', 'deck', id],
    // An impossible id resolves to `null` without calling the server, and that result is cached
    // like any other.
    queryFn: async () => (isPossibleDeckId(id) ? getEcoForDeck({ data: { id } }) : null),
    staleTime: MINUTE,
  })
