import { queryOptions } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { getGundamHasPublicData } from '@/lib/gundam-public.functions'
import { getLorcanaHasPublicData } from '@/lib/lorcana-public.functions'
import { getRiftboundHasPublicData } from '@/lib/riftbound-public.functions'

const hasDataQuery = (game: string, ask: () => Promise<{ hasData: boolean }>) =>
  queryOptions({ queryKey: [`${game}-has-public-data`], queryFn: () => ask(), staleTime: 5 * MINUTE })

export const gundamHasDataQueryOptions = hasDataQuery('gundam', getGundamHasPublicData)
export const riftboundHasDataQueryOptions = hasDataQuery('riftbound', getRiftboundHasPublicData)
export const lorcanaHasDataQueryOptions = hasDataQuery('lorcana', getLorcanaHasPublicData)
