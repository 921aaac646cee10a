import { formatDate, formatTime } from '@/lib/base/format-date'
import { pluralize } from '@/lib/base/pluralize'
import type { PregradeScanRecord } from '@/lib/collector/pregrade/scans/scan-record'

export function historyRisk(risk: string | null) {
  if (risk === 'Low Grade Risk') return { label: 'Potential strong candidate', tone: 'good' } as const
  if (risk === 'Medium Grade Risk') return { label: 'Needs closer inspection', tone: 'warn' } as const
  if (risk === 'High Grade Risk') return { label: 'High visible grading risk', tone: 'bad' } as const
  return { label: 'Result unavailable', tone: 'neutral' } as const
}

const KINDS: Record<string, string> = { free: 'Free scan', paid: 'Paid scan' }

/** "Free scan · Advanced · 3 concerns" */
export function describeScan({ scanType, tier, issueCount }: PregradeScanRecord): string {
  const kind = KINDS[scanType] ?? 'Premium scan'
  return [kind, tier === 'advanced' && 'Advanced', issueCount > 0 && pluralize(issueCount, 'concern')]
    .filter(Boolean)
    .join(' · ')
}

/** "Mar 5, 2025 · 3:07 PM" */
export const formatScanDate = (timestamp: string) => `${formatDate(timestamp)} · ${formatTime(timestamp)}`
