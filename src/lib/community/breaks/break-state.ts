/*
 * Derives what is shown about breaks and breakers from saved values. The functions that depend on
 * time take `now` as an argument instead of reading the clock, so one value can serve a whole list
 * and tests can choose it.
 */
import type { Tables } from '@/lib/backend/database-types'
import { MINUTE } from '@/lib/base/time-units'

export type Break = Tables<'breaks'>

type Timed = Pick<Break, 'status' | 'ends_at'>

const timeLeft = ({ ends_at }: Timed, now: number) => Date.parse(ends_at) - now

/** Whether a break is running. Checks the clock, too, because an overdue break may not be closed yet. */
export const isRunning = (stream: Timed, now: number) =>
  stream.status !== 'ended' && timeLeft(stream, now) > 0

/** Returns the running breaks, soonest end first, and the ten that ended last. */
export function sortIntoSections<Row extends Timed>(breaks: readonly Row[], now: number) {
  // Ended breaks usually have a negative time left and so come first, the longest ended at the
  // very front. That is why `ended` is reversed before it is cut to ten. `toSorted` leaves the
  // caller's array, which may be cached, as it was.
  const byEnd = breaks.toSorted((a, b) => timeLeft(a, now) - timeLeft(b, now))
  const running = byEnd.filter((stream) => isRunning(stream, now))
  // A break with exactly 30 minutes left is in `endingSoon`, so no running break is in both lists
  // or in neither.
  return {
    live: running.filter((stream) => timeLeft(stream, now) > 30 * MINUTE),
    endingSoon: running.filter((stream) => timeLeft(stream, now) <= 30 * MINUTE),
    ended: byEnd
      .filter((stream) => !isRunning(stream, now))
      .reverse()
      .slice(0, 10),
  }
}

export function timeRemaining(endsAt: string, now: number): string {
  const left = Date.parse(endsAt) - now
  if (left <= 0) return 'Ending'
  // Minutes are rounded down: 125.9 minutes read "2h 5m left", and the last 59 seconds read "0m
  // left".
  const minutes = Math.floor(left / MINUTE)
  if (minutes < 60) return `${minutes}m left`
  const hours = Math.floor(minutes / 60)
  return minutes % 60 > 0 ? `${hours}h ${minutes % 60}m left` : `${hours}h left`
}

export type BreakerRecord = {
  successfulBreaks: number
  totalBreaks: number
  verifiedSales: number
  verified: boolean
}

/**
 * The minimum of five breaks is checked before the division, so a breaker without breaks never
 * leads to 0 / 0. Then 4 of 5 (0.8) misses "High Completion", and 20 of 23 (about 0.87) earns it.
 */
export function earnedBadges({ successfulBreaks, totalBreaks, verifiedSales, verified }: BreakerRecord) {
  const badges = [
    verified && 'Verified Breaker',
    successfulBreaks >= 25 && 'Trusted Breaker',
    verifiedSales >= 10 && 'Fast Shipper',
    totalBreaks >= 5 && successfulBreaks / totalBreaks >= 0.85 && 'High Completion',
  ] as const
  return badges.filter((badge) => badge !== false)
}
