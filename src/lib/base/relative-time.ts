import { DAY, HOUR, MINUTE } from './time-units'

const format = new Intl.RelativeTimeFormat('en')

const MONTH = 30 * DAY
const YEAR = 365 * DAY

/** "3 days ago" or "in 1 hour"; `null` for a missing or invalid time. */
export function formatRelativeTime(timestamp: string | null | undefined, now: number): string | null {
  const distance = Date.parse(timestamp ?? '') - now
  if (Number.isNaN(distance)) return null
  const [unit, length] = chooseUnit(Math.abs(distance))
  const count = Math.round(Math.abs(distance) / length)
  // Even −0 counts as past: "0 seconds ago".
  return format.format(distance > 0 ? count : -count, unit)
}

/** Formats the age of a past event. A phone whose clock is behind must not show "in 3 seconds". */
export function formatTimeSince(timestamp: string, now: number): string | null {
  return formatRelativeTime(timestamp, Math.max(now, Date.parse(timestamp)))
}

function chooseUnit(distance: number): [unit: Intl.RelativeTimeFormatUnit, length: number] {
  if (distance < MINUTE) return ['second', 1000]
  if (distance < HOUR) return ['minute', MINUTE]
  if (distance < DAY) return ['hour', HOUR]
  if (distance < MONTH) return ['day', DAY]
  // The last days of a year are nearer to "1 year" than to "12 months".
  return distance < 11.5 * MONTH ? ['month', MONTH] : ['year', YEAR]
}
