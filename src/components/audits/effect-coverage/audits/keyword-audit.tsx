/*
 * Defines the audit that finds Unsupported cards whose text contains a keyword an engine already
 * handles. The factory runs the build function, and the resulting report feeds the summary,
 * badges, screen tables and both export formats. Column definitions are shared between the screen
 * and Markdown so that the two stay alike, while the CSV names its own columns.
 */
import { Block, NoReportYet, Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { AuditSummary } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildKeywordAudit,
  KEYWORD_AUDIT_STORAGE_KEY,
  type KeywordAudit,
  type KeywordRow,
} from '@/lib/audits/effect-coverage/audits/keyword-audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineCatalogAudit, markdownHead } from './catalog-audit'
import { cardCount, exampleCards } from './shared-columns'

/**
 * Common columns of the screen and Markdown tables. Each adds its engine and example columns after
 * these, so a change here alters both outputs. The satisfies check catches a misspelled row
 * property while keeping the exact keys.
 */
const KEYWORD = {
  '#': column.rank(),
  Header: column.code('header'),
  Cards: cardCount,
  'Current Bucket': column.badge('currentBucket', { tone: 'bad' }),
  'Suggested Bucket': column.badge('suggestedBucket', { tone: 'good' }),
} satisfies Columns<KeywordRow>

/**
 * One definition serves the screen, CSV and Markdown, so a change to its arguments can affect all
 * three.
 */
const examples = exampleCards(3, 5)

export const keywordAudit = defineCatalogAudit({
  button: { label: 'Supported Keywords', busy: 'Auditing…' },
  progressPhrase: 'Scanning Unsupported cards for keyword-engine coverage',
  storageKey: KEYWORD_AUDIT_STORAGE_KEY,
  build: buildKeywordAudit,
  lists: ['rows', 'misclassifiedExamples'],
  toast: ({ misclassifiedCardCount, unsupportedCardsTotal, reductionPct }) =>
    `Keyword audit complete: ${misclassifiedCardCount} of ${unsupportedCardsTotal} Unsupported cards match a keyword engine (${reductionPct}%).`,
  failureText: 'Keyword audit failed',

  title: 'Supported Keyword Audit',
  empty: (
    <NoReportYet>
      No Supported Keyword audit yet. Click <b>Audit Supported Keywords</b> to find Unsupported cards whose
      primary effect is already handled by a keyword engine.
    </NoReportYet>
  ),
  // Uses the first row with a nonzero count, in the order the report gives. With counts 0, 9 and 4
  // it picks the 9. The rows are not sorted here, so the headline depends on the order set by the
  // build function. When no keyword matched, null leaves the summary empty.
  summary({ rows, misclassifiedCardCount, unsupportedCardsTotal, reductionPct }) {
    const top = rows.find(({ count }) => count > 0)
    if (!top) return null
    return (
      <AuditSummary
        topIssue={`${top.header} — ${top.count} Unsupported cards already handled by keyword engine`}
        cardsAffected={misclassifiedCardCount}
        coverageImpact={`${reductionPct}% Unsupported reduction if reclassified (${misclassifiedCardCount} of ${unsupportedCardsTotal})`}
        suggestedFix="Reclassify these cards as keyword-handled (Partial / Smart Auto) rather than Unsupported."
      />
    )
  },
  // The misclassified total is taken from the report and not added up from the rows. A card that
  // matches two keywords appears in two rows, so a sum would count it twice.
  badges: (report) => (
    <>
      <Badge tone="warn">{report.misclassifiedCardCount} potentially misclassified</Badge>
      <Badge>{report.unsupportedCardsTotal} Unsupported total</Badge>
      <Badge>{report.reductionPct}% reduction</Badge>
    </>
  ),
  // The table is drawn even when no card matched, since rows may exist with a count of zero. The
  // neutral note then says outright that nothing was found.
  screen: (report) => (
    <>
      <Note>
        Scans every card currently bucketed as <b>Unsupported</b> and detects cards whose printed text
        contains a keyword token already covered by an existing engine. A card may match more than one
        keyword; <b>Potentially Misclassified Unsupported Cards</b> is the unique count across all rows.
      </Note>
      {table(
        report.rows,
        { ...KEYWORD, 'Handled By': 'engine', 'Example Cards': examples },
        { title: 'Keyword Coverage Among Unsupported Cards' },
      )}
      {report.misclassifiedCardCount === 0 && (
        <Note tone="neutral">No Unsupported cards matched any tracked keyword.</Note>
      )}
      <EstimatedReduction report={report} />
    </>
  ),

  files: {
    stem: 'keyword-audit',
    // The keys become the CSV header, so renaming one breaks scripts that read the file. It also
    // carries tag, which the screen and Markdown tables leave out.
    csv: ({ rows }) =>
      csvTable(rows, {
        rank: column.rank(),
        header: 'header',
        tag: 'tag',
        cards: 'count',
        current_bucket: 'currentBucket',
        suggested_bucket: 'suggestedBucket',
        engine: 'engine',
        examples,
      }),
    markdown: (report) => [
      markdownHead('Supported Keyword Audit', report, {
        'Unsupported cards': report.unsupportedCardsTotal,
        'Potentially misclassified': `${report.misclassifiedCardCount} (${report.reductionPct}%)`,
      }),
      markdownTable(report.rows, { ...KEYWORD, Engine: 'engine', Examples: examples }),
    ],
  },
})

/**
 * Shows the effect of reclassifying the matched cards, using the unique card count. With 30
 * matches among 120 Unsupported cards and a reductionPct of 25, it reads as 30 cards, 25% of the
 * current 120.
 */
function EstimatedReduction({ report }: { report: KeywordAudit }) {
  // At most ten examples are printed, and an ellipsis follows if the list holds more: twelve
  // entries give ten and "…", while exactly ten give no ellipsis. An empty list hides the note.
  const cards = report.misclassifiedExamples
  return (
    <Block title="Estimated Unsupported Reduction">
      <p className="text-ink-soft text-sm">
        If every keyword-matched card is reclassified, the Unsupported bucket shrinks by{' '}
        <b>{report.misclassifiedCardCount}</b> cards ({report.reductionPct}% of the current{' '}
        {report.unsupportedCardsTotal}).
      </p>
      {cards.length > 0 && (
        <Note>
          <b>Examples:</b> {cards.slice(0, 10).join(', ')}
          {cards.length > 10 && '…'}
        </Note>
      )}
    </Block>
  )
}
