import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import {
  getLorcanaCardDetail,
  listLorcanaCardsByExpansion,
  listLorcanaSets,
} from '@/lib/lorcana-public.functions'

export const lorcanaSetsQuery = () =>
  queryOptions({ queryKey: ['lorcana-sets'], queryFn: () => listLorcanaSets() })

export const lorcanaSetCardsQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['lorcana-set-cards', expansionId],
    queryFn: () => listLorcanaCardsByExpansion({ data: { expansionId } }),
    placeholderData: keepPreviousData,
  })

export const lorcanaCardQuery = (scrydexId: string, variant?: string) =>
  queryOptions({
    queryKey: ['lorcana-card', scrydexId, variant ?? null],
    queryFn: () => getLorcanaCardDetail({ data: { scrydexId, variant } }),
  })
