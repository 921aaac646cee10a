import { groupBy } from '@/lib/base/group-by'

type Report = { listing_id: string | null; reporter_id: string | null; reason: string }

/**
 * Returns the 30 most reported listings that at least two members have reported. `reports` are sorted newest
 * first, which also decides ties. Reporters with deleted accounts don't count as members, since they may all
 * have been the same person.
 */
export function findRepeatReports(reports: Report[]) {
  return [...groupBy(reports, (report) => report.listing_id)]
    .flatMap(([listing_id, own]) => (listing_id ? summarize(listing_id, own) : []))
    .filter((entry) => entry.unique_reporters >= 2)
    .sort((a, b) => b.count - a.count)
    .slice(0, 30)
}

const summarize = (listing_id: string, reports: Report[]) => ({
  listing_id,
  count: reports.length,
  unique_reporters: new Set(reports.flatMap((report) => report.reporter_id ?? [])).size,
  reasons: [...new Set(reports.map((report) => report.reason))],
})
