/*
 * Defines the audit of attacks that the AI chose but the rules validator turned down. The report
 * from `analyzeAttackValidation` holds overall totals, groups by rejection code and the single
 * rejections. The screen pairs the groups with the latest rejections, the CSV writes both lists in
 * full, and the Markdown replaces the list of rejections with examples under each code.
 */
import { Note } from '@/components/audits/frame/blocks'
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import { type Columns, column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import {
  type AttackRejectionRow,
  type AttackValidationReport,
  analyzeAttackValidation,
} from '@/lib/simulator/attack-log/validation-analysis'
import { defineLogAudit, EMPTY_LOG_SHORT, markdownTableOr } from './log-audit'

const ATTACK_VALIDATION_STORAGE_KEY = 'dozad_attack_validation_audit_v1'
const TITLE = 'Attack Validation Analysis'
/**
 * Limits only the on-screen list of rejections, which keeps the report's order since it is sliced
 * and not reversed.
 */
const SHOWN_ROWS = 30

/**
 * Used unchanged on screen and in Markdown. A group without a source gets an empty cell instead of
 * the text `undefined` or `null`.
 */
const CODE_COLUMNS = {
  Code: column.text('code', { isMonospace: true }),
  Count: column.count('count'),
  Reason: column.prose('reason'),
  Source: column.prose((group) => group.source ?? ''),
} satisfies Columns<AttackValidationReport['byCode'][number]>

/**
 * Columns common to both lists of rejected attacks. The screen adds the code because its rows mix
 * codes; the Markdown doesn't need to, as each heading there already names the code.
 */
const ATTACK_COLUMNS = {
  Turn: column.count('turn'),
  Attacker: 'attacker',
  Atk: column.count('attackerPower'),
  Target: 'target',
  Tgt: column.count('targetPower'),
} satisfies Columns<AttackRejectionRow>

export const attackValidationAudit = defineLogAudit<AttackValidationReport>({
  label: 'Audit Attack Validation',
  storageKey: ATTACK_VALIDATION_STORAGE_KEY,
  emptyLogWarning: EMPTY_LOG_SHORT,
  analyze: analyzeAttackValidation,
  toast: ({ totals }) =>
    `Attack validation audit: ${totals.decisions} decisions · executed ${totals.executed} · rejected ${totals.rejected} (${totals.rejectionRate}%)`,
  failureText: 'Attack validation audit failed',

  title: TITLE,
  empty: (
    <ReportCard title={TITLE}>
      <Note>
        Click <b>Audit Attack Validation</b> to see every attack the AI selected but the rules validator
        rejected (BUG #2 — AI / Validator mismatch).
      </Note>
    </ReportCard>
  ),
  // The rejected tile turns bad from the first rejection on. At 0 it passes `undefined`, which
  // leaves the tone unset.
  screen: ({ totals, byCode, rejections }) => (
    <>
      <Tiles>
        <MetricCard label="Decisions" value={totals.decisions} />
        <MetricCard label="Executed" value={totals.executed} />
        <MetricCard label="Rejected" value={totals.rejected} tone={totals.rejected > 0 ? 'bad' : undefined} />
        <MetricCard label="Rejection rate" value={`${totals.rejectionRate}%`} />
      </Tiles>
      {table(byCode, CODE_COLUMNS, {
        title: 'Rejections by validator code',
        empty: 'No AI/validator mismatches recorded.',
      })}
      {table(
        rejections.slice(-SHOWN_ROWS),
        { ...ATTACK_COLUMNS, Code: column.code('code'), Reason: column.prose('reason') },
        { title: `Recent rejections (last ${SHOWN_ROWS})`, empty: 'None.' },
      )}
    </>
  ),

  files: {
    stem: 'attack-validation-audit',
    heading: 'Attack Validation Audit',
    csv: ({ rejections, byCode }) => [
      ...csvTable(rejections, {
        ts: column.time('ts'),
        source: 'source',
        matchup: 'matchup',
        turn: 'turn',
        attacker: 'attacker',
        atk_power: 'attackerPower',
        target: 'target',
        target_kind: 'targetKind',
        tgt_power: 'targetPower',
        code: 'code',
        reason: 'reason',
        source_file: (row) => row.source_file,
      }),
      [],
      ...csvTable(byCode, {
        // In this second table `source_file` is filled from the group's `source`. Rejection rows
        // in the first table have a `source` of their own, which is a separate column there.
        section: () => 'by_code',
        code: 'code',
        count: 'count',
        reason: 'reason',
        source_file: 'source',
      }),
    ],
    // The result mixes strings, nested arrays and possibly `false`. With no codes, the `&&` gives
    // `false` instead of a blank line, and the `map` gives an empty array. Whatever joins the
    // lines must therefore drop `false` but keep `''`, since the blank lines separate the tables
    // from the headings.
    markdown: ({ totals, byCode }) => [
      `- Decisions: ${totals.decisions} · Executed: ${totals.executed} · Rejected: ${totals.rejected} (${totals.rejectionRate}%)`,
      '',
      '## Rejections by Validator Code',
      markdownTableOr('_No AI/validator mismatches recorded._', byCode, CODE_COLUMNS),
      byCode.length > 0 && '',
      byCode.map(({ code, examples }) => [
        `### ${code} — examples`,
        markdownTable(examples, { ...ATTACK_COLUMNS, Reason: 'reason' }),
        '',
      ]),
    ],
  },
})
