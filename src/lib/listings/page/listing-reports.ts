import type { Choice } from '@/data/marketplace'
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

export async function sendReport({ listingId, reporterId, reason, details }: Report): Promise<void> {
  const { error } = await supabase.from('reports').insert({
    listing_id: listingId,
    reporter_id: reporterId,
    reason,
    details: details.trim() || null,
  })
  if (error) throw explainRefusal(error, 'This listing is no longer available.')
}
