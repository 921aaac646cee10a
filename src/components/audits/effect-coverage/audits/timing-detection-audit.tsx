/*
 * Defines the audit that groups Unsupported cards by timing bucket and presents the result as gap
 * tiles, a ranked table and two export files. buildTimingDetectionAudit supplies the report, and
 * its rows array drives the toast, summary, tiles, table and files alike. Since the summary reads
 * the first row and the tiles take the first five, the rows must already be sorted with the most
 * important bucket first.
 */
import { Block, NoReportYet, Toned } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { AuditSummary, MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildTimingDetectionAudit,
  TIMING_DETECTION_STORAGE_KEY,
  type TimingBucketRow,
} from '@/lib/audits/effect-coverage/audits/timing-detection-audit'
import { column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead } from './catalog-audit'
import { cardCount, coverageGain, exampleCards, topSignatures } from './shared-columns'

const rank = column.rank()
const share = column.percent<TimingBucketRow>('pctOfUnsupported')
/**
 * One definition gives three results: a list of signatures on the page, the same entries joined by
 * " || " in CSV, and the first signature alone in Markdown. That is why the Markdown heading below
 * is the singular "Top Signature".
 */
const signatures = topSignatures((row: TimingBucketRow) => row.topSignatures)

export const timingDetectionAudit = defineCatalogAudit({
  button: { label: 'Audit Timing Detection', busy: 'Auditing…' },
  progressPhrase: 'Auditing timing detection buckets',
  storageKey: TIMING_DETECTION_STORAGE_KEY,
  build: buildTimingDetectionAudit,
  lists: ['rows'],
  // The first row supplies the closing part of the message. If it is bucket X with 80 cards at
  // 20%, the text ends in " — top: X (80, 20%)"; if there are no rows, it ends after the bucket
  // count.
  toast({ unsupportedCardsTotal, rows }) {
    const [top] = rows
    const leading = top ? ` — top: ${top.bucket} (${top.count}, ${top.pctOfUnsupported}%)` : ''
    return `Timing detection audit complete: ${unsupportedCardsTotal} cards across ${rows.length} buckets${leading}`
  },
  failureText: 'Timing detection audit failed',

  title: 'Timing Detection Audit',
  empty: (
    <NoReportYet>
      No Timing Detection audit yet. Click <b>Audit Timing Detection</b> to group every Unsupported card by
      its printed timing header.
    </NoReportYet>
  ),
  // Destructuring the first row gives undefined for an empty report, and the guard then leaves the
  // summary out. The bucket varies with the report, while the suggested fix is the same sentence
  // for all buckets.
  summary: ({ rows: [top] }) =>
    top && (
      <AuditSummary
        topIssue={`Timing: ${top.bucket}`}
        cardsAffected={top.count}
        coverageImpact={`+${top.coverageGainPct}pp coverage · ${top.pctOfUnsupported}% of Unsupported`}
        suggestedFix="Expand timing recognition for this bucket"
      />
    ),
  badges: (report) => (
    <>
      <Badge tone="warn">{report.unsupportedCardsTotal} unsupported</Badge>
      <Badge>{report.rows.length} buckets</Badge>
    </>
  ),
  // The length check keeps an empty "Top Timing Gaps" block off the page, while the table still
  // renders and shows its own empty text. The slice of five matches the five-column tile grid in
  // TopGaps, so change the two together.
  screen: ({ rows }) => (
    <>
      {rows.length > 0 && <TopGaps rows={rows.slice(0, 5)} />}
      {table(
        rows,
        {
          '#': rank,
          'Timing Bucket': 'bucket',
          Count: cardCount,
          '% Unsup.': share,
          'Cov. Gain': coverageGain,
          'Example Cards': exampleCards(4),
          'Top Clause Signatures': signatures,
        },
        { title: 'Timing Buckets (ranked by card count)', empty: 'No unsupported cards found.' },
      )}
    </>
  ),

  files: {
    stem: 'timing-detection-audit',
    // CSV lists up to five example cards per bucket, against four on the page and three in
    // Markdown, because each output builds its own examples column.
    csv: ({ rows }) =>
      csvTable(rows, {
        rank,
        bucket: 'bucket',
        cards: cardCount,
        pct_unsupported: share,
        coverage_gain_pct: coverageGain,
        examples: exampleCards(5),
        top_signatures: signatures,
      }),
    markdown: (report) => [
      markdownHead('Timing Detection Audit', report, {
        'Cards scanned': report.cardsScanned,
        'Unsupported cards': report.unsupportedCardsTotal,
      }),
      markdownTable(report.rows, {
        '#': rank,
        Bucket: 'bucket',
        Cards: cardCount,
        '% Unsupported': share,
        'Coverage Gain': coverageGain,
        Examples: exampleCards(3),
        'Top Signature': signatures,
      }),
    ],
  },
})

/**
 * Shows the rows it is given without sorting or limiting them; the caller has already cut the
 * list. The bucket name is the React key, so two rows must not share one, and the title attribute
 * keeps the full name readable when the label is truncated.
 */
function TopGaps({ rows }: { rows: TimingBucketRow[] }) {
  return (
    <Block title="Top Timing Gaps">
      <Tiles className="md:grid-cols-5">
        {rows.map(({ bucket, count, coverageGainPct }) => (
          <MetricCard
            key={bucket}
            label={
              <span title={bucket} className="block truncate">
                {bucket}
              </span>
            }
            value={count}
            sub={<Toned tone="gold">+{coverageGainPct}pp gain</Toned>}
          />
        ))}
      </Tiles>
    </Block>
  )
}
