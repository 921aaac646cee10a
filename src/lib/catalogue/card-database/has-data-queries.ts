/*
 * Builds the React Query options that ask whether each of three games has public data. An answer
 * counts as fresh for five minutes, and each game has its own cache key.
 */
import { queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { getGundamHasPublicData } from '@/lib/gundam-public.functions'
import { getLorcanaHasPublicData } from '@/lib/lorcana-public.functions'
import { getRiftboundHasPublicData } from '@/lib/riftbound-public.functions'

/**
 * The arrow function around ask keeps React Query's context object from being passed to it as an
 * argument.
 */
const hasDataQuery = (key: string, ask: () => Promise<{ hasData: boolean }>) =>
  queryOptions({ queryKey: [key], queryFn: () => ask(), staleTime: 5 * MINUTE })

export const gundamHasDataQueryOptions = hasDataQuery('gundam-has-public-data', getGundamHasPublicData)
export const riftboundHasDataQueryOptions = hasDataQuery(
  'riftbound-has-public-data',
  getRiftboundHasPublicData,
)
export const lorcanaHasDataQueryOptions = hasDataQuery('lorcana-has-public-data', getLorcanaHasPublicData)
