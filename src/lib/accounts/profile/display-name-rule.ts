import { DAY } from '@/lib/base/time-units'

/** Returns when the display name may be changed again, or `null` if it may be changed now. */
export function findDisplayNameUnlock(changedAt: string | null, now: number): Date | null {
  const unlocksAt = changedAt ? Date.parse(changedAt) + 30 * DAY : 0
  return unlocksAt > now ? new Date(unlocksAt) : null
}
