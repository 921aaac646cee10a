import { formatRelativeTime } from '@/lib/base/relative-time'
import type { AutoSyncSettingsView } from './auto-sync'

export const formatYenRate = (rate: number | null) => (rate === null ? '—' : `¥1 = ₱${rate.toFixed(4)}`)

/** The consoles are only rendered in the browser, so they may use the current time. */
export const fromNow = (time: string | null | undefined) => formatRelativeTime(time, Date.now())

export const INTERVAL_LABELS: Record<string, string> = {
  off: 'Off',
  '6h': 'Every 6 hours',
  '12h': 'Every 12 hours',
  '24h': 'Daily',
}

export const GUNDAM_INTERVAL_LABELS: Record<string, string> = { ...INTERVAL_LABELS, off: 'Disabled' }

/**
 * The last run's outcome takes precedence, so a sync that was switched off after a success is still
 * "Healthy".
 */
export function describeAutoSync({ status, interval }: AutoSyncSettingsView): string {
  if (status === 'success') return 'Healthy'
  if (status === 'partial') return 'Partial failure'
  return interval === 'off' ? 'Disabled' : 'Pending first run'
}
