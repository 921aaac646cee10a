import { format, isSameDay, subDays } from 'date-fns'
import { formatDay } from '@/lib/deals/format-day'

/** The line above a day's messages, in the reader's time zone. */
export function dateLabel(timestamp: string, now: number): string {
  if (isSameDay(timestamp, now)) return 'Today'
  return isSameDay(timestamp, subDays(now, 1)) ? 'Yesterday' : formatDay(timestamp)
}

export const formatTime = (timestamp: string) => format(timestamp, 'h:mm a')

/** A message where only text can stand. */
export const previewOf = (body: string, imageUrl: string | null) => (imageUrl && !body ? '📷 Photo' : body)
