import type { Caller } from '@/lib/backend/caller'
import { readAll } from '@/lib/backend/read-all'

export type QueueStatus = 'pending' | 'resolved' | 'ignored'

/** Reports a deck's missing cards. A failure is only logged, since the deck works without the report. */
export async function countReports(codes: string[], { supabase }: Caller) {
  const { data, error } = await supabase.rpc('report_missing_cards', { codes })
  if (error) console.error('[missing-cards] report not counted:', error.message)
  return { inserted: data ?? [] }
}

export function readQueue(status: QueueStatus | 'all', { supabase }: Caller) {
  return readAll(() => {
    const read = supabase.from('dozad_missing_cards').select()
    if (status !== 'all') read.eq('status', status)
    return read.order('last_seen_at', { ascending: false }).order('card_code')
  })
}

export async function answerReport(
  { id, notes }: { id: string; notes?: string },
  status: Exclude<QueueStatus, 'pending'>,
  { supabase, userId }: Caller,
) {
  await supabase
    .from('dozad_missing_cards')
    .update({ status, resolved_by: userId, resolved_at: new Date().toISOString(), notes: notes ?? null })
    .eq('id', id)
    .throwOnError()
  return { ok: true as const }
}

export async function removeReport(id: string, { supabase }: Caller) {
  await supabase.from('dozad_missing_cards').delete().eq('id', id).throwOnError()
  return { ok: true as const }
}
