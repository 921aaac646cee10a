/*
 * Connects the shared auto-refresh body to Gundam's settings and adds a limit on sets per run. The
 * interval is saved as soon as it is picked, the limit when its field loses focus. Both go through
 * one action, so either save locks both controls.
 */
import { useQuery } from '@tanstack/react-query'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Loaded } from '@/components/providers/Loaded'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { clampSetsPerRun, DEFAULT_SETS_PER_RUN, MAX_SETS_PER_RUN } from '@/lib/providers/yuyutei/auto-sync'
import { describeAutoSync, GUNDAM_INTERVAL_LABELS } from '@/lib/providers/yuyutei/console-texts'
import { autoSyncQuery, changeAutoSync } from '@/lib/providers/yuyutei/gundam-queries'
import { AutoRefresh } from '../AutoRefresh'

/**
 * The flag tells of a Sync All started from this panel, which the loaded settings may not show
 * yet.
 */
export function AutoRefreshCard({ syncAllPending }: { syncAllPending: boolean }) {
  const change = useConsoleAction(changeAutoSync)

  function saveLimit(input: HTMLInputElement, stored: number) {
    // Empty text, 0 and anything unreadable become the default before clamping. Without that step,
    // a cleared field would count as 0 and be clamped as such.
    const maxSetsPerRun = clampSetsPerRun(Number(input.value) || DEFAULT_SETS_PER_RUN)
    // The input is uncontrolled, so the corrected number has to be written back for the field to
    // show what is saved.
    input.value = String(maxSetsPerRun)
    // Leaving the field without a real change sends nothing.
    if (maxSetsPerRun !== stored) change.mutate({ maxSetsPerRun })
  }

  return (
    <ConsoleCard
      title="Auto Refresh Gundam Yuyutei Prices"
      note="Default is disabled. When enabled, the hourly tick runs the same controlled sequential Sync All logic with the lock and limit below."
    >
      <Loaded query={useQuery(autoSyncQuery())}>
        {(settings) => {
          // Either source counts as running. The result replaces both the label and the flag
          // passed down, so that the badge's text and tone use the same answer.
          const isRunning = settings.inProgress || syncAllPending
          // The limit's input is keyed by the stored limit, because a default value is only read
          // on mounting: when 5 becomes 8, a new input starts with 8.
          return (
            <AutoRefresh
              settings={{ ...settings, inProgress: isRunning }}
              intervalLabels={GUNDAM_INTERVAL_LABELS}
              statusLabel={isRunning ? 'Running' : describeAutoSync(settings)}
              isSaving={change.isPending}
              onIntervalChange={(interval) => change.mutate({ interval })}
            >
              <Field label="Max sets per run" className="w-32">
                <Input
                  key={settings.maxSetsPerRun}
                  type="number"
                  min={1}
                  max={MAX_SETS_PER_RUN}
                  defaultValue={settings.maxSetsPerRun}
                  disabled={change.isPending}
                  onBlur={(event) => saveLimit(event.target, settings.maxSetsPerRun)}
                />
              </Field>
            </AutoRefresh>
          )
        }}
      </Loaded>
    </ConsoleCard>
  )
}
