import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import type { CoverageReport } from '@/lib/simulator/effect-text/coverage'

/** The coverage report that the AI test runner showed last in this browser. The admins' card tools read it. */
export const lastCoverageReport = browserStore<{ savedAt: number; report: CoverageReport } | null>(
  'holvane.lastCoverageReport.v1',
  () => null,
  (stored) => isRecord(stored) && isRecord(stored.report),
)
