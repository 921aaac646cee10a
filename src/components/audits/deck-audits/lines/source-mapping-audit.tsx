/*
 * Follows starter deck entries from the raw decklist text through parsing and resolving to the
 * final card type, to tell whether suspicious entries stand in the text or came in with the
 * parser. The report holds the entries twice: rows groups them by deck, and suspiciousFlat lists
 * the suspicious ones across decks. Its root cause picks the tone of the verdict and the toast.
 * The CSV is built from rows, while screen and markdown use both lists.
 */
import { Block, RawText } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { Badge } from '@/components/ui/badge'
import {
  buildSourceMapping,
  countIntroduced,
  DECK_SRC_MAP_AUDIT_STORAGE_KEY,
  type DeckSrcMapAudit,
  type DeckSrcMapEntry,
  loadSourceMapping,
  NOTHING_SUSPICIOUS,
} from '@/lib/audits/deck-audits/lines/source-mapping'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { acrossDecks, defineDeckAudit, fenced, markdownHead, reportFiles } from '../deck-audit'
import { DeckBlock, Generated, Panes, Verdict } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * Cause A means the suspicious entries are in the deck source itself, and cause B that the parser
 * introduced them, which gets the stronger tone. Without as const the values would widen to string
 * and lose their literal types.
 */
const CAUSE_TONES = { none: 'good', A: 'warn', B: 'bad' } as const

/**
 * This column and the next are shared by both tables on screen and by the markdown table, so a
 * type is presented by one definition. They accept a DeckSrcMapEntry, so the flat suspicious
 * entries have to fit that type too.
 */
const resolvedType = deckColumn.type((entry: DeckSrcMapEntry) => entry.resolvedType)
const simType = deckColumn.type((entry: DeckSrcMapEntry) => entry.simType)

/**
 * Takes its row type from the report, so a change to the flat entries is checked against these
 * columns. An entry may lack a raw line, and the && then passes the empty value on and draws no
 * span. The whitespace-pre class keeps the spacing of the source line, which HTML would otherwise
 * collapse.
 */
const SUSPICIOUS_COLUMNS: Columns<DeckSrcMapAudit['suspiciousFlat'][number]> = {
  Deck: 'deckName',
  Code: deckColumn.code('parsedName'),
  'Raw source line': column.view(
    (entry) => entry.rawLine && <span className="whitespace-pre">{entry.rawLine}</span>,
    {
      isMonospace: true,
    },
  ),
  'Parsed entry': (entry) => `${entry.parsedName} ×${entry.parsedQty}`,
  'Resolved card': 'resolvedName',
  'Resolved type': resolvedType,
  'Final SimCard type': simType,
  'In raw text?': column.flag('presentInRawSource', ['yes', 'NO — parser-introduced'], {
    look: 'badge',
    // Absence is the bad case: an entry that is not in the raw text can only be blamed on the
    // parser, which is what the toast reports as cause B.
    tone: (entry) => (entry.presentInRawSource ? 'neutral' : 'bad'),
  }),
  'Declared leader?': deckColumn.yesNo('isDeclaredLeader'),
}

/**
 * Has no columns for the deck or the raw line, because MappedDeck shows the deck's name above this
 * table and its raw text beside it.
 */
const ENTRY_COLUMNS: Columns<DeckSrcMapEntry> = {
  Parsed: column.view((entry) => (
    <>
      <code className="text-xs">{entry.parsedName}</code> {entry.isDeclaredLeader && <Badge>leader</Badge>}
    </>
  )),
  Qty: column.count('parsedQty'),
  'Resolved type': resolvedType,
  'Sim type': simType,
}

/**
 * Sets the source text next to the entries made from it, so a parsed entry can be traced back by
 * eye. Trimming removes blank space only at the two ends of the text; the lines between stay as
 * they are.
 */
function MappedDeck({ deck }: { deck: DeckSrcMapAudit['rows'][number] }) {
  return (
    <DeckBlock
      name={deck.deckName}
      id={deck.deckId}
      facts={`declared leader ${deck.declaredLeaderCode} · raw lines ${deck.rawLineCount} · parsed entries ${deck.parsedEntryCount} · physical cards ${deck.parsedPhysicalCount}`}
    >
      <Panes>
        <Block title="Raw decklist source">
          <RawText>{deck.rawText.trim()}</RawText>
        </Block>
        {table(deck.entries, ENTRY_COLUMNS, {
          title: 'parseDeckList → resolveDeck → SimCard',
          // Marks the suspicious entries among their neighbours, so the codes from the flat table
          // can be found again in their deck.
          isFlagged: (entry) => entry.isSuspicious,
        })}
      </Panes>
    </DeckBlock>
  )
}

const files = reportFiles<DeckSrcMapAudit>('deck-src-map-audit', {
  // The declared leader belongs to the deck, so it is copied onto each entry before the decks are
  // flattened into one list. Without the copy, the declared_leader column would have no value to
  // read. Entries that are not suspicious are written as well and can be told apart by
  // is_suspicious.
  csv: ({ rows }) =>
    csvTable(
      acrossDecks(rows, ({ entries, declaredLeaderCode }) =>
        entries.map((entry) => ({ ...entry, declaredLeaderCode })),
      ),
      {
        deck_id: 'deckId',
        deck_name: 'deckName',
        declared_leader: 'declaredLeaderCode',
        raw_line: 'rawLine',
        parsed_name: 'parsedName',
        parsed_qty: 'parsedQty',
        resolver_input: 'resolverInput',
        resolved_type: 'resolvedType',
        resolved_name: 'resolvedName',
        sim_type: 'simType',
        is_suspicious: 'isSuspicious',
        present_in_raw_source: 'presentInRawSource',
        is_declared_leader: 'isDeclaredLeader',
      },
    ),
  // Gives the flat table first and then a section per deck. The raw text is fenced so that its
  // line breaks survive, and unlike on the screen it is not trimmed. The parsed entries of a deck
  // are not listed here; the CSV has them.
  markdown: (report) => [
    markdownHead('Deck Source Mapping Audit', report, { 'ROOT CAUSE': report.rootCauseLabel }),
    ['', report.summary, '', '## Suspicious Entries (flat)', ''],
    markdownTable(report.suspiciousFlat, {
      Deck: 'deckName',
      Code: 'parsedName',
      'Raw line': 'rawLine',
      Parsed: (entry) => `${entry.parsedName} x${entry.parsedQty}`,
      'Resolved type': resolvedType,
      'Sim type': simType,
      'In raw?': column.flag('presentInRawSource', ['yes', 'NO']),
      'Declared leader?': deckColumn.yesNo('isDeclaredLeader'),
    }),
    '',
    report.rows.map((deck) => [
      [`## ${deck.deckName} (${deck.deckId})`, '', `- Declared leader: ${deck.declaredLeaderCode}`],
      `- Raw lines: ${deck.rawLineCount} · Parsed entries: ${deck.parsedEntryCount} · Physical cards: ${deck.parsedPhysicalCount}`,
      ['', fenced(deck.rawText), ''],
    ]),
  ],
})

export const sourceMappingAudit = defineDeckAudit({
  button: { label: 'Audit Deck Source Mapping', busy: 'Auditing…' },
  storageKey: DECK_SRC_MAP_AUDIT_STORAGE_KEY,
  load: loadSourceMapping,
  build: buildSourceMapping,
  lists: ['rows', 'suspiciousFlat'],
  // Builds all three toasts and then picks one by root cause. That works only while success and
  // warning merely return a value, and suspiciousFlat has to be an array even when the cause is
  // none. Cause A counts the whole flat list, whereas B shows what countIntroduced returns for it.
  toast: ({ rootCause, suspiciousFlat }) =>
    ({
      none: success(NOTHING_SUSPICIOUS),
      A: success(
        `Deck source mapping: ROOT CAUSE A — ${suspiciousFlat.length} suspicious entries are literally in deck source`,
      ),
      B: warning(
        `Deck source mapping: ROOT CAUSE B — parser introduced ${countIntroduced(suspiciousFlat)} entries not in source`,
      ),
    })[rootCause],
  failureText: 'Deck source mapping audit failed',
  files,

  title: 'Deck Source Mapping Audit',
  description: () => 'Raw decklist source → parseDeckList() → resolveDeck() → SimCard, per starter deck.',
  // The verdict comes first, then the evidence across decks, then each deck in full. With no
  // suspicious entries the flat table shows the same sentence as the toast for the cause none.
  screen: (report) => (
    <>
      <Verdict caption={`ROOT CAUSE: ${report.rootCauseLabel}`} tone={CAUSE_TONES[report.rootCause]}>
        {report.summary}
      </Verdict>
      {table(report.suspiciousFlat, SUSPICIOUS_COLUMNS, {
        title: 'Suspicious Entries (codes proven LEADER by API) — flat view',
        empty: NOTHING_SUSPICIOUS,
      })}
      {report.rows.map((deck) => (
        <MappedDeck key={deck.deckId} deck={deck} />
      ))}
      <Generated report={report} />
    </>
  ),
})
