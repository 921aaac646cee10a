import { formatRelativeTime } from '@/lib/base/relative-time'
import type { AutoSyncSettingsView } from './auto-sync'

export const formatYenRate = (rate: number | null) => (rate === null ? '—' : `¥1 = ₱${rate.toFixed(4)}`)

/** The consoles are drawn by the browser alone, so they may look at the clock. */
export const fromNow = (time: string | null | undefined) => formatRelativeTime(time, Date.now())

export const INTERVAL_LABELS: Record<string, string> = {
  off: 'Off',
  '6h': 'Every 6 hours',
  '12h': 'Every 12 hours',
  '24h': 'Daily',
}

export const GUNDAM_INTERVAL_LABELS: Record<string, string> = { ...INTERVAL_LABELS, off: 'Disabled' }

/** How the last run ended goes before the interval: switched off after a good run, it is still "Healthy". */
export function describeAutoSync({ status, interval }: AutoSyncSettingsView): string {
  if (status === 'success') return 'Healthy'
  if (status === 'partial') return 'Partial failure'
  return interval === 'off' ? 'Disabled' : 'Pending first run'
}
