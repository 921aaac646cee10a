/*
 * Reports, deck by deck, how many listed cards were loaded, how many copies went missing, and
 * whether the opening zones add up to the loaded total. The build function supplies these figures,
 * and the code here lays them out for the screen, a CSV file and a markdown file. Column groups
 * and small writers are shared between the screen and the markdown so that the two agree. The same
 * isFlagged test drives both the toast count and the row marking in the table.
 */
import { Note, Toned } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import {
  buildDeckInitialization,
  DECK_INIT_AUDIT_STORAGE_KEY,
  type DeckInitAuditResult,
  type DeckInitAuditRow,
  isFlagged,
  loadDeckInitialization,
} from '@/lib/audits/deck-audits/loading/deck-initialization'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { countWhere } from '@/lib/base/count-where'
import { acrossDecks, defineDeckAudit, localTime, markdownHead, reportFiles } from '../deck-audit'
import { badIfAny, Panes, Verdict } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * Used as the empty text on screen and, wrapped in underscores for italics, in the markdown.
 */
const NO_DUPLICATES = 'No duplicates in decklist.'

/**
 * The order must match the headings that spell out the sum. Leader 1, life 5, hand 5, field 0,
 * trash 0 and deck 39 give "1+5+5+0+0+39".
 */
const writeZones = ({ accounting: { leader, life, hand, field, trash, deck } }: DeckInitAuditRow) =>
  [leader, life, hand, field, trash, deck].join('+')

const DECK_COLUMNS: Columns<DeckInitAuditRow> = {
  Deck: column.name('deckName'),
  Leader: deckColumn.code('leaderCode'),
}

/**
 * Spread into both the screen and the markdown column sets, so a column added here appears in
 * both. The life column stays outside because its heading differs between them.
 */
const COUNT_COLUMNS: Columns<DeckInitAuditRow> = {
  Parsed: column.count('parsedTotal'),
  Unique: column.count('uniqueCodes'),
  Loaded: column.count('loadedLookups'),
  'Missing copies': column.count('missingPhysicalCopies', {
    look: 'badge',
    tone: (row) => badIfAny(row.missingPhysicalCopies),
  }),
  'Expected rem': column.count('expectedRemaining'),
  'Actual rem': column.count('actualRemaining'),
  Δ: column.count('delta', { isMonospace: true }),
}

/**
 * For zones 1+5+5+0+0+39 the last cell reads "1+5+5+0+0+39 = 50 / 50 ✓". The mark follows
 * identityHolds from the report; the two totals are not compared here.
 */
const COLUMNS: Columns<DeckInitAuditRow> = {
  ...DECK_COLUMNS,
  Life: column.count('estimatedLife'),
  ...COUNT_COLUMNS,
  'Identity (L+Li+H+F+T+D = Loaded)': column.view((row) => (
    <>
      {writeZones(row)} = {row.accounting.accountedFor} / {row.accounting.loadedTotal}{' '}
      {row.accounting.identityHolds ? '✓' : <Toned tone="bad">✗</Toned>}
    </>
  )),
}

/**
 * Typed from the elements of duplicates but applied to topMissingIds, so both lists must keep the
 * same element shape.
 */
const DUPLICATE_COLUMNS: Columns<DeckInitAuditRow['duplicates'][number]> = {
  Code: deckColumn.code('code'),
  'Qty in list': column.count('qty'),
  'Lost copies': column.count('lostCopies'),
}

/**
 * With no missing ids the result is the italic line alone. Otherwise the table comes first, then a
 * blank line if there are notes, then each note as a markdown quote. The blank line matters
 * because a quote directly under a table can be read as part of it.
 */
const listDuplicates = ({ topMissingIds, notes }: DeckInitAuditRow) =>
  topMissingIds.length === 0
    ? `_${NO_DUPLICATES}_`
    : [
        markdownTable(topMissingIds, DUPLICATE_COLUMNS),
        notes.length > 0 && '',
        notes.map((note) => `> ${note}`),
      ]

const files = reportFiles<DeckInitAuditResult>('deck-init-audit', {
  // Copying the accounting fields up to row level lets the column map name them as plain keys.
  // They are spread last, so on a shared name the accounting value wins. The empty row separates
  // two tables with different columns in one file.
  csv: ({ rows }) => [
    ...csvTable(
      rows.map((row) => ({ ...row, ...row.accounting })),
      {
        deck_id: 'deckId',
        deck_name: 'deckName',
        leader_code: 'leaderCode',
        estimated_life: 'estimatedLife',
        parsed_total: 'parsedTotal',
        unique_codes: 'uniqueCodes',
        loaded_lookups: 'loadedLookups',
        missing_physical_copies: 'missingPhysicalCopies',
        expected_remaining: 'expectedRemaining',
        actual_remaining: 'actualRemaining',
        delta: 'delta',
        leader: 'leader',
        life: 'life',
        hand: 'hand',
        field: 'field',
        trash: 'trash',
        deck: 'deck',
        accounted_for: 'accountedFor',
        loaded_total: 'loadedTotal',
        identity_holds: deckColumn.yesNo('identityHolds'),
      },
    ),
    [],
    ...csvTable(
      acrossDecks(rows, (row) => row.topMissingIds),
      { deck_id: 'deckId', duplicate_code: 'code', qty_in_list: 'qty', lost_copies: 'lostCopies' },
    ),
  ],
  // The result mixes strings, nested lists and false, so it relies on the report writer to flatten
  // the lists and drop the false left when there is no root cause.
  markdown: (report) => [
    [markdownHead('Deck Initialization Audit', report), ''],
    report.rootCause !== null && ['## Root Cause', report.rootCause, ''],
    '## Setup Accounting',
    markdownTable(report.rows, {
      ...DECK_COLUMNS,
      'Life est': column.count('estimatedLife'),
      ...COUNT_COLUMNS,
      'leader+life+hand+field+trash+deck': (row) => `${writeZones(row)}=${row.accounting.accountedFor}`,
      'Loaded total': column.count((row) => row.accounting.loadedTotal, { heading: 'Loaded' }),
      Identity: column.flag((row) => row.accounting.identityHolds, ['✓', '✗'], { align: 'center' }),
    }),
    report.rows.map((row) => ['', `### ${row.deckName} — top missing IDs`, listDuplicates(row)]),
  ],
})

export const deckInitializationAudit = defineDeckAudit({
  button: { label: 'Audit Deck Initialization', busy: 'Auditing…' },
  storageKey: DECK_INIT_AUDIT_STORAGE_KEY,
  load: loadDeckInitialization,
  build: buildDeckInitialization,
  lists: ['rows'],
  // Counts decks, not copies: one deck that lost 6 copies adds 1 to the flagged number.
  toast({ rows }) {
    const flagged = countWhere(rows, isFlagged)
    return flagged > 0
      ? warning(`Deck init audit: ${flagged}/${rows.length} decks have qty-collapse loss`)
      : success(`Deck init audit: identity holds for all ${rows.length} decks`)
  },
  failureText: 'Deck init audit failed',
  files,

  title: 'Deck Initialization Audit',
  description: (report) => `Setup accounting + qty-collapse diagnosis. ${localTime(report)}`,
  // Notes use their own text as the React key, so two identical notes under one deck would clash.
  // The root cause panel is left out when there is no text for it.
  screen: ({ rootCause, rows }) => (
    <>
      {rootCause && (
        <Verdict caption="Root cause located" tone="bad">
          {rootCause}
        </Verdict>
      )}
      {table(rows, COLUMNS, { label: 'Setup accounting', isFlagged })}
      <Panes>
        {rows.map((row) => (
          <div key={row.deckId} className="grid grid-cols-1 gap-1.5">
            {table(row.topMissingIds, DUPLICATE_COLUMNS, {
              title: `${row.deckName} — top missing IDs`,
              empty: NO_DUPLICATES,
            })}
            {row.notes.map((note) => (
              <Note key={note}>{note}</Note>
            ))}
          </div>
        ))}
      </Panes>
    </>
  ),
})
