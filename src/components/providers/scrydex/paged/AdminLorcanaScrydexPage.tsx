/*
 * Configures the shared paged console for Lorcana. Most of the code is data: job columns, webhook
 * names and tabs, which the page component hands to PagedConsole. The same requests object goes to
 * the console, the catalogue, the coverage and the history, which keeps them all on the same game.
 */
import { parseSummary } from '@/lib/providers/lenient-readers'
import { LORCANA_REQUESTS as requests, type ScrydexJob } from '@/lib/providers/scrydex/paged-queries'
import type { Column } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import type { ConsoleTab } from '../../ConsoleTabs'
import { Code, formatCardCount } from '../../cells'
import { JOB_STATUS } from '../../JobTable'
import { LorcanaAudit } from './LorcanaAudit'
import { LorcanaCardSearch } from './LorcanaCardSearch'
import { LorcanaRawTest } from './LorcanaRawTest'
import { PagedCatalogue } from './PagedCatalogue'
import { PagedConsole, PagedCoverage, PagedHistory } from './PagedConsole'
import { COVERAGE_COUNTS, EXPANSION_FACTS } from './paged-columns'

/**
 * Only listed on the Webhooks tab. Nothing here subscribes to them, and each name doubles as its
 * React key, so it must be unique.
 */
const WEBHOOKS = [
  'lorcana.expansions.prices.raw_updated',
  'lorcana.expansions.prices.graded_updated',
  'lorcana.expansions.pop_reports.updated',
]

const JOB_COLUMNS: Column<ScrydexJob>[] = [
  { title: 'Job', cell: (job) => <Code>{job.job_type}</Code> },
  { title: 'Expansion', cell: (job) => job.expansion_id ?? '—' },
  JOB_STATUS,
  {
    title: 'Found / Imp / Prices',
    kind: 'figure',
    // Found, imported and prices in one cell: 204 found, 200 imported and 350 prices read "204 /
    // 200 / 350".
    cell: (job) => `${job.cards_found} / ${job.cards_imported} / ${job.prices_imported}`,
  },
  { title: 'Page → Next', cell: describePosition },
  { title: 'Started', cell: (job) => job.started_at ?? '—' },
]

/**
 * Describes how far a paged job got. Page 2 with next page 3, 100 returned and a total of 204
 * gives "2 → 3 · ret 100 / total 204". A job on page 3 that is done and has no next page gives "3
 * → done".
 */
function describePosition(job: ScrydexJob) {
  const { page, next_page, done, returnedCount, source_total_count } = parseSummary(job.raw_summary)
  // Tests the type, not truthiness, so a page that returned 0 cards still reads "ret 0", while
  // missing or non-numeric values are left out.
  const returned = typeof returnedCount === 'number' ? ` · ret ${returnedCount}` : ''
  const total = typeof source_total_count === 'number' ? ` / total ${source_total_count}` : ''
  // A next page wins over the done flag. Without either, the right side is a dash.
  return `${page ?? '—'} → ${next_page ?? (done ? 'done' : '—')}${returned}${total}`
}

/**
 * Built once when the module loads, so it must stay below JOB_COLUMNS, a const that can't be read
 * earlier. Creating these elements runs no hooks; the panels' own code runs only when React
 * renders them.
 */
const TABS: ConsoleTab[] = [
  {
    label: 'Catalog',
    content: (
      <PagedCatalogue
        requests={requests}
        title="Lorcana expansions"
        empty='No expansions cached yet. Click "Sync expansion catalog" above.'
        facts={EXPANSION_FACTS}
        describeCoverage={(row) => `${formatCardCount(row)} · ${row.cards_with_prices ?? 0} priced`}
        pageSizeTitle="Page"
        pageSizes={[25, 50, 100]}
        restartLabel="Restart from page 1"
      />
    ),
  },
  { label: 'Coverage', content: <PagedCoverage requests={requests} columns={COVERAGE_COUNTS} /> },
  { label: 'Imported Cards', content: <LorcanaCardSearch /> },
  { label: 'Variant Audit', content: <LorcanaAudit /> },
  { label: 'Raw API Test', content: <LorcanaRawTest /> },
  {
    label: 'Sync History',
    content: <PagedHistory requests={requests} columns={JOB_COLUMNS} showsWholeError />,
  },
  {
    label: 'Webhooks',
    content: (
      <ConsoleCard
        title="Supported webhooks"
        note="Reference only. Automation is not enabled in this MVP — sync is admin-triggered."
      >
        <ul className="wrap-anywhere">
          {WEBHOOKS.map((event) => (
            <li key={event}>
              <Code>· {event}</Code>
            </li>
          ))}
        </ul>
      </ConsoleCard>
    ),
  },
]

export function AdminLorcanaScrydexPage() {
  return (
    <PagedConsole
      title="Lorcana Scrydex"
      intro="Admin-only sync. Card and price syncs are independent page-cursor jobs. Restart resets the cursor to page 1."
      requests={requests}
      tabs={TABS}
    />
  )
}
