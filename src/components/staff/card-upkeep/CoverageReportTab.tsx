/*
 * Shows how much of the loaded card data is complete, per set family and overall, along with the
 * result of the last AI-runner parse. Both parts are read together by one function, which fills
 * the state on mount and replaces it on refresh, so the two sections on screen come from the same
 * moment. The export takes another path: it builds its JSON at the click and not from that state.
 * The last-run box appears only when a snapshot has been saved.
 */
import { DownloadIcon, RefreshCwIcon } from 'lucide-react'
import { useState } from 'react'
import { type Column, ColumnTable } from '@/components/providers/ColumnTable'
import { FactBox } from '@/components/providers/FactBox'
import { Stats } from '@/components/providers/Stats'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { download } from '@/lib/base/download'
import { formatDateTime } from '@/lib/base/format-date'
import {
  type CoverageSnapshot,
  lastCoverageReport,
} from '@/lib/simulator/playtest/diagnostics/last-coverage-report'
import {
  buildDatabaseCoverage,
  exportCoverageReportJSON,
  type FamilyCoverage,
} from '@/lib/staff/card-upkeep/database-coverage'
import { ButtonRow } from './parts'

const COLUMNS: Column<FamilyCoverage>[] = [
  { title: 'Set family', cell: (row) => row.family },
  { title: 'Total', kind: 'figure', cell: (row) => row.total },
  { title: 'Cached', kind: 'figure', cell: (row) => row.cached },
  { title: 'Overrides', kind: 'figure', cell: (row) => row.overrides },
  { title: 'With image', kind: 'figure', cell: (row) => row.withImage },
  { title: 'With effect', kind: 'figure', cell: (row) => row.withEffect },
  {
    title: 'Missing',
    kind: 'figure',
    // Zero is drawn as faint text and a positive count as a red badge, so families with gaps stand
    // out in a long table.
    cell: ({ missing }) =>
      missing > 0 ? <Badge tone="bad">{missing}</Badge> : <span className="text-ink-faint">0</span>,
  },
  {
    title: 'Coverage %',
    kind: 'figure',
    // The warning look needs both conditions. A family with 3 missing at 79% turns bold red, the
    // same family at 80% stays plain, and a family with nothing missing stays plain at any
    // percentage.
    cell: ({ missing, coveragePct }) => (
      <span className={cn(missing > 0 && coveragePct < 80 && 'font-bold text-bad')}>{coveragePct}%</span>
    ),
  },
]

/**
 * Neither source is subscribed to here, so later changes in the cache or a new run appear only
 * after this is called again.
 */
const readReport = () => ({ coverage: buildDatabaseCoverage(), snapshot: lastCoverageReport.read() })

/**
 * The exporter receives the date but not the coverage on screen, so the file can hold newer
 * figures than the table until Refresh is pressed. One date object serves both the file name and
 * the content. The name takes the first ten characters of the ISO string, which is the day in UTC
 * and can differ from the local day around midnight.
 */
function exportReport() {
  const now = new Date()
  download(
    `holvane-coverage-${now.toISOString().slice(0, 10)}.json`,
    exportCoverageReportJSON(now),
    'application/json',
  )
}

export function CoverageReportTab() {
  // The function itself is passed, not its result, so React runs it once on mount instead of on
  // every render.
  const [{ coverage, snapshot }, setReport] = useState(readReport)
  return (
    <>
      <ButtonRow>
        <Button size="sm" onClick={() => setReport(readReport())}>
          <RefreshCwIcon aria-hidden /> Refresh Coverage
        </Button>
        <Button size="sm" onClick={exportReport}>
          <DownloadIcon aria-hidden /> Export Report
        </Button>
      </ButtonRow>
      <Stats
        stats={[
          ['Total cards loaded', coverage.totalCards],
          ['API-cached', coverage.totalCached],
          ['Manual overrides', coverage.totalOverrides],
          ['Missing / unresolved', coverage.totalMissing, coverage.totalMissing > 0 && 'warn'],
          ['Overall coverage', `${coverage.coveragePct}%`, coverage.coveragePct < 90 && 'warn'],
          ['Cards with image', `${coverage.withImagePct}%`],
          ['Cards with effect text', `${coverage.withEffectPct}%`],
          ['Unique families', coverage.sets.length],
        ]}
      />
      <ColumnTable
        label="Set families"
        columns={COLUMNS}
        rows={coverage.sets}
        keyOf={(row) => row.family}
        empty="No cards loaded yet — open a deck or run the AI test runner to populate the cache."
      />
      {snapshot && <LastRun {...snapshot} />}
    </>
  )
}

/**
 * Takes the snapshot's fields as props, which is why the caller spreads it. Parser coverage below
 * 90 is marked as a warning, so 89 is marked and 90 is not; unknown clauses are marked from the
 * first one.
 */
function LastRun({ savedAt, report }: CoverageSnapshot) {
  return (
    <FactBox title="Last AI-runner coverage snapshot">
      <p className="mb-1">{formatDateTime(savedAt)}</p>
      <Stats
        stats={[
          ['Clauses parsed', `${report.parsedClauses}/${report.totalClauses}`],
          ['Parser coverage', `${report.coveragePct}%`, report.coveragePct < 90 && 'warn'],
          ['Choice-resolved', report.choiceResolved],
          ['Unknown clauses', report.unknownClauses, report.unknownClauses > 0 && 'warn'],
        ]}
      />
    </FactBox>
  )
}
