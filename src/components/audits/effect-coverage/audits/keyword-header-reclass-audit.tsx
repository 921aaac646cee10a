/*
 * Defines the audit that measures how card buckets and statuses change once keyword headers are
 * recognized. The report holds counts from before and after plus a list of moved cards, which the
 * screen shows as tiles and a table. The CSV and Markdown writers below lay out the same figures
 * by hand, because the report mixes single totals with a list and does not fit one plain table.
 */
import { NoReportYet, Note, Toned } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildKeywordHeaderReclassAudit,
  KEYWORD_HEADER_RECLASS_STORAGE_KEY,
  type KeywordHeaderReclassAudit,
  type ReclassifiedCard,
} from '@/lib/audits/effect-coverage/audits/keyword-header-reclass-audit'
import { SOURCE_LABEL } from '@/lib/audits/effect-coverage/catalog'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvRows } from '@/lib/audits/frame/csv'
import { markdownFacts, markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead } from './catalog-audit'

/**
 * Columns shared by the screen and Markdown tables. The status columns are not included because
 * the two differ: the screen joins old and new status in one cell, and Markdown keeps them apart.
 */
const MOVED = {
  '#': column.rank(),
  Code: column.text('code', { isMonospace: true }),
  Name: 'name',
  'Old Bucket': 'oldBucket',
  'New Bucket': 'newBucket',
} satisfies Columns<ReclassifiedCard>

/**
 * Keywords are separated by spaces, matching the join that the CSV writer does for itself.
 */
const keywords = column.list<ReclassifiedCard>('keywords', { separator: ' ', isMonospace: true })

export const keywordHeaderReclassAudit = defineCatalogAudit({
  button: { label: 'Keyword Header Reclass', busy: 'Reclassifying…' },
  progressPhrase: 'Reclassifying keyword-header cards',
  storageKey: KEYWORD_HEADER_RECLASS_STORAGE_KEY,
  build: buildKeywordHeaderReclassAudit,
  lists: ['topMoved'],
  // Reports the Unknown count as a before and after pair, then the moves. For example, 120 before
  // and 90 after reads "Unknown 120→90".
  toast: (report) =>
    `Keyword header reclass: Unknown ${report.unknownTimingBefore}→${report.unknownTimingAfter} · moved ${report.movedOutOfUnknown} out of Unknown · ${report.movedToSupportedKeyword} to Supported Keyword`,
  failureText: 'Keyword header reclass failed',

  title: 'Keyword Header Reclassification',
  tone: 'teal',
  empty: (
    <NoReportYet>
      No Keyword Header reclassification yet. Click <b>Keyword Header Reclass</b> to measure how many cards
      move out of Unknown Timing / Unsupported once Rush / Blocker / Double Attack / Banish / Counter headers
      are recognized.
    </NoReportYet>
  ),
  badges: (report) => (
    <>
      <Badge tone="teal">{report.movedOutOfUnknown} moved out of Unknown</Badge>
      <Badge tone="teal">{report.movedToSupportedKeyword} → Supported Keyword</Badge>
    </>
  ),
  // Returning null replaces the run description that the factory would otherwise supply. The
  // source, card count and duration appear in the note at the bottom of the screen instead.
  description: () => null,
  // The first two tiles compare counts before and after. The other two have only an after value,
  // so they use a plain metric card. The table heading counts the cards actually in the list,
  // while "max 100" is fixed text that must be kept in step with the limit used when the report is
  // built.
  screen: (report) => (
    <>
      <Tiles>
        <Change
          label="Unknown Timing"
          before={report.unknownTimingBefore}
          after={report.unknownTimingAfter}
        />
        <Change label="Unsupported" before={report.unsupportedBefore} after={report.unsupportedAfter} />
        <MetricCard label="Recognized Keyword Header" value={`+${report.recognizedKeywordHeader}`} />
        <MetricCard label="Supported Keyword (status)" value={report.supportedKeywordAfter} />
      </Tiles>
      {table(
        report.topMoved,
        {
          ...MOVED,
          'Old → New Status': (card) => `${card.oldStatus} → ${card.newStatus}`,
          Keywords: keywords,
        },
        { title: `Top ${report.topMoved.length} moved cards (max 100)`, empty: 'No cards moved.' },
      )}
      <Note>{`Source: ${SOURCE_LABEL[report.source]} · scanned ${report.cardsScanned} cards in ${report.durationMs}ms.`}</Note>
    </>
  ),

  files: {
    stem: 'keyword-header-reclass',
    labelPrefix: '',
    csv: writeCsvLines,
    markdown: writeMarkdownReport,
  },
})

/**
 * Shows a before and after pair with the signed difference below it. Going from 120 to 90 gives
 * "120 → 90" and "Δ -30", so a negative number means the bucket shrank.
 */
function Change({ label, before, after }: { label: string; before: number; after: number }) {
  const value = (
    <>
      {before} → <Toned tone="teal">{after}</Toned>
    </>
  )
  return <MetricCard label={label} value={value} sub={`Δ ${after - before}`} />
}

/**
 * Writes a long-form CSV with three cells per line: section, field and value. This lets the
 * summary totals and the moved cards share one file, with the first cell telling a reader which
 * kind of line it is.
 */
function writeCsvLines(report: KeywordHeaderReclassAudit) {
  // The keys are written out as field names, in this order, so renaming or reordering them changes
  // the exported file.
  const summary = {
    unknown_timing_before: report.unknownTimingBefore,
    unknown_timing_after: report.unknownTimingAfter,
    recognized_keyword_header: report.recognizedKeywordHeader,
    unsupported_before: report.unsupportedBefore,
    unsupported_after: report.unsupportedAfter,
    supported_keyword_after: report.supportedKeywordAfter,
    moved_out_of_unknown: report.movedOutOfUnknown,
    moved_to_supported_keyword: report.movedToSupportedKeyword,
  }
  // Packs a card into a single value cell, with " | " between the fields and spaces between the
  // keywords. The order must match the names listed on the 'columns' line below, which start with
  // rank because the rank has its own cell.
  const describe = ({ code, name, oldBucket, newBucket, oldStatus, newStatus, keywords }: ReclassifiedCard) =>
    [code, name, oldBucket, newBucket, oldStatus, newStatus, keywords.join(' ')].join(' | ')
  // A total becomes a line such as summary, unknown_timing_before, 120. The 'columns' line comes
  // before the cards so that a reader knows the field names first.
  return [
    ['section', 'field', 'value'],
    ...Object.entries(summary).map((entry) => ['summary', ...entry]),
    ['columns', 'moved_card', 'rank,code,name,old_bucket,new_bucket,old_status,new_status,keywords'],
    ...csvRows(report.topMoved, [() => 'moved_card', column.rank(), describe]),
  ]
}

/**
 * Builds the comparison table by hand, followed by the move totals and the moved cards. The empty
 * strings are needed as blank lines, since a Markdown table would otherwise run on into the text
 * after it.
 */
function writeMarkdownReport(report: KeywordHeaderReclassAudit) {
  // Returns the last three cells without outer pipes, which the calling line adds. change(120, 90)
  // gives "120 | 90 | -30".
  const change = (before: number, after: number) => `${before} | ${after} | ${after - before}`
  // Used for figures that have no earlier count: the before cell is a dash and the full amount
  // counts as gain, so 45 gives "— | 45 | +45".
  const gain = (after: number) => `— | ${after} | +${after}`
  return [
    markdownHead('Keyword Header Reclassification Audit', report, { 'Cards scanned': report.cardsScanned }),
    '## Before / After',
    '| Metric | Before | After | Δ |',
    '|---|---:|---:|---:|',
    `| Unknown Timing | ${change(report.unknownTimingBefore, report.unknownTimingAfter)} |`,
    `| Unsupported    | ${change(report.unsupportedBefore, report.unsupportedAfter)} |`,
    `| Recognized Keyword Header | ${gain(report.recognizedKeywordHeader)} |`,
    `| Supported Keyword (status) | ${gain(report.supportedKeywordAfter)} |`,
    '',
    markdownFacts({
      'Cards moved out of Unknown Timing': `**${report.movedOutOfUnknown}**`,
      'Cards moved into Supported Keyword': `**${report.movedToSupportedKeyword}**`,
    }),
    '',
    `## Top ${report.topMoved.length} Moved Cards`,
    markdownTable(report.topMoved, {
      ...MOVED,
      'Old Status': 'oldStatus',
      'New Status': 'newStatus',
      Keywords: keywords,
    }),
  ]
}
