import { formatDistanceStrict, isValid } from 'date-fns'

/** "3 days ago" or "in 1 hour"; nothing for a missing or unreadable time. */
export function formatRelativeTime(timestamp: string | null | undefined, now: number): string | null {
  if (!timestamp) return null
  const date = new Date(timestamp)
  return isValid(date) ? formatDistanceStrict(date, now, { addSuffix: true }) : null
}
