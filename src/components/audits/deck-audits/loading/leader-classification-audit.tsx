/*
 * Lists the cards wrongly treated as leaders and, separately, the leaders that were expected, with
 * the type each data source gave. The build function sorts the rows into these two lists, and the
 * code here writes both to the screen, a CSV file and a markdown file. The screen and the markdown
 * keep them as two titled tables, while the CSV merges them and tells them apart by a section
 * column.
 */
import { Block, Lines, Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import {
  buildLeaderClassification,
  LEADER_CLASS_AUDIT_STORAGE_KEY,
  type LeaderClassAudit,
  type LeaderClassRow,
  loadLeaderClassification,
} from '@/lib/audits/deck-audits/loading/leader-classification'
import { SOURCES } from '@/lib/audits/deck-audits/query-sources'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { defineDeckAudit, markdownHead, reportFiles } from '../deck-audit'
import { Generated } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * These titles are shared by the screen tables and the markdown headings, so both name the lists
 * alike.
 */
const WRONG = 'Wrong Leader Classifications'
const EXPECTED = 'Expected Leaders'

const FIRST_COLUMNS: Columns<LeaderClassRow> = {
  Code: deckColumn.code('code'),
  Name: column.name('name'),
  'API Type': 'apiType',
  'Parsed Type': deckColumn.type((row) => row.parsedType),
  Source: 'source',
}

/**
 * Joins the type from each source in the order of SOURCES, which must match the heading. LEADER,
 * nothing and CHARACTER give "LEADER / — / CHARACTER". Only null or undefined becomes a dash; an
 * empty string would stay empty.
 */
const COLUMNS: Columns<LeaderClassRow> = {
  ...FIRST_COLUMNS,
  'Override / Backend / External': deckColumn.code((row) =>
    SOURCES.map((source) => row.sourceTypes[source] ?? '—').join(' / '),
  ),
  'Decks (qty)': column.view((row) => (
    <Lines
      items={row.decks.map((deck) => (
        <span key={deck.deckId}>
          {deck.deckName} ×{deck.qtyInDeck} {deck.isExpectedLeader && <Badge>expected leader</Badge>}
        </span>
      ))}
    />
  )),
  Reason: column.view((row) => <div className="sm:min-w-70">{row.reason}</div>, { look: 'prose' }),
}

const writeCopies = (deck: LeaderClassRow['decks'][number]) => `${deck.deckName} x${deck.qtyInDeck}`

/**
 * Replaces the component cells of the screen table with plain text, since markdown cannot hold
 * React elements. A deck named Red with one expected copy reads "Red x1 (expected)", and several
 * decks are joined by semicolons.
 */
const MARKDOWN_COLUMNS: Columns<LeaderClassRow> = {
  ...FIRST_COLUMNS,
  // The sources are named one by one here and in the CSV, unlike the screen column that loops over
  // SOURCES. A further source would need its own line in both places.
  Override: (row) => row.sourceTypes.override,
  Backend: (row) => row.sourceTypes.backend,
  External: (row) => row.sourceTypes.external,
  Decks: (row) =>
    row.decks.map((deck) => writeCopies(deck) + (deck.isExpectedLeader ? ' (expected)' : '')).join('; '),
  Reason: 'reason',
}

/**
 * An empty list still gets its heading, followed by an italic None, so a reader can tell that the
 * section was considered.
 */
const markdownBlock = (title: string, rows: LeaderClassRow[]) => [
  `## ${title}`,
  '',
  rows.length === 0 ? '_None_' : markdownTable(rows, MARKDOWN_COLUMNS),
  '',
]

/**
 * Makes a copy of each row with the section added, which leaves the report's own rows unchanged
 * for the other outputs.
 */
const inSection = (section: string, rows: LeaderClassRow[]) => rows.map((row) => ({ ...row, section }))

const files = reportFiles<LeaderClassAudit>('leader-class-audit', {
  // Wrong rows come before expected ones. The expected mark is moved out of the decks column, so
  // "Red x1 (expected)" in the markdown becomes "Red x1" in decks and "Red" in expected_leader_in.
  csv: ({ wrongRows, expectedRows }) =>
    csvTable([...inSection('wrong', wrongRows), ...inSection('expected', expectedRows)], {
      section: 'section',
      code: 'code',
      name: 'name',
      api_type: 'apiType',
      parsed_type: 'parsedType',
      source: 'source',
      override_type: (row) => row.sourceTypes.override,
      backend_type: (row) => row.sourceTypes.backend,
      external_type: (row) => row.sourceTypes.external,
      decks: column.list((row) => row.decks.map(writeCopies)),
      expected_leader_in: column.list((row) =>
        row.decks.filter((deck) => deck.isExpectedLeader).map((deck) => deck.deckName),
      ),
      reason: 'reason',
    }),
  markdown: (report) => [
    markdownHead('Leader Classification Audit', report, { Summary: report.summary }),
    ['', '## Leader Detection Source', '', report.detectionSource, ''],
    markdownBlock(WRONG, report.wrongRows),
    markdownBlock(EXPECTED, report.expectedRows),
  ],
})

export const leaderClassificationAudit = defineDeckAudit({
  button: { label: 'Audit Leader Classification', busy: 'Auditing…' },
  storageKey: LEADER_CLASS_AUDIT_STORAGE_KEY,
  load: loadLeaderClassification,
  build: buildLeaderClassification,
  lists: ['wrongRows', 'expectedRows'],
  toast({ wrongRows, silence }) {
    // Checked before the row count, because an empty wrongRows list would otherwise produce the
    // success message even when the report has a silence to announce.
    if (silence) return warning(`Leader classification: ${silence}`)
    return wrongRows.length > 0
      ? warning(`Leader classification: ${wrongRows.length} card(s) misclassified as LEADER`)
      : success('Leader classification: no misclassified leaders detected')
  },
  failureText: 'Leader classification audit failed',
  files,

  title: 'Leader Classification Audit',
  description: (report) => report.summary,
  // Each table has its own empty text, so a report without wrong rows still states that result.
  // The detection source follows as a note, as it applies to both tables.
  screen: (report) => (
    <>
      {table(report.wrongRows, COLUMNS, { title: WRONG, empty: 'No misclassified leaders detected.' })}
      {table(report.expectedRows, COLUMNS, { title: EXPECTED, empty: 'No expected leader rows resolved.' })}
      <Block title="Leader Detection Source">
        <Note>{report.detectionSource}</Note>
      </Block>
      <Generated report={report} />
    </>
  ),
})
