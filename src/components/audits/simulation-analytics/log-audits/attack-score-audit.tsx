/*
 * Defines the audit of the scores that the AI gave its attacks. `analyzeAttackDecisions` yields a
 * report with three lists: the decisions, the executed attacks with a negative score, and the
 * turns that ended with attackers still available. The screen, CSV and Markdown each lay out those
 * lists from the same report, with their own row limits. Unlike a plain view of results, the audit
 * also offers an action that clears the decision log.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvRows, csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { clearAttackDecisions } from '@/lib/simulator/attack-log/attack-decision-log'
import { type AttackScoreReport, analyzeAttackDecisions } from '@/lib/simulator/attack-log/score-analysis'
import {
  defineLogAudit,
  describeOrigin,
  EMPTY_LOG,
  listSources,
  markdownTableOr,
  newestFirst,
  tick,
} from './log-audit'

const ATTACK_SCORE_STORAGE_KEY = 'dozad_attack_score_audit_v1'
/**
 * Limit for each of the three lists on screen. The titles of the questionable and missed lists
 * give the full length, so a title can say 80 above 50 rows.
 */
const SHOWN_ROWS = 50
/**
 * Applies only to the decisions in the Markdown file; the questionable and missed lists are
 * written there in full.
 */
const MARKDOWN_ROWS = 100

/**
 * Exactly 0 is neutral, so 0.1 is already `good` and -0.1 `bad`.
 */
function toneOfScore({ score }: { score: number }) {
  if (score === 0) return 'neutral'
  return score > 0 ? 'good' : 'bad'
}

/**
 * Shared by the screen and the Markdown, which each add their own reason column. The `screen`
 * option turns a damage of 0 into an empty string; the CSV skips this column and writes the raw
 * `damageDealt`, so a 0 remains visible there. `Counter` and `Blocked` are reused by the CSV.
 */
const DECISION_COLUMNS = {
  Attacker: 'attacker',
  Target: 'target',
  Score: column.count('score', { tone: toneOfScore }),
  Result: 'result',
  Counter: tick('counterForced'),
  Damage: column.count('damageDealt', { screen: (row) => row.damageDealt || '' }),
  Blocked: tick('blocked'),
} satisfies Columns<AttackScoreReport['table'][number]>

/**
 * Lists the parts of a score that made a difference. Negative numbers bring their own minus sign,
 * so only positive ones get a sign added: `{ a: 2, b: 0, c: -3 }` becomes `a+2, c-3`. If all parts
 * are 0, the result is an empty string.
 */
const describeBreakdown = ({ breakdown }: { breakdown: Record<string, number> }) =>
  Object.entries(breakdown)
    .filter(([, value]) => value !== 0)
    .map(([name, value]) => `${name}${value > 0 ? '+' : ''}${value}`)
    .join(', ')

/**
 * Fills CSV cells for which a row has no value, which keeps the later cells under their headers.
 */
const dash = () => '—'

export const attackScoreAudit = defineLogAudit<AttackScoreReport>({
  label: 'Audit Attack Scoring',
  storageKey: ATTACK_SCORE_STORAGE_KEY,
  emptyLogWarning: EMPTY_LOG,
  analyze: analyzeAttackDecisions,
  // The signs in the brackets label the groups and are not part of the numbers: 5 positive, 2 zero
  // and 3 negative attacks read `(+5 / 0:2 / −3)`.
  toast: ({ totals }) =>
    `Attack scoring audit complete: ${totals.totalAttacks} attacks (+${totals.positive} / 0:${totals.zero} / −${totals.negative}), avg=${totals.avgScore}, lethal=${totals.lethalPct}%`,
  failureText: 'Attack scoring audit failed',
  clearing: { label: 'Clear log', toast: 'Attack decision log cleared.', onClear: clearAttackDecisions },

  title: 'Attack Score Analysis',
  empty: (
    <NoReportYet>
      No Attack Score audit yet. Run AI Test Runner (AI vs AI) or play a Solo Playtest game to record
      decisions, then click <b>Audit Attack Scoring</b>.
    </NoReportYet>
  ),
  description: (report) => `${report.totalEntries} decisions logged · ${describeOrigin(report)}`,
  // The report's `table` field is renamed to `decisions` because it would otherwise shadow the
  // imported `table` function that draws the lists.
  screen: ({ totals, table: decisions, questionable, missedOpportunities }) => (
    <>
      <Tiles className="md:grid-cols-5">
        <MetricCard label="Total Attacks" value={totals.totalAttacks} accent />
        <MetricCard label="Positive Score" value={totals.positive} tone="good" />
        <MetricCard label="Zero Score" value={totals.zero} tone="neutral" />
        <MetricCard label="Negative Score" value={totals.negative} tone="bad" />
        <MetricCard label="Avg Score" value={totals.avgScore} />
        <MetricCard label="Damage Dealt %" value={`${totals.damageDealtPct}%`} tone="good" />
        <MetricCard label="Counter Forced %" value={`${totals.counterForcedPct}%`} />
        <MetricCard label="Blocked %" value={`${totals.blockedPct}%`} tone="warn" />
        <MetricCard label="Lethal %" value={`${totals.lethalPct}%`} accent />
        <MetricCard label="Failed %" value={`${totals.failedPct}%`} tone="bad" />
      </Tiles>
      {table(
        newestFirst(decisions, SHOWN_ROWS),
        { ...DECISION_COLUMNS, 'Reason Chosen': column.text('reasonChosen', { look: 'cut' }) },
        { title: `Decisions (most recent ${Math.min(SHOWN_ROWS, decisions.length)})` },
      )}
      {table(
        newestFirst(questionable, SHOWN_ROWS),
        {
          Attacker: 'attacker',
          Target: 'target',
          Score: column.count('score', { tone: 'bad' }),
          Breakdown: column.prose(describeBreakdown),
          'Why Chosen': column.prose('reasonChosen'),
        },
        {
          title: `Questionable Attacks (${questionable.length})`,
          icon: TriangleAlertIcon,
          empty: 'No negative-score attacks were executed.',
        },
      )}
      {table(
        newestFirst(missedOpportunities, SHOWN_ROWS),
        {
          Turn: column.count('turn'),
          Attacker: 'attacker',
          Target: 'target',
          'Expected Score (Δ)': column.count('expectedScore'),
          Source: 'source',
        },
        {
          title: `Missed Opportunities (${missedOpportunities.length})`,
          empty: 'No turns where AI ended attack phase with legal attackers available.',
        },
      )}
    </>
  ),

  files: {
    stem: 'attack-score-audit',
    heading: 'Attack Score Audit',
    // Unlike separate tables, all three lists share the header that the decisions create.
    // `csvRows` gets its cells by position, so its two lists must keep the same 11 columns in the
    // same order; adding a decision column means adding a cell to both. Missed turns reuse
    // columns: `expectedScore` goes under `score`, `AI passed` under `result` and, for turn 4,
    // `turn 4` under `reason_chosen`.
    csv: (report) => [
      ...csvTable(report.table, {
        // Tells the three kinds of row apart, as the lists follow each other without a blank row
        // or a new header.
        section: () => 'decision',
        attacker: 'attacker',
        target: 'target',
        score: 'score',
        result: 'result',
        counter_forced: DECISION_COLUMNS.Counter,
        damage_dealt: 'damageDealt',
        blocked: DECISION_COLUMNS.Blocked,
        reason_chosen: 'reasonChosen',
        source: 'source',
        ts: column.time('ts'),
      }),
      ...csvRows(report.questionable, [
        () => 'questionable',
        'attacker',
        'target',
        'score',
        dash,
        dash,
        dash,
        dash,
        'reasonChosen',
        'source',
        column.time('ts'),
      ]),
      ...csvRows(report.missedOpportunities, [
        () => 'missed',
        'attacker',
        'target',
        'expectedScore',
        () => 'AI passed',
        dash,
        dash,
        dash,
        (row) => `turn ${row.turn}`,
        'source',
        column.time('ts'),
      ]),
    ],
    markdown(report) {
      const { totals } = report
      // Cut before the heading is built, so that the heading gives the true row count: 240
      // decisions read `last 100`, 30 read `last 30`. The rows stay in the report's order.
      const recent = report.table.slice(-MARKDOWN_ROWS)
      return [
        `- Total entries: ${report.totalEntries} (${listSources(report)})`,
        '',
        '## Totals',
        `- Total attacks: ${totals.totalAttacks}`,
        `- Positive: ${totals.positive} · Zero: ${totals.zero} · Negative: ${totals.negative}`,
        `- Avg score: ${totals.avgScore} (executed: ${totals.avgScoreExecuted})`,
        `- Damage dealt: ${totals.damageDealtPct}% · Counter forced: ${totals.counterForcedPct}% · Blocked: ${totals.blockedPct}% · Lethal: ${totals.lethalPct}% · Failed: ${totals.failedPct}%`,
        '',
        `## Recent Attacks (last ${recent.length})`,
        markdownTable(recent, { ...DECISION_COLUMNS, Reason: 'reasonChosen' }),
        '',
        '## Questionable Attacks (score < 0, executed)',
        markdownTableOr('_None._', report.questionable, {
          Attacker: 'attacker',
          Target: 'target',
          Score: column.count('score'),
          'Why Chosen': 'reasonChosen',
        }),
        '',
        '## Missed Opportunities',
        markdownTableOr('_None._', report.missedOpportunities, {
          Turn: column.count('turn'),
          Attacker: 'attacker',
          Target: 'target',
          'Expected Score': column.count('expectedScore'),
        }),
      ]
    },
  },
})
