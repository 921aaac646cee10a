/*
 * Checks the cards used by the selected decks for missing data and shows how well each source, set
 * and deck is covered. The deck picker supplies the decks, `examineCards` gathers the facts about
 * their cards, and `buildDatabaseCoverage` turns these into the report. The summary, the tables
 * and the exports are all drawn from that report, and `AuditPanel` controls the run and places the
 * parts on the page.
 */
import { DatabaseIcon } from 'lucide-react'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { defineAudit, success } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import {
  buildDatabaseCoverage,
  type CardCoverageFailure,
  type CardCoverageReport,
  COVERAGE_CAUSES,
  type CoverageGroupRow,
  filterFailures,
} from '@/lib/audits/simulation-integrity/database-coverage'
import type { SelectedDeck } from '@/lib/audits/simulation-integrity/deck-selection'
import { askCardApi, examineCards } from '@/lib/audits/simulation-integrity/examine-cards'
import { missingFields } from '@/lib/audits/simulation-integrity/required-fields'
import { conclude, scoreBand } from '@/lib/audits/simulation-integrity/score'
import { AuditPanel } from './AuditPanel'
import { DeckSelectionFields, refuseNoDecks, useDeckSelection } from './DeckSelectionFields'
import { AllClear, exportsOf, FaultTile, Filtered, MAX_ROWS, ScoreTile } from './report-parts'

const causeOf = ({ rootCause }: CardCoverageFailure) => COVERAGE_CAUSES[rootCause].label

/**
 * Spread into the three coverage tables, which differ only in the columns that name the group. The
 * row type is written out in each function because no `Columns` annotation supplies it here.
 */
const COUNTS = {
  Refs: column.count((row: CoverageGroupRow) => row.refs),
  Healthy: column.count((row: CoverageGroupRow) => row.healthy),
  Broken: column.count((row: CoverageGroupRow) => row.broken),
  'Coverage %': column.percent((row: CoverageGroupRow) => row.coverage),
}

/**
 * A shorter choice of columns than `EXPORTED`: the presence of fields is condensed into one
 * "Missing" cell, where the CSV has a column for each field.
 */
const SHOWN: Columns<CardCoverageFailure> = {
  Source: 'deckSource',
  Deck: 'deckName',
  Code: column.code('cardCode'),
  Card: 'cardName',
  Set: 'set',
  Type: 'cardType',
  // Two missing fields such as power and cost become the one cell "power, cost", and an empty list
  // gives an empty cell.
  Missing: (failure) => failure.missingFields.join(', '),
  'Last Valid': 'lastValidStage',
  'First Invalid': column.text('firstInvalidStage', { tone: 'bad' }),
  'Root Cause': causeOf,
  Fix: column.text('suggestedFix', { tone: 'neutral' }),
}

/**
 * The key order is the column order of the CSV. The "Present" columns read the nested `fields`
 * object, so they need functions, while top-level fields can be given by name.
 */
const EXPORTED: Columns<CardCoverageFailure> = {
  'Deck Source': 'deckSource',
  'Deck Name': 'deckName',
  'Card Code': 'cardCode',
  'Card Name': 'cardName',
  Set: 'set',
  'Card Type': 'cardType',
  'Exists In Backend': 'existsInBackend',
  'Exists In External': 'existsInExternal',
  'Exists In Runtime': 'existsInRuntime',
  'Power Present': ({ fields }) => fields.power,
  'Cost Present': ({ fields }) => fields.cost,
  'Color Present': ({ fields }) => fields.color,
  'Type Present': ({ fields }) => fields.type,
  'Counter Present': ({ fields }) => fields.counter,
  'Attribute Present': ({ fields }) => fields.attribute,
  'Image Present': ({ fields }) => fields.image,
  'Last Valid Stage': 'lastValidStage',
  'First Invalid Stage': 'firstInvalidStage',
  'Root Cause': causeOf,
  'Suggested Fix': 'suggestedFix',
}

/**
 * The score can be null, and then `scoreBand` isn't called and no grade is passed on. The
 * "Healthy" tile turns good only if cards were examined and none is broken: 120 cards with 0
 * broken qualify, but a report of 0 cards doesn't, although it has 0 broken too.
 */
function Summary({ summary }: CardCoverageReport) {
  const { coverageScore: score, mostCommonRootCause: cause, uniqueCards } = summary
  return (
    <>
      <Tiles>
        <MetricCard label="Decks Audited" value={summary.decksAudited} />
        <MetricCard label="Total Refs" value={summary.totalRefs} />
        <MetricCard label="Unique Cards" value={uniqueCards} />
        <ScoreTile
          label="Coverage Score"
          score={score}
          grade={score === null ? undefined : scoreBand(score).grade}
        />
        <MetricCard
          label="Healthy"
          value={summary.healthy}
          tone={uniqueCards > 0 && summary.broken === 0 ? 'good' : undefined}
        />
        <FaultTile label="Broken" count={summary.broken} />
        <MetricCard label="Worst Deck" value={summary.worstDeck ?? '—'} />
        <MetricCard label="Worst Set" value={summary.worstSet ?? '—'} />
      </Tiles>
      {cause && (
        <p className="text-sm">
          Most common root cause: <b>{COVERAGE_CAUSES[cause].label}</b>
        </p>
      )}
    </>
  )
}

/**
 * Without any examined card the three group tables are left out, as they would have nothing to
 * compare. The text filter works on the full list of failures and the row cap applies to what
 * remains, so a failure beyond the cap can still be brought into view by typing part of its deck,
 * card or set.
 */
function Tables({ summary, failures, coverageBySource, coverageBySet, coverageByDeck }: CardCoverageReport) {
  const { uniqueCards } = summary
  return (
    <>
      {uniqueCards > 0 && (
        <>
          {table(coverageBySource, { Source: 'source', ...COUNTS }, { title: 'Coverage by Source' })}
          {table(
            coverageBySet,
            { Set: 'set', ...COUNTS },
            { title: 'Coverage by Set (worst first)', cap: 30 },
          )}
          {table(
            coverageByDeck,
            { Source: 'deckSource', Deck: column.prose('deckName', { isBold: true }), ...COUNTS },
            { title: 'Coverage by Deck (worst first)', cap: 30 },
          )}
        </>
      )}
      <Filtered
        title="Failure Details"
        placeholder="Filter by deck / card / set / root cause…"
        filter={(text) => filterFailures(failures, text)}
      >
        {(rows) => table(rows, SHOWN, { label: 'Coverage failures', cap: MAX_ROWS })}
      </Filtered>
      {failures.length === 0 && (
        <AllClear checked={uniqueCards}>No coverage failures found in the audited decks.</AllClear>
      )}
    </>
  )
}

/**
 * Defined once outside the component because `AuditPanel` compares audits by identity, both to
 * keep the rendered report between renders and to recognise a finished run. An audit built during
 * rendering would be a new object each time and defeat both.
 */
const audit = defineAudit({
  title: 'Card Database Coverage Audit',
  icon: DatabaseIcon,
  button: { label: 'Run Coverage Audit', busy: 'Auditing…' },
  refuse: refuseNoDecks,
  // The card API is asked only about a card whose row lacks a required field. A row with nothing
  // missing yields null, so complete cards cost no request here.
  load: (decks: SelectedDeck[], run) =>
    examineCards(decks, run, (code, row) => (missingFields(row).length > 0 ? askCardApi(code) : null)),
  build: buildDatabaseCoverage,
  // The message goes through `conclude` together with the run and the number of unique cards, so
  // the wording here is only the one for success.
  toast: ({ summary: { broken, uniqueCards } }, run) =>
    conclude(run, uniqueCards, success(`Audit complete: ${broken} broken / ${uniqueCards} unique cards`)),
  failureText: 'Audit failed',
  summary: (report) => <Summary {...report} />,
  screen: (report) => <Tables {...report} />,
  files: [
    ...exportsOf<CardCoverageReport>('card-coverage', {
      // A row stands for one failure, so groups and totals don't appear in this file.
      csv: ({ failures }) => csvTable(failures, EXPORTED),
      // The CSV and the JSON are set up in separate calls so that this condition covers the CSV
      // alone. With no failures there are no rows to write, but the JSON still holds the summary
      // and the coverage groups.
      isDisabled: ({ failures }) => failures.length === 0,
    }),
    ...exportsOf<CardCoverageReport>('card-coverage', {
      // The failures appear twice in the JSON, once at the top level through the spread and once
      // under `rawAuditData`. A reader of the file can rely on either place.
      json: (report) => ({ ...report, rawAuditData: { failures: report.failures } }),
    }),
  ],
})

/**
 * The selection lives here, above both of its users: `AuditPanel` needs the decks and the
 * readiness for its run button, and the fields need the same state to edit it.
 */
export function CardDatabaseCoveragePanel() {
  const picker = useDeckSelection()
  return (
    <AuditPanel
      audit={audit}
      options={picker.decks}
      isReady={picker.isReady}
      status={picker.status}
      unit="unique cards"
      intro="Validate every card referenced by selected decks against backend, external, and runtime pipeline stages. Surfaces coverage by set / deck / source and exports a repair report."
    >
      {() => <DeckSelectionFields {...picker} />}
    </AuditPanel>
  )
}
