/*
 * Follows each card through the stages of its loading and reports where its combat data first goes
 * missing. `examineCards` looks up the cards of the chosen decks, and `buildHydrationReport` makes
 * a failure, with a snapshot for each stage, out of a card that breaks on the way. The failure
 * columns are defined once and serve both the screen and the CSV, while the stage snapshots appear
 * as a nested trace on screen and as flat columns in the file.
 */
import { DropletsIcon } from 'lucide-react'
import { table } from '@/components/audits/frame/table'
import { defineAudit, success } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import {
  buildHydrationReport,
  type CardHydrationReport,
  HYDRATION_CAUSES,
  type HydrationFailure,
  STAGE_LABEL,
  type StageSnapshot,
} from '@/lib/audits/simulation-integrity/card-hydration'
import type { SelectedDeck } from '@/lib/audits/simulation-integrity/deck-selection'
import { examineCards } from '@/lib/audits/simulation-integrity/examine-cards'
import { conclude } from '@/lib/audits/simulation-integrity/score'
import { resolveDozadCardByCode } from '@/lib/dozad-cards'
import { AllClear, CapNote, CardTiles, CauseList, exportsOf, MAX_ROWS } from './report-parts'
import { SourceAuditPanel } from './SourceAuditPanel'

/**
 * `satisfies` gives the functions their parameter type and still lets the object be taken apart
 * into separate columns.
 */
const { lastValid, firstInvalid, cause, missing, fix } = {
  // A card can be invalid from the very first stage, so there may be no last valid one, and the
  // cell then reads "(none)".
  lastValid: ({ lastValidStage }) => (lastValidStage ? STAGE_LABEL[lastValidStage] : '(none)'),
  // Looked up without a fallback, since a failure by definition has a stage at which it broke.
  firstInvalid: ({ firstInvalidStage }) => STAGE_LABEL[firstInvalidStage],
  // Also called directly as a function by `Failures`, so it must remain a plain function and not
  // become a built column.
  cause: ({ rootCause }) => HYDRATION_CAUSES[rootCause].label,
  missing: column.list('missingFields', { look: 'name', csvSeparator: '|' }),
  fix: column.prose(({ rootCause }) => HYDRATION_CAUSES[rootCause].fix),
} satisfies Columns<HydrationFailure>

/**
 * The columns "Import Power" to "Simulator Color". `stages` has the same order, but starts with the raw
 * stage.
 */
const STAGE_VALUES: Columns<HydrationFailure> = Object.fromEntries(
  Object.entries({ Power: 'power', Cost: 'cost', Color: 'color' } as const).flatMap(([title, field]) =>
    ['Import', 'Normalize', 'Runtime', 'Simulator'].map((stage, place) => [
      `${stage} ${title}`,
      ({ stages }: HydrationFailure) => stages[place + 1]?.[field],
    ]),
  ),
)

/**
 * Marks both the stage name and the "Valid" cell, so an invalid stage stands out at either end of
 * the row.
 */
const tone = ({ valid }: StageSnapshot) => (valid ? undefined : 'bad')

/**
 * One row is one stage of a single card. `join` without an argument puts bare commas between the
 * names, so a stage without power and cost reads "✗ power,cost".
 */
const TRACE: Columns<StageSnapshot> = {
  Stage: column.text(({ stage }) => STAGE_LABEL[stage], { tone }),
  Code: column.code('code'),
  Name: 'name',
  Type: 'type',
  Power: column.count('power'),
  Cost: column.count('cost'),
  Counter: column.count('counter'),
  Color: 'color',
  Attribute: 'attribute',
  Valid: column.text(({ valid, missingFields }) => (valid ? '✓' : `✗ ${missingFields.join()}`), { tone }),
  Notes: 'note',
}

/**
 * `CauseList` receives one label per failure, repeats included, so a cause shared by 5 cards is in
 * the list 5 times.
 */
function Failures({ failures }: { failures: HydrationFailure[] }) {
  return (
    <>
      <CauseList title="Root Cause Breakdown" causes={failures.map(cause)} />
      {table(
        failures,
        {
          Card: 'finalName',
          Code: column.code('normalizedCode'),
          'Last Valid': lastValid,
          'First Invalid': firstInvalid,
          'Root Cause': cause,
          Missing: missing,
          'Required Fix': fix,
        },
        {
          label: 'Hydration failures',
          cap: MAX_ROWS,
          // Opening a failure shows its stages in order, with the invalid ones flagged, which lets
          // the reader compare the values just before and after the break.
          details: ({ stages }) =>
            table(stages, TRACE, { label: 'Lifecycle trace', isFlagged: ({ valid }) => !valid }),
          opensOne: true,
        },
      )}
      <CapNote count={failures.length} noun="failures" />
    </>
  )
}

const audit = defineAudit({
  title: 'Card Hydration Audit',
  icon: DropletsIcon,
  button: { label: 'Trace Hydration Lifecycle', busy: 'Tracing…' },
  // The wrapper passes on the code alone. `examineCards` also hands its callback the card's row,
  // which would otherwise arrive as a second argument of the resolver.
  load: (decks: SelectedDeck[], run) => examineCards(decks, run, (code) => resolveDozadCardByCode(code)),
  build: buildHydrationReport,
  // `scanned` counts unique codes, so a card found in several decks counts once: 3 failures among
  // 120 codes read "3 failing card(s) across 120 unique codes".
  toast: ({ failures, scanned }, run) =>
    conclude(
      run,
      scanned,
      success(`Hydration audit complete: ${failures.length} failing card(s) across ${scanned} unique codes`),
    ),
  failureText: 'Audit failed',
  summary: (report) => <CardTiles report={report} faultLabel="Failing Cards" scoreLabel="Hydration Score" />,
  // A run that scanned nothing has no failures either and takes the first branch, so the number
  // scanned is passed along with the message.
  screen: (report) =>
    report.failures.length === 0 ? (
      <AllClear checked={report.scanned}>All scanned cards hydrate cleanly through every stage.</AllClear>
    ) : (
      <Failures failures={report.failures} />
    ),
  files: exportsOf<CardHydrationReport>('card-hydration', {
    // `STAGE_VALUES` adds twelve columns, three fields at four stages each. "Import Power" has
    // place 0 and reads `stages[1]`, because `stages[0]` is the raw stage. If a card has no
    // snapshot at a place, the optional access leaves the cell undefined instead of throwing. The
    // list columns join their items with "|", which keeps them apart from the commas of the CSV.
    csv: ({ failures }) =>
      csvTable(failures, {
        Card: 'finalName',
        Code: 'normalizedCode',
        Type: 'finalType',
        'Stage Last Valid': lastValid,
        'Stage First Invalid': firstInvalid,
        'Root Cause': cause,
        'Missing Fields': missing,
        'Required Fix': fix,
        ...STAGE_VALUES,
        Decks: column.list('decks', { csvSeparator: '|' }),
      }),
    json: (report) => report,
    // This one condition is given for the CSV and the JSON together, so a report without failures
    // offers neither.
    isDisabled: ({ failures }) => failures.length === 0,
  }),
})

export function CardHydrationAuditPanel() {
  return (
    <SourceAuditPanel
      audit={audit}
      unit="cards traced"
      intro="Trace every card through Raw → Import → Normalization → Runtime → Simulator and pinpoint the exact stage where combat metadata is lost."
    />
  )
}
