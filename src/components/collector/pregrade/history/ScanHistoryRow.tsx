/*
 * Renders one saved scan as a list row, with a dialog for its details and a confirmed delete.
 * Everything shown comes from the scan record passed in, so opening the details loads nothing
 * further. Deleting is left to the parent, which supplies the callback and says when a deletion is
 * running. The row and the dialog share the risk badge and the date format, so both describe the
 * scan alike.
 */
import { EyeIcon, ImageIcon, SparklesIcon, Trash2Icon } from 'lucide-react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Badge } from '@/components/ui/badge'
import { Dialog, DialogBody, DialogContent, DialogTrigger } from '@/components/ui/dialog'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import type { PregradeScanRecord } from '@/lib/collector/pregrade/scans/scan-record'
import { ConcernsList, NextSteps, RatingRows, ResultDisclaimer } from '../result/ResultLists'
import { describeScan, formatScanDate, historyRisk } from './scan-wording'

type ScanHistoryRowProps = {
  scan: PregradeScanRecord
  /** True while any scan is being deleted. */
  deleting: boolean
  /**
   * Handed to the alert dialog as its confirm action, so pressing the bin icon alone deletes
   * nothing. The promise settles with the request, and what it resolves to is not used.
   */
  onDelete: () => Promise<unknown>
}

/**
 * The panel's styles go onto the list item itself through asChild, since an extra element between
 * the list and its items would be invalid HTML. A scan without a thumbnail gets an icon in a box
 * of the same size, so the rows stay aligned. The delete button is also disabled while a different
 * scan is being deleted.
 */
export function ScanHistoryRow({ scan, deleting, onDelete }: ScanHistoryRowProps) {
  return (
    <Panel asChild className="flex items-center gap-2.5 p-2.5 pr-1">
      <li>
        <div className="grid size-13 shrink-0 place-items-center overflow-hidden rounded-sm bg-raised">
          {scan.thumbnail ? (
            <img src={scan.thumbnail} alt="Card thumbnail" className="size-13 object-cover" />
          ) : (
            <ImageIcon aria-hidden className="size-5 text-ink-faint" />
          )}
        </div>
        <div className="min-w-0 flex-1">
          <RiskChip risk={scan.overallRisk} />
          <p className="mt-0.5 truncate text-ink-soft text-xs">{formatScanDate(scan.createdAt)}</p>
          <p className="text-2xs text-ink-faint uppercase">{describeScan(scan)}</p>
        </div>
        <div className="flex">
          <Dialog>
            <DialogTrigger asChild>
              <IconButton label="View scan details">
                <EyeIcon />
              </IconButton>
            </DialogTrigger>
            <DialogContent title="Scan details" className="max-h-[85dvh]">
              {/* Focusable, since it contains no control: the keyboard could not scroll it otherwise. */}
              <DialogBody tabIndex={0} className="-outline-offset-2">
                <ScanDetailView scan={scan} />
              </DialogBody>
            </DialogContent>
          </Dialog>
          <AlertDialog
            title="Delete this scan?"
            description="This removes the scan from your private history. It does not refund your monthly free scan."
            confirmLabel="Delete"
            onConfirm={onDelete}
            trigger={
              <IconButton label="Delete scan" disabled={deleting}>
                <Trash2Icon />
              </IconButton>
            }
          />
        </div>
      </li>
    </Panel>
  )
}

/**
 * Shows the parts of the record that exist. The thumbnail, the risk text and the analysis can each
 * be missing on their own: without an analysis, a short note takes the place of the summary,
 * ratings, concerns and next steps. The disclaimer follows in both cases. The risk appears twice,
 * as a badge with a short label and then in its stored wording.
 */
function ScanDetailView({
  scan: { thumbnail, createdAt, overallRisk, analysis },
}: {
  scan: PregradeScanRecord
}) {
  return (
    <>
      {thumbnail && (
        <img
          src={thumbnail}
          alt="Card"
          className="mx-auto aspect-3/4 w-36 shrink-0 rounded-sm bg-black object-contain"
        />
      )}
      <div className="grid justify-items-start gap-1 text-ink-soft text-sm">
        <p>{formatScanDate(createdAt)}</p>
        <RiskChip risk={overallRisk} />
        {overallRisk && <p>{overallRisk}</p>}
      </div>
      {analysis ? (
        <>
          <p className="text-md">{analysis.summary}</p>
          <RatingRows analysis={analysis} />
          <ConcernsList issues={analysis.issues} />
          <NextSteps steps={analysis.suggestions} />
        </>
      ) : (
        <p className="text-ink-soft text-md">Full analysis details aren't available for this older scan.</p>
      )}
      <ResultDisclaimer />
    </>
  )
}

/**
 * Accepts null, so callers need no check of their own: historyRisk supplies a label and a tone for
 * that case too. The stored risk text itself is not shown here, only the label derived from it.
 */
function RiskChip({ risk }: { risk: string | null }) {
  const { label, tone } = historyRisk(risk)
  return (
    <Badge tone={tone}>
      <SparklesIcon aria-hidden />
      {label}
    </Badge>
  )
}
