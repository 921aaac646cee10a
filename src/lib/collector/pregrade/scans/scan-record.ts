import type { PregradeAnalysis } from '../analysis/analysis'

/** Maximum length of a thumbnail's data URL, to keep the history small. */
export const MAX_THUMBNAIL_LENGTH = 150_000

/** One entry of the history. It never contains the full photos of an admin's scan. */
export type PregradeScanRecord = {
  id: string
  createdAt: string
  scanType: string
  monthKey: string
  overallRisk: string | null
  thumbnail: string | null
  analysis: PregradeAnalysis | null
  issueCount: number
  tier: string
  reviewStatus: string | null
  reviewedAt: string | null
  reviewedBy: string | null
}
