/*
 * Connects the console to the batch server functions through one polled status query and three
 * actions: estimate, start and clear. Each action turns its result into notices and its errors
 * into text from `friendlyBatchError`. Starting and clearing also name the query keys that their
 * changes make outdated.
 */
import { queryOptions } from '@tanstack/react-query'
import { failureMessage } from '@/lib/base/message-of'
import {
  clearStaleBatchLock,
  estimateBatchSync,
  getBatchSyncStatus,
  runBatchSync,
} from '@/lib/scrydex.functions'
import { consoleAction } from '../../use-console-action'
import type { BatchEstimateInput } from '../input-schemas'
import { compareWithEstimate, friendlyBatchError, reportBatch } from './batch-reports'
import { COVERAGE_KEY, expansionsQuery, jobsQuery, statusQuery } from './pokemon-queries'

export type BatchEstimate = Awaited<ReturnType<typeof estimateBatchSync>>
export type BatchStatus = Awaited<ReturnType<typeof getBatchSyncStatus>>

export const batchStatusQuery = () =>
  queryOptions({
    queryKey: ['scrydex-batch-status'],
    queryFn: () => getBatchSyncStatus(),
    // Polls every 15 seconds while a batch is active and its lock hasn't expired. Without data or
    // an active batch, `stale` is undefined rather than false, so polling stops until something
    // else refetches the status.
    refetchInterval: ({ state }) => (state.data?.active?.stale === false ? 15_000 : false),
  })

export const estimateBatch = consoleAction({
  run: (data: BatchEstimateInput) => estimateBatchSync({ data }),
  report: ({ expansions, estimatedCards }) => [
    ['message', `Estimated ${expansions.length} expansion(s) · ~${estimatedCards} cards`],
  ],
  failure(error) {
    // Logs the original error, since the friendly text may replace its details.
    console.error('[batch] estimate error', error)
    return friendlyBatchError(failureMessage(error, 'Estimate failed'))
  },
})

export const startBatch = consoleAction({
  async run(request: BatchEstimateInput & { expansionIds: string[]; dryRun: boolean }) {
    const { expansionIds } = request
    // `maxExpansions` comes after the spread so that it overrides the request's own value and
    // matches the number of ids sent.
    const run = await runBatchSync({ data: { ...request, maxExpansions: expansionIds.length } })
    return compareWithEstimate(run, expansionIds)
  },
  report: reportBatch,
  refreshes: [
    COVERAGE_KEY,
    ...[jobsQuery, expansionsQuery, statusQuery, batchStatusQuery].map((query) => query().queryKey),
  ],
  failure(error) {
    console.error('[batch] run error', error)
    return friendlyBatchError(failureMessage(error, 'Batch sync failed'))
  },
})

export const clearStaleLock = consoleAction({
  run: () => clearStaleBatchLock(),
  report: ({ message }) => [['success', message || 'Cleared']],
  refreshes: [batchStatusQuery().queryKey],
  failure: (error) => friendlyBatchError(failureMessage(error, 'Clear failed')),
})
