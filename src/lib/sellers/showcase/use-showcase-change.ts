import { useMutation, useQueryClient } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import { showcaseItemsQuery } from './showcase-queries'

/**
 * The callbacks that all showcase mutations share. A mutation stays pending until the list has been
 * refetched.
 */
function useShowcaseList(userId: string) {
  const queryClient = useQueryClient()
  return {
    refresh: () => queryClient.invalidateQueries(showcaseItemsQuery(userId)),
    onError: (error: Error) => toast.error(error.message || 'Failed'),
  }
}

/** Adds an item. `about` tells the items apart if several can be added one after the other. */
export function useShowcaseAddition<Input>(
  userId: string,
  add: (input: Input, row: SaveAttempt) => Promise<void>,
  about?: (input: Input) => string,
) {
  const { refresh, onError } = useShowcaseList(userId)
  return useSaveRow({ mutationFn: add, about, success: 'Added to showcase', onSuccess: refresh, onError })
}

/** Changes or removes an item. `change` returns the success message. */
export function useShowcaseChange(userId: string, change: () => Promise<string>) {
  const { refresh, onError } = useShowcaseList(userId)
  return useMutation({
    mutationFn: change,
    onSuccess: (doneText) => {
      toast.success(doneText)
      return refresh()
    },
    onError,
  })
}
