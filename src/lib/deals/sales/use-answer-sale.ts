import { useMutation, useQueryClient } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'

/** A report is a rejection that says what was wrong. */
export type SaleAnswer = { kind: 'confirm' | 'reject' } | { kind: 'report'; note: string }

const QUERIES_WITH_SALES = [
  'sale-confirmation',
  'verified-sale',
  'pending-confirmations-buyer',
  'pending-confirmations-seller',
  'transactions-history',
  'review-sale',
  'trust-stats',
  'activity',
  'verified-market',
  'market-context',
]

/** Returns a function that refetches sales and listings, for use after a sale was recorded or answered. */
export function useRefreshSales() {
  const queryClient = useQueryClient()
  const refreshListings = useRefreshListings()
  return () =>
    Promise.all([
      refreshListings(),
      ...QUERIES_WITH_SALES.map((key) => queryClient.invalidateQueries({ queryKey: [key] })),
    ])
}

/** Sends the buyer's answer to a sale, which is final. */
export function useAnswerSale(saleId: string, rejectedText = 'Marked as rejected') {
  const refresh = useRefreshSales()
  const mutation = useMutation({
    mutationFn: (answer: SaleAnswer) => answerSale(saleId, answer),
    onSuccess: (_result, { kind }) =>
      toast.success(kind === 'confirm' ? 'Sale verified — thanks!' : rejectedText),
    // Refetches after errors, too: the sale may have been answered on another screen.
    onSettled: refresh,
  })
  return {
    isBusy: mutation.isPending,
    /** Props of the button that gives this answer. */
    buttonFor: (answer: SaleAnswer) => ({
      busy: mutation.isPending && mutation.variables.kind === answer.kind,
      disabled: mutation.isPending && mutation.variables.kind !== answer.kind,
      onClick: () => mutation.mutate(answer),
    }),
  }
}

export type SaleAnswering = ReturnType<typeof useAnswerSale>

async function answerSale(id: string, answer: SaleAnswer) {
  const { data } = await supabase
    .from('verified_sales')
    .update({
      buyer_confirmed: answer.kind === 'confirm',
      buyer_rejected: answer.kind !== 'confirm',
      buyer_response_notes:
        answer.kind === 'report' ? answer.note.trim() || 'Incorrect price reported' : null,
    })
    .eq('id', id)
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error('Only the buyer can answer this sale.')
}
