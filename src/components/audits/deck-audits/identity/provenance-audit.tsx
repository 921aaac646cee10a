/*
 * Compares what the sources say about each card code and shows where they disagree. The object at
 * the end hands loadProvenance and buildProvenance to defineDeckAudit, and its toast and screen
 * read the finished report. The screen draws tiles and a verdict from figures already in the
 * report, then tables just the rows that conflictingRows picks. A table row can also show the raw
 * records it was computed from.
 */
import { Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { Badge } from '@/components/ui/badge'
import {
  buildProvenance,
  CARD_SRC_PROVENANCE_STORAGE_KEY,
  type CardSrcProvenanceAudit,
  type CardSrcProvenanceRow,
  conflictingRows,
  loadProvenance,
} from '@/lib/audits/deck-audits/identity/provenance'
import { success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { defineDeckAudit } from '../deck-audit'
import { Badges, badIfAny, Generated, RawJson, TopRows, Verdict } from '../deck-blocks'
import { deckColumn } from '../deck-columns'
import { PROVENANCE_FILES } from './provenance-files'
import { answerColumn, labelsColumn } from './source-columns'

/**
 * The answer columns share one layout: the card's name, then its type and the extra facts joined
 * with dots. answerColumn drops falsy extras, which is why the && expressions may yield null or
 * false here. A variant count of 1 gives false and prints nothing, while 3 gives "3 variants".
 */
const COLUMNS: Columns<CardSrcProvenanceRow> = {
  Code: deckColumn.code('code'),
  'Set / #': deckColumn.code((row) => row.setCode ?? '—', { sub: (row) => `#${row.cardNumber ?? '—'}` }),
  'Deck label(s)': labelsColumn((row) => row.deckLabels),
  Backend: answerColumn('backend', (row) => [row.backendSetCode && `set=${row.backendSetCode}`]),
  External: answerColumn('external', (row) => [
    row.externalSetName,
    row.externalVariantCount > 1 && `${row.externalVariantCount} variants`,
    row.externalStatus,
  ]),
  Override: answerColumn('override'),
  Resolver: deckColumn.source((row) => row.resolverSource, { sub: (row) => row.resolverName ?? '—' }),
  '2nd src': column.badge((row) => row.secondary.status),
  Hypothesis: column.view((row) => <Badge tone="warn">{row.hypothesis}</Badge>, {
    look: 'prose',
    sub: (row) => row.hypothesisLabel,
  }),
}

/**
 * Puts the source records side by side, so a reader can test the hypothesis against the data
 * itself. The table below receives this function as its details option. From the md width up there
 * are three columns, with the override and the secondary source stacked in the third; on narrower
 * screens all of them stack.
 */
const renderRecords = (row: CardSrcProvenanceRow) => (
  <>
    <div className="grid grid-cols-1 items-start gap-3 md:grid-cols-3">
      <RawJson
        title={`External API (${row.externalStatus})`}
        note={<code className="wrap-anywhere">{row.apiEndpoint}</code>}
        value={row.externalRaw}
      />
      <RawJson title="Backend DB (dozad_cards)" value={row.backendRaw} />
      <div className="grid grid-cols-1 gap-2">
        <RawJson title="Override" value={row.overrideRaw} />
        <RawJson title="Secondary source" value={row.secondary} />
      </div>
    </div>
    <Badges items={row.conflicts} />
  </>
)

/**
 * Counts come from the report and not from the rows on display, so the footer can name the full
 * number of conflicts even when TopRows hands it a smaller number as shown.
 */
function Provenance({ report }: { report: CardSrcProvenanceAudit }) {
  const { conflictingCodes, totalCodes } = report
  // Each bucket holds a number of codes, and the verdict prints them after the report's primary
  // cause. The none bucket appears there as "clean".
  const { A, B, C, D, indeterminate, none } = report.rootCauseTally
  return (
    <>
      <Tiles className="md:grid-cols-3">
        <MetricCard label="Codes" value={totalCodes} />
        <MetricCard label="Conflicts" value={conflictingCodes} tone={badIfAny(conflictingCodes)} />
        <MetricCard label="Backend hits" value={report.withBackendData} />
        <MetricCard label="External hits" value={report.withExternalData} />
        <MetricCard label="Overrides" value={report.withOverride} />
        <MetricCard label="2nd source" value="off" tone="neutral" />
      </Tiles>
      <Verdict caption="Primary Root Cause" tone="info">
        {report.rootCauseLabel}
        <span className="text-ink-soft text-xs">
          {`Per-code tally — A: ${A} · B: ${B} · C: ${C} · D: ${D} · indeterminate: ${indeterminate} · clean: ${none}`}
        </span>
      </Verdict>
      <Note>
        {report.summary}
        <p className="wrap-anywhere mt-1 font-mono">API endpoint template: {report.apiEndpointTemplate}</p>
      </Note>
      <Note tone="warn">
        <b>Secondary source NOT configured.</b> {report.secondaryProbedCount} conflicting codes were earmarked
        for independent verification, but no second DOZAD dataset is wired into this project. The "2nd source"
        column will stay blank until one is added — this is intentional to avoid fabricated cross-checks.
      </Note>
      <TopRows
        rows={conflictingRows(report)}
        draw={(shown) =>
          table(shown, COLUMNS, {
            label: 'Conflicting codes',
            // Identifies a row by its card code, which relies on the report holding one row per
            // code.
            keyOf: (row) => row.code,
            details: renderRecords,
            detailsColumn: 'Raw',
          })
        }
        footer={(shown) => (
          <Generated
            report={report}
            after={`Showing ${shown} of ${conflictingCodes} conflicting codes (${totalCodes} inspected).`}
          />
        )}
      />
    </>
  )
}

/**
 * The button, toast, files and screen of the audit meet here. Toast and screen take
 * conflictingCodes from the same report, so they quote the same number.
 */
export const provenanceAudit = defineDeckAudit({
  button: { label: 'Audit Card Source Provenance', busy: 'Auditing…' },
  storageKey: CARD_SRC_PROVENANCE_STORAGE_KEY,
  load: loadProvenance,
  build: buildProvenance,
  lists: ['rows'],
  // The order of the checks matters. If the count were tested first, a report with a silence
  // message and no conflicts would announce that all codes agree. Without a silence message, 0
  // conflicts in 80 codes gives the success text, and 3 conflicts give a warning with the primary
  // hypothesis.
  toast({ conflictingCodes, totalCodes, rootCausePrimary, silence }) {
    if (silence) return warning(`Card Source Provenance: ${silence}`)
    if (conflictingCodes === 0) return success(`Card Source Provenance: all ${totalCodes} codes agree`)
    return warning(
      `Card Source Provenance: ${conflictingCodes} conflicting codes — primary hypothesis ${rootCausePrimary}`,
    )
  },
  failureText: 'Card Source Provenance audit failed',
  files: PROVENANCE_FILES,

  title: 'Audit Card Source Provenance',
  // The letters A to D are the tally buckets of the report. A change to the set of causes
  // therefore touches this text, the verdict above and the tally line of the markdown file.
  description: () => (
    <>
      For every conflicting starter-deck code, surfaces the <b>raw</b> external API response, backend DB
      record, and override record alongside the resolver pick, set/card number split, and exact API endpoint
      hit. Determines whether <b>(A)</b> external API numbering, <b>(B)</b> backend import, <b>(C)</b>{' '}
      resolver source selection, or <b>(D)</b> set/card-number mapping is the source of corruption. A
      secondary independent source column is present but currently <i>not configured</i> — left intentionally
      blank rather than fabricated.
    </>
  ),
  screen: (report) => <Provenance report={report} />,
})
