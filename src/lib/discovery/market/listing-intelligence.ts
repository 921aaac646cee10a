import { queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { getListingIntelligence } from '@/lib/holvane-ecosystem.functions'

export const listingIntelligenceQuery = (code: string | null) =>
  queryOptions({
    queryKey: ['listing-intel', code],
    queryFn: code ? () => getListingIntelligence({ data: { code } }) : skipToken,
    staleTime: 5 * MINUTE,
  })
