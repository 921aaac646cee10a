import { queryOptions, useQueryClient } from '@tanstack/react-query'
import type { NewRow } from '@/lib/backend/add-row'
import { useAddRow } from '@/lib/backend/use-add-row'
import { MINUTE } from '@/lib/base/time-units'
import { toast } from '@/lib/base/toast'
import { getPortfolioSummary } from '@/lib/portfolio.functions'
import { listMultiHoldings } from '@/lib/portfolio-multi.functions'

export const summaryQuery = (userId: string) =>
  queryOptions({
    queryKey: ['portfolio-summary', userId],
    queryFn: () => getPortfolioSummary(),
    staleTime: MINUTE,
  })

export const multiHoldingsQuery = (userId: string) =>
  queryOptions({
    queryKey: ['portfolio-multi', userId],
    queryFn: () => listMultiHoldings(),
    staleTime: MINUTE,
  })

type PortfolioChange<Input, Answer> = {
  list: 'portfolio-summary' | 'portfolio-multi'
  write: (input: Input, row: NewRow) => Promise<Answer>
  /** The toast. */
  success: string | ((answer: Answer) => string)
  /** The toast for an error without a message. */
  failure: string
  onDone?: (answer: Answer) => void
}

/** A write to one of the two lists of holdings, which is then read again. */
export function usePortfolioChange<Input, Answer>(change: PortfolioChange<Input, Answer>) {
  const { list, write, success, failure, onDone } = change
  const queryClient = useQueryClient()
  return useAddRow({
    mutationFn: write,
    onSuccess: (answer) => {
      toast.success(typeof success === 'string' ? success : success(answer))
      // The share form must offer a new card before its next save publishes it.
      for (const name of [list, 'portfolio-share-items'])
        void queryClient.invalidateQueries({ queryKey: [name] })
      onDone?.(answer)
    },
    onError: (error) => toast.error(error.message || failure),
  })
}
