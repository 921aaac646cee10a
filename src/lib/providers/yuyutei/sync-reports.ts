import { kindOfOutcome, type Notice } from '@/lib/providers/use-console-action'
import type { YuyuteiSyncAllResult } from './sync-all.server'

export const reportFailedSet = ({ setCode, error }: { setCode: string; error?: string }): Notice => [
  'error',
  `${setCode} sync failed: ${error}`,
]

export function reportSyncAll(run: YuyuteiSyncAllResult): Notice[] {
  const failed = run.results.filter((set) => !set.ok)
  // `totalFailed` counts rows. A page that could not be read has none, so it counts as one failure itself.
  const failures = run.totalFailed + failed.filter((set) => set.failed === 0).length
  const summary = [
    `${run.results.length - failed.length} sets synced`,
    `Imported ${run.totalImported}`,
    `Unmatched ${run.totalUnmatched}`,
    `Failed ${failures}`,
    `${Math.round(run.elapsedMs / 100) / 10}s`,
  ].join(' • ')
  return [[kindOfOutcome(run.results.length, failed.length), summary], ...failed.map(reportFailedSet)]
}
