import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import type { CoverageReport } from '@/lib/simulator/effect-text/coverage'

export type CoverageSnapshot = { savedAt: number; report: CoverageReport }

/** The last coverage report that the AI test runner showed in this browser, for the admins' card tools. */
export const lastCoverageReport = browserStore<CoverageSnapshot | null>(
  'holvane.lastCoverageReport.v1',
  () => null,
  (stored) =>
    isRecord(stored) &&
    Number.isFinite(stored.savedAt) &&
    isRecord(stored.report) &&
    Array.isArray(stored.report.unknownFamilies),
)
