/*
 * Declares the audit that reports on attacks against leaders in the attack-decision log.
 * `defineLogAudit` supplies the loading, the storage settings and the refusal of an empty log,
 * while the declaration here adds the analysis, the wording, the screen and the exports. A single
 * report from `analyzeLeaderDamage` feeds the toast, the tiles, the CSV and the Markdown, so their
 * totals agree. The outputs differ in how many rows they take from that report and in the headings
 * they give them.
 */
import { Note } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import {
  analyzeLeaderDamage,
  type LeaderDamageReport,
  type LeaderDamageRow,
} from '@/lib/simulator/attack-log/leader-damage-analysis'
import { defineLogAudit, EMPTY_LOG_SHORT, markdownTableOr, tick } from './log-audit'

/**
 * A report saved in the browser is tied to this key, so renaming the key leaves earlier saved
 * reports behind.
 */
const LEADER_DAMAGE_STORAGE_KEY = 'dozad_leader_damage_audit_v1'
const TITLE = 'Leader Damage Analysis'
const SHOWN_ROWS = 30
const MARKDOWN_ROWS = 50

/**
 * Used by both the screen table and the Markdown table, so a change here alters both. `satisfies`
 * checks the field names against a stage row but keeps the exact type of the object.
 */
const STAGE_COLUMNS = {
  Stage: 'stage',
  Count: column.count('count'),
  '% of bugs': column.percent('pct'),
} satisfies Columns<LeaderDamageReport['stages'][number]>

/**
 * These columns hold only a field and its format. The heading comes from the key under which a
 * table places them, so `power` appears as "Atk" on screen and as "atk_power" in the CSV.
 */
const { power, leaderPower, counter, blocked } = {
  power: column.count('attackerPower'),
  leaderPower: column.count('targetPower'),
  counter: column.count('counterSpent'),
  blocked: tick('blocked'),
} satisfies Columns<LeaderDamageRow>

export const leaderDamageAudit = defineLogAudit<LeaderDamageReport>({
  label: 'Audit Leader Damage',
  storageKey: LEADER_DAMAGE_STORAGE_KEY,
  emptyLogWarning: EMPTY_LOG_SHORT,
  analyze: analyzeLeaderDamage,
  toast: ({ totals }) =>
    `Leader damage audit: ${totals.leaderAttacks} leader attacks · damage applied ${totals.damageApplied} (${totals.damageRate}%) · lost-damage bugs ${totals.lostDamageBugs}`,
  failureText: 'Leader damage audit failed',

  title: TITLE,
  empty: (
    <ReportCard title={TITLE}>
      <Note>
        Click <b>Audit Leader Damage</b> after running AI vs AI or a Solo Playtest to inspect whether leader
        hits are correctly applying life damage. This drills into BUG #1.
      </Note>
    </ReportCard>
  ),
  // The negative slice takes the end of the list and keeps its order: of 45 lost-damage attacks it
  // shows the 16th to the 45th, and of 12 it shows all 12. The table title states the limit of 30
  // in either case, unlike the Markdown heading, which states the real number.
  screen: ({ totals, stages, lostDamage }) => (
    <>
      <Tiles>
        <MetricCard label="Leader attacks" value={totals.leaderAttacks} />
        <MetricCard label="Damage applied" value={`${totals.damageApplied} (${totals.damageRate}%)`} accent />
        <MetricCard label="Blocked / Countered" value={`${totals.blocked} / ${totals.countered}`} />
        <MetricCard
          label="Lost-damage bugs"
          value={totals.lostDamageBugs}
          tone={totals.lostDamageBugs > 0 ? 'bad' : undefined}
        />
      </Tiles>
      <Note>
        Insufficient power (legal no-damage): {totals.insufficientPower} · Unresolved: {totals.unresolved}
      </Note>
      {table(stages, STAGE_COLUMNS, {
        title: 'Bug stage breakdown',
        empty: 'No leader-damage bugs detected.',
      })}
      {table(
        lostDamage.slice(-SHOWN_ROWS),
        {
          Attacker: 'attacker',
          Atk: power,
          Tgt: leaderPower,
          Ctr: counter,
          Blk: blocked,
          Reason: column.prose('reason'),
        },
        { title: `Lost-damage attacks (last ${SHOWN_ROWS})`, empty: 'No lost-damage attacks found.' },
      )}
    </>
  ),

  files: {
    stem: 'leader-damage-audit',
    heading: 'Leader Damage Audit',
    // Two tables with different headers go into one CSV, and the empty array between them is the
    // blank line that separates them. The rows of `sample` and `byAttacker` are written without
    // the row limits that the screen and the Markdown apply.
    csv: ({ sample, byAttacker }) => [
      ...csvTable(sample, {
        ts: column.time('ts'),
        source: 'source',
        matchup: 'matchup',
        turn: 'turn',
        attacker: 'attacker',
        atk_power: power,
        tgt_power: leaderPower,
        counter_spent: counter,
        blocked,
        damage_dealt: 'damageDealt',
        classification: 'classification',
        stage: (row) => row.divergenceStage,
        reason: 'reason',
      }),
      [],
      ...csvTable(byAttacker, {
        // A plain string would be taken as the name of a field, so a fixed cell value has to come
        // from a function.
        section: () => 'by_attacker',
        attacker: 'attacker',
        attempts: 'attempts',
        hits: 'hits',
        bugs: 'bugs',
        // Written as text with its sign, so a `hitRate` of 40 becomes "40%" and not a bare number.
        hit_rate: (row) => `${row.hitRate}%`,
      }),
    ],
    // `Math.min` keeps the heading in step with the slice below it: 80 bugs give "last 50" and 12
    // give "last 12". With no bugs the heading says "last 0", the slice is empty, and
    // `markdownTableOr` writes the placeholder instead of a table.
    markdown: ({ totals, stages, lostDamage }) => [
      `- Leader attacks: ${totals.leaderAttacks}`,
      `- Damage applied: ${totals.damageApplied} (${totals.damageRate}%)`,
      `- Blocked: ${totals.blocked} · Countered: ${totals.countered} · Insufficient power: ${totals.insufficientPower}`,
      `- Unresolved: ${totals.unresolved}`,
      `- **Lost damage bugs: ${totals.lostDamageBugs}**`,
      '',
      '## Bug Stage Breakdown',
      markdownTableOr('_No bugs detected._', stages, STAGE_COLUMNS),
      '',
      `## Lost-Damage Bug Examples (last ${Math.min(MARKDOWN_ROWS, lostDamage.length)})`,
      markdownTableOr('_None._', lostDamage.slice(-MARKDOWN_ROWS), {
        Attacker: 'attacker',
        Atk: power,
        'Leader Tgt': leaderPower,
        Counter: counter,
        Blocked: blocked,
        Reason: 'reason',
      }),
    ],
  },
})
