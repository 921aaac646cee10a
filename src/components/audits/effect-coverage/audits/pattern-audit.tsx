/*
 * Defines the audit that groups cards by reusable effect pattern and ranks which patterns would be
 * most worth automating. The report keeps matched patterns apart from unrecognized clause
 * signatures, though both use the same row type. The main table, the cards below it and the
 * exports read that one report, while the Smart Auto and return figures are computed from it each
 * time they are needed. Shared column sets keep the screen and Markdown tables alike.
 */
import { NoReportYet } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { AuditSummary } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  AUDIT_STORAGE_KEY,
  buildPatternAudit,
  cardsUnlockedBy,
  computeROI,
  type PatternAudit,
  type PatternAuditRow,
  type RoiRow,
  smartContributions,
} from '@/lib/audits/effect-coverage/audits/pattern-audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead } from './catalog-audit'
import { SmartAutoContributionsCard } from './SmartAutoContributionsCard'

/**
 * Limits the signature list on screen and in Markdown, while the CSV holds them all. The headings
 * give the full number, so 80 signatures are announced as 80 although 50 are listed.
 */
const SHOWN_SIGNATURES = 50
/**
 * The const assertion keeps the tone names as exact literals, which the badge column can check
 * against the tones it accepts.
 */
const DIFFICULTY_TONES = { Easy: 'good', Medium: 'warn', Hard: 'bad', Unknown: 'neutral' } as const

/**
 * Columns for the counts of a pattern, shared by the screen and Markdown tables. The signatures
 * card also borrows Pattern and Total from here, so restyling those two changes that card as well.
 */
const COUNTS = {
  Pattern: column.text('patternName', { isMonospace: true }),
  Total: column.count('totalCards', { isBold: true }),
  Fully: column.count('fully', { tone: 'good' }),
  Partial: column.count('partial', { tone: 'warn' }),
  Smart: column.count('smart', { tone: 'violet' }),
  Choice: column.count('choice', { tone: 'info' }),
  Unsupported: column.count('unsupported', { tone: 'bad' }),
} satisfies Columns<PatternAuditRow>

const examples = column.list<PatternAuditRow>('examples', { shown: 3 })
/**
 * The tone is a function because the colour depends on the row: an Easy pattern gets 'good' and a
 * Hard one 'bad'.
 */
const difficulty = column.badge<PatternAuditRow>('difficulty', {
  tone: (row) => DIFFICULTY_TONES[row.difficulty],
})

/**
 * Return columns shared by the card on screen and the Markdown table. A coverageGain of 1.2 is
 * written as "+1.2%".
 */
const RETURNS = {
  'Cards Unlocked': column.count('cardsUnlocked'),
  'ROI Score': column.count('score'),
  'Coverage Gain Est.': column.figure('coverageGain', (gain) => `+${gain}%`),
} satisfies Columns<RoiRow>

export const patternAudit = defineCatalogAudit({
  button: { label: 'Pattern Audit', busy: 'Auditing…' },
  progressPhrase: 'Running pattern audit',
  storageKey: AUDIT_STORAGE_KEY,
  build: buildPatternAudit,
  lists: ['patterns', 'unrecognized'],
  toast: (report) =>
    `Pattern audit complete: ${report.patterns.length} patterns over ${report.cardsScanned} cards`,
  failureText: 'Pattern audit failed',

  title: 'Effect Pattern Analysis',
  empty: (
    <NoReportYet>
      No pattern audit yet. Click <b>Run Pattern Audit</b> to scan the catalog and group cards by reusable
      effect patterns.
    </NoReportYet>
  ),
  // The summary is a component that handles an empty pattern list itself, so no check is needed
  // here.
  summary: ({ patterns }) => <PatternSummary patterns={patterns} />,
  badges: ({ patterns }) => <Badge>{patterns.length} patterns</Badge>,
  screen: ({ patterns }) =>
    table(
      patterns,
      { ...COUNTS, Examples: examples, Difficulty: difficulty },
      { label: 'Effect patterns', empty: 'No recognized patterns yet.' },
    ),
  // These cards follow the main table. The first needs the whole report for its calculation, while
  // the others need just one of its two lists.
  below: (report) => (
    <>
      <SmartAutoContributionsCard audit={report} />
      <RoiCard patterns={report.patterns} />
      <SignaturesCard signatures={report.unrecognized} />
    </>
  ),

  files: {
    stem: 'pattern-audit',
    // Puts matched patterns first and unrecognized signatures after them in a single table, which
    // works because both lists share a row type. Neither list is shortened here. The keys are the
    // header names that scripts reading the file depend on.
    csv: (report) =>
      csvTable([...report.patterns, ...report.unrecognized], {
        pattern_name: 'patternName',
        pattern_key: 'patternKey',
        total_cards: 'totalCards',
        fully_automated: 'fully',
        partial: 'partial',
        smart_auto: 'smart',
        choice_required: 'choice',
        unsupported: 'unsupported',
        difficulty,
        example_cards: examples,
      }),
    markdown: writeMarkdownReport,
  },
})

/**
 * Writes the same parts as the screen in the same order: patterns, Smart Auto contributions,
 * returns and signatures. Without unrecognized clauses the last entry is false and not a list, so
 * its heading is not left standing over nothing.
 */
function writeMarkdownReport(report: PatternAudit) {
  const { patterns, unrecognized } = report
  return [
    markdownHead('Effect Pattern Audit', report, {
      'Cards available': report.totalAvailable,
      'Cards scanned': report.cardsScanned,
      Duration: `${report.durationMs} ms`,
    }),
    `## Effect Pattern Analysis (${patterns.length})`,
    markdownTable(patterns, { ...COUNTS, Difficulty: difficulty, Examples: examples }),
    '',
    '## Smart Auto Contributions (Choice Required → Smart Auto)',
    markdownTable(smartContributions(report).rows, {
      Pattern: 'patternName',
      'Smart Auto Cards': column.count('smart'),
    }),
    '',
    '## Highest ROI Effect Engines',
    markdownTable(computeROI(patterns), { Rank: column.rank(), Engine: 'patternName', ...RETURNS }),
    unrecognized.length > 0 && [
      '',
      `## Unrecognized Clause Signatures (${unrecognized.length})`,
      unrecognized
        .slice(0, SHOWN_SIGNATURES)
        .map((row) => `- **${row.patternName}** — ${row.totalCards} cards`),
    ],
  ]
}

function PatternSummary({ patterns }: { patterns: PatternAuditRow[] }) {
  // Sorts a copy, because sort reorders an array in place and this one belongs to the report that
  // the tables also display. The order is descending and stable: with 5, 12 and 12 unlocked cards,
  // the first of the two 12s wins.
  const [top] = [...patterns].sort((a, b) => cardsUnlockedBy(b) - cardsUnlockedBy(a))
  // There may be patterns but no rows with a return, in which case bestReturn is undefined and the
  // impact is shown as a dash.
  const [bestReturn] = computeROI(patterns)
  // Hooks are not used in this component, so returning early for an empty list is allowed.
  if (!top) return null
  return (
    <AuditSummary
      topIssue={top.patternName}
      cardsAffected={cardsUnlockedBy(top)}
      coverageImpact={bestReturn ? `+${bestReturn.coverageGain}% if fully automated` : '—'}
      suggestedFix={`Build a resolver for ${top.patternName} (${top.difficulty})`}
    />
  )
}

/**
 * Shows the rows in the order computeROI returns them, and the rank column numbers that order. An
 * empty result gets its own message, since it means that nothing is left to unlock.
 */
function RoiCard({ patterns }: { patterns: PatternAuditRow[] }) {
  return (
    <ReportCard
      title="Highest ROI Effect Engines"
      description="Ranked by (Choice Required + Unsupported) × Card Count"
    >
      {table(
        computeROI(patterns),
        {
          '#': column.rank(),
          'Suggested Engine': column.code('suggestedEngine'),
          Pattern: column.code('patternName'),
          ...RETURNS,
        },
        {
          label: 'Highest ROI Effect Engines',
          empty: 'Nothing to unlock — all matched patterns are already fully automated.',
        },
      )}
    </ReportCard>
  )
}

/**
 * Lists clauses that matched no pattern, with their full number in the title and the table capped
 * at SHOWN_SIGNATURES.
 */
function SignaturesCard({ signatures }: { signatures: PatternAuditRow[] }) {
  // Returning null removes the whole card, title included, when each clause matched a pattern.
  if (signatures.length === 0) return null
  return (
    <ReportCard
      title={`Unrecognized Clause Signatures (${signatures.length})`}
      description="Clauses no current pattern matched, grouped by verb + noun signature. Use these to discover new candidate engines."
    >
      {table(
        signatures,
        {
          Signature: COUNTS.Pattern,
          Cards: COUNTS.Total,
          Examples: column.list('examples', { shown: 2 }),
        },
        { label: 'Unrecognized Clause Signatures', cap: SHOWN_SIGNATURES },
      )}
    </ReportCard>
  )
}
