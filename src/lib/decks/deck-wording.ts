import { cutText } from '@/lib/base/cut-text'
import { formatShortDate } from '@/lib/base/format-date'
import { DAY, HOUR, MINUTE } from '@/lib/base/time-units'

/** "just now", "5m ago", and days without end. */
export function shortAge(moment: number, now = Date.now()): string {
  const age = now - moment
  if (age < MINUTE) return 'just now'
  if (age < HOUR) return `${Math.floor(age / MINUTE)}m ago`
  if (age < DAY) return `${Math.floor(age / HOUR)}h ago`
  return `${Math.floor(age / DAY)}d ago`
}

/** The same, but from the thirtieth day on the date. */
export function timeAgo(moment: number, now = Date.now()): string {
  return now - moment < 30 * DAY ? shortAge(moment, now) : formatShortDate(moment)
}

/** What the parser could read only in part. */
export function describeUnclear(lines: string[]): string {
  const more = lines.length > 3 ? ` and ${lines.length - 3} more` : ''
  const first = lines.slice(0, 3).map((line) => `“${cutText(line, 60)}”`)
  return `Not fully read, please check: ${first.join(', ')}${more}`
}

/** A dash where there is nothing to take a share of. */
export function formatShare(part: number | undefined, whole = 1): string {
  return typeof part === 'number' && whole > 0 ? `${Math.round((part * 100) / whole)}%` : '—'
}
