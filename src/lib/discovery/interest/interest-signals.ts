import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'

const STORAGE_KEY = 'hv.signal_rl'
const FORGET_AFTER = 4 * MINUTE

/** An action of a member that shows what they like. */
export type InterestSignal = {
  type: 'view_listing' | 'view_auction' | 'view_lf' | 'watch_card' | 'watch_lf' | 'follow_seller'
  targetId?: string | null
  game?: string | null
  category?: string | null
  setName?: string | null
  meta?: Record<string, string | null>
}

/** Records a signal of the signed-in member. It runs in the background, and errors are ignored. */
export async function trackSignal(signal: InterestSignal): Promise<void> {
  try {
    const { data } = await supabase.auth.getUser()
    if (!data.user || shouldThrottle(`${signal.type}:${signal.targetId ?? ''}`, Date.now())) return
    await supabase.from('user_interest_signals').insert({
      user_id: data.user.id,
      signal_type: signal.type,
      target_id: signal.targetId ?? null,
      game: signal.game ?? null,
      category: signal.category ?? null,
      set_name: signal.setName ?? null,
      meta: signal.meta ?? null,
    })
  } catch {
    // A lost signal doesn't matter: later visits send more.
  }
}

/**
 * Returns whether a signal with this key was already sent within the last minute. If not, saves the current
 * time for the next check.
 */
export function shouldThrottle(key: string, now: number): boolean {
  try {
    const stored: Record<string, number> = JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}')
    const recent = new Map(Object.entries(stored).filter(([, time]) => now - time <= FORGET_AFTER))
    if (now - (recent.get(key) ?? Number.NEGATIVE_INFINITY) < MINUTE) return true
    localStorage.setItem(STORAGE_KEY, JSON.stringify(Object.fromEntries(recent.set(key, now))))
    return false
  } catch {
    return false
  }
}
