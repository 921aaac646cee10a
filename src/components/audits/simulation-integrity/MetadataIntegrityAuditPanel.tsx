/*
 * Defines the metadata audit and wraps it in a panel that picks a deck source. SourceAuditPanel
 * supplies the decks, load examines their cards, and buildMetadataReport turns the result into
 * issues with a root cause. The summary, the issue table, the toast and the export files all read
 * that one report. The table and the CSV share one column set, with separate screen and CSV forms
 * where a list would be too long or need its own separator.
 */
import { WrenchIcon } from 'lucide-react'
import { table } from '@/components/audits/frame/table'
import { defineAudit, success } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import type { SelectedDeck } from '@/lib/audits/simulation-integrity/deck-selection'
import { askCardApi, examineCards } from '@/lib/audits/simulation-integrity/examine-cards'
import {
  buildMetadataReport,
  METADATA_CAUSES,
  type MetadataIntegrityReport,
  type MetadataIssue,
} from '@/lib/audits/simulation-integrity/metadata-integrity'
import { fieldsMissing } from '@/lib/audits/simulation-integrity/required-fields'
import { conclude } from '@/lib/audits/simulation-integrity/score'
import { AllClear, CapNote, CardTiles, CauseList, exportsOf, MAX_ROWS } from './report-parts'
import { SourceAuditPanel } from './SourceAuditPanel'

/**
 * Serves as a table column and as the text that CauseList counts, so the labels in both places
 * agree.
 */
const causeOf = (issue: MetadataIssue) => METADATA_CAUSES[issue.rootCause].label

const COLUMNS: Columns<MetadataIssue> = {
  Card: column.name('name'),
  Code: column.code('normalizedCode'),
  'Root Cause': causeOf,
  'Missing Fields': column.list('missingFields', { csvSeparator: '|' }),
  'Fix Required': column.prose((issue) => METADATA_CAUSES[issue.rootCause].fix),
  Decks: column.list('decks', {
    csvSeparator: '|',
    // Shortens the list on the screen alone. Five decks A to E show as "A, B, C +2", and three or
    // fewer show in full with no suffix.
    screen: ({ decks }) => decks.slice(0, 3).join(', ') + (decks.length > 3 ? ` +${decks.length - 3}` : ''),
  }),
}

const audit = defineAudit({
  title: 'Metadata Integrity Repair Audit',
  icon: WrenchIcon,
  button: { label: 'Audit Metadata Integrity', busy: 'Auditing…' },
  // The callback decides card by card whether to ask the card API. It returns null for a row with
  // no missing fields, so complete cards cost no request.
  load: (decks: SelectedDeck[], run) =>
    examineCards(decks, run, (code, row) => (fieldsMissing(row).length > 0 ? askCardApi(code) : null)),
  build: buildMetadataReport,
  toast: ({ issues, scanned }, run) =>
    conclude(run, scanned, success(`Audit complete: ${issues.length} issues across ${scanned} unique cards`)),
  failureText: 'Audit failed',
  summary: (report) => <CardTiles report={report} faultLabel="Issues Found" scoreLabel="Integrity Score" />,
  // An empty issue list leads to AllClear, which itself draws nothing if no card was scanned. An
  // empty run therefore does not claim that the metadata is complete.
  screen: (report) =>
    report.issues.length === 0 ? (
      <AllClear checked={report.scanned}>All scanned cards have complete combat metadata.</AllClear>
    ) : (
      <>
        <CauseList title="Root Causes" causes={report.issues.map(causeOf)} />
        {table(report.issues, COLUMNS, { label: 'Metadata issues', cap: MAX_ROWS })}
        <CapNote count={report.issues.length} noun="issues" />
      </>
    ),
  files: exportsOf<MetadataIntegrityReport>('metadata-integrity', {
    csv: ({ issues }) => csvTable(issues, COLUMNS),
    json: (report) => report,
    // Applies to the CSV and the JSON alike, so neither can be exported from a report without
    // issues.
    isDisabled: ({ issues }) => issues.length === 0,
  }),
})

export function MetadataIntegrityAuditPanel() {
  return (
    <SourceAuditPanel
      audit={audit}
      unit="cards"
      intro="Validate combat metadata (power, cost, counter, type, attribute) for every card referenced by the selected deck source. Classifies root cause and exports a repair report."
    />
  )
}
