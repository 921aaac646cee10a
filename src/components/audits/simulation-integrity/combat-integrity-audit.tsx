/*
 * Defines the combat audit: how attacks are planned and played, and how the outcome is shown and
 * exported. load plans the matchups from the options and plays them, buildCombatAudit makes the
 * report, and Report draws it as tiles and tables. The screen shows a short set of failure columns
 * with a row cap, while the CSV has more columns and takes every failure in the report. Errors
 * raised while planning reach the user with their own wording.
 */
import { ShieldIcon, TriangleAlertIcon } from 'lucide-react'
import { Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { defineAudit, success, warning } from '@/lib/audits/frame/audit'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import {
  buildCombatAudit,
  CATEGORIES,
  CATEGORY_LABEL,
  type CombatAudit,
  type CombatFailureRow,
  type PlayedCombat,
  playCombat,
  tallyByCard,
} from '@/lib/audits/simulation-integrity/combat-integrity'
import { type CombatOptions, planCombat } from '@/lib/audits/simulation-integrity/combat-matchups'
import { conclude, scoreBand } from '@/lib/audits/simulation-integrity/score'
import { exportsOf } from './report-parts'

/**
 * The two caps limit just what is drawn. The notes below the tables use them to work out the
 * hidden rows: 130 failures give "+30 more rows hidden."
 */
const MAX_CARDS = 50
const MAX_FAILURES = 100

const categoryOf = (row: CombatFailureRow) => CATEGORY_LABEL[row.category]

/**
 * The screen folds the card code, and for defenders the kind as well, into a second line under the
 * name. EXPORTED gives the codes columns of their own, so a new field may have to be added in both
 * places.
 */
const SHOWN: Columns<CombatFailureRow> = {
  Turn: column.count('turn'),
  Attacker: column.text('attackerName', { sub: (row) => row.attackerCode }),
  Defender: column.text('defenderName', { sub: (row) => `${row.defenderCode} · ${row.defenderKind}` }),
  Category: categoryOf,
  Matchup: column.prose('matchup'),
}

const EXPORTED: Columns<CombatFailureRow> = {
  Matchup: 'matchup',
  Turn: 'turn',
  'Attacker Card Code': 'attackerCode',
  'Attacker Name': 'attackerName',
  'Defender Card Code': 'defenderCode',
  'Defender Name': 'defenderName',
  'Failure Category': categoryOf,
  'Failure Reason': 'reason',
  'Attacker Power': 'attackerBasePower',
  'Defender Power': 'defenderPower',
  'Effective Power': 'attackerEffectivePower',
  'Game Index': 'gameIndex',
}

function Report({ meta, summary, integrityScore: score, failureRate, failures }: CombatAudit) {
  const categories = CATEGORIES.map((key) => ({
    label: CATEGORY_LABEL[key],
    count: summary.failureType[key],
  }))
  // The filter makes a new array, so sorting it leaves the order of the categories table alone.
  // The sort is stable, so with counts 0, 4 and 4 the earlier of the two fours wins. With no
  // failures the result is undefined and the tile reads "None".
  const [commonest] = categories.filter(({ count }) => count > 0).sort((a, b) => b.count - a.count)
  // A null score means there is nothing to grade. The band is then null too, and the score and
  // rate tiles show a dash instead of a misleading 0 or 100. It also holds back the "Target met"
  // text, which zero failures alone would bring up.
  const band = score === null ? null : scoreBand(score)
  const tone = summary.failures > 0 ? 'bad' : undefined
  // Groups the failures by card for the second table, which is left out when the list is empty.
  const cards = tallyByCard(failures)
  return (
    <>
      <Tiles>
        <MetricCard
          label="Combat Integrity"
          value={band ? `${score}/100` : '—'}
          sub={band?.grade}
          tone={band?.tone}
        />
        <MetricCard label="Failure rate" value={band ? `${failureRate.toFixed(2)}%` : '—'} tone={tone} />
        <MetricCard label="Total failures" value={summary.failures} tone={tone} />
        <MetricCard
          label="Most common failure"
          value={<span className="text-sm">{commonest?.label ?? 'None'}</span>}
          sub={commonest ? `${commonest.count} occurrences` : '0/0'}
        />
      </Tiles>
      {meta && (
        <Note>
          {`${meta.matchups} matchup(s) · ${meta.games} games · ${meta.label} · ${summary.checks} attacks checked`}
          {band && summary.failures === 0 && ' · ✓ Target met (0% failure rate)'}
        </Note>
      )}
      {table(
        categories,
        {
          Category: 'label',
          Count: column.count('count', { tone: ({ count }) => (count > 0 ? 'bad' : 'neutral') }),
        },
        { title: 'Failure Categories' },
      )}
      {cards.length > 0 &&
        table(
          cards,
          {
            Card: 'name',
            Code: column.code('code'),
            Breakdown: column.list('breakdown', { separator: ' · ' }),
            Total: column.count('total', { tone: 'bad' }),
          },
          { title: 'Metadata Failures by Card', cap: MAX_CARDS },
        )}
      {cards.length > MAX_CARDS && (
        <Note>+{cards.length - MAX_CARDS} more cards hidden. Use export for full list.</Note>
      )}
      {failures.length > 0 &&
        table(failures, SHOWN, {
          title: `Failure details (${failures.length})`,
          icon: TriangleAlertIcon,
          cap: MAX_FAILURES,
        })}
      {failures.length > MAX_FAILURES && (
        <Note>+{failures.length - MAX_FAILURES} more rows hidden. Use export for full dataset.</Note>
      )}
    </>
  )
}

export const combatIntegrityAudit = defineAudit({
  title: 'Combat Integrity Audit',
  icon: ShieldIcon,
  button: { label: 'Run Audit', busy: 'Auditing…' },
  // The optional callback is handed on to playCombat, and its parameter type shows that it
  // receives the combats played so far. Math.random is passed in as the plan's source of chance,
  // so planCombat can be given a fixed one elsewhere.
  load(options: CombatOptions, run, showSoFar?: (played: PlayedCombat) => void) {
    const plan = planCombat(options, Math.random)
    // Not checked in `refuse`, which would leave the previous report on the screen.
    if (typeof plan === 'string') throw new Error(plan)
    // From here on the plan is known to be a real plan, since the string case, which carries an
    // error message, has thrown.
    return playCombat(plan, run, showSoFar)
  },
  build: buildCombatAudit,
  // The number of attacks checked goes to conclude as the size of the run. The rate is rounded to
  // two decimals, so 1.5 reads as "1.50%".
  toast: ({ summary: { checks, failures }, failureRate, meta }, run) =>
    conclude(
      run,
      checks,
      failures === 0
        ? success(`Combat Integrity 100/100 across ${checks} attacks.`)
        : warning(`${failures} failures (${failureRate.toFixed(2)}%) across ${meta?.matchups} matchup(s).`),
    ),
  // Passes the message through unchanged, so the text thrown in load is what the user gets to
  // read.
  failureText: (message) => message,
  screen: (report) => <Report {...report} />,
  files: exportsOf<CombatAudit>('combat-integrity', {
    csv: ({ failures }) => csvTable(failures, EXPORTED),
    json: (report) => report,
    // Depends on failures, not on attacks checked, so a run without failures offers no export in
    // either format.
    isDisabled: ({ failures }) => failures.length === 0,
  }),
})
