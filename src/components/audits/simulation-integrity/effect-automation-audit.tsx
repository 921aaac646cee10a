/*
 * Defines the audit that sorts card effects by how far they are automated. It refuses a run
 * without decks, examines the cards of the chosen decks, and lets buildEffectAutomation turn them
 * and the game count into rows, totals and a priority list. Summary draws the totals, Tables draws
 * the priority list and a filterable list of all effects, and three exports cover the same report.
 * The column sets are assembled from shared pieces, so an edit to one piece shows up in several
 * tables and files.
 */
import { CogIcon } from 'lucide-react'
import { Block } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { defineAudit, success } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { AUTOMATION_CLASSES } from '@/lib/audits/simulation-integrity/automation-class'
import type { SelectedDeck } from '@/lib/audits/simulation-integrity/deck-selection'
import {
  buildEffectAutomation,
  byImpact,
  type EffectAutomationReport,
  type EffectAutomationRow,
  filterEffects,
  toAutomationJson,
} from '@/lib/audits/simulation-integrity/effect-automation'
import { examineCards } from '@/lib/audits/simulation-integrity/examine-cards'
import { conclude } from '@/lib/audits/simulation-integrity/score'
import { refuseNoDecks } from './DeckSelectionFields'
import { AllClear, exportsOf, FaultTile, Filtered, MAX_ROWS } from './report-parts'

type Row = EffectAutomationRow

const classOf = (row: Row) => AUTOMATION_CLASSES[row.classification].label
/**
 * Maps impact to a colour: High is bad, Medium is warn, Low is neutral. The const assertion keeps
 * the values as literal tones; without it they would widen to plain strings.
 */
const tone = ({ impact }: Row) => (({ High: 'bad', Medium: 'warn', Low: 'neutral' }) as const)[impact]

const CARD: Columns<Row> = { Card: column.name('cardName'), Code: column.code('cardCode') }
/**
 * Meant to be spread together with ADVICE, with the impact columns placed between them. Spread
 * order is column order, and the table and the CSV differ just in that middle part.
 */
const PRIORITY: Columns<Row> = {
  ...CARD,
  Timing: 'timing',
  'Games Seen': column.count('triggered'),
  Skipped: column.count('skipped'),
  Manual: column.count('manual'),
}
const ADVICE: Columns<Row> = { 'Suggested Tier': 'suggestedTier', Classification: classOf }
/**
 * Shared by the full table and the full CSV. Its keys must not clash with those around the spread,
 * since a repeated key would replace the earlier column instead of adding one.
 */
const OUTCOMES: Columns<Row> = {
  Automated: column.count('automated'),
  Manual: column.count('manual'),
  Skipped: column.count('skipped'),
  Classification: classOf,
}

/**
 * The order of the keys is the order of the columns on the screen. The triggered count appears
 * here as "Triggered" but as "Games Seen" in PRIORITY; both read the same field.
 */
const ALL_EFFECTS: Columns<Row> = {
  ...CARD,
  Set: 'set',
  Timing: 'timing',
  'Effect Type': column.list('stepKinds', { look: 'plain' }),
  Triggered: column.count('triggered'),
  ...OUTCOMES,
  Impact: column.text('impact', { tone }),
  Tier: 'suggestedTier',
}

/**
 * Adds what the screen leaves out, such as decks, failure reason and effect text. Impact and its
 * score stay in separate columns, so a spreadsheet can sort on the number.
 */
const EXPORTED: Columns<Row> = {
  'Card Name': 'cardName',
  'Card Code': 'cardCode',
  Decks: column.list('decks'),
  'Deck Sources': column.list('deckSources'),
  Timing: 'timing',
  'Effect Type / Step Kinds': column.list('stepKinds'),
  Triggered: 'triggered',
  Resolved: 'resolved',
  ...OUTCOMES,
  Impact: 'impact',
  'Impact Score': 'impactScore',
  'Recommended Tier': 'suggestedTier',
  'Failure Reason': 'failureReason',
  'Effect Text': 'effectText',
}

function CoverageTile({ share }: { share: number | null }) {
  // Null has to be handled before the comparisons, because null < 50 is true in JavaScript and
  // would colour a missing value as bad.
  if (share === null) return <MetricCard label="Coverage %" value="—" />
  // A share of 90 or more is good and one below 50 is bad. So 90 is green, 49 is red, and 50 to 89
  // have no tone.
  return (
    <MetricCard
      label="Coverage %"
      value={share}
      suffix="%"
      tone={share >= 90 ? 'good' : share < 50 ? 'bad' : undefined}
    />
  )
}

/**
 * Takes the whole report because the audit spreads it as props, and uses just the summary part.
 */
function Summary({ summary }: EffectAutomationReport) {
  return (
    <Tiles>
      <MetricCard label="Decks Audited" value={summary.decksAudited} />
      <MetricCard label="Unique Cards" value={summary.uniqueCards} />
      <MetricCard label="Unique Effects" value={summary.uniqueEffectsSeen} />
      <MetricCard label="Total Effects Seen" value={summary.totalEffectsSeen} />
      <MetricCard
        label="Fully Automated"
        value={summary.fullyAutomated}
        tone={summary.fullyAutomated > 0 ? 'good' : undefined}
      />
      <MetricCard label="Partially Automated" value={summary.partiallyAutomated} />
      <MetricCard label="Manual" value={summary.manual} />
      <CoverageTile share={summary.automationCoveragePct} />
      <MetricCard label="Skipped" value={summary.skipped} />
      <FaultTile label="Unsupported" count={summary.unsupported} />
      <MetricCard label="Games (projection)" value={summary.games} />
    </Tiles>
  )
}

function Tables({ rows, topPriority }: EffectAutomationReport) {
  // Joins the level and its score into one cell, such as "High (12)", to save a column on the
  // screen.
  const impact = column.text((row: Row) => `${row.impact} (${row.impactScore})`, { tone })
  // The priority list ignores the filter; the text typed below narrows just the list of all
  // effects. byImpact is applied after filtering, so the row cap acts on rows already put in
  // order.
  return (
    <>
      <Block title={`Top Priority Effects (${topPriority.length})`}>
        {topPriority.length === 0 ? (
          <AllClear checked={rows.length}>All audited effects are fully automated.</AllClear>
        ) : (
          table(topPriority, { ...PRIORITY, Impact: impact, ...ADVICE }, { label: 'Top priority effects' })
        )}
      </Block>
      <Filtered
        title="All Effects"
        placeholder="Filter by card / timing / classification…"
        filter={(text) => byImpact(filterEffects(rows, text))}
      >
        {(shown) => table(shown, ALL_EFFECTS, { label: 'All effects', cap: MAX_ROWS })}
      </Filtered>
    </>
  )
}

export const effectAutomationAudit = defineAudit({
  title: 'Effect Automation Coverage Audit',
  icon: CogIcon,
  button: { label: 'Run Automation Audit', busy: 'Auditing…' },
  // The annotation on this parameter also gives the type of the options that load takes apart
  // below.
  refuse: ({ decks }: { decks: SelectedDeck[]; games: number }) => refuseNoDecks(decks),
  // The callback returns null for every card, so this audit asks for no extra card data. The game
  // count plays no part in examining cards; it is added to the result for buildEffectAutomation to
  // use.
  load: async ({ decks, games }, run) => ({ ...(await examineCards(decks, run, () => null)), games }),
  build: buildEffectAutomation,
  // Counts effects, not cards, as the size of the run that conclude receives.
  toast: ({ summary, rows }, run) =>
    conclude(
      run,
      rows.length,
      success(`Audit complete: ${rows.length} effects · ${summary.automationCoveragePct}% fully automated`),
    ),
  failureText: 'Audit failed',
  summary: (report) => <Summary {...report} />,
  screen: (report) => <Tables {...report} />,
  files: [
    ...exportsOf<EffectAutomationReport>('effect-automation', {
      csv: ({ rows }) => csvTable(rows, EXPORTED),
      // Disables the CSV when there are no rows. The JSON is built by a separate call below
      // because exportsOf puts one isDisabled on all the files it returns, and this rule would
      // otherwise switch off the JSON as well.
      isDisabled: ({ rows }) => rows.length === 0,
    }),
    ...exportsOf<EffectAutomationReport>('effect-automation', { json: toAutomationJson }),
    ...exportsOf<EffectAutomationReport>('effect-automation-priority', {
      csv: ({ topPriority }) =>
        csvTable(topPriority, { ...PRIORITY, Impact: 'impact', 'Impact Score': 'impactScore', ...ADVICE }),
      // Follows the priority list alone, so this export can be disabled while the full CSV is
      // available. The map after it replaces the generated label, which would not tell this file
      // apart from the full CSV.
      isDisabled: ({ topPriority }) => topPriority.length === 0,
    }).map((file) => ({ ...file, label: 'Export Top Priority List' })),
  ],
})
