/*
 * Traces where cards disappear between the parsed deck list and the cards handed to the simulator.
 * Each deck row holds transitions, which compare the input and output of one step, and snapshots,
 * which list the cards present at one stage. The screen gives an overview table and then a traced
 * block per deck; the markdown repeats the trace as text and the CSV splits it into three tables.
 * The copy writers at the top give cards the same notation in these outputs.
 */
import { Lines, Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import {
  buildDeckLoss,
  DECK_LOSS_AUDIT_STORAGE_KEY,
  type DeckLossAuditResult,
  type DeckLossRow,
  type DeckLossTransition,
  loadDeckLoss,
  nameStep,
} from '@/lib/audits/deck-audits/loading/deck-loss'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownFacts, markdownTable } from '@/lib/audits/frame/markdown'
import { countWhere } from '@/lib/base/count-where'
import { acrossDecks, defineDeckAudit, localTime, markdownHead, reportFiles } from '../deck-audit'
import { Badges, badIfAny, DeckBlock, Panes } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * The smallest shape the writers need, so lost cards and snapshot items can both be passed without
 * conversion. Status is optional because not every list supplies one.
 */
type Copies = { code: string; qty: number; type: string | null; status?: string | null }

const writeCopies = ({ code, qty }: Copies) => `${code} x${qty}`
const withType = (item: Copies) => writeCopies(item) + (item.type ? ` [${item.type}]` : '')
/**
 * The three writers build on each other. For code A1, quantity 4, type EVENT and status ok they
 * give "A1 x4", "A1 x4 [EVENT]" and "A1 x4 [EVENT] {ok}". A null or empty type or status drops its
 * brackets.
 */
const withStatus = (item: Copies) => withType(item) + (item.status ? ` {${item.status}}` : '')

const OVERVIEW_COLUMNS: Columns<DeckLossRow> = {
  Deck: column.name('deckName'),
  Expected: column.count('expectedDeckCount'),
  'resolveDeck keys': column.count('resolverUniqueKeys'),
  'Final SimCards': column.count('actualDeckCount'),
  Lost: deckColumn.loss((row) => row.totalLost),
  Result: column.flag((row) => row.totalLost > 0, ['LOSS FOUND', 'NO LOSS'], {
    look: 'badge',
    // Must agree with the flag test above: a total of 0 reads NO LOSS and any positive total reads
    // LOSS FOUND in the bad tone.
    tone: (row) => badIfAny(row.totalLost),
  }),
}

/**
 * Serves both the screen and the markdown. The main function of a column yields plain text, and
 * its screen option replaces that with components where text is not enough. Joining an empty list
 * gives an empty string, which is turned into null to mean no value.
 */
const STEP_COLUMNS: Columns<DeckLossTransition> = {
  Stage: column.prose(nameStep, { isBold: true }),
  'Input Count': column.count('inputCount'),
  'Output Count': column.count('outputCount'),
  'Cards Lost': deckColumn.loss((step) => step.cardsLost),
  'Exact Card Codes': column.text((step) => step.exactCardCodes.join(', ') || null, {
    // Tests lost rather than the codes themselves, so badges appear just for steps that dropped
    // something.
    screen: (step) => (step.lost.length > 0 ? <Badges items={step.exactCardCodes} /> : null),
  }),
  'Quantity Lost': column.prose((step) => step.lost.map(writeCopies).join(', ') || null, {
    // The reason for each loss is added on screen only; the plain text for the markdown keeps to
    // code and quantity, such as "A1 x2".
    screen: ({ lost }) =>
      lost.length > 0 ? <Lines items={lost.map((item) => `${withType(item)} — ${item.reason}`)} /> : null,
  }),
  'Root Cause': column.prose('rootCause'),
}

/**
 * The badge reads expected → actual, so 50 cards reduced to 44 show as "50 → 44". Snapshots are
 * keyed by stage, which means a stage name may occur once per deck.
 */
function TracedDeck({ deck }: { deck: DeckLossRow }) {
  return (
    <DeckBlock
      name={deck.deckName}
      facts={`Leader ${deck.leaderCode} · parsed unique codes ${deck.parsedUniqueCodes} · resolveDeck lookup keys ${deck.resolverUniqueKeys}`}
      badge={
        <Badge tone={badIfAny(deck.totalLost)}>{`${deck.expectedDeckCount} → ${deck.actualDeckCount}`}</Badge>
      }
    >
      <Note tone="neutral">{deck.overallRootCause}</Note>
      {table(deck.transitions, STEP_COLUMNS, { label: `Stages of ${deck.deckName}` })}
      <Panes>
        {deck.snapshots.map(({ stage, count, note, items }) => (
          <div key={stage} className="grid grid-cols-1 gap-1 rounded-sm bg-ground p-2.5">
            <p className="flex items-center justify-between gap-2 font-semibold text-sm">
              {stage} <Badge>{count}</Badge>
            </p>
            <Note>{note}</Note>
            <code className="text-2xs text-ink-soft">{items.map(withStatus).join(', ')}</code>
          </div>
        ))}
      </Panes>
    </DeckBlock>
  )
}

/**
 * Returns nested lists of lines that the markdown writer has to flatten. Snapshot items go through
 * withType here, so the status shown on screen is left out. The closing empty string separates one
 * deck from the next heading.
 */
const describeDeck = (deck: DeckLossRow) => [
  [`## ${deck.deckName}`, ''],
  markdownFacts({
    Leader: deck.leaderCode,
    'Parsed unique codes': deck.parsedUniqueCodes,
    'resolveDeck lookup keys': deck.resolverUniqueKeys,
    'Expected deck count': deck.expectedDeckCount,
    'Final SimCards created': deck.actualDeckCount,
    'Total lost before init': deck.totalLost,
    'Root cause': deck.overallRootCause,
  }),
  ['', markdownTable(deck.transitions, STEP_COLUMNS), '', '### Stage snapshots'],
  deck.snapshots.map(({ stage, count, note, items }) => [
    `- **${stage} (${count})** — ${note}`,
    `  - ${items.map(withType).join(', ')}`,
  ]),
  '',
]

const files = reportFiles<DeckLossAuditResult>('deck-loss-audit', {
  // Holds three tables with different columns, split by empty rows: decks, steps and snapshots.
  // The second and third repeat deck_id so that their rows can be joined back to the first. Loss
  // reasons get a column of their own, written as "code: reason".
  csv: ({ rows }) => [
    ...csvTable(rows, {
      deck_id: 'deckId',
      deck_name: 'deckName',
      leader_code: 'leaderCode',
      parsed_unique_codes: 'parsedUniqueCodes',
      resolver_unique_keys: 'resolverUniqueKeys',
      expected_deck_count: 'expectedDeckCount',
      actual_deck_count: 'actualDeckCount',
      total_lost: 'totalLost',
      overall_root_cause: 'overallRootCause',
    }),
    [],
    ...csvTable(
      acrossDecks(rows, (row) => row.transitions),
      {
        deck_id: 'deckId',
        from_stage: 'from',
        to_stage: 'to',
        input_count: 'inputCount',
        output_count: 'outputCount',
        delta: 'delta',
        cards_lost: 'cardsLost',
        exact_card_codes: column.list('exactCardCodes'),
        quantity_lost: column.list((step) => step.lost.map(writeCopies)),
        reasons: column.list((step) => step.lost.map(({ code, reason }) => `${code}: ${reason}`)),
        root_cause: 'rootCause',
      },
    ),
    [],
    ...csvTable(
      acrossDecks(rows, (row) => row.snapshots),
      {
        deck_id: 'deckId',
        stage: 'stage',
        count: 'count',
        entries: column.list(({ items }) => items.map(writeCopies)),
      },
    ),
  ],
  markdown: (report) => [
    markdownHead('Deck Loss Audit', report, { Summary: report.summary }),
    '',
    report.rows.map(describeDeck),
  ],
})

export const deckLossAudit = defineDeckAudit({
  button: { label: 'Audit Deck Loss', busy: 'Auditing…' },
  storageKey: DECK_LOSS_AUDIT_STORAGE_KEY,
  load: loadDeckLoss,
  build: buildDeckLoss,
  lists: ['rows'],
  // A deck counts once however many copies it lost: with losses of 6, 0 and 1 in three decks the
  // toast says 2/3.
  toast({ rows }) {
    const failing = countWhere(rows, (row) => row.totalLost > 0)
    return failing > 0
      ? warning(`Deck loss audit: ${failing}/${rows.length} decks lose cards before simulator initialization`)
      : success(`Deck loss audit: no pre-init loss detected across ${rows.length} decks`)
  },
  failureText: 'Deck loss audit failed',
  files,

  title: 'Deck Loss Audit',
  description: (report) => `Forensic parse → resolve → buildSide trace. ${localTime(report)}`,
  // The overview table comes before the traces so that a deck with losses can be spotted first.
  // Both are drawn from the same rows and keep their order.
  screen: ({ summary, rows }) => (
    <>
      <Note tone="neutral">{summary}</Note>
      {table(rows, OVERVIEW_COLUMNS, { label: 'Losses by deck' })}
      {rows.map((deck) => (
        <TracedDeck key={deck.deckId} deck={deck} />
      ))}
    </>
  ),
})
