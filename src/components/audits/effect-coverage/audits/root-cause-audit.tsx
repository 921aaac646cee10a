/*
 * Defines the audit that groups Unsupported cards into root-cause buckets and describes its output
 * for the toast, the page, the CSV file and the Markdown file. buildRootCauseAudit produces the
 * report, and the hooks passed to defineCatalogAudit read it, mainly its rows and
 * topSignaturesGlobal arrays. The column definitions at module level serve the screen table and
 * both exports, so changing one of them affects all three. The toast and the summary treat the
 * first row as the leading cause, so they depend on the order in which the builder returns the
 * rows.
 */
import { Lines, NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { AuditSummary } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildRootCauseAudit,
  ROOT_CAUSE_STORAGE_KEY,
  type RootCauseRow,
} from '@/lib/audits/effect-coverage/audits/root-cause-audit'
import { column } from '@/lib/audits/frame/column'
import { csvRows } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead } from './catalog-audit'
import { cardCount, coverageGain, exampleCards, signatureWithSample, topSignatures } from './shared-columns'

/**
 * Words sub-causes for reading: a sub-cause "x" with count 12 becomes "x (12)". The column below
 * uses this as its base value and again for its screen lines, which keeps the two in step.
 */
const subCausesOf = (row: RootCauseRow) =>
  row.subCauses.map(({ subCause, count }) => `${subCause} (${count})`)

const rank = column.rank()
const share = column.percent<RootCauseRow>('percentOfUnsupported')
const subCauses = column.list(subCausesOf, {
  look: 'plain',
  separator: '; ',
  // CSV gets a tighter form than the page: sub-causes a and b with counts 12 and 5 become "a:12 |
  // b:5" in a single cell.
  csv: (row) => row.subCauses.map(({ subCause, count }) => `${subCause}:${count}`).join(' | '),
  screen: (row) => <Lines items={subCausesOf(row)} />,
})

export const rootCauseAudit = defineCatalogAudit({
  button: { label: 'Root Cause', busy: 'Auditing…' },
  progressPhrase: 'Grouping Unsupported cards by root failure cause',
  storageKey: ROOT_CAUSE_STORAGE_KEY,
  build: buildRootCauseAudit,
  lists: ['rows', 'topSignaturesGlobal'],
  toast({ unsupportedCardsTotal, rows }) {
    const [top] = rows
    // With no rows, top is undefined and this tail stays empty. A first bucket X with 120 cards at
    // 30% adds " — top: X (120, 30%)".
    const leading = top ? ` — top: ${top.bucket} (${top.count}, ${top.percentOfUnsupported}%)` : ''
    return `Root cause audit complete: ${unsupportedCardsTotal} cards across ${rows.length} buckets${leading}`
  },
  failureText: 'Root cause audit failed',

  title: 'Root Cause Audit',
  empty: (
    <NoReportYet>
      No Root Cause audit yet. Click <b>Root Cause</b> to group every Unsupported card by the underlying
      parser/resolver gap.
    </NoReportYet>
  ),
  // An empty report leaves top undefined, so nothing is rendered and top.bucket is not read. A top
  // bucket without sub-causes shows a dash as its suggested fix.
  summary: ({ rows: [top] }) =>
    top && (
      <AuditSummary
        topIssue={top.bucket}
        cardsAffected={top.count}
        coverageImpact={`+${top.coverageGainPct}pp coverage · ${top.percentOfUnsupported}% of Unsupported`}
        suggestedFix={top.subCauses[0]?.subCause ?? '—'}
      />
    ),
  badges: (report) => (
    <>
      <Badge tone="warn">{report.unsupportedCardsTotal} unsupported</Badge>
      <Badge>{report.rows.length} buckets</Badge>
      <Badge>{report.topSignaturesGlobal.length} signatures</Badge>
    </>
  ),
  screen: ({ rows, topSignaturesGlobal: signatures }) => (
    <>
      {table(
        rows,
        {
          '#': rank,
          'Root Cause': 'bucket',
          Cards: cardCount,
          '% Unsup.': share,
          'Cov. Gain': coverageGain,
          'Sub-causes': subCauses,
          'Example Cards': exampleCards(4),
          'Top Clause Signatures': topSignatures((row) => row.topSignatures),
        },
        { title: 'Root Causes (ranked by impact)', empty: 'No unsupported cards found.' },
      )}
      {table(
        signatures,
        {
          '#': rank,
          Count: cardCount,
          Bucket: 'bucket',
          Signature: signatureWithSample,
          'Example Cards': exampleCards(3),
        },
        {
          title: `Top ${signatures.length} Clause Signatures (across buckets)`,
          empty: 'No clause signatures captured.',
        },
      )}
    </>
  ),

  files: {
    stem: 'root-cause-audit',
    // Two tables share this sheet and are told apart by their first cell. Both kinds of row must
    // supply eight cells to match the header, which is why signature rows put empty strings in the
    // percentage and gain positions; without them the bucket and examples would slide two columns
    // to the left.
    csv: ({ rows, topSignaturesGlobal: signatures }) => [
      [
        'section',
        'rank',
        'bucket_or_signature',
        'count',
        'pct_unsupported',
        'coverage_gain_pct',
        'sub_causes',
        'examples',
      ],
      ...csvRows(rows, [
        () => 'bucket',
        rank,
        'bucket',
        'count',
        share,
        coverageGain,
        subCauses,
        exampleCards(5),
      ]),
      ...csvRows(signatures, [
        () => 'signature',
        rank,
        'signature',
        'count',
        () => '',
        () => '',
        'bucket',
        exampleCards(3),
      ]),
    ],
    markdown: (report) => [
      markdownHead('Root Cause Audit', report, {
        'Cards scanned': report.cardsScanned,
        'Unsupported cards': report.unsupportedCardsTotal,
      }),
      '## Root Causes (ranked by impact)',
      markdownTable(report.rows, {
        '#': rank,
        Bucket: 'bucket',
        Cards: cardCount,
        '% Unsupported': share,
        'Est. Coverage Gain': coverageGain,
        'Sub-causes': subCauses,
        'Example Cards': exampleCards(3),
      }),
      '',
      `## Top ${report.topSignaturesGlobal.length} Clause Signatures`,
      markdownTable(report.topSignaturesGlobal, {
        '#': rank,
        Count: cardCount,
        Bucket: 'bucket',
        Signature: signatureWithSample,
        Examples: exampleCards(3),
      }),
    ],
  },
})
