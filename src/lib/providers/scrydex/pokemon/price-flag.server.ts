/*
 * Sets and clears the mark on an expansion for which the provider returned no usable prices. The
 * mark consists of four columns, which both functions write together so that no part of an older
 * mark remains.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { DAY } from '@/lib/base/time-units'

const PRICE_RETRY_DAYS = 7

/** Keeps price batches from spending credits on this expansion for a week. Returns when they may retry. */
export async function markPriceUnavailable(expansionId: string, sampleSize: number) {
  // Both timestamps derive from one instant, so they are exactly `PRICE_RETRY_DAYS` apart. Marking
  // an expansion again restarts the wait.
  const now = Date.now()
  const retryAfter = new Date(now + PRICE_RETRY_DAYS * DAY).toISOString()
  await supabaseAdmin
    .from('pokemon_scrydex_expansions')
    .update({
      price_sync_exhausted_at: new Date(now).toISOString(),
      price_sync_exhausted_reason: 'provider_returned_no_usable_prices',
      price_sync_exhausted_sample_size: sampleSize,
      price_sync_retry_after: retryAfter,
    })
    .eq('expansion_id', expansionId)
    .throwOnError()
  return retryAfter
}

export async function clearPriceFlag(expansionId: string) {
  await supabaseAdmin
    .from('pokemon_scrydex_expansions')
    .update({
      price_sync_exhausted_at: null,
      price_sync_exhausted_reason: null,
      price_sync_exhausted_sample_size: null,
      price_sync_retry_after: null,
    })
    .eq('expansion_id', expansionId)
    .throwOnError()
  // An expansion that has no mark, or doesn't exist, gives the same answer.
  return { ok: true, expansion_id: expansionId }
}
