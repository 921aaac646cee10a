/*
 * Defines the audit that sorts logged attacks by what they achieved and singles out those with no
 * effect. `analyzeAttackOutcomes` produces one report, and the toast, the screen, the CSV and the
 * Markdown are all pure functions of that report. Column sets and titles are shared between the
 * outputs, so changing one of them usually changes several places at once. The screen and the
 * Markdown limit the list of no-effect attacks, while the CSV writes all that the report holds.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { type AttackOutcomeReport, analyzeAttackOutcomes } from '@/lib/simulator/attack-log/outcome-analysis'
import {
  defineLogAudit,
  describeOrigin,
  EMPTY_LOG,
  listSources,
  markdownTableOr,
  newestFirst,
  tick,
} from './log-audit'

const ATTACK_OUTCOME_STORAGE_KEY = 'dozad_attack_outcome_audit_v1'
/**
 * Limit for the no-effect list on screen and in Markdown. It has to stay above 0, because the
 * Markdown uses `slice(-SHOWN_ROWS)` and `slice(-0)` would return the whole array.
 */
const SHOWN_ROWS = 100

/**
 * `pct` is already on the 0 to 100 scale, so the cell only appends the sign: 12.5 becomes `12.5%`.
 * `satisfies` checks the columns against the row type but keeps the exact keys, which lets the CSV
 * pick out `BUCKET_COLUMNS['%']`.
 */
const BUCKET_COLUMNS = {
  Bucket: 'bucket',
  Count: column.count('count'),
  '%': column.count((row) => `${row.pct}%`),
} satisfies Columns<AttackOutcomeReport['buckets'][number]>

/**
 * Base columns for a no-effect attack. The explanation is left out because each output adds its
 * own: `Why` with a cut look on screen, plain `Reason` in Markdown. The CSV borrows only
 * `Blocker`.
 */
const NO_EFFECT_COLUMNS = {
  Attacker: 'attacker',
  Atk: column.count('attackerPower'),
  Target: 'target',
  Kind: 'targetKind',
  Tgt: column.count('targetPower'),
  Score: column.count('score'),
  Counter: column.count('counterSpent'),
  Blocker: tick('blockerUsed'),
  Damage: column.count('damageDealt'),
} satisfies Columns<AttackOutcomeReport['noEffect'][number]>

/**
 * Names just the field that the example columns read, so the same column fits both buckets and
 * no-effect patterns.
 */
type WithExamples = { examples: string[] }
const shownExamples = column.list<WithExamples>('examples', { shown: 3, separator: ' · ', look: 'cut' })
/**
 * Counterpart of `shownExamples` for the CSV and Markdown files, with a different separator and no
 * cut look.
 */
const savedExamples = column.list<WithExamples>('examples', { shown: 3, separator: '; ' })

/**
 * Counts the patterns that the report contains; no limit is applied here, so the number always
 * matches the array passed to the table.
 */
const patternsTitle = (report: AttackOutcomeReport) =>
  `Top ${report.noEffectPatterns.length} No-Effect Patterns`
/**
 * Names the number of rows really listed: 250 attacks give `last 100`, 40 give `last 40`. Any
 * change to how the rows are limited has to be made here too.
 */
const noEffectTitle = (report: AttackOutcomeReport) =>
  `"No Effect" Attacks (last ${Math.min(SHOWN_ROWS, report.noEffect.length)})`

export const attackOutcomeAudit = defineLogAudit<AttackOutcomeReport>({
  label: 'Audit Attack Outcomes',
  storageKey: ATTACK_OUTCOME_STORAGE_KEY,
  emptyLogWarning: EMPTY_LOG,
  analyze: analyzeAttackOutcomes,
  toast: ({ totals }) =>
    `Attack outcome audit complete: ${totals.totalAttacks} attacks · dmg ${totals.damageDealtPct}% · ctr ${totals.counterForcedPct}% · blk ${totals.blockedPct}% · no-effect ${totals.noEffectPct}%`,
  failureText: 'Attack outcome audit failed',

  title: 'Attack Outcome Analysis',
  empty: (
    <NoReportYet>
      No Attack Outcome audit yet. Run AI Test Runner (AI vs AI) or play a Solo Playtest game to record
      outcomes, then click <b>Audit Attack Outcomes</b>.
    </NoReportYet>
  ),
  description: (report) =>
    `${report.totals.totalAttacks} attacks analyzed · with outcome: ${report.totalsWithOutcome} · ${describeOrigin(report)}`,
  screen: (report) => (
    <>
      <Tiles className="md:grid-cols-5">
        <MetricCard label="Total Attacks" value={report.totals.totalAttacks} accent />
        <MetricCard label="Damage Dealt %" value={`${report.totals.damageDealtPct}%`} tone="good" />
        <MetricCard label="Counter Forced %" value={`${report.totals.counterForcedPct}%`} />
        <MetricCard label="Blocked %" value={`${report.totals.blockedPct}%`} tone="warn" />
        <MetricCard label="No Effect %" value={`${report.totals.noEffectPct}%`} tone="bad" />
      </Tiles>
      {table(report.buckets, { ...BUCKET_COLUMNS, Examples: shownExamples }, { title: 'Outcome Buckets' })}
      {table(
        report.noEffectPatterns,
        { Signature: column.code('signature'), Count: column.count('count'), Examples: shownExamples },
        { title: patternsTitle(report), icon: TriangleAlertIcon, empty: 'No no-effect attacks recorded.' },
      )}
      {table(
        newestFirst(report.noEffect, SHOWN_ROWS),
        { ...NO_EFFECT_COLUMNS, Why: column.text('reason', { look: 'cut' }) },
        { title: noEffectTitle(report), empty: 'No "no effect" attacks recorded.' },
      )}
    </>
  ),

  files: {
    stem: 'attack-outcome-audit',
    heading: 'Attack Outcome Audit',
    // Writes three tables with different headers into one CSV, separated by empty rows. The first
    // column of each holds a constant tag, so a row can still be told apart after sorting or
    // filtering. Powers, scores and damage are written as raw fields, not through the display
    // columns.
    csv: (report) => [
      ...csvTable(report.buckets, {
        section: () => 'bucket',
        bucket: 'bucket',
        count: 'count',
        pct: BUCKET_COLUMNS['%'],
        examples: savedExamples,
      }),
      [],
      ...csvTable(report.noEffect, {
        no_effect: () => 'no_effect',
        ts: column.time('ts'),
        source: 'source',
        attacker: 'attacker',
        atk_power: 'attackerPower',
        target: 'target',
        target_kind: 'targetKind',
        tgt_power: 'targetPower',
        score: 'score',
        counter_spent: 'counterSpent',
        blocker_used: NO_EFFECT_COLUMNS.Blocker,
        damage_dealt: 'damageDealt',
        reason: 'reason',
        signature: 'signature',
      }),
      [],
      ...csvTable(report.noEffectPatterns, {
        pattern: () => 'pattern',
        signature: 'signature',
        count: 'count',
        examples: savedExamples,
      }),
    ],
    // Gives more totals than the screen: unknown outcomes, leader damage and character KOs appear
    // only here. The last table takes the final 100 attacks in the report's own order, whereas the
    // screen passes the list through `newestFirst`.
    markdown(report) {
      const { totals } = report
      return [
        `- Total entries logged: ${report.totalEntries} (${listSources(report)})`,
        `- Attacks analyzed: ${totals.totalAttacks} (with outcome: ${report.totalsWithOutcome})`,
        '',
        '## Totals',
        `- Damage dealt: ${totals.damageDealtPct}% · Counter forced: ${totals.counterForcedPct}% · Blocked: ${totals.blockedPct}% · No effect: ${totals.noEffectPct}% · Unknown: ${totals.unknownPct}%`,
        `- Leader damage: ${totals.leaderDamagePct}% · Character KO: ${totals.characterKoPct}%`,
        '',
        '## Outcome Buckets',
        markdownTable(report.buckets, { ...BUCKET_COLUMNS, Examples: savedExamples }),
        '',
        `## ${patternsTitle(report)}`,
        markdownTableOr('_None._', report.noEffectPatterns, {
          '#': column.rank(),
          Signature: column.code('signature'),
          Count: column.count('count'),
          Examples: savedExamples,
        }),
        '',
        `## ${noEffectTitle(report)}`,
        markdownTableOr('_None._', report.noEffect.slice(-SHOWN_ROWS), {
          ...NO_EFFECT_COLUMNS,
          Reason: 'reason',
        }),
      ]
    },
  },
})
