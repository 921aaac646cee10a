import { HOUR } from '@/lib/base/time-units'

export const LANE = ['priority', 'older'] as const
export const SET_LANE = [...LANE, 'off'] as const
export const PRICE_INTERVAL = ['off', '12h', 'daily', '3d', '7d'] as const
export const INTERVAL = [...PRICE_INTERVAL, '14d'] as const
export const CATALOG_INTERVAL = ['off', 'weekly'] as const

export type Lane = (typeof LANE)[number]
export type SetLane = (typeof SET_LANE)[number]

const HOURS: Record<string, number> = { '12h': 12, daily: 24, '3d': 72, '7d': 168, '14d': 336 }

export const intervalHours = (interval: string) => HOURS[interval] ?? 0

/** Returns `null` for "off". */
export function computeNextRun(interval: string, now = Date.now()): string | null {
  const hours = intervalHours(interval)
  return hours ? new Date(now + hours * HOUR).toISOString() : null
}

/** Returns the UTC date, by which requests are counted. */
export const todayIso = (now = Date.now()) => new Date(now).toISOString().slice(0, 10)

export const isNewDay = (storedDay: string | null, now = Date.now()) => storedDay !== todayIso(now)
