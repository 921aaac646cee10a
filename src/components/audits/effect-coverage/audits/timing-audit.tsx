/*
 * Defines the audit of printed timing headers on cards whose timing could not be extracted, and
 * lays out its toast, summary, table and exports. buildTimingAudit returns the report, whose
 * headers array supplies the rows while its totals feed the badges and the Markdown head. The page
 * and both files draw on the same column set, so their values stay consistent although their
 * headings differ. The summary takes the first header as the top issue, so the array has to arrive
 * ranked.
 */
import { NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { AuditSummary } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildTimingAudit,
  TIMING_AUDIT_STORAGE_KEY,
  type TimingHeaderRow,
} from '@/lib/audits/effect-coverage/audits/timing-audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead, roughShare } from './catalog-audit'
import { cardCount, exampleCards } from './shared-columns'

/**
 * Checking the whole set with satisfies catches a column that does not fit TimingHeaderRow, yet
 * keeps the specific type of each entry for the destructuring. The examples column is built with
 * two limits: five cards in CSV and three elsewhere.
 */
const { rank, header, parseResult, mapping, examples } = {
  rank: column.rank(),
  header: column.code('header'),
  parseResult: column.prose('currentParseResult'),
  mapping: column.prose('suggestedMapping'),
  examples: exampleCards(3, 5),
} satisfies Columns<TimingHeaderRow>

export const timingAudit = defineCatalogAudit({
  button: { label: 'Timing Blocks', busy: 'Auditing…' },
  progressPhrase: 'Auditing timing blocks',
  storageKey: TIMING_AUDIT_STORAGE_KEY,
  build: buildTimingAudit,
  lists: ['headers'],
  toast: (report) =>
    `Timing audit complete: ${report.cardsTimingFailed} cards, ${report.totalHeaders} distinct headers`,
  failureText: 'Timing audit failed',

  title: 'Timing Block Audit',
  empty: (
    <NoReportYet>
      No Timing Block audit yet. Click <b>Audit Timing Blocks</b> to identify which printed timing headers are
      responsible for timing-extraction failures.
    </NoReportYet>
  ),
  // The row's share is worked out here from its count and the number of timing-failed cards, so
  // both must come from the same report. With no headers, top is undefined and no summary appears.
  summary: ({ headers: [top], cardsTimingFailed }) =>
    top && (
      <AuditSummary
        topIssue={`${top.header} — ${top.suggestedMapping}`}
        cardsAffected={top.count}
        coverageImpact={`${roughShare(top.count, cardsTimingFailed)} of timing-failed cards`}
        suggestedFix={top.suggestedMapping}
      />
    ),
  badges: (report) => (
    <>
      <Badge tone="warn">{report.cardsTimingFailed} timing-failed cards</Badge>
      <Badge>{report.totalHeaders} distinct headers</Badge>
      <Badge>{report.noBracketCount} no-bracket cards</Badge>
    </>
  ),
  // The title counts the headers in the array, which can be fewer than totalHeaders in the badge
  // and toast.
  screen: ({ headers }) =>
    table(
      headers,
      {
        '#': rank,
        'Timing Header': header,
        Cards: cardCount,
        'Current Parse Result': parseResult,
        'Suggested Timing Mapping': mapping,
        'Example Cards': examples,
      },
      {
        title: `Top ${headers.length} Missing Timing Headers (ranked by card count)`,
        note: 'Identifies which printed timing headers cause the timing extractor to fail. Suggested mapping shows whether the header maps to an existing PromptTiming or needs a new timing family.',
        empty: 'No timing-failed cards found.',
      },
    ),

  files: {
    stem: 'timing-audit',
    // The keys of this object name the CSV columns, so renaming one changes the exported format.
    // The reason field is exported here but has no column on the page or in Markdown.
    csv: ({ headers }) =>
      csvTable(headers, {
        rank,
        header,
        count: cardCount,
        reason: 'reason',
        current_parse_result: parseResult,
        suggested_mapping: mapping,
        examples,
      }),
    // Both header figures are given because they can differ: 80 distinct headers with 50 in the
    // array reads "80 (showing top 50)".
    markdown: (report) => [
      markdownHead('Timing Block Audit', report, {
        'Cards scanned': report.cardsScanned,
        'Timing-failed cards': report.cardsTimingFailed,
        'Cards with no bracket header': report.noBracketCount,
        'Distinct headers': `${report.totalHeaders} (showing top ${report.headers.length})`,
      }),
      markdownTable(report.headers, {
        '#': rank,
        Header: header,
        Cards: cardCount,
        'Current Parse Result': parseResult,
        'Suggested Mapping': mapping,
        Examples: examples,
      }),
    ],
  },
})
