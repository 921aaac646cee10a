/*
 * Grades the entries of the starter decks and presents the verdicts on screen, in a CSV export and
 * in a toast. The imported load and build functions do the reading and grading, and the code here
 * only turns the finished report into output. Totals at the top of the report feed the tiles and
 * the toast, while the entries nested in its decks feed the tables and the CSV. The screen columns
 * and the CSV map name the entry fields separately, so a renamed field has to be followed in both.
 */
import { Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { STARTER_DECKS_FILE } from '@/lib/audits/deck-audits/code-locations'
import {
  buildStarterValidation,
  loadStarterValidation,
  STARTER_VALIDATION_STORAGE_KEY,
  type StarterValidationAudit,
  type StarterValidationEntry,
} from '@/lib/audits/deck-audits/lines/starter-validation'
import { failure, success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { acrossDecks, defineDeckAudit, reportFiles } from '../deck-audit'
import { badIfAny, DeckBlock, Generated } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * The const assertion keeps the tones as literals instead of plain strings. Under strict type
 * checking, a status added to the entry type without a tone here fails to compile where COLUMNS
 * looks it up.
 */
const STATUS_TONES = { VALID: 'good', WARNING: 'warn', INVALID: 'bad' } as const

/**
 * A quantity of 0 becomes null, so the cell gets no number to show. Score has no such conversion,
 * because 0 is a real grade at the bottom of the 0–100 scale.
 */
const COLUMNS: Columns<StarterValidationEntry> = {
  Status: column.badge('status', { tone: (entry) => STATUS_TONES[entry.status] }),
  Qty: column.count((entry) => entry.qty || null),
  Code: deckColumn.code('code'),
  'Deck Label': column.name('deckLabel'),
  'API Name': column.name('apiName'),
  'API Type': 'apiType',
  Score: column.count('score'),
  Issues: column.list('issues', { separator: ' · ', tone: 'neutral' }),
}

const files = reportFiles<StarterValidationAudit>('starter-deck-validation', {
  // Flattens the decks into one row per entry. The deck_id and deck_name columns rely on
  // acrossDecks yielding rows that carry deckId and deckName next to the entry's own fields.
  csv: ({ decks }) =>
    csvTable(
      acrossDecks(decks, (deck) => deck.entries),
      {
        deck_id: 'deckId',
        deck_name: 'deckName',
        status: 'status',
        score: 'score',
        qty: 'qty',
        code: 'code',
        deck_label: 'deckLabel',
        api_name: 'apiName',
        api_type: 'apiType',
        api_color: 'apiColor',
        api_source: 'apiSource',
        is_declared_leader: 'isDeclaredLeader',
        issues: column.list('issues'),
        raw_line: 'rawLine',
      },
    ),
})

export const starterValidationAudit = defineDeckAudit({
  button: { label: 'Validate Starter Deck Codes', busy: 'Validating…' },
  storageKey: STARTER_VALIDATION_STORAGE_KEY,
  load: loadStarterValidation,
  build: buildStarterValidation,
  lists: ['decks'],
  // Tests run from the gravest outcome down and the first match decides. With 2 invalid and 5
  // warnings the failure toast names both numbers; with 0 invalid and 5 warnings the warning toast
  // appears.
  toast({ totalEntries, totalWarning, totalInvalid, overallScore, silence }) {
    // Has to come before the counts: a report with nothing graded has zero invalid and zero
    // warnings, and would otherwise fall through to the success message.
    if (silence) return warning(`Starter Deck Validation: ${silence}`)
    if (totalInvalid > 0)
      return failure(
        `Starter Deck Validation: ${totalInvalid} INVALID, ${totalWarning} WARNING (score ${overallScore}/100)`,
      )
    if (totalWarning > 0) return warning(`Starter Deck Validation: ${totalWarning} warnings, 0 invalid`)
    return success(`Starter Deck Validation: all ${totalEntries} entries VALID`)
  },
  failureText: 'Starter deck validation failed',
  files,

  title: 'Validate Starter Deck Codes',
  description: () => (
    <>
      Per-entry validator over <code>{STARTER_DECKS_FILE}</code>. For each entry, resolves the official card
      data (backend → external API), flags LEADER cards inside the main deck, deck label ≠ official name, and
      unresolved codes, and assigns a <b>VALID / WARNING / INVALID</b> verdict with a 0–100 score. Read-only —
      does not auto-correct or modify deck files.
    </>
  ),
  // Decks are keyed by deckId, so ids must be unique within a report. A warning total of 0 passes
  // an undefined tone, which leaves that tile in its default look.
  screen: (report) => (
    <>
      <Tiles className="md:grid-cols-3">
        <MetricCard label="Entries" value={report.totalEntries} />
        <MetricCard label="VALID" value={report.totalValid} />
        <MetricCard
          label="WARNING"
          value={report.totalWarning}
          tone={report.totalWarning > 0 ? 'warn' : undefined}
        />
        <MetricCard label="INVALID" value={report.totalInvalid} tone={badIfAny(report.totalInvalid)} />
        <MetricCard
          label="LEADER in main"
          value={report.totalLeaderInMain}
          tone={badIfAny(report.totalLeaderInMain)}
        />
        <MetricCard label="Score" value={report.overallScore} suffix="/100" />
      </Tiles>
      <Note>{report.summary}</Note>
      {report.decks.map((deck) => (
        <DeckBlock
          key={deck.deckId}
          name={deck.deckName}
          id={deck.deckId}
          facts={`Leader: ${deck.declaredLeaderCode} (${deck.declaredLeaderName}) · VALID ${deck.validCount} · WARNING ${deck.warningCount} · INVALID ${deck.invalidCount} · Score ${deck.deckScore}/100`}
        >
          {table(deck.entries, COLUMNS, { label: `Grades of ${deck.deckName}` })}
        </DeckBlock>
      ))}
      <Generated report={report} />
    </>
  ),
})
