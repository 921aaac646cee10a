/*
 * Defines the audit that compares what the override, backend and external sources say about each
 * card code, and presents the result. The report comes from the imported load and build functions;
 * the code here turns it into a toast, a screen, a CSV file and a Markdown file. Totals cover the
 * whole report, while the table and both files list the rows of topConflicts. The helpers for
 * labels and for name and type keep the wording of those outputs in one place.
 */
import { Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import {
  buildDatabaseIntegrity,
  CARD_DB_INTEGRITY_STORAGE_KEY,
  type CardDbIntegrityAudit,
  type CardDbIntegrityRow,
  loadDatabaseIntegrity,
} from '@/lib/audits/deck-audits/identity/database-integrity'
import type { StarterCodeUsage } from '@/lib/audits/deck-audits/starter-lines'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { distinct } from '@/lib/audits/lists'
import type { CardSource } from '@/lib/decks/lookup/probe-source'
import { defineDeckAudit, markdownHead, reportFiles } from '../deck-audit'
import { Badges, badIfAny, Generated, Verdict } from '../deck-blocks'
import { deckColumn } from '../deck-columns'
import { answerColumn, labelsColumn } from './source-columns'

/**
 * One code can be used in several decks under the same label, so repeats are dropped: usages
 * labelled A, A and B give A and B. The screen and the Markdown table both read labels through
 * this function.
 */
const allLabels = (row: CardDbIntegrityRow) => distinct(row.deckUsages.map((usage) => usage.deckLabel))

/**
 * Columns of the on-screen table only. The CSV and Markdown files define their own columns below,
 * so a field added here doesn't appear in them.
 */
const COLUMNS: Columns<CardDbIntegrityRow> = {
  Code: deckColumn.code('code'),
  'Deck file label(s)': labelsColumn(allLabels),
  Override: answerColumn('override'),
  Backend: answerColumn('backend'),
  External: answerColumn('external'),
  'Resolver picked': deckColumn.source((row) => row.resolverSource, {
    look: 'name',
    // The badge above shows which source won, and these lines show what it answered. A missing
    // name becomes a dash, whereas a missing type simply draws nothing.
    sub: (row) => (
      <>
        <div className="text-ink text-sm">{row.resolverName ?? '—'}</div>
        {row.resolverType}
      </>
    ),
  }),
  Conflicts: column.view(
    (row) => (
      <Badges items={row.conflicts} toneOf={(conflict) => (conflict === 'unresolved' ? 'bad' : 'warn')} />
    ),
    { look: 'prose', sub: (row) => <div className="sm:min-w-96">{row.notes}</div> },
  ),
}

/**
 * Packs one usage into a single piece of text for the CSV, for example Starter:"Some Card"x4, with
 * (leader) appended when the deck declares the card as its leader.
 */
const writeUsage = ({ deckName, deckLabel, qty, isDeclaredLeader }: StarterCodeUsage) =>
  `${deckName}:"${deckLabel}"x${qty}${isDeclaredLeader ? '(leader)' : ''}`

/**
 * Builds the field names from the source, so 'backend' reads backendName and backendType. The row
 * type must keep this naming pattern for each source passed in, or the lookup no longer
 * type-checks. A null name with type LEADER reads "— / LEADER".
 */
const nameAndType = (source: CardSource) => (row: CardDbIntegrityRow) =>
  `${row[`${source}Name`] ?? '—'} / ${row[`${source}Type`] ?? '—'}`

const files = reportFiles<CardDbIntegrityAudit>('card-db-integrity', {
  // Exports topConflicts, so the number of rows can be lower than totalConflicts.
  csv: ({ topConflicts }) =>
    csvTable(topConflicts, {
      code: 'code',
      override_name: 'overrideName',
      override_type: 'overrideType',
      backend_name: 'backendName',
      backend_type: 'backendType',
      external_name: 'externalName',
      external_type: 'externalType',
      resolver_source: 'resolverSource',
      resolver_name: 'resolverName',
      resolver_type: 'resolverType',
      // The conflicts of a row share one cell, separated by a bar; the Markdown table uses commas
      // instead, because a bar is the column separator there.
      conflicts: (row) => row.conflicts.join('|'),
      score: 'conflictScore',
      deck_usages: (row) => row.deckUsages.map(writeUsage).join(' / '),
      notes: 'notes',
    }),
  // The totals in the head describe the whole run, while the heading above the table counts only
  // the rows that follow it.
  markdown: (report) => [
    markdownHead('Card Database Integrity Audit', report, {
      'Unique codes inspected': report.totalCodes,
      'Conflicting codes': report.totalConflicts,
      'Name disagreements': `${report.totalNameDisagreements} · Type disagreements: ${report.totalTypeDisagreements}`,
      'Deck-label vs resolved-name mismatches': report.totalLabelMismatches,
      'Unresolved codes': report.totalUnresolved,
    }),
    `- **ROOT CAUSE:** ${report.rootCauseLabel}`,
    ['', report.summary, '', `## Top ${report.topConflicts.length} Conflicting Codes`, ''],
    markdownTable(report.topConflicts, {
      Code: 'code',
      'Override (name/type)': nameAndType('override'),
      'Backend (name/type)': nameAndType('backend'),
      'External (name/type)': nameAndType('external'),
      'Resolver picks': (row) =>
        `${row.resolverSource}:"${row.resolverName ?? '—'}" (${row.resolverType ?? '—'})`,
      'Deck label(s)': (row) => allLabels(row).join(' / '),
      Conflicts: (row) => row.conflicts.join(', '),
    }),
  ],
})

export const databaseIntegrityAudit = defineDeckAudit({
  button: { label: 'Audit Card Database Integrity', busy: 'Auditing…' },
  storageKey: CARD_DB_INTEGRITY_STORAGE_KEY,
  load: loadDatabaseIntegrity,
  build: buildDatabaseIntegrity,
  lists: ['topConflicts'],
  // The order of the checks matters. A report with a silence message is announced as a warning
  // before the conflict count is looked at, so zero conflicts can't be announced as agreement in
  // that case. After that, 0 conflicts is a success and 1 or more is a warning that names the
  // hypothesis.
  toast({ totalConflicts, totalCodes, rootCauseHypothesis, silence }) {
    if (silence) return warning(`Card DB Integrity: ${silence}`)
    if (totalConflicts === 0)
      return success(`Card DB Integrity: all ${totalCodes} codes agree across sources`)
    return warning(`Card DB Integrity: ${totalConflicts} conflicting codes (${rootCauseHypothesis})`)
  },
  failureText: 'Card DB integrity audit failed',
  files,

  title: 'Audit Card Database Integrity',
  description: () => (
    <>
      For every code used in starter decks, probes <b>override</b>, <b>backend (dozad_cards)</b>, and{' '}
      <b>external DOZAD API</b> independently and compares name + type. Flags code/name and code/type
      disagreements and shows which source the resolver picked. Determines whether (A) deck definitions, (B)
      card database / API mappings, or (C) source disagreement + wrong resolver pick is the cause.
    </>
  ),
  // Only the conflicts tile turns bad above zero; the other tiles stay plain. The closing line
  // gives both the number of rows listed and the total, so a shortened table isn't mistaken for
  // the full result.
  screen: (report) => (
    <>
      <Tiles className="md:grid-cols-3">
        <MetricCard label="Unique codes" value={report.totalCodes} />
        <MetricCard label="Conflicts" value={report.totalConflicts} tone={badIfAny(report.totalConflicts)} />
        <MetricCard label="Name disagree" value={report.totalNameDisagreements} />
        <MetricCard label="Type disagree" value={report.totalTypeDisagreements} />
        <MetricCard label="Label≠resolved" value={report.totalLabelMismatches} />
        <MetricCard label="Unresolved" value={report.totalUnresolved} />
      </Tiles>
      <Verdict caption="Root Cause Hypothesis" tone="info">
        {report.rootCauseLabel}
      </Verdict>
      <Note>{report.summary}</Note>
      {table(report.topConflicts, COLUMNS, { label: 'Top conflicts' })}
      <Generated
        report={report}
        after={`Showing top ${report.topConflicts.length} of ${report.totalConflicts} conflicting codes.`}
      />
    </>
  ),
})
