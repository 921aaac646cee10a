import { useMutation, useQueryClient } from '@tanstack/react-query'
import { toast } from '@/lib/base/toast'
import { showcaseItemsQuery } from './showcase-queries'

/** Changes an owner's showcase. The change answers what to tell them, and is done once the list shows it. */
export function useShowcaseChange<Input = void>(userId: string, change: (input: Input) => Promise<string>) {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: change,
    onSuccess: (doneText) => {
      toast.success(doneText)
      return queryClient.invalidateQueries(showcaseItemsQuery(userId))
    },
    onError: (error) => toast.error(error.message || 'Failed'),
  })
}
