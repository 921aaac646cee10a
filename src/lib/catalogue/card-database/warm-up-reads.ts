import type { QueryClient } from '@tanstack/react-query'
import { gundamSetCardsQuery, gundamSetsQuery } from '@/lib/catalogue/gundam/gundam-queries'
import { lorcanaSetCardsQuery, lorcanaSetsQuery } from '@/lib/catalogue/lorcana/lorcana-queries'
import {
  dozadSetCardsQuery,
  dozadSetsQuery,
  opEnSetCardsQuery,
  opEnSetsQuery,
} from '@/lib/catalogue/one-piece/one-piece-queries'
import { pokemonSetCardsQuery, pokemonSetsQuery } from '@/lib/catalogue/pokemon/pokemon-queries'
import { riftboundSetCardsQuery, riftboundSetsQuery } from '@/lib/catalogue/riftbound/riftbound-queries'

// Runs the same queries as the pages, so that these find the data in the cache. A prefetch never rejects.

const once = <Options>(options: Options) => ({ ...options, retry: false })

export const SET_LISTS = new Map<string, (cache: QueryClient) => Promise<void>>([
  ['dozad-sets', (cache) => cache.prefetchQuery(once(dozadSetsQuery()))],
  ['op-en-sets', (cache) => cache.prefetchQuery(once(opEnSetsQuery()))],
  ['gundam-public-sets', (cache) => cache.prefetchQuery(once(gundamSetsQuery()))],
  ['riftbound-sets', (cache) => cache.prefetchQuery(once(riftboundSetsQuery()))],
  ['lorcana-sets', (cache) => cache.prefetchQuery(once(lorcanaSetsQuery()))],
  ['pokemon-sets-infinite', (cache) => cache.prefetchInfiniteQuery(once(pokemonSetsQuery()))],
])

export const FIRST_PAGES = {
  'dozad-jp': (cache, id) => cache.prefetchQuery(once(dozadSetCardsQuery(id))),
  'dozad-en': (cache, id) => cache.prefetchQuery(once(opEnSetCardsQuery(id))),
  gundam: (cache, id) => cache.prefetchQuery(once(gundamSetCardsQuery(id))),
  riftbound: (cache, id) => cache.prefetchQuery(once(riftboundSetCardsQuery(id))),
  lorcana: (cache, id) => cache.prefetchQuery(once(lorcanaSetCardsQuery(id))),
  pokemon: (cache, id) => cache.prefetchInfiniteQuery(once(pokemonSetCardsQuery(id))),
} satisfies Record<string, (cache: QueryClient, id: string) => Promise<void>>

export type WarmedGame = keyof typeof FIRST_PAGES
