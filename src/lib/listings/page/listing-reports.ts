/*
 * Offers the reasons for reporting a listing and stores a member's report. The row is inserted
 * through the `store` function of the save attempt, and a refusal by the backend is rethrown with
 * an explanation for the member.
 */
import type { Choice } from '@/data/marketplace'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { explainRefusal } from '@/lib/backend/require-row'
import { supabase } from '@/lib/backend/supabase'

export const REPORT_REASONS = [
  { value: 'counterfeit', label: 'Counterfeit / fake' },
  { value: 'misleading', label: 'Misleading description' },
  { value: 'prohibited', label: 'Prohibited item' },
  { value: 'scam', label: 'Suspected scam' },
  { value: 'other', label: 'Other' },
] as const satisfies readonly Choice[]

export const MAX_DETAILS = 5000

export type Report = { listingId: string; reporterId: string; reason: string; details: string }

export async function sendReport({ id, store }: SaveAttempt, report: Report) {
  const reports = supabase.from('reports')
  const { listingId: listing_id, reporterId: reporter_id, reason } = report
  // Details that are blank after trimming are stored as `null`, not as an empty text.
  const columns = { listing_id, reporter_id, reason, details: report.details.trim() || null }
  // `throwOnError` turns a returned error into a rejection, without which the `catch` below would
  // never see it. The id comes from the attempt, so running the callback again inserts the same
  // id.
  const storing = store('reports', () => reports.insert({ ...columns, id }).throwOnError())
  await storing.catch((error) => {
    throw explainRefusal(error, 'This listing is no longer available.')
  })
}
