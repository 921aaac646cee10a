/*
 * Writes a meta report as CSV, Markdown and JSON. The formats share one file name, taken from the
 * batch name. The CSV holds the repair plan alone, the Markdown puts the totals and a row for each
 * deck before it, and the JSON is the whole report.
 */
import { type AuditFile, auditFiles } from '@/lib/audits/frame/audit-files'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { formatDateTime } from '@/lib/base/format-date'
import { writeCsv } from '@/lib/base/write-csv'
import { type CrossDeckIssue, type MetaCoverageReport, PRIORITIES } from './meta-report'

const name = ({ batchName }: MetaCoverageReport) => batchName.replace(/\s+/g, '_')

export const META_REPORT_FILES: AuditFile<MetaCoverageReport>[] = [
  { label: 'CSV', extension: 'csv', name, write: exportCSV },
  ...auditFiles({ name, markdown: exportMarkdown, json: (report) => report }),
]

/** Exports only the repair plan. Unlike the audits' files, it always quotes two of its columns. */
function exportCSV({ crossDeckIssues }: MetaCoverageReport): string {
  const cellsOf = (row: CrossDeckIssue) => [
    row.priority,
    row.cardCode,
    row.cardName,
    row.category,
    row.problem,
    row.decksUsing,
    row.totalCopies,
    row.isLeader,
    row.suggestedFix,
  ]
  // Names the cells of `cellsOf` in the same order. The quoted columns below are counted from 0,
  // so 2 and 4 are CardName and Problem. A column that is added or moved must change in all three
  // places.
  const header = 'Priority,CardCode,CardName,Category,Problem,DecksUsing,TotalCopies,IsLeader,SuggestedFix'
  const style = { quoting: 'quote-comma-lf', quotedColumns: [2, 4] } as const
  return [header, ...crossDeckIssues.map((row) => writeCsv([cellsOf(row)], style))].join('\n')
}

function exportMarkdown(report: MetaCoverageReport) {
  // The two spaces that end some lines are Markdown line breaks; without them, the figures would
  // run together in one paragraph.
  return [
    `# Meta Deck Coverage Report — ${report.batchName}`,
    `_${formatDateTime(new Date(report.computedAt).toISOString())}_`,
    '',
    `**Decks scanned:** ${report.decks.length}  `,
    `**Average coverage:** ${report.avgCoverage}%  `,
    `**Lowest confidence deck:** ${report.lowestConfidenceDeck ?? '—'}`,
    '',
    '## Per-deck summary',
    markdownTable(report.decks, {
      Deck: 'name',
      Cards: 'totalCards',
      Supported: 'supported',
      Partial: 'partial',
      Unsupported: 'unsupported',
      Coverage: (deck) => `${deck.coveragePct}%`,
      Confidence: (deck) => `${deck.confidence}% (${deck.confidenceLabel})`,
    }),
    '',
    '## Repair Plan — priority order',
    PRIORITIES.map((priority) => {
      const rows = report.crossDeckIssues.filter((row) => row.priority === priority)
      // A priority without rows gives `false` instead of a heading with nothing under it. The
      // final '' leaves a blank line after each section.
      return rows.length > 0 && [`### ${priority} (${rows.length})`, rows.map(describeRepair), '']
    }),
  ]
}

const describeRepair = (row: CrossDeckIssue) =>
  `- **${row.cardCode}** ${row.cardName} — _${row.category}_ — ${row.problem} (decks: ${row.decksUsing}, copies: ${row.totalCopies})`
