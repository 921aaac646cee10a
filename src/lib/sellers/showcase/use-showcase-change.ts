import { useQueryClient } from '@tanstack/react-query'
import type { NewRow } from '@/lib/backend/add-row'
import { useAddRow } from '@/lib/backend/use-add-row'
import { toast } from '@/lib/base/toast'
import { showcaseItemsQuery } from './showcase-queries'

/** Changes an owner's showcase. The change answers what to tell them, and is done once the list shows it. */
export function useShowcaseChange<Input = void>(
  userId: string,
  change: (input: Input, row: NewRow) => Promise<string>,
) {
  const queryClient = useQueryClient()
  return useAddRow({
    mutationFn: change,
    about: String,
    success: (doneText) => doneText,
    onSuccess: () => queryClient.invalidateQueries(showcaseItemsQuery(userId)),
    onError: (error) => toast.error(error.message || 'Failed'),
  })
}
