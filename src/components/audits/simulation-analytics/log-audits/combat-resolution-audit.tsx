/*
 * Defines the audit that compares the expected result of each attack with what really happened.
 * `analyzeCombatResolution` supplies the totals, the attacks split into diverging and matching,
 * the stages where they diverged, and rankings of attackers and targets. Screen and Markdown
 * concentrate on the divergences, while the CSV also exports the matching attacks. Percentages
 * arrive from the analysis ready for display, so nothing here computes them.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import type { CombatResolutionRow } from '@/lib/simulator/attack-log/divergence'
import {
  analyzeCombatResolution,
  type CombatResolutionReport,
} from '@/lib/simulator/attack-log/resolution-analysis'
import {
  defineLogAudit,
  describeOrigin,
  EMPTY_LOG,
  listSources,
  markdownTableOr,
  newestFirst,
  tick,
} from './log-audit'

const COMBAT_RESOLUTION_STORAGE_KEY = 'dozad_combat_resolution_audit_v1'
/**
 * Limit for diverging attacks on screen and in Markdown; the CSV has none.
 */
const SHOWN_ROWS = 100
/**
 * Passed as `cap` to the three rankings on screen. The files write these rankings as long as the
 * report has them.
 */
const RANKED_ROWS = 30
/**
 * In per cent, and the limit itself passes: 80 is `good`, 79.9 is `bad`.
 */
const HEALTHY_KO_PCT = 80
const NONE = '_None._'

/**
 * Serves the screen and the Markdown without changes, so a column added here shows up in both. The
 * CSV has its own list with more fields.
 */
const DIVERGED_COLUMNS = {
  Attacker: 'attacker',
  Atk: column.count('attackerPower'),
  Target: 'target',
  Tgt: column.count('targetPower'),
  Expected: 'expected',
  Actual: column.text('actual', { tone: 'warn' }),
  Stage: column.text('divergenceStage', { tone: 'bad' }),
  Reason: column.text('divergenceReason', { look: 'cut' }),
} satisfies Columns<CombatResolutionRow>

/**
 * Leaves out the failure rate because the screen colours it and the Markdown doesn't; each adds
 * its own version after these columns.
 */
const ATTEMPT_COLUMNS = {
  Attacker: 'attacker',
  Attempts: column.count('attempts'),
  Successes: column.count('successes'),
} satisfies Columns<CombatResolutionReport['topAttackersFailing'][number]>

/**
 * Used in the CSV and Markdown only. The rankings on screen have no examples column.
 */
const examples = column.list<{ examples: string[] }>('examples', { separator: '; ' })

/**
 * Gives the number of rows listed, not of all divergences: 130 diverging attacks read `last 100`,
 * 12 read `last 12`.
 */
const divergedTitle = (report: CombatResolutionReport) =>
  `Diverging Attacks (last ${Math.min(SHOWN_ROWS, report.diverged.length)})`

/**
 * Asks for `totals` alone, so it doesn't depend on the row lists of the report.
 */
function Totals({ totals }: Pick<CombatResolutionReport, 'totals'>) {
  // Worked out once because two tiles show the same result, as a fraction and as a percentage, and
  // must agree in colour. With 7 of 10 expected KOs and a rate of 70, both are `bad`.
  const koTone = totals.koSuccessPct < HEALTHY_KO_PCT ? 'bad' : 'good'
  return (
    <Tiles className="md:grid-cols-5">
      <MetricCard label="Analyzed" value={totals.analyzed} accent />
      <MetricCard label="Match Rate" value={`${totals.matchPct}%`} tone="good" />
      <MetricCard label="KO Success" value={`${totals.koActual}/${totals.koExpected}`} tone={koTone} />
      <MetricCard label="KO Success %" value={`${totals.koSuccessPct}%`} tone={koTone} />
      <MetricCard label="Leader Hit %" value={`${totals.leaderHitSuccessPct}%`} />
    </Tiles>
  )
}

export const combatResolutionAudit = defineLogAudit<CombatResolutionReport>({
  label: 'Audit Combat Resolution',
  storageKey: COMBAT_RESOLUTION_STORAGE_KEY,
  emptyLogWarning: EMPTY_LOG,
  analyze: analyzeCombatResolution,
  toast: ({ totals }) =>
    `Combat resolution audit complete: ${totals.analyzed} attacks · match ${totals.matchPct}% · KO ${totals.koActual}/${totals.koExpected} (${totals.koSuccessPct}%)`,
  failureText: 'Combat resolution audit failed',

  title: 'Combat Resolution Analysis',
  empty: (
    <NoReportYet>
      No Combat Resolution audit yet. Run AI Test Runner (AI vs AI) or play a Solo Playtest game to record
      attacks, then click <b>Audit Combat Resolution</b>.
    </NoReportYet>
  ),
  // `totals.matching` and `totals.diverging` are numbers, whereas `report.matching` and
  // `report.diverged` are the lists of attacks. Mixing them up would print objects into this text.
  description: (report) =>
    `${report.totals.analyzed} attacks · matching ${report.totals.matching} · diverging ${report.totals.diverging} · ${describeOrigin(report)}`,
  // Goes from the general to the particular: totals, then the stages where attacks diverged, then
  // the attackers and targets involved, and finally the single attacks.
  screen: (report) => (
    <>
      <Totals totals={report.totals} />
      {table(
        report.stages,
        { Stage: 'stage', Count: column.count('count'), '% of attacks': column.percent('pct') },
        { title: 'Divergence by Pipeline Stage', icon: TriangleAlertIcon, empty: 'No divergences detected.' },
      )}
      <div className="grid grid-cols-1 items-start gap-3 md:grid-cols-2">
        {table(
          report.topKoFailures,
          { Attacker: 'attacker', Failures: column.count('failures') },
          { title: 'Top KO Failures (attackers)', cap: RANKED_ROWS, empty: NONE },
        )}
        {table(
          report.topSurvivors,
          { Target: 'target', Survived: column.count('survived') },
          { title: 'Top Surviving Targets', cap: RANKED_ROWS, empty: NONE },
        )}
      </div>
      {table(
        report.topAttackersFailing,
        { ...ATTEMPT_COLUMNS, 'Fail Rate': column.percent('failRate', { tone: 'bad' }) },
        { title: 'Top Attackers Failing to KO', cap: RANKED_ROWS, empty: NONE },
      )}
      {table(newestFirst(report.diverged, SHOWN_ROWS), DIVERGED_COLUMNS, {
        title: divergedTitle(report),
        empty: 'No diverging attacks recorded.',
      })}
    </>
  ),

  files: {
    stem: 'combat-resolution-audit',
    heading: 'Combat Resolution Audit',
    // Writes five tables, separated by empty rows. The first holds every attack of the report,
    // diverging ones first and then matching ones, so its rows aren't in time order across the two
    // groups; `ts` and the `diverged` column allow them to be sorted or split again. The other
    // four start with a constant tag that names the kind of row.
    csv: (report) => [
      ...csvTable([...report.diverged, ...report.matching], {
        ts: column.time('ts'),
        source: 'source',
        attacker: 'attacker',
        atk_power: 'attackerPower',
        target: 'target',
        target_kind: 'targetKind',
        tgt_power: 'targetPower',
        attack_type: 'attackType',
        counter_spent: 'counterSpent',
        blocker_used: tick('blockerUsed'),
        damage_dealt: 'damageDealt',
        expected: 'expected',
        actual: 'actual',
        diverged: tick('diverged'),
        stage: 'divergenceStage',
        reason: 'divergenceReason',
      }),
      [],
      ...csvTable(report.stages, {
        section: () => 'stage',
        stage: 'stage',
        count: 'count',
        // Only the sign is added, as `pct` is already on the 0 to 100 scale: 12.5 becomes `12.5%`.
        // The cell is therefore text and not a number.
        pct: (row) => `${row.pct}%`,
      }),
      [],
      ...csvTable(report.topKoFailures, {
        section: () => 'ko_failure',
        attacker: 'attacker',
        failures: 'failures',
        examples,
      }),
      [],
      ...csvTable(report.topSurvivors, {
        section: () => 'survivor',
        target: 'target',
        survived: 'survived',
        examples,
      }),
      [],
      ...csvTable(report.topAttackersFailing, {
        section: () => 'attacker_fail',
        attacker: 'attacker',
        attempts: 'attempts',
        successes: 'successes',
        fail_rate: (row) => `${row.failRate}%`,
      }),
    ],
    // Follows the order of the screen but adds what has no room there: leader hits as a fraction
    // and examples for the failed KOs and surviving targets. The final table slices the last 100
    // divergences and keeps their order, while the screen sends them through `newestFirst`. The
    // slice also copes with shorter lists, which it returns whole.
    markdown(report) {
      const { totals } = report
      return [
        `- Total entries logged: ${report.totalEntries} (${listSources(report)})`,
        `- Attacks analyzed: ${totals.analyzed} (with outcome: ${report.totalsWithOutcome})`,
        `- Matching: ${totals.matching} · Diverging: ${totals.diverging} · Match rate: ${totals.matchPct}%`,
        `- KO success: ${totals.koActual}/${totals.koExpected} (${totals.koSuccessPct}%)`,
        `- Leader-damage success: ${totals.leaderHitActual}/${totals.leaderHitExpected} (${totals.leaderHitSuccessPct}%)`,
        '',
        '## Divergence by Pipeline Stage',
        markdownTableOr('_No divergences._', report.stages, {
          Stage: 'stage',
          Count: column.count('count'),
          '% of total': column.percent('pct'),
        }),
        '',
        '## Top KO Failures (attackers)',
        markdownTableOr(NONE, report.topKoFailures, {
          Attacker: 'attacker',
          Failures: column.count('failures'),
          Examples: examples,
        }),
        '',
        '## Top Surviving Targets (should have died)',
        markdownTableOr(NONE, report.topSurvivors, {
          Target: 'target',
          Survived: column.count('survived'),
          Examples: examples,
        }),
        '',
        '## Top Attackers Failing to KO',
        markdownTableOr(NONE, report.topAttackersFailing, {
          ...ATTEMPT_COLUMNS,
          'Fail rate': column.percent('failRate'),
        }),
        '',
        `## ${divergedTitle(report)}`,
        markdownTableOr(NONE, report.diverged.slice(-SHOWN_ROWS), DIVERGED_COLUMNS),
      ]
    },
  },
})
