/*
 * Opens a dialog with the figures of a set's last sync and its recent runs. The button shows the
 * set's code, and the same code is passed down to fetch the detail. `LoadedDetail` waits for the
 * query and hands the result to `SetDetail`, which only renders. The figures at the top come from
 * the set's own `last_` fields, while the list below has one entry per run.
 */
import { useQuery } from '@tanstack/react-query'
import { FactBox } from '@/components/providers/FactBox'
import { Loaded } from '@/components/providers/Loaded'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogTrigger } from '@/components/ui/dialog'
import { fromNow } from '@/lib/providers/yuyutei/console-texts'
import { setDetailQuery } from '@/lib/providers/yuyutei/one-piece-queries'
import type { RegistryRun, RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { Metrics } from '../Metrics'

export function SetDetailDialog({ setCode }: { setCode: string }) {
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button size="sm" title="Details" className="font-mono">
          {setCode}
        </Button>
      </DialogTrigger>
      <DialogContent title={`${setCode} — Set Detail`}>
        <DialogBody tabIndex={0}>
          <LoadedDetail setCode={setCode} />
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}

/** Mounted only while the dialog is open, so that it only fetches then. */
function LoadedDetail({ setCode }: { setCode: string }) {
  // `useQuery` is written inside the JSX but runs on every render, as hooks must. Keep it out of
  // any condition.
  return (
    <Loaded query={useQuery(setDetailQuery(setCode))}>
      {({ set, runs }) =>
        set ? <SetDetail set={set} runs={runs} /> : <p className="text-ink-soft">Loading…</p>
      }
    </Loaded>
  )
}

/**
 * A set without a recorded sync shows "Never" and zeros, so a 0 alone doesn't tell whether a run
 * found nothing or none has taken place.
 */
function SetDetail({ set, runs }: { set: RegistrySet; runs: RegistryRun[] }) {
  // A missing list is treated like an empty one, and both show a dash. The section names serve as
  // React keys below, so they must be unique within a set.
  const sections = set.last_sections_detected ?? []
  // In the list of runs, a status other than `success` gets the bad tone. An error message takes
  // the full width, which makes it wrap onto its own line below the run's figures.
  return (
    <>
      <Metrics
        values={{
          'Last Sync': fromNow(set.last_sync_at) ?? 'Never',
          'Tiles Found': set.last_tiles_found ?? 0,
          Imported: set.last_imported ?? 0,
          'Distinct Codes': set.last_distinct_card_codes ?? 0,
          'Variant Rows Preserved': set.last_variant_rows_preserved ?? 0,
          Unmatched: set.last_unmatched ?? 0,
          Failed: set.last_failed ?? 0,
          Duplicates: set.last_duplicates_skipped ?? 0,
          'Valid Reprints': set.last_valid_reprint_rows ?? 0,
          'Widget Rows Skipped': set.last_widget_rows_skipped ?? 0,
        }}
      />
      <FactBox title="Detected Sections">
        <p className="flex flex-wrap gap-1">
          {sections.length === 0 && '—'}
          {sections.map((section) => (
            <Badge key={section} className="font-mono">
              {section}
            </Badge>
          ))}
        </p>
      </FactBox>
      <FactBox title="Recent runs" className="gap-2">
        {runs.length === 0 && <p>No runs yet.</p>}
        {runs.map((run) => (
          <div key={run.id} className="flex flex-wrap items-center gap-x-2.5">
            <span className="me-auto">{fromNow(run.created_at)}</span>
            <Badge tone={run.status === 'success' ? 'good' : 'bad'}>{run.status}</Badge>
            <span>imp {run.imported}</span>
            <span>fail {run.failed}</span>
            {run.error_message && <p className="w-full text-bad text-xs">{run.error_message}</p>}
          </div>
        ))}
      </FactBox>
    </>
  )
}
