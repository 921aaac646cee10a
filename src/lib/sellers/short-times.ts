import { MINUTE } from '@/lib/base/time-units'

// These functions look alike, but differ on purpose: in rounding, in weeks, and in the length of a year.

/** Formats a waiting time: "12m", "1.5h", "2d". */
export function formatMinutes(minutes: number): string {
  if (minutes < 60) return `${Math.round(minutes)}m`
  const hours = minutes / 60
  return hours < 24 ? `${hours.toFixed(1)}h` : `${Math.round(hours / 24)}d`
}

/** Formats the age of an account: "12d", "2mo", "1.1y". */
export function formatAge(days: number): string {
  if (days < 30) return `${days}d`
  return days < 365 ? `${Math.round(days / 30)}mo` : `${(days / 365).toFixed(1)}y`
}

/** Formats an account's age as a time in the past, from two years on in whole years: "2mo ago", "3y ago". */
export function formatMemberSince(days: number): string {
  return `${days < 2 * 365 ? formatAge(days) : `${Math.round(days / 365)}y`} ago`
}

/** Formats the time of a seller's last activity: "Active now", "Active 3w ago". */
export function timeAgo(timestamp: string, now: number): string {
  const { minutes, hours, days } = measureSince(timestamp, now)
  if (minutes < 1) return 'Active now'
  if (hours < 1) return `Active ${minutes}m ago`
  if (days < 1) return `Active ${hours}h ago`
  if (days < 7) return `Active ${days}d ago`
  if (days < 30) return `Active ${Math.floor(days / 7)}w ago`
  return days < 365 ? `Active ${Math.floor(days / 30)}mo ago` : `Active ${Math.floor(days / 365)}y ago`
}

/** Formats the age of a review, where a year has twelve months of 30 days: "just now", "11mo ago". */
export function formatTimeAgo(timestamp: string, now: number): string {
  const { minutes, hours, days } = measureSince(timestamp, now)
  if (minutes < 1) return 'just now'
  if (hours < 1) return `${minutes}m ago`
  if (days < 1) return `${hours}h ago`
  if (days < 30) return `${days}d ago`
  return days < 360 ? `${Math.floor(days / 30)}mo ago` : `${Math.floor(days / 360)}y ago`
}

function measureSince(timestamp: string, now: number) {
  const minutes = Math.floor((now - Date.parse(timestamp)) / MINUTE)
  const hours = Math.floor(minutes / 60)
  return { minutes, hours, days: Math.floor(hours / 24) }
}
