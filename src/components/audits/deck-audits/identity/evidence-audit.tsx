/*
 * Defines an audit that shows, for each mismatch, where the deck label and the resolved card came
 * from. It resolves no decks itself: loading takes the report of the identity resolution audit,
 * which therefore has to exist first, and the imported build function derives the evidence from
 * it. The table, the CSV file and the counts of shown rows all go through one shared slice of the
 * mismatches.
 */
import { Lines, Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import {
  buildEvidence,
  CARD_IDENTITY_EVIDENCE_STORAGE_KEY,
  type CardIdentityEvidenceReport,
  EVIDENCE_SHOWN,
  type EvidenceRow,
  type SourceRef,
} from '@/lib/audits/deck-audits/identity/evidence'
import { success } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { defineDeckAudit, reportFiles } from '../deck-audit'
import { deckColumn } from '../deck-columns'
import { identityResolutionAudit } from './identity-resolution-audit'

/**
 * The const assertion keeps the tones as literal types instead of plain strings. An origin without
 * an entry here would fail type checking where the column looks it up.
 */
const ORIGIN_TONES = {
  'override-table': 'violet',
  'card-database': 'info',
  indeterminate: 'neutral',
} as const

/**
 * Single place where the list is cut to EVIDENCE_SHOWN. A shorter list comes back whole, so the
 * length of the result is the number really shown.
 */
const shownRows = ({ mismatches }: CardIdentityEvidenceReport) => mismatches.slice(0, EVIDENCE_SHOWN)

/**
 * Makes a column for either of a row's two source references. A reference without a line number is
 * written with a question mark, as in cards.ts:?, and the evidence text goes underneath.
 */
const place = (read: (row: EvidenceRow) => SourceRef) =>
  column.prose<EvidenceRow>((row) => `${read(row).file}:${read(row).line ?? '?'}`, {
    isMonospace: true,
    sub: (row) => read(row).evidence,
  })

const COLUMNS: Columns<EvidenceRow> = {
  Code: deckColumn.code('code'),
  'Deck Label': column.name('deckLabel'),
  'Resolved Name': column.name('resolvedName'),
  Source: deckColumn.source((row) => row.selectedSource),
  'Deck Label — file:line': place((row) => row.deckLabelSource),
  'Resolved Card — file:line': place((row) => row.resolvedSource),
  Origin: column.badge('originHypothesis', { tone: (row) => ORIGIN_TONES[row.originHypothesis] }),
}

const files = reportFiles<CardIdentityEvidenceReport>('card-identity-evidence', {
  // Has the same rows as the screen, not the full list. File and line get separate columns here,
  // and a missing line is passed on as it is rather than as a question mark.
  csv: (report) =>
    csvTable(shownRows(report), {
      code: 'code',
      deck_label: 'deckLabel',
      resolved_name: 'resolvedName',
      deck_label_source_file: (row) => row.deckLabelSource.file,
      deck_label_source_line: (row) => row.deckLabelSource.line,
      deck_label_source_evidence: (row) => row.deckLabelSource.evidence,
      resolved_card_source: (row) => row.resolvedSource.kind,
      resolved_card_source_file: (row) => row.resolvedSource.file,
      resolved_card_source_line: (row) => row.resolvedSource.line,
      resolved_card_source_evidence: (row) => row.resolvedSource.evidence,
      origin_hypothesis: 'originHypothesis',
    }),
})

export const evidenceAudit = defineDeckAudit({
  button: { label: 'Audit Card Identity Evidence', busy: 'Auditing…' },
  storageKey: CARD_IDENTITY_EVIDENCE_STORAGE_KEY,
  // The decks are ignored, since the input is another audit's report, fetched through the run.
  load(_decks, run) {
    const identities = run.reportOf(identityResolutionAudit)
    // Stops before build is given a missing report, with a message that tells the user which audit
    // to run first.
    if (!identities)
      throw new Error("Run 'Audit Card Identity Resolution' first — evidence audit reads its entries.")
    return identities
  },
  build: buildEvidence,
  lists: ['mismatches', 'notes'],
  // Reports success however many mismatches there are, because this audit collects evidence and
  // doesn't judge the decks.
  toast: (report) =>
    success(
      `Evidence audit: ${report.mismatches.length} mismatches captured (showing first ${shownRows(report).length})`,
    ),
  failureText: 'Evidence audit failed',
  files,

  title: 'Card Identity Evidence Audit',
  // The number of mismatches is typed into this text, so a change to EVIDENCE_SHOWN has to be
  // repeated here.
  description: () =>
    'Per-mismatch forensic evidence — file & line that produced the deck label, and the source location that produced the resolved card. Read-only. First 20 mismatches.',
  // The first tile takes the total stored in the report, the second the length of the mismatch
  // list before it is cut, and the third its length afterwards.
  screen: (report) => (
    <>
      <Tiles className="md:grid-cols-3">
        <MetricCard label="Total mismatch entries" value={report.totalMismatches} />
        <MetricCard label="Unique mismatched codes" value={report.mismatches.length} />
        <MetricCard label="Shown" value={shownRows(report).length} />
      </Tiles>
      <Note tone="neutral">
        <Lines items={report.notes.map((note) => `• ${note}`)} />
      </Note>
      {table(shownRows(report), COLUMNS, { label: 'Evidence', empty: <i>No mismatches captured.</i> })}
    </>
  ),
})
