/*
 * Configures the shared paged console for English One Piece cards. Column lists, status labels and
 * tabs are built once at load and handed to PagedConsole, with one requests object used by every
 * panel that takes it. Much of a job's detail sits in its raw summary, which the history columns
 * parse cell by cell.
 */
import { parseSummary, pickText } from '@/lib/providers/lenient-readers'
import {
  type PagedCoverageRow,
  OP_EN_REQUESTS as requests,
  type ScrydexJob,
} from '@/lib/providers/scrydex/paged-queries'
import type { Column } from '../../ColumnTable'
import type { ConsoleTab } from '../../ConsoleTabs'
import { Code, formatCardCount, formatTime } from '../../cells'
import { JOB_STATUS } from '../../JobTable'
import { OpEnAudit } from './OpEnAudit'
import { PagedCatalogue } from './PagedCatalogue'
import { PagedConsole, PagedCoverage, PagedHistory } from './PagedConsole'
import { COVERAGE_COUNTS, EXPANSION_FACTS, LANGUAGE } from './paged-columns'

const PAGE_SIZES = [50, 100, 250]

/**
 * Passed to the coverage panel as the readable names of its status codes. A new status needs an
 * entry here to get a label from this table.
 */
const STATUS_LABELS = {
  not_started: 'Not started',
  cards_partial: 'Cards partial',
  cards_synced_no_prices: 'Cards synced · no prices',
  prices_partial: 'Prices partial',
  ready: 'Ready',
}

/**
 * The shared count columns come first, then the two sync times. formatTime shows a dash for an
 * expansion never synced.
 */
const COVERAGE_COLUMNS: Column<PagedCoverageRow>[] = [
  ...COVERAGE_COUNTS,
  { title: 'Last card sync', kind: 'time', cell: (row) => formatTime(row.last_card_sync) },
  { title: 'Last price sync', kind: 'time', cell: (row) => formatTime(row.last_price_sync) },
]

/**
 * Shorter names for the Type column. An unlisted job type has no entry and is shown unchanged,
 * through the ?? in that column. The Record type doesn't reveal that a lookup can be undefined.
 */
const SHORT_JOB_TYPES: Record<string, string> = {
  expansion_cards: 'op_en_cards',
  expansion_prices: 'op_en_prices',
  expansions: 'op_en_catalog',
}

/**
 * Builds a column that reads one key of a job's raw summary: summaryColumn('Next', 'next_page')
 * shows next_page under the title "Next". It is an arrow function in a const and is called while
 * JOB_COLUMNS is built, so it must stay above that list.
 */
const summaryColumn = (title: string, key: string): Column<ScrydexJob> => ({
  title,
  kind: 'figure',
  // The key is plain text that TypeScript doesn't check against the summary, so a misspelt one
  // compiles and shows dashes. A dash also stands for a value pickText can't supply.
  cell: (job) => pickText(parseSummary(job.raw_summary)[key]) ?? '—',
})

/**
 * Page, Next and Returned come from the summary, while the imported and price counts are fields of
 * the job itself. Done shows a tick for any truthy flag, and a dash when it is false or absent.
 */
const JOB_COLUMNS: Column<ScrydexJob>[] = [
  { title: 'When', kind: 'time', cell: (job) => formatTime(job.started_at) },
  { title: 'Type', cell: (job) => SHORT_JOB_TYPES[job.job_type] ?? job.job_type },
  { title: 'Expansion', cell: (job) => <Code>{job.expansion_id ?? '—'}</Code> },
  summaryColumn('Page', 'page'),
  summaryColumn('Next', 'next_page'),
  { title: 'Done', cell: (job) => (parseSummary(job.raw_summary).done ? '✓' : '—') },
  summaryColumn('Returned', 'returnedCount'),
  { title: 'Imported', kind: 'figure', cell: (job) => job.cards_imported },
  { title: 'Prices', kind: 'figure', cell: (job) => job.prices_imported },
  JOB_STATUS,
]

/**
 * The tabs read the column lists while the module loads, so those must be defined above. LANGUAGE
 * is added to a copy of EXPANSION_FACTS, which leaves the shared list unchanged for other pages.
 * An expansion with 118 of 121 cards synced and 90 priced reads "118/121 cards · 90 priced".
 */
const TABS: ConsoleTab[] = [
  {
    label: 'Expansion Catalog',
    content: (
      <PagedCatalogue
        requests={requests}
        title="English One Piece expansions"
        empty='No expansions cached yet. Click "Sync expansion catalog" above to fetch the list.'
        facts={[...EXPANSION_FACTS, LANGUAGE]}
        describeCoverage={(row) => `${formatCardCount(row)} cards · ${row.cards_with_prices ?? 0} priced`}
        pageSizeTitle="Page size"
        pageSizes={PAGE_SIZES}
        restartLabel="Restart cards from page 1 (admin reset)"
      />
    ),
  },
  {
    label: 'Sync Coverage',
    content: (
      <PagedCoverage
        requests={requests}
        columns={COVERAGE_COLUMNS}
        statusLabels={STATUS_LABELS}
        note="Status is based on pages processed (cards_pages_done / prices_pages_done), not raw price count vs card count. Some cards may have no source price."
        empty="No coverage yet."
      />
    ),
  },
  { label: 'Variant Audit', content: <OpEnAudit /> },
  {
    label: 'Sync History',
    content: <PagedHistory requests={requests} columns={JOB_COLUMNS} empty="No jobs yet." />,
  },
]

export function AdminOpEnScrydexPage() {
  return (
    <PagedConsole
      title="One Piece EN Scrydex"
      intro="Admin-only sync. Page-cursor card and price syncs are independent. Done expansions short-circuit until Restart is clicked."
      requests={requests}
      tabs={TABS}
    />
  )
}
