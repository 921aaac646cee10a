import { formatMinutes } from '@/lib/sellers/short-times'

/** A share from 0 to 1, which is empty until there is something to take a share of. */
export const formatRate = (rate: number | null | undefined) =>
  rate == null ? '—' : `${Math.round(rate * 100)}%`

export const formatWait = (minutes: number | null | undefined) =>
  minutes == null ? '—' : formatMinutes(minutes)
