/*
 * Defines the cached reads of usage, history and feedback, and the mutations that go with them.
 * Deleting a scan and submitting feedback use the same query definitions to find the cache entries
 * that their write affects, so the keys are written in one place. Setting a review status leaves
 * these caches alone. The mutations report success and failure as toasts.
 */
import { queryOptions, useMutation, useQueryClient } from '@tanstack/react-query'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import {
  deletePregradeScan,
  getPregradeUsage,
  listPregradeFeedback,
  listPregradeScans,
  setPregradeReviewStatus,
  submitPregradeFeedback,
} from '@/lib/pregrade.functions'
import type { FeedbackInput } from './pregrade-schema'
import type { Accuracy, ReviewStatus } from './scans/feedback'

/**
 * In milliseconds. Cached data younger than 30 seconds is reused without a refetch, unless it is
 * invalidated.
 */
const FRESH_FOR = 30_000

export const usageQuery = (userId: string) =>
  queryOptions({
    queryKey: ['pregrade-usage', userId],
    // The request doesn't carry the user id; it only keeps the cache entries of different users
    // apart.
    queryFn: () => getPregradeUsage(),
    staleTime: FRESH_FOR,
  })

export const historyQuery = (userId: string) =>
  queryOptions({
    queryKey: ['pregrade-history', userId],
    queryFn: () => listPregradeScans(),
    staleTime: FRESH_FOR,
  })

export const feedbackQuery = (scanId: string) =>
  queryOptions({
    queryKey: ['pregrade-feedback', scanId],
    queryFn: () => listPregradeFeedback({ data: { scanId } }),
  })

export function useDeleteScan(userId: string) {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (id: string) => deletePregradeScan({ data: { id } }),
    onSuccess(_, id) {
      // Takes the scan out of the cached list without a refetch. If the history was never loaded,
      // `scans` is undefined, and returning undefined leaves the cache as it is.
      queryClient.setQueryData(historyQuery(userId).queryKey, (scans) =>
        scans?.filter((scan) => scan.id !== id),
      )
      // Asks the server instead of adding one to the remaining scans, since deleted scans still
      // count.
      void queryClient.invalidateQueries({ queryKey: usageQuery(userId).queryKey })
      toast.success('Scan deleted from your history')
    },
    onError: (error) => toast.error("Couldn't delete scan", { description: error.message }),
  })
}

/**
 * `accuracy` is null until a verdict is picked. `useSubmitFeedback` rejects null before it sends
 * anything.
 */
export type FeedbackForm = Pick<FeedbackInput, 'missedFlags' | 'falsePositiveFlags'> & {
  accuracy: Accuracy | null
  notes: string
}

export function useSubmitFeedback(scanId: string) {
  const queryClient = useQueryClient()
  return useSaveRow({
    async mutationFn({ accuracy, notes, ...flags }: FeedbackForm, { id, store }) {
      if (!accuracy) throw new Error('Pick an accuracy verdict first.')
      // Notes that are only spaces become undefined and count as no notes.
      const data = { id, scanId, accuracy, ...flags, notes: notes.trim() || undefined }
      return store('pregrade_feedback', () => submitPregradeFeedback({ data }))
    },
    about: () => scanId,
    success: 'Calibration feedback saved',
    onSuccess() {
      void queryClient.invalidateQueries({ queryKey: feedbackQuery(scanId).queryKey })
    },
    onError: (error) => toast.error("Couldn't save feedback", { description: error.message }),
  })
}

/**
 * Needs an entry for each status that can be set, since the success toast looks its text up here.
 */
const STATUS_TOASTS = { ground_truth: 'Marked as Ground Truth', reviewed: 'Marked as Final Reviewed' }

export function useSetReviewStatus(scanId: string) {
  return useMutation({
    mutationFn: (status: ReviewStatus | null) => setPregradeReviewStatus({ data: { scanId, status } }),
    onSuccess: ({ status }) => toast.success(status ? STATUS_TOASTS[status] : 'Review status cleared'),
    onError: (error) => toast.error("Couldn't update review status", { description: error.message }),
  })
}
