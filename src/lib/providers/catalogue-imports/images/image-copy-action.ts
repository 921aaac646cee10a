import type { QueryKey } from '@tanstack/react-query'
import { consoleAction } from '@/lib/providers/use-console-action'

/** Which pictures to copy: the next pending ones, the next failed ones, or those of the cards in `ids`. */
export type CopyRequest = { retryFailed?: true; ids?: string[] }

type CopyCounts = { processed: number; succeeded: number; failed: number; remaining: number }

export function imageCopyAction(run: (request: CopyRequest) => Promise<CopyCounts>, refreshes: QueryKey) {
  return consoleAction({
    run,
    report: ({ processed, succeeded, failed, remaining }) => {
      const rest = remaining ? `, ${remaining} remaining` : ''
      return [
        [failed ? 'warning' : 'success', `Processed ${processed} — ${succeeded} ok, ${failed} failed${rest}`],
      ]
    },
    refreshes: [refreshes],
    failure: 'Sync failed',
  })
}
