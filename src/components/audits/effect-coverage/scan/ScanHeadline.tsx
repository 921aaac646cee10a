/*
 * Shows the main figures of a scan: a note on whether the cards add up, a tile for overall
 * coverage and one for each automation status. ScanHeadline also works for scans without
 * accounting data, taking the figures it can from the scan itself. Reconciliation picks the note,
 * or none, from the scan's flag and counts.
 */
import { ChartColumnIcon, TriangleAlertIcon } from 'lucide-react'
import { Note } from '@/components/audits/frame/blocks'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { STATUS_COLOR } from '@/lib/audits/effect-coverage/automation-status'
import type { ShownScan } from '@/lib/audits/effect-coverage/shown-scan'

export function ScanHeadline({ scan }: { scan: ShownScan }) {
  // The empty object lets the destructuring work when accounting is missing; the first two counts
  // then become 0, while choice_required stays undefined so that the tile below can tell "unknown"
  // from 0.
  const { smart_auto = 0, supported_keyword = 0, choice_required } = scan.accounting ?? {}
  return (
    <>
      <Reconciliation scan={scan} />
      <Tiles className="md:grid-cols-5">
        <MetricCard
          accent
          label="Coverage"
          className="col-span-2 md:row-span-2 md:content-center"
          value={<span className="text-3xl">{scan.coverage_pct}%</span>}
          sub={`of ${scan.totalAvailable} cards · ${scan.cards_scanned} scanned`}
        />
        <MetricCard label="Fully Automated" value={scan.fully_automated} tone={STATUS_COLOR.fully} />
        <MetricCard label="Partial" value={scan.partial} tone={STATUS_COLOR.partial} />
        <MetricCard label="Smart Auto" value={smart_auto} tone={STATUS_COLOR.smart} />
        <MetricCard
          label="Supported Keyword"
          value={supported_keyword}
          tone={STATUS_COLOR.supported_keyword}
        />
        <MetricCard
          label="Choice Required"
          value={choice_required ?? Math.max(0, scan.manual - smart_auto)}
          tone={STATUS_COLOR.manual}
        />
        <MetricCard label="Unsupported" value={scan.unsupported} tone={STATUS_COLOR.unsupported} />
      </Tiles>
      <Note>
        <b>Supported Keyword</b> = cards whose entire effect is one or more self-contained keyword tags
        (Blocker, Rush, Double Attack, Banish, Counter) fully handled by the keyword engine — counted
        separately from <b>Fully Automated</b> and excluded from <b>Unsupported</b>.
        <br />
        <b>Smart Auto</b> = effects requiring target selection that auto-resolve at runtime when only one
        legal target exists.
      </Note>
    </>
  )
}

/**
 * Chooses between three outcomes: a success note, a warning, or nothing.
 */
function Reconciliation({ scan }: { scan: ShownScan }) {
  const { totalAvailable, cards_scanned: scanned } = scan
  if (scan.isReconciled) {
    // The duplicates explain the gap between the two figures in the note: 2,500 cards processed
    // can mean 2,400 unique scans and 100 duplicates.
    const duplicates = scan.accounting?.duplicate_print ?? 0
    return (
      <Note tone="info" icon={ChartColumnIcon}>
        <b>Scan fully reconciled.</b>{' '}
        {`Processed ${totalAvailable} cards (${scanned} unique scans, ${duplicates} duplicate variants excluded).`}
      </Note>
    )
  }
  // Reached when the numbers don't reconcile although enough cards were scanned. "Incomplete"
  // would be untrue then, so no note appears; the accounting badge reports the mismatch instead.
  if (scanned >= totalAvailable) return null
  return (
    <Note tone="bad" icon={TriangleAlertIcon}>
      <b>Coverage scan incomplete.</b>{' '}
      {`Scanned ${scanned} of ${totalAvailable} available cards (${scan.skipped.length} skipped).`}
    </Note>
  )
}
