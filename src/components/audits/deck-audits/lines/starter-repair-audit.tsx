/*
 * Presents a check of the starter deck codes against card data, with a flag for each entry and a
 * proposed corrected list for each deck. buildStarterRepair decides the flags and suggestions; the
 * code here arranges them. COLUMNS serves both the screen table and the markdown table, while the
 * CSV has a wider column list of its own. The corrected lists are shown as text to copy, and
 * nothing here writes them to the deck file.
 */
import { Note, RawText } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Collapsible } from '@/components/ui/collapsible'
import { STARTER_DECKS_FILE } from '@/lib/audits/deck-audits/code-locations'
import {
  buildStarterRepair,
  loadStarterRepair,
  STARTER_REPAIR_AUDIT_STORAGE_KEY,
  type StarterRepairAudit,
  type StarterRepairEntry,
  type StarterRepairFlag,
} from '@/lib/audits/deck-audits/lines/starter-repair'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownFacts, markdownTable } from '@/lib/audits/frame/markdown'
import type { Tone } from '@/lib/audits/frame/tone'
import { acrossDecks, defineDeckAudit, fenced, markdownHead, reportFiles } from '../deck-audit'
import { badIfAny, DeckBlock, Generated } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * The Record type demands a tone for each flag, so a flag added to StarterRepairFlag does not
 * compile until it has an entry here. The two leader flags are the ones shown as bad.
 */
const FLAG_TONES: Record<StarterRepairFlag, Tone> = {
  ok: 'neutral',
  leader_in_main: 'bad',
  leader_slot_mismatch: 'bad',
  name_mismatch: 'warn',
  unanswered: 'neutral',
  unresolved: 'warn',
}

/**
 * Goes to table and to markdownTable alike, so a column added here appears in both, and its cells
 * have to make sense as plain text too.
 */
const COLUMNS: Columns<StarterRepairEntry> = {
  'Current Code': deckColumn.code('currentCode'),
  'Current Name': column.name('currentLabel'),
  'API Name': column.name('apiName'),
  'API Type': 'apiType',
  Flag: column.badge('flag', { tone: (entry) => FLAG_TONES[entry.flag] }),
  'Suggested Code': deckColumn.code('suggestedCode'),
  'Suggested Name': column.name('suggestedName'),
  Confidence: 'confidence',
}

const files = reportFiles<StarterRepairAudit>('starter-deck-repair', {
  // Writes one line per entry without filtering on the flag, so entries marked ok are included. It
  // also carries fields that COLUMNS leaves out, such as the reason, the quantity and the colours,
  // which makes it the fuller record of the two files.
  csv: ({ decks }) =>
    csvTable(
      acrossDecks(decks, (deck) => deck.entries),
      {
        deck_id: 'deckId',
        deck_name: 'deckName',
        current_code: 'currentCode',
        current_label: 'currentLabel',
        api_name: 'apiName',
        api_type: 'apiType',
        api_color: 'apiColor',
        api_source: 'apiSource',
        qty: 'qty',
        is_declared_leader: 'isDeclaredLeader',
        flag: 'flag',
        reason: 'reason',
        suggested_code: 'suggestedCode',
        suggested_name: 'suggestedName',
        suggested_type: 'suggestedType',
        suggested_color: 'suggestedColor',
        confidence: 'confidence',
      },
    ),
  // Each deck gets a section, even one with no flagged entries. The flagged fact gives a total and
  // three parts, for instance "9 (LEADER-in-main: 2, name mismatch: 4, unresolved: 2)". The parts
  // need not add up to the total, since a flag such as leader_slot_mismatch has no figure in it.
  // The corrected list is fenced because markdown would otherwise run its lines together.
  markdown: (report) => [
    markdownHead('Starter Deck Repair Report', report, {
      'Entries inspected': report.totalEntries,
      Flagged: `${report.totalFlagged} (LEADER-in-main: ${report.totalLeaderInMain}, name mismatch: ${report.totalNameMismatch}, unresolved: ${report.totalUnresolved})`,
    }),
    ['', report.summary, ''],
    report.decks.map((deck) => [
      [`## ${deck.deckName} (${deck.deckId})`, ''],
      markdownFacts({
        'Declared leader': `${deck.declaredLeaderCode} (${deck.declaredLeaderName})`,
        'Flagged entries': deck.flaggedCount,
      }),
      ['', markdownTable(deck.entries, COLUMNS), ''],
      ['### Proposed corrected decklist', '', fenced(deck.correctedList), ''],
    ]),
  ],
})

/**
 * The toast, the files and the screen all start from the report that buildStarterRepair returns,
 * so a new figure has to be added there before any of them can show it.
 */
export const starterRepairAudit = defineDeckAudit({
  button: { label: 'Starter Deck Repair Report', busy: 'Auditing…' },
  storageKey: STARTER_REPAIR_AUDIT_STORAGE_KEY,
  load: loadStarterRepair,
  build: buildStarterRepair,
  lists: ['decks'],
  // A silence message ends the function first, so a report that has one cannot announce that no
  // issues were found. After that, a total of 0 gives the success text with the number of decks.
  // Any other total gives a warning with the same three partial counts as the markdown file.
  toast(report) {
    if (report.silence) return warning(`Starter Deck Repair: ${report.silence}`)
    if (report.totalFlagged === 0)
      return success(`Starter Deck Repair: no issues found across ${report.decks.length} decks`)
    return warning(
      `Starter Deck Repair: ${report.totalFlagged} flagged entries (${report.totalLeaderInMain} LEADER-in-main, ${report.totalNameMismatch} name mismatches, ${report.totalUnresolved} unresolved)`,
    )
  },
  failureText: 'Starter deck repair audit failed',
  files,

  title: 'Starter Deck Repair Report',
  // Puts into words the rules that buildStarterRepair applies, so it needs an edit when those
  // rules change.
  description: () => (
    <>
      Validates every code in <code>{STARTER_DECKS_FILE}</code> against the backend card DB (and external
      DOZAD API fallback). Flags label↔API name mismatches, LEADER-typed cards embedded in the main deck, and
      unresolved codes. Proposes a non-LEADER replacement based on the intended deck label. No files are
      modified.
    </>
  ),
  // The tiles cover all decks together, and each deck block repeats its own share. In a deck with
  // 3 flagged entries out of 17, the facts end in "3/17". The second number is the length of the
  // entry list, so a card with a quantity of 4 counts once.
  screen: (report) => (
    <>
      <Tiles className="md:grid-cols-5">
        <MetricCard label="Entries" value={report.totalEntries} />
        <MetricCard label="Flagged" value={report.totalFlagged} tone={badIfAny(report.totalFlagged)} />
        <MetricCard
          label="LEADER in main"
          value={report.totalLeaderInMain}
          tone={badIfAny(report.totalLeaderInMain)}
        />
        <MetricCard label="Name mismatch" value={report.totalNameMismatch} />
        <MetricCard label="Unresolved" value={report.totalUnresolved} />
      </Tiles>
      <Note>{report.summary}</Note>
      {report.decks.map((deck) => (
        <DeckBlock
          key={deck.deckId}
          name={deck.deckName}
          id={deck.deckId}
          facts={`Leader: ${deck.declaredLeaderCode} (${deck.declaredLeaderName}) · Flagged: ${deck.flaggedCount}/${deck.entries.length}`}
        >
          {table(deck.entries, COLUMNS, {
            label: `Repairs of ${deck.deckName}`,
            // Goes by the flag and not by its tone, so an unanswered entry is marked although its
            // badge is as neutral as that of an ok entry.
            isFlagged: (entry) => entry.flag !== 'ok',
          })}
          <Collapsible title="Proposed corrected decklist" className="text-sm">
            <RawText>{deck.correctedList}</RawText>
          </Collapsible>
        </DeckBlock>
      ))}
      <Generated report={report} />
    </>
  ),
})
