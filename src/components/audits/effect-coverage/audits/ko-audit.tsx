/*
 * Defines the audit that groups KO clauses by normalized shape and shows which shapes still block
 * automation. The build function supplies the ranked shapes, and one set of column definitions
 * formats them for the screen, CSV and Markdown. Each output picks its own headings and column
 * order from that set. The summary takes the leading shape as the top issue.
 */
import { Lines, NoReportYet, Toned } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { AuditSummary } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildKoAudit,
  KO_AUDIT_STORAGE_KEY,
  type KoShapeRow,
} from '@/lib/audits/effect-coverage/audits/ko-audit'
import { type AutomationStatus, STATUS_COLOR } from '@/lib/audits/effect-coverage/automation-status'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, describeRun, markdownHead, roughShare } from './catalog-audit'

/**
 * Object.entries types its keys as plain strings, so the cast restores the status type that toneOf
 * needs for its lookup.
 */
const statusesOf = (row: KoShapeRow) => Object.entries(row.cardStatuses) as [AutomationStatus, number][]

/**
 * The two named statuses are shown in the neutral tone, and the rest take their tone from
 * STATUS_COLOR.
 */
const toneOf = (status: AutomationStatus) =>
  status === 'smart' || status === 'supported_keyword' ? 'neutral' : STATUS_COLOR[status]

/**
 * Defined as one object so that satisfies checks the columns against KoShapeRow together, then
 * split into names that the three outputs place under their own headings. Changing a column here
 * therefore affects the screen and the exports.
 */
const { rank, count, shape, statuses, why, fix, examples } = {
  rank: column.rank(),
  count: column.count('count', { isBold: true }),
  shape: column.code('shape', {
    look: 'cut',
    // The normalized shape has its numbers and traits collapsed, so a raw clause is added beneath
    // it to show what real card text looks like.
    sub: (row) => `e.g. "${row.rawExample}"`,
    hover: (row) => row.rawExample,
  }),
  statuses: column.list((row) => statusesOf(row).map(([status, clauses]) => `${status}:${clauses}`), {
    csvSeparator: '|',
    // Replaces the joined text on screen with one coloured line per status. For counts of smart 3
    // and supported_keyword 1, the CSV setting joins "smart:3|supported_keyword:1", while the
    // screen shows "smart: 3" above "supported_keyword: 1".
    screen: (row) => (
      <Lines
        items={statusesOf(row).map(([status, clauses]) => (
          <Toned key={status} tone={toneOf(status)}>{`${status}: ${clauses}`}</Toned>
        ))}
      />
    ),
  }),
  why: column.prose('whyChoice'),
  fix: column.prose('suggestedFix'),
  examples: column.list('examples', { shown: 3 }),
} satisfies Columns<KoShapeRow>

export const koAudit = defineCatalogAudit({
  button: { label: 'KO_COST', busy: 'Auditing KO…' },
  progressPhrase: 'Auditing KO_COST clauses',
  storageKey: KO_AUDIT_STORAGE_KEY,
  build: buildKoAudit,
  lists: ['shapes'],
  toast: (report) =>
    `KO_COST audit complete: ${report.totalShapes} shapes over ${report.koCardsTotal} KO cards`,
  failureText: 'KO_COST audit failed',

  title: 'KO_COST Deep Audit',
  empty: (
    <NoReportYet>
      No KO_COST audit yet. Click <b>Audit KO_COST</b> to scan every KO clause and group the top patterns
      blocking automation.
    </NoReportYet>
  ),
  // Takes the first shape as the top issue, so it relies on the report listing shapes by rank. An
  // empty list makes top undefined and no summary is shown. If the top shape covers 30 of 120 KO
  // cards, the impact reads "~25% of KO cards". A blank suggested fix falls back to the general
  // advice.
  summary: ({ shapes: [top], koCardsTotal }) =>
    top && (
      <AuditSummary
        topIssue={top.shape}
        cardsAffected={top.count}
        coverageImpact={`${roughShare(top.count, koCardsTotal)} of KO cards`}
        suggestedFix={top.suggestedFix || 'Extend KO resolver to support this shape'}
      />
    ),
  badges: (report) => <Badge>{report.totalShapes} unique shapes</Badge>,
  // Setting a description replaces the factory's default, so describeRun is called here to keep
  // the usual run details after the KO card count.
  description: (report) => `${report.koCardsTotal} KO cards · ${describeRun(report)}`,
  // The table lists the shapes stored in the report, whose number can be lower than totalShapes.
  // That is why the note counts shapes.length while the badge gives the full total.
  screen: ({ shapes }) =>
    table(
      shapes,
      {
        '#': rank,
        Count: count,
        'Pattern (normalized)': shape,
        'Example Cards': examples,
        'Current Classification': statuses,
        'Why Choice Required': why,
        'Suggested Fix': fix,
      },
      {
        label: 'KO clause shapes',
        note: `Top ${shapes.length} unresolved KO clause shapes ranked by card count. Each row groups every KO clause that normalizes to the same shape (numbers, power values and trait braces collapsed).`,
        empty: 'No KO clauses found in this catalog.',
      },
    ),

  files: {
    stem: 'ko-cost-audit',
    // The object keys form the CSV header and column order. The raw example gets its own column
    // here, whereas on screen it sits beneath the shape.
    csv: ({ shapes }) =>
      csvTable(shapes, {
        rank,
        shape,
        count,
        raw_example: 'rawExample',
        card_statuses: statuses,
        why_choice: why,
        suggested_fix: fix,
        example_cards: examples,
      }),
    // The facts state both the total and the listed number of shapes, such as "80 (showing top
    // 50)", so a reader can tell when the table is not complete.
    markdown: (report) => [
      markdownHead('KO_COST Deep Audit', report, {
        'Cards scanned': report.cardsScanned,
        'KO cards': report.koCardsTotal,
        'Unique shapes': `${report.totalShapes} (showing top ${report.shapes.length})`,
      }),
      markdownTable(report.shapes, {
        '#': rank,
        Count: count,
        Shape: shape,
        'Card Statuses': statuses,
        'Why Choice Required': why,
        'Suggested Fix': fix,
        'Example Cards': examples,
      }),
    ],
  },
})
