import { formatDate } from '@/lib/base/format-date'
import { manilaDay } from '@/lib/base/manila-time'
import { DAY } from '@/lib/base/time-units'

/** The line above a day's messages. */
export function dateLabel(timestamp: string, now: number): string {
  const day = manilaDay(timestamp)
  if (day === manilaDay(now)) return 'Today'
  return day === manilaDay(now - DAY) ? 'Yesterday' : formatDate(timestamp)
}

/** A message as plain text, for previews. */
export const previewOf = (body: string, imageUrl: string | null) => (imageUrl && !body ? '📷 Photo' : body)
