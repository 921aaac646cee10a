/*
 * Draws the One Piece and Gundam cards of the sync console, each from its own status query. The
 * answer feeds two places: the state pill in the card's head, and the fields, which are left to
 * Loaded. The One Piece card only reads and links to its panel, while the Gundam card can also
 * start a run and save an interval. RunFields holds the three rows that both cards show in the
 * same way.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { Button } from '@/components/ui/button'
import {
  gundamStatusQuery,
  onePieceStatusQuery,
  runGundam,
  saveGundamInterval,
} from '@/lib/providers/sync-automation/automation-queries'
import { stateOf } from '@/lib/providers/sync-automation/console-rules'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import type { AutoSyncInterval, AutoSyncSettingsView } from '@/lib/providers/yuyutei/auto-sync'
import { formatTime } from '../cells'
import { Loaded } from '../Loaded'
import { Choice, Field, Fields, SyncSection } from './SyncSection'

/**
 * Pairs of stored value and label, in the order the select lists them. The stored value is what
 * gets saved, so '12h' is sent when "Every 12h" is picked.
 */
const GUNDAM_INTERVALS: [AutoSyncInterval, string][] = [
  ['off', 'Off'],
  ['12h', 'Every 12h'],
  ['24h', 'Daily'],
]

/**
 * Has no action of its own, so the interval is shown as plain text here instead of a Choice.
 */
export function OnePieceCard() {
  const status = useQuery(onePieceStatusQuery)
  // Undefined until the first answer arrives. The state is then undefined too, and SyncSection
  // leaves out the pill.
  const { data } = status
  return (
    <SyncSection
      title="One Piece — Yuyutei"
      state={data && stateOf({ running: data.inProgress, interval: data.interval })}
      description="Managed in the existing One Piece Yuyutei Registry panel. Not duplicated here."
      actions={
        <Button size="sm" asChild>
          <Link to="/admin" search={{ tab: 'yuyutei' }}>
            Open OP Yuyutei Registry
          </Link>
        </Button>
      }
    >
      <Loaded query={status}>
        {(settings) => (
          <Fields>
            <Field label="Interval" value={settings.interval} />
            <RunFields settings={settings} />
          </Fields>
        )}
      </Loaded>
    </SyncSection>
  )
}

/**
 * Running and saving are separate actions, so a pending run makes only the "Run now" button busy
 * and leaves the interval select usable.
 */
export function GundamCard() {
  const status = useQuery(gundamStatusQuery)
  const run = useConsoleAction(runGundam)
  const save = useConsoleAction(saveGundamInterval)
  const { data } = status
  return (
    <SyncSection
      title="Gundam — Yuyutei"
      state={data && stateOf({ running: data.inProgress, error: data.lastError, interval: data.interval })}
      description="Refreshes active synced sets. Preserves last-known-good on provider error."
      actions={
        <>
          <Button size="sm" variant="ghost" busy={run.isPending} onClick={() => run.mutate()}>
            Run now
          </Button>
          <Button size="sm" asChild>
            <Link to="/admin" search={{ tab: 'gundam-yuyutei' }}>
              Open Gundam Registry
            </Link>
          </Button>
        </>
      }
    >
      <Loaded query={status}>
        {(settings) => (
          <Fields>
            <Field label="Interval">
              <Choice
                label="Interval"
                value={settings.interval}
                options={GUNDAM_INTERVALS}
                onChange={(interval) => save.mutate(interval)}
              />
            </Field>
            <RunFields settings={settings} />
            <Field label="Max sets / run" value={settings.maxSetsPerRun} />
            <Field label="Status" value={settings.status} />
          </Fields>
        )}
      </Loaded>
    </SyncSection>
  )
}

/**
 * Returns a fragment, not a wrapper, so that its fields stay direct children of the list in Fields
 * and take part in its grid. A null error appears as a dash, which Field adds.
 */
function RunFields({ settings }: { settings: AutoSyncSettingsView }) {
  return (
    <>
      <Field label="Last run" value={formatTime(settings.lastAutoSyncAt)} />
      <Field label="Next run" value={formatTime(settings.nextAutoSyncAt)} />
      <Field label="Last error" value={settings.lastError} />
    </>
  )
}
