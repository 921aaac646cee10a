import { queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { getMarketReference } from '@/lib/market-reference.functions'
import type { ReferenceRequest } from './reference-request'

/** Query for what a card is worth. Without a request, it doesn't run. */
export const marketReferenceQuery = (request: ReferenceRequest | null) =>
  queryOptions({
    queryKey: ['market-reference', request?.game, request?.cardId, request?.variantKey],
    queryFn: request ? () => getMarketReference({ data: request }) : skipToken,
    staleTime: 5 * MINUTE,
  })
