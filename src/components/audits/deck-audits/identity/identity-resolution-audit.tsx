/*
 * Defines the audit that compares each deck entry's label with the card it resolves to and shows
 * where a wrong identity first appears. The imported load and build functions produce the report;
 * the code here turns it into a toast, a screen, a CSV file and a Markdown file. Four small
 * readers for the first wrong appearance feed all three views, so they name the same place. The
 * finished report is also what the evidence audit takes as its input.
 */
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import type { CardIdentityEntry } from '@/lib/audits/deck-audits/identity/identity-entry'
import {
  buildIdentityResolution,
  CARD_IDENTITY_RESOLUTION_STORAGE_KEY,
  type CardIdentityResolutionReport,
  loadIdentityResolution,
} from '@/lib/audits/deck-audits/identity/identity-resolution'
import { failure, success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownFacts, markdownTable } from '@/lib/audits/frame/markdown'
import { defineDeckAudit, markdownHead, reportFiles } from '../deck-audit'
import { Badges, badIfAny, Generated, Panes, RawJson, TopRows, Verdict } from '../deck-blocks'
import { deckColumn } from '../deck-columns'

/**
 * Readers for the nested firstIncorrectAppearance record. Writing them as one object lets
 * satisfies type the entry parameter for all four at once, while the exact keys stay known for the
 * destructuring. Note that file reads the field location, and operation reads functionName.
 */
const { stage, file, operation, why } = {
  stage: (entry) => entry.firstIncorrectAppearance.stage,
  file: (entry) => entry.firstIncorrectAppearance.location,
  operation: (entry) => entry.firstIncorrectAppearance.functionName,
  why: (entry) => entry.firstIncorrectAppearance.why,
} satisfies Record<string, (entry: CardIdentityEntry) => string>

const COLUMNS: Columns<CardIdentityEntry> = {
  Code: deckColumn.code('deckCode'),
  'Deck label': column.name('deckLabel', { sub: (entry) => entry.deckName }),
  Resolved: column.text((entry) => entry.resolveCardName ?? '—', {
    // Code and type fall back to a dash when nothing was resolved. The kinds of mismatch follow as
    // badges, all in the bad tone, and serve as React keys there, so one entry shouldn't list a
    // kind twice.
    sub: (entry) => (
      <>
        {entry.resolveCardCode ?? '—'} · {entry.resolveCardType ?? '—'}
        <Badges items={entry.mismatchKind} toneOf={() => 'bad'} />
      </>
    ),
  }),
  Source: deckColumn.source((entry) => entry.selectedSource, {
    look: 'prose',
    sub: (entry) => entry.sourcePriority,
  }),
  'First wrong': column.prose(stage, {
    // The bold element is for the screen only; the plain stage text stays the column's value.
    screen: (entry) => <b>{stage(entry)}</b>,
    sub: (entry) => `${file(entry)} · ${operation(entry)}`,
  }),
  'Why chosen': column.prose(why),
}

/**
 * Details of one table row. The left pane holds the trace and the normalized and simulator forms
 * of the card, the right pane the payloads of the three sources, so what a source delivered can be
 * compared with what became of it.
 */
const renderRecords = (entry: CardIdentityEntry) => (
  <Panes>
    <div className="grid grid-cols-1 gap-2">
      <RawJson title="Trace" value={entry.trace} />
      <RawJson title="Normalized card" value={entry.normalizedCard} />
      <RawJson title="SimCard" value={entry.simCard} />
    </div>
    <div className="grid grid-cols-1 gap-2">
      <RawJson title="Override payload" value={entry.overridePayload} />
      <RawJson title="Backend payload" value={entry.backendPayload} />
      <RawJson title="API payload" value={entry.apiPayload} />
    </div>
  </Panes>
)

/**
 * Markdown section for one mismatch. The empty string at the end separates it from the heading of
 * the next section when several are listed in a row.
 */
const describeMismatch = (entry: CardIdentityEntry) => [
  `### ${entry.deckCode} — ${entry.deckLabel}`,
  '',
  markdownFacts({
    Deck: `${entry.deckName} (${entry.deckId})`,
    Resolved: `${entry.resolveCardName ?? '—'} (${entry.resolveCardType ?? '—'})`,
    'Source selected': entry.selectedSource,
    'Source priority': entry.sourcePriority,
    'First incorrect appearance': `${stage(entry)} → ${file(entry)} :: ${operation(entry)}`,
    Why: why(entry),
  }),
  '',
]

const files = reportFiles<CardIdentityResolutionReport>('card-identity-resolution', {
  // Unlike the screen and the Markdown file, this exports entries rather than topMismatches. The
  // mismatch column is there to tell the rows apart when filtering.
  csv: ({ entries }) =>
    csvTable(entries, {
      deck_id: 'deckId',
      deck_name: 'deckName',
      raw_line: 'rawLine',
      deck_code: 'deckCode',
      deck_label: 'deckLabel',
      resolve_lookup_key: 'resolveLookupKey',
      resolve_status: 'resolveLookupStatus',
      resolved_code: 'resolveCardCode',
      resolved_name: 'resolveCardName',
      resolved_type: 'resolveCardType',
      selected_source: 'selectedSource',
      source_priority: 'sourcePriority',
      first_wrong_stage: stage,
      first_wrong_file: file,
      first_wrong_function: operation,
      first_wrong_why: why,
      buildside_disposition: 'buildSideDisposition',
      mismatch: 'mismatch',
      // Several kinds share one cell, separated by bars.
      mismatch_kind: (entry) => entry.mismatchKind.join('|'),
    }),
  // Goes from the totals to the summary and findings, then the focus codes as a table, and last
  // the detailed mismatches. Those are cut to 50 here, independently of TOP_ROWS: with 80 top
  // mismatches the screen can expand to 80, but the file still describes 50.
  markdown: (report) => [
    markdownHead('Card Identity Resolution Audit', report, {
      'Total gameplay entries traced': report.totalEntries,
      'Unique codes': report.totalCodes,
      Mismatches: report.totalMismatches,
    }),
    ['', report.summary, ''],
    ['## Key findings', '', report.findings.map((finding) => `- ${finding}`), ''],
    ['## Focus codes', ''],
    markdownTable(report.focusMatches, {
      Code: 'deckCode',
      'Deck label': 'deckLabel',
      'Resolved name': 'resolveCardName',
      Source: 'selectedSource',
      'First wrong stage': stage,
      File: file,
      Function: operation,
    }),
    ['', '## Top mismatches', ''],
    report.topMismatches.slice(0, 50).map(describeMismatch),
  ],
})

/**
 * The evidence audit passes this object to reportOf to find the stored result, so changes to the
 * shape of the report affect that audit too.
 */
export const identityResolutionAudit = defineDeckAudit({
  button: { label: 'Audit Card Identity Resolution', busy: 'Auditing…' },
  storageKey: CARD_IDENTITY_RESOLUTION_STORAGE_KEY,
  load: loadIdentityResolution,
  build: buildIdentityResolution,
  lists: ['entries', 'topMismatches'],
  foldsRepeats: true,
  // A silence message is checked first, so a run that has one is never announced as a full match,
  // even with 0 mismatches. Otherwise 0 is a success, and a single mismatch is already a failure,
  // not just a warning.
  toast({ totalEntries, totalMismatches, silence }) {
    if (silence) return warning(`Card Identity Resolution: ${silence}`)
    if (totalMismatches === 0)
      return success(`Card Identity Resolution: all ${totalEntries} gameplay entries match deck labels`)
    return failure(
      `Card Identity Resolution: ${totalMismatches} mismatches traced to exact file/function/source`,
    )
  },
  failureText: 'Card identity resolution audit failed',
  files,

  title: 'Audit Card Identity Resolution',
  description: () => (
    <>
      Uses the live gameplay identity path and shows where a wrong identity first appears: <b>deck code</b> →{' '}
      <b>parseDeckList()</b> → <b>resolveDeck()</b> → <b>lookup source</b> → <b>normalized card</b> →{' '}
      <b>SimCard</b>.
    </>
  ),
  // The tiles show the report's totals, but the list and its closing line count topMismatches, so
  // the two numbers may differ. TopRows passes the current number of rows to the footer: with 80
  // top mismatches it first reads "Showing 50 of 80" and, once expanded, "Showing 80 of 80".
  // Findings are keyed by their own text and so need to be distinct; with none, the bullet list is
  // left out.
  screen: (report) => (
    <>
      <Tiles>
        <MetricCard label="Entries traced" value={report.totalEntries} />
        <MetricCard label="Unique codes" value={report.totalCodes} />
        <MetricCard
          label="Mismatches"
          value={report.totalMismatches}
          tone={badIfAny(report.totalMismatches)}
        />
        <MetricCard label="Focus hits" value={report.focusMatches.length} accent />
      </Tiles>
      <Verdict caption="Forensic Summary" tone="neutral">
        {report.summary}
        {report.findings.length > 0 && (
          <ul className="list-disc ps-4 text-ink-soft text-xs">
            {report.findings.map((finding) => (
              <li key={finding}>{finding}</li>
            ))}
          </ul>
        )}
      </Verdict>
      <TopRows
        rows={report.topMismatches}
        draw={(shown) =>
          table(shown, COLUMNS, { label: 'Mismatches', details: renderRecords, detailsColumn: 'Raw' })
        }
        footer={(shown) => (
          <Generated
            report={report}
            after={`Showing ${shown} of ${report.topMismatches.length} mismatches.`}
          />
        )}
      />
    </>
  ),
})
