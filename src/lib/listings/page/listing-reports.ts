import type { Choice } from '@/data/marketplace'
import type { NewRow } from '@/lib/backend/add-row'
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

export async function sendReport(row: NewRow, { listingId, reporterId, reason, details }: Report) {
  const reports = supabase.from('reports')
  const columns = { reason, details: details.trim() || null }
  const storing = row.store({
    insert: () => reports.insert({ ...columns, id: row.id, listing_id: listingId, reporter_id: reporterId }),
    correct: () => reports.update(columns).eq('id', row.id).select('id'),
  })
  await storing.catch((error) => {
    throw explainRefusal(error, 'This listing is no longer available.')
  })
}
