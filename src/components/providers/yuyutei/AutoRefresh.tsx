/*
 * Lays out an interval select, a status badge, a row of metrics and the last error, all from one
 * settings object. It keeps no state and saves nothing: a picked interval goes to the caller, and
 * the select changes once new settings come back. Games differ only in the labels and extra fields
 * passed in.
 */
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'
import {
  AUTO_SYNC_INTERVALS,
  type AutoSyncInterval,
  type AutoSyncSettingsView,
} from '@/lib/providers/yuyutei/auto-sync'
import { fromNow } from '@/lib/providers/yuyutei/console-texts'
import { Metrics } from './Metrics'

type AutoRefreshProps = {
  settings: AutoSyncSettingsView
  /**
   * Should cover each interval on offer, as the options take their text from it. The metric alone
   * falls back to the raw interval.
   */
  intervalLabels: Record<string, string>
  statusLabel: string
  /**
   * Locks the select during a save, so that a second choice can't overtake the first.
   */
  isSaving: boolean
  onIntervalChange: (interval: AutoSyncInterval) => void
  /** More fields, beside the interval. */
  children?: ReactNode
}

/** The body of both games' auto-refresh cards. */
export function AutoRefresh({
  settings,
  intervalLabels,
  statusLabel,
  isSaving,
  onIntervalChange,
  children,
}: AutoRefreshProps) {
  // With the interval off, the next sync is a dash even if a time is still stored. With it on, a
  // missing time reads "Soon".
  const { interval, lastAutoSyncAt, nextAutoSyncAt, lastError } = settings
  return (
    <>
      <div className="flex flex-wrap items-end gap-x-3 gap-y-2">
        <Field label="Interval" className="w-42">
          <Select
            value={interval}
            disabled={isSaving}
            onChange={(event) => onIntervalChange(event.target.value as AutoSyncInterval)}
          >
            {AUTO_SYNC_INTERVALS.map((choice) => (
              <option key={choice} value={choice}>
                {intervalLabels[choice]}
              </option>
            ))}
          </Select>
        </Field>
        {children}
        <Badge tone={toneOf(settings)} className="my-3.5">
          {statusLabel}
        </Badge>
      </div>
      <Metrics
        values={{
          'Auto Refresh': intervalLabels[interval] ?? interval,
          'Last Auto Sync': fromNow(lastAutoSyncAt) ?? '—',
          'Next Auto Sync': interval === 'off' ? '—' : (fromNow(nextAutoSyncAt) ?? 'Soon'),
          Status: statusLabel,
        }}
      />
      {lastError && <p className="wrap-anywhere text-bad text-sm">Last error: {lastError}</p>}
    </>
  )
}

/**
 * A partial result comes first: a new run after it still shows as bad, not good. Statuses other
 * than partial and success are neutral unless a run is in progress.
 */
function toneOf({ status, inProgress }: AutoSyncSettingsView) {
  if (status === 'partial') return 'bad'
  return inProgress || status === 'success' ? 'good' : 'neutral'
}
