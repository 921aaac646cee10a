import { formatShortDate } from '@/lib/base/format-date'
import { DAY, HOUR, MINUTE } from '@/lib/base/time-units'
import { truncateText } from '@/lib/base/truncate-text'

/** Formats a time in the past as "just now" or "5m ago". The largest unit is days. */
export function shortAge(moment: number, now = Date.now()): string {
  const age = now - moment
  if (age < MINUTE) return 'just now'
  if (age < HOUR) return `${Math.floor(age / MINUTE)}m ago`
  if (age < DAY) return `${Math.floor(age / HOUR)}h ago`
  return `${Math.floor(age / DAY)}d ago`
}

/** Like `shortAge`, but returns the date of times that are at least 30 days ago. */
export function timeAgo(moment: number, now = Date.now()): string {
  return now - moment < 30 * DAY ? shortAge(moment, now) : formatShortDate(moment)
}

/** Returns a message about the lines that the parser could only partly read. */
export function describeUnclear(lines: string[]): string {
  const more = lines.length > 3 ? ` and ${lines.length - 3} more` : ''
  const first = lines.slice(0, 3).map((line) => `“${truncateText(line, 60)}”`)
  return `Not fully read, please check: ${first.join(', ')}${more}`
}

/** Formats a share as a percentage, or as a dash if it is unknown or the whole is 0. */
export function formatShare(part: number | undefined, whole = 1): string {
  return typeof part === 'number' && whole > 0 ? `${Math.round((part * 100) / whole)}%` : '—'
}
