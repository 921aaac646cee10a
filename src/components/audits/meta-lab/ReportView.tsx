/*
 * Renders one coverage report as three cards: a summary with file buttons, a table of the decks,
 * and a repair plan across them. The column sets at the top decide how a deck or an issue becomes
 * a row, including the tones of its badges. `ReportView` holds no state; closing is left to the
 * owner through `onClear`. `RepairPlan` separates a batch that is fully simulated from one that
 * merely has no issues to list.
 */
import { CircleCheckIcon, TriangleAlertIcon, XIcon } from 'lucide-react'
import { Lines, Note, Toned } from '@/components/audits/frame/blocks'
import { FileButtons } from '@/components/audits/frame/FileButtons'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { type Columns, column } from '@/lib/audits/frame/column'
import {
  type CrossDeckIssue,
  isFullySimulated,
  type MetaCoverageReport,
} from '@/lib/audits/meta-lab/meta-report'
import { META_REPORT_FILES } from '@/lib/audits/meta-lab/meta-report-files'
import type { DeckCoverageScan } from '@/lib/audits/meta-lab/scan-deck'

/**
 * `as const` keeps the tones as literal types instead of widening them to `string`. The keys have
 * to match the values of `confidenceLabel`, just as the keys below have to match `priority`,
 * because both are looked up directly without a fallback.
 */
const CONFIDENCE_TONES = { High: 'good', Medium: 'warn', Low: 'bad' } as const
const PRIORITY_TONES = { P1: 'bad', P2: 'warn', P3: 'neutral' } as const

/**
 * The object's keys are the column headings. A string such as `'totalCards'` names the field to
 * read, and a function is used where the cell combines several fields: a confidence of 82 labelled
 * High reads `82% High` in the good tone.
 */
const DECK_COLUMNS: Columns<DeckCoverageScan> = {
  Deck: column.view((deck) => (
    <div className="w-max max-w-32 whitespace-normal font-semibold">{deck.name}</div>
  )),
  Cards: column.count('totalCards'),
  Supported: column.count('supported', { tone: 'good' }),
  Partial: column.count('partial', { tone: 'warn' }),
  Unsupported: column.count('unsupported', { tone: 'bad' }),
  Coverage: column.percent('coveragePct'),
  Confidence: column.badge((deck) => `${deck.confidence}% ${deck.confidenceLabel}`, {
    tone: (deck) => CONFIDENCE_TONES[deck.confidenceLabel],
  }),
  Warnings: column.view((deck) => <Warnings deck={deck} />, { look: 'prose' }),
}

/**
 * The rows come from `crossDeckIssues` in the order the report holds them; nothing is sorted here.
 */
const PLAN_COLUMNS: Columns<CrossDeckIssue> = {
  Priority: column.badge('priority', { tone: (row) => PRIORITY_TONES[row.priority] }),
  Card: column.code('cardCode', {
    sub: (row) => (
      <>
        {row.cardName} {row.isLeader && <Badge>Leader</Badge>}
      </>
    ),
  }),
  Category: 'category',
  Problem: column.prose('problem'),
  Decks: column.count('decksUsing'),
  Copies: column.count('totalCopies'),
  'Suggested fix': 'suggestedFix',
}

export function ReportView({ report, onClear }: { report: MetaCoverageReport; onClear: () => void }) {
  // The separator belongs to the optional part, so a report without a lowest deck ends cleanly
  // after the average coverage.
  const lowest = report.lowestConfidenceDeck ? ` · Lowest: ${report.lowestConfidenceDeck}` : ''
  // The close button is positioned over the corner of the summary card. The right padding on the
  // heading keeps a long batch name from running underneath it.
  return (
    <>
      <div className="relative [&_h3]:pr-9">
        <ReportCard
          title={`Coverage Summary — ${report.batchName}`}
          description={`${report.decks.length} decks · Avg coverage ${report.avgCoverage}%${lowest}`}
          actions={<FileButtons files={META_REPORT_FILES} report={report} />}
        />
        <IconButton label="Close the report" className="absolute top-1 right-1" onClick={onClear}>
          <XIcon />
        </IconButton>
      </div>
      <ReportCard title="Per-Deck Coverage">
        {table(report.decks, DECK_COLUMNS, { label: 'Per-Deck Coverage' })}
      </ReportCard>
      <ReportCard
        title="Cross-Deck Repair Plan"
        description="Ranked by deck reach, copy count, leader status, and effect category."
      >
        <RepairPlan report={report} />
      </ReportCard>
    </>
  )
}

function RepairPlan({ report }: { report: MetaCoverageReport }) {
  // This has to come before the table. An empty issue list alone does not prove full simulation,
  // so the green note depends on this check and not on the length of the list.
  if (isFullySimulated(report)) {
    return (
      <Note tone="good" icon={CircleCheckIcon}>
        No unsupported effects detected. All decks fully simulated.
      </Note>
    )
  }
  // Explains an empty table and is shown only then. One deck with `missing` above 0 is enough to
  // choose the first text, since its unread cards could hold unsupported effects; with no missing
  // codes, the list is empty because there was no effect to read.
  const caveat = report.decks.some(({ missing }) => missing > 0)
    ? 'The cards behind invalid codes were not read.'
    : 'These decks hold no effect to read.'
  return table(report.crossDeckIssues, PLAN_COLUMNS, {
    label: 'Cross-Deck Repair Plan',
    empty: `No unsupported effects detected. ${caveat}`,
  })
}

function Warnings({ deck }: { deck: DeckCoverageScan }) {
  // Conditions that don't apply leave `false` or another empty value in the array. A deck with no
  // leader, no size warning and `missing` at 2 yields two lines, "no leader" and "2 invalid
  // codes". The elements need keys because they are rendered from an array.
  const warnings = [
    !deck.hasLeader && (
      <Toned key="leader" tone="warn">
        <TriangleAlertIcon aria-hidden className="inline size-3.5 align-[-2px]" /> no leader
      </Toned>
    ),
    deck.deckSizeWarning,
    deck.missing > 0 && (
      <Toned key="missing" tone="bad">
        {deck.missing} invalid codes
      </Toned>
    ),
  ]
  // Drops the empty entries, so a deck with no warnings passes an empty list to `Lines`.
  return <Lines items={warnings.filter(Boolean)} />
}
