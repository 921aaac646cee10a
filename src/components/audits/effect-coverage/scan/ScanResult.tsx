/*
 * Displays the latest coverage scan, or the loading, error or empty state that stands in for it.
 * ScanResult receives the query, the full scan, a filtered copy and the filters from its caller
 * and holds no state itself. Headline, accounting, facts and filter choices use the full scan,
 * while the tables get the filtered one, so filtering never changes the reported coverage. A
 * change in Filters travels up through setFilters and comes back as new props.
 */
import { ClockIcon } from 'lucide-react'
import { useMemo } from 'react'
import { ReportBoundary } from '@/components/audits/frame/AuditSection'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { FilterSelect } from '@/components/audits/frame/FilterSelect'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { AUTOMATION_STATUSES, STATUS_LABEL } from '@/lib/audits/effect-coverage/automation-status'
import { SOURCE_LABEL } from '@/lib/audits/effect-coverage/catalog'
import { filterOptions, type ScanFilters, type ShownScan } from '@/lib/audits/effect-coverage/shown-scan'
import { formatDateTime } from '@/lib/base/format-date'
import { AccountingSection } from './AccountingSection'
import { ScanHeadline } from './ScanHeadline'
import { ScanTables } from './ScanTables'
import type { ShownScanState } from './use-shown-scan'

type ScanResultProps = ShownScanState & { isNew: boolean }

export function ScanResult({ query, scan, filtered, filters, setFilters, isNew }: ScanResultProps) {
  if (query.isPending) return <Skeleton className="h-20" />
  // An error replaces the result only if there is no scan to show. When a scan is at hand and the
  // query fails, the scan stays on the page.
  if (!scan && query.isError) {
    return (
      <QueryError compact detail={query.error.message} onRetry={query.refetch} replacesRouteContent={false} />
    )
  }
  // Covers a query that succeeded without finding a scan, and also assures the compiler that both
  // values exist for the rest of the function.
  if (!scan || !filtered) {
    return (
      <NoReportYet>
        No scan yet. Pick a source and click <b>Run Coverage Scan</b>. The default source is the full DOZAD
        card catalog (API).
      </NoReportYet>
    )
  }
  // Filters reports just the field that changed, so it is merged over the current filters here.
  // Passing the change on by itself would drop the other three.
  return (
    <ReportBoundary title="Coverage Scan" report={scan} isNew={isNew}>
      <ScanHeadline scan={scan} />
      <AccountingSection scan={scan} />
      <ScanFacts scan={scan} />
      <Filters scan={scan} filters={filters} onChange={(change) => setFilters({ ...filters, ...change })} />
      <ScanTables scan={filtered} />
    </ReportBoundary>
  )
}

function ScanFacts({ scan }: { scan: ShownScan }) {
  // Skipped is the length of a list, while the other counts are stored numbers. An entry added
  // here is joined to the rest with a dot separator.
  const facts = [
    `Last scan: ${formatDateTime(scan.scanned_at)}`,
    `Source: ${SOURCE_LABEL[scan.source]}`,
    `Available: ${scan.totalAvailable}`,
    `Scanned: ${scan.cards_scanned}`,
    `Skipped: ${scan.skipped.length}`,
    `Duration: ${scan.duration_ms} ms`,
    `Clauses: ${scan.parsedClauses} / ${scan.totalClauses} parsed`,
  ]
  return (
    <p className="flex gap-1.5 text-ink-faint text-xs">
      <ClockIcon aria-hidden className="mt-px size-3.5 shrink-0" />
      {facts.join(' · ')}
    </p>
  )
}

type FiltersProps = {
  scan: ShownScan
  filters: ScanFilters
  onChange: (change: Partial<ScanFilters>) => void
}

/**
 * Takes the cards of the unfiltered scan, so choosing one set does not remove the other sets or
 * colours from the menus.
 */
function Filters({ scan: { cards }, filters, onChange }: FiltersProps) {
  // Both option lists are derived from the whole card array and are recomputed when that array
  // changes, not on each keystroke in the search box.
  const sets = useMemo(() => filterOptions(cards, 'set'), [cards])
  const colors = useMemo(() => filterOptions(cards, 'color'), [cards])
  // The statuses come from a fixed list, so a status can be chosen even if no card in the scan has
  // it. On narrow screens the set and colour menus share a row, and the third and fourth fields
  // take a full row each.
  return (
    <Panel className="grid grid-cols-2 gap-3 md:grid-cols-[2fr_2fr_3fr_4fr] max-md:[&>:nth-child(n+3)]:col-span-2">
      <FilterSelect label="Set" value={filters.set} options={sets} onChange={(set) => onChange({ set })} />
      <FilterSelect
        label="Color"
        value={filters.color}
        options={colors}
        onChange={(color) => onChange({ color })}
      />
      <FilterSelect
        label="Automation Status"
        value={filters.status}
        options={AUTOMATION_STATUSES}
        labeler={(status) => STATUS_LABEL[status]}
        onChange={(status) => onChange({ status })}
      />
      <Field label="Effect Family / Search">
        <Input
          placeholder="e.g. attachDon, OP06, Luffy"
          value={filters.search}
          onChange={(event) => onChange({ search: event.target.value })}
        />
      </Field>
    </Panel>
  )
}
