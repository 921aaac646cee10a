/*
 * Defines the audit that groups Unsupported cards by failure reason and lists the clause
 * signatures seen most often among them. buildUnsupportedAudit creates the report; its reasons and
 * topSignatures arrays become two tables on the page and in Markdown, and two sections of one CSV
 * sheet. Column definitions are shared between page and exports where the wording can be the same.
 * The summary relies on the reasons being sorted by card count, since it takes the first as the
 * top issue.
 */
import { NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { AuditSummary } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildUnsupportedAudit,
  type ReasonRow,
  UNSUP_AUDIT_STORAGE_KEY,
} from '@/lib/audits/effect-coverage/audits/unsupported-audit'
import { column } from '@/lib/audits/frame/column'
import { csvRows } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead, roughShare } from './catalog-audit'
import { cardCount, exampleCards, signatureWithSample, topSignatures } from './shared-columns'

const rank = column.rank()
/**
 * The second argument is the text shown on the page for a reason with no clause signatures. It
 * applies to the screen version alone; the CSV and Markdown versions of this column do not use it.
 */
const topClauses = topSignatures((row: ReasonRow) => row.topClauseSignatures, '— (no clauses parsed)')

export const unsupportedAudit = defineCatalogAudit({
  button: { label: 'Unsupported', busy: 'Auditing…' },
  progressPhrase: 'Auditing Unsupported cards',
  storageKey: UNSUP_AUDIT_STORAGE_KEY,
  build: buildUnsupportedAudit,
  lists: ['reasons', 'topSignatures'],
  // Here totalSignatures is the number of distinct signatures, which can exceed the length of
  // topSignatures because that array holds just the top ones.
  toast: ({ unsupportedCardsTotal, reasons, totalSignatures }) =>
    `Unsupported audit complete: ${unsupportedCardsTotal} cards, ${reasons.length} reasons, ${totalSignatures} signatures`,
  failureText: 'Unsupported audit failed',

  title: 'Unsupported Coverage Audit',
  empty: (
    <NoReportYet>
      No Unsupported audit yet. Click <b>Audit Unsupported</b> to scan every unsupported card and group them
      by root failure reason.
    </NoReportYet>
  ),
  // The top reason's share is computed from its count and the total of unsupported cards. An empty
  // reasons array makes top undefined, so the summary is skipped.
  summary: ({ reasons: [top], unsupportedCardsTotal }) =>
    top && (
      <AuditSummary
        topIssue={top.reason}
        cardsAffected={top.count}
        coverageImpact={`${roughShare(top.count, unsupportedCardsTotal)} of Unsupported`}
        suggestedFix="Add parser pattern for this failure family"
      />
    ),
  badges: (report) => (
    <>
      <Badge tone="warn">{report.unsupportedCardsTotal} unsupported</Badge>
      <Badge>{report.reasons.length} reasons</Badge>
      <Badge>{report.totalSignatures} signatures</Badge>
    </>
  ),
  // The tables answer two questions: why cards fail, and which clause texts fail most. A signature
  // row also names its reason, which links it back to the first table.
  screen: (report) => (
    <>
      {table(
        report.reasons,
        {
          '#': rank,
          'Failure Reason': 'reason',
          Cards: cardCount,
          'Example Cards': exampleCards(4),
          'Top Clause Text': topClauses,
        },
        { title: 'Failure Reasons (sorted by card count)', empty: 'No unsupported cards found.' },
      )}
      {table(
        report.topSignatures,
        {
          '#': rank,
          Count: cardCount,
          Reason: 'reason',
          'Signature (normalized)': signatureWithSample,
          'Example Cards': exampleCards(3),
        },
        {
          title: `Top ${report.topSignatures.length} Unsupported Clause Signatures`,
          note: 'Identify the few parser gaps responsible for most unsupported cards. Numbers and traits collapsed.',
          empty: 'No unmatched clause signatures captured.',
        },
      )}
    </>
  ),

  files: {
    stem: 'unsupported-audit',
    // Both sections must fit the five header cells. A reason line ends with up to three example
    // cards, but a signature line has to fit its reason and its examples into that one last cell:
    // reason R with cards A, B, C and D gives "R :: A | B | C". The slice keeps the same limit of
    // three as the reason lines.
    csv: (report) => [
      ['section', 'rank', 'reason_or_signature', 'count', 'sample_or_examples'],
      ...csvRows(report.reasons, [() => 'reason', rank, 'reason', 'count', exampleCards(3)]),
      ...csvRows(report.topSignatures, [
        () => 'signature',
        rank,
        'signature',
        'count',
        ({ reason, examples }) => `${reason} :: ${examples.slice(0, 3).join(' | ')}`,
      ]),
    ],
    // The head states the number of unique signatures, while the later heading counts those
    // listed, so 300 unique and 50 listed are both visible to the reader. The clause column prints
    // just the leading signature for each reason here.
    markdown: (report) => [
      markdownHead('Unsupported Coverage Audit', report, {
        'Cards scanned': report.cardsScanned,
        'Unsupported cards': report.unsupportedCardsTotal,
        'Unique signatures': report.totalSignatures,
      }),
      '## Failure Reasons',
      markdownTable(report.reasons, {
        '#': rank,
        Reason: 'reason',
        Cards: cardCount,
        'Example Cards': exampleCards(3),
        'Top Clause': topClauses,
      }),
      '',
      `## Top ${report.topSignatures.length} Unsupported Clause Signatures`,
      markdownTable(report.topSignatures, {
        '#': rank,
        Count: cardCount,
        Reason: 'reason',
        Signature: signatureWithSample,
        Examples: exampleCards(3),
      }),
    ],
  },
})
