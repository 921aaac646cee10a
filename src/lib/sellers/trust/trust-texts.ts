import { formatMinutes } from '@/lib/sellers/short-times'

/** Formats a share from 0 to 1 as a percentage, or as a dash if there is none yet. */
export const formatRate = (rate: number | null | undefined) =>
  rate == null ? '—' : `${Math.round(rate * 100)}%`

export const formatWait = (minutes: number | null | undefined) =>
  minutes == null ? '—' : formatMinutes(minutes)
