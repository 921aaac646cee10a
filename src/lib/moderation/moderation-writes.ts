import type { TablesUpdate } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'

/**
 * Approves exactly what the staff member saw: an edit that came in between is not approved with it, and the answer
 * is null. Otherwise it is the new status, which is "sold" when the item was sold before its approval.
 */
export async function approveListing(seen: { id: string; updated_at: string }): Promise<string | null> {
  const { data } = await supabase
    .from('listings')
    .update({ status: 'approved' })
    .eq('id', seen.id)
    .eq('updated_at', seen.updated_at)
    .select('status')
    .maybeSingle()
    .throwOnError()
  return data?.status ?? null
}

export async function changeListing(id: string, patch: TablesUpdate<'listings'>) {
  const { data } = await supabase.from('listings').update(patch).eq('id', id).select('id').throwOnError()
  if (data.length === 0) throw new Error('This listing no longer exists, or you may not change it.')
}

/** Returns how many strikes the seller has now. */
export async function addStrike(sellerId: string, listingId: string, reason: string): Promise<number> {
  const { data } = await supabase
    .rpc('add_seller_strike', {
      _seller_id: sellerId,
      _reason: reason,
      _severity: 'minor',
      _listing_id: listingId,
    })
    .throwOnError()
  return data
}

export async function resolveReport(id: string) {
  const { data } = await supabase
    .from('reports')
    .update({ status: 'resolved' })
    .eq('id', id)
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error('This report no longer exists, or you may not change it.')
  // The report stays resolved, whether or not the log could be written.
  await supabase.rpc('log_admin_action', {
    _action: 'report_resolved',
    _target_type: 'report',
    _target_id: id,
  })
}
