/*
 * Defines the audit that explains why cards end up in the Unknown Timing bucket or with
 * timing=null. Its report has three lists: ranked buckets, sample Unknown cards and sample
 * timing=null cards, and the page, the CSV and the Markdown file each present all three. Bucket
 * rows and card rows have different types, so there are two groups of columns, with the rank
 * column shared between them. Unlike its sibling audits it gives no summary and sets an icon
 * instead.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import {
  buildUnknownTimingAudit,
  UNKNOWN_TIMING_STORAGE_KEY,
  type UnknownTimingCard,
  type UnknownTimingRow,
} from '@/lib/audits/effect-coverage/audits/unknown-timing-audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvRows } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead } from './catalog-audit'
import { cardCount, exampleCards, topSignatures } from './shared-columns'

const rank = column.rank()
/**
 * The base here is the Unknown Timing cards, not all Unsupported cards as in the related audits,
 * so these percentages can't be compared directly with theirs.
 */
const share = column.percent<UnknownTimingRow>('pctOfUnknown')
const signatures = topSignatures((row: UnknownTimingRow) => row.topSignatures)

/**
 * Leading columns for the card tables. They are spread in first because the order of keys sets the
 * order of columns, so whatever a table adds appears after the name.
 */
const CARD = {
  '#': rank,
  Code: column.text('code', { isMonospace: true }),
  Name: 'name',
} satisfies Columns<UnknownTimingCard>

/**
 * CSV cells hold at most the first 400 characters of the effect text: a 650-character effect loses
 * its last 250, and a 120-character one is kept whole. The slice needs effect to be a string, so a
 * null would throw during export.
 */
const { effect, why, parserOutput } = {
  effect: column.text('effect', { look: 'cut', csv: (card) => card.effect.slice(0, 400) }),
  why: column.prose('failureReason'),
  parserOutput: column.code('parserOutput', { look: 'cut' }),
} satisfies Columns<UnknownTimingCard>

/**
 * Turns cards into CSV lines of eight cells, the same width as the bucket lines and the header.
 * The section name goes first because it is what separates Unknown cards from timing=null cards
 * once they are in one sheet.
 */
const cardLines = (section: string, cards: UnknownTimingCard[]) =>
  csvRows(cards, [() => section, rank, 'code', 'name', 'bucket', why, parserOutput, effect])

export const unknownTimingAudit = defineCatalogAudit({
  button: { label: 'Audit Unknown Timing', busy: 'Auditing…' },
  progressPhrase: 'Analyzing Unknown Timing bucket',
  storageKey: UNKNOWN_TIMING_STORAGE_KEY,
  build: buildUnknownTimingAudit,
  lists: ['rows', 'topUnknown', 'topNullTiming'],
  // Reports the two totals from the builder, not the lengths of the card lists, which hold just
  // the top entries.
  toast: (report) =>
    `Unknown Timing audit complete: ${report.unknownTimingTotal} Unknown · ${report.nullTimingTotal} timing=null`,
  failureText: 'Unknown Timing audit failed',

  title: 'Unknown Timing Audit',
  icon: TriangleAlertIcon,
  empty: (
    <NoReportYet>
      No Unknown Timing audit yet. Click <b>Audit Unknown Timing</b> to analyze why cards land in the Unknown
      Timing bucket and why some have timing=null.
    </NoReportYet>
  ),
  badges: (report) => (
    <>
      <Badge tone="warn">{report.unknownTimingTotal} Unknown Timing</Badge>
      <Badge>{report.nullTimingTotal} timing=null</Badge>
      <Badge>{report.rows.length} buckets</Badge>
    </>
  ),
  // The two card tables explain different failures, so their columns differ: Unknown cards show
  // the bucket they fell into, while timing=null cards show what the parser produced. Their titles
  // count the cards in the list, not the totals shown in the badges.
  screen: ({ rows, topUnknown, topNullTiming }) => (
    <>
      {table(
        rows,
        {
          '#': rank,
          Bucket: 'bucket',
          Count: cardCount,
          '%': share,
          'Example Cards': exampleCards(4),
          'Top Clause Signatures': signatures,
        },
        { title: 'Root-Cause Buckets (ranked)', empty: 'No cards landed in the Unknown Timing bucket.' },
      )}
      {table(
        topUnknown,
        { ...CARD, Bucket: 'bucket', 'Raw Effect': effect, 'Why Timing Failed': why },
        { title: `Top ${topUnknown.length} Unknown Timing Cards`, empty: 'No Unknown Timing cards.' },
      )}
      {table(
        topNullTiming,
        { ...CARD, 'Raw Effect': effect, 'Parser Output': parserOutput, 'Why Extraction Failed': why },
        { title: `Top ${topNullTiming.length} timing=null Cards`, empty: 'No cards with timing=null.' },
      )}
    </>
  ),

  files: {
    stem: 'unknown-timing-audit',
    // The header uses generic names because bucket lines and card lines put different things in
    // the same position. A bucket line has seven values, so an empty string is added to reach the
    // eight cells that card lines have; a new column must be added to both kinds of line and to
    // the header.
    csv: ({ rows, topUnknown, topNullTiming }) => [
      ['section', 'rank', 'bucket_or_field', 'count_or_code', 'pct_or_name', 'extra1', 'extra2', 'extra3'],
      ...csvRows(rows, [
        () => 'bucket',
        rank,
        'bucket',
        'count',
        share,
        exampleCards(5),
        signatures,
        () => '',
      ]),
      ...cardLines('unknown_card', topUnknown),
      ...cardLines('null_timing_card', topNullTiming),
    ],
    // The raw effect text is left out of these card tables, unlike on the page and in CSV. The
    // timing=null table gains the bucket instead, which the page does not show for those cards.
    markdown: (report) => [
      markdownHead('Unknown Timing Audit', report, {
        'Cards scanned': report.cardsScanned,
        'Unknown Timing cards': report.unknownTimingTotal,
        'timing=null cards': report.nullTimingTotal,
      }),
      '## Root Cause Buckets',
      markdownTable(report.rows, {
        '#': rank,
        Bucket: 'bucket',
        Cards: cardCount,
        '%': share,
        Examples: exampleCards(3),
        'Top Signature': signatures,
      }),
      '',
      `## Top ${report.topUnknown.length} Unknown Timing Cards`,
      markdownTable(report.topUnknown, { ...CARD, Bucket: 'bucket', 'Why Timing Failed': why }),
      '',
      `## Top ${report.topNullTiming.length} timing=null Cards`,
      markdownTable(report.topNullTiming, { ...CARD, Bucket: 'bucket', 'Parser Output': parserOutput }),
    ],
  },
})
