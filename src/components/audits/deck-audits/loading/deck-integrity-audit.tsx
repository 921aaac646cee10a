/*
 * Shows for each deck its physical card count beside the number loaded, the size of the opening
 * zones and a pass or fail mark. The verdicts arrive ready-made from the build function, as pass
 * and identityHolds on a row and allPass on the report, and nothing here recomputes them. No
 * report files are defined, so the table, the badge and the toast carry the result.
 */
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import {
  buildDeckIntegrity,
  DECK_INTEGRITY_VERIFY_STORAGE_KEY,
  type DeckIntegrityVerifyRow,
  loadDeckIntegrity,
} from '@/lib/audits/deck-audits/loading/deck-integrity'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { countWhere } from '@/lib/base/count-where'
import { defineDeckAudit, localTime } from '../deck-audit'
import { deckColumn } from '../deck-columns'

/**
 * Keeps the colour rule in one place for the two row badges and the overall badge.
 */
const toneOf = (passes: boolean) => (passes ? 'good' : 'bad')

const COLUMNS: Columns<DeckIntegrityVerifyRow> = {
  Deck: column.name('deckName'),
  Leader: deckColumn.code('leaderCode'),
  Physical: column.count('physicalCards'),
  Loaded: column.count('loadedSimCards'),
  Missing: deckColumn.loss((row) => row.missingCopies),
  Duplicates: column.count('duplicateCopies'),
  L: column.count('leader'),
  Life: column.count('life'),
  Hand: column.count('hand'),
  Field: column.count('field'),
  Trash: column.count('trash'),
  'Deck zone': column.count('deck', { heading: 'Deck' }),
  Σ: column.count('identitySum'),
  Identity: column.flag('identityHolds', ['✓', '✗'], {
    look: 'badge',
    // Coloured by identityHolds, while Result below is coloured by pass. They are separate fields,
    // so one row can carry different colours in the two columns.
    tone: (row) => toneOf(row.identityHolds),
  }),
  Result: column.flag('pass', ['PASS', 'FAIL'], { look: 'badge', tone: (row) => toneOf(row.pass) }),
}

export const deckIntegrityAudit = defineDeckAudit({
  button: { label: 'Verify Deck Integrity', busy: 'Verifying…', isPrimary: true },
  storageKey: DECK_INTEGRITY_VERIFY_STORAGE_KEY,
  load: loadDeckIntegrity,
  build: buildDeckIntegrity,
  lists: ['rows'],
  // The branch is taken on allPass, but the number is counted from the rows, so the two must
  // agree. With 2 failing rows out of 10 the message says 2/10.
  toast: ({ rows, allPass }) =>
    allPass
      ? success(`Deck integrity: PASS for all ${rows.length} decks`)
      : warning(
          `Deck integrity: ${countWhere(rows, (row) => !row.pass)}/${rows.length} deck(s) FAIL identity check`,
        ),
  failureText: 'Deck integrity verification failed',

  title: 'Deck Integrity Verification',
  badges: ({ allPass }) => <Badge tone={toneOf(allPass)}>{allPass ? 'ALL PASS' : 'FAIL'}</Badge>,
  description: (report) =>
    `Post-fix proof — confirms one SimCard per physical copy. Identity: leader + life + hand + field + trash + deck = physical cards. ${localTime(report)}`,
  // Marks rows by pass, the same field the toast counts, so the marked rows match its number.
  screen: ({ rows }) => table(rows, COLUMNS, { label: 'Opening zones', isFlagged: (row) => !row.pass }),
})
