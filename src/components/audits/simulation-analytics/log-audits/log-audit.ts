/*
 * Turns a short declaration into a complete audit of the attack-decision log, and offers the
 * formatting helpers that such audits share. The log entries go from `load` to `build`, which
 * hands them to the declared analysis, and the resulting report is all that the toast and the
 * files receive. The report's own `generatedAt` names the files and dates the Markdown, so a
 * stored report exports as it did when it was new.
 */
import { type Audit, success, warning } from '@/lib/audits/frame/audit'
import { auditFiles } from '@/lib/audits/frame/audit-files'
import { type Columns, column, type Source } from '@/lib/audits/frame/column'
import { type MarkdownLines, markdownTable } from '@/lib/audits/frame/markdown'
import { formatDateTime } from '@/lib/base/format-date'
import type { CsvLine } from '@/lib/base/write-csv'
import { type AttackDecisionEntry, getAttackDecisions } from '@/lib/simulator/attack-log/attack-decision-log'

export const EMPTY_LOG =
  'No attack decisions logged yet. Run AI Test Runner (AI vs AI) or play a Solo Playtest game first.'
export const EMPTY_LOG_SHORT = 'No attack decisions logged yet. Run AI Test Runner or a Solo Playtest first.'

/**
 * `generatedAt` is in milliseconds since the epoch, as it goes straight into `new Date`.
 */
type Stamped = { generatedAt: number }
type LogAudit<Report> = Audit<unknown, AttackDecisionEntry[], Report>

/**
 * The picked members reach the audit unchanged. The members added below are the ones that
 * `defineLogAudit` wraps or moves to another place.
 */
type Declaration<Report> = Pick<
  LogAudit<Report>,
  'title' | 'empty' | 'description' | 'screen' | 'clearing' | 'failureText'
> & {
  label: string
  storageKey: string
  emptyLogWarning: string
  analyze(entries: AttackDecisionEntry[]): Report
  toast(report: Report): string
  files: {
    stem: string
    heading: string
    csv(report: Report): CsvLine[]
    /** The content after the heading and the time. */
    markdown(report: Report): MarkdownLines
  }
}

/** Defines an audit of this browser's attack-decision log. It plays no games and doesn't change the log. */
export function defineLogAudit<Report extends Stamped>(declaration: Declaration<Report>): LogAudit<Report> {
  // `section` collects whatever isn't named here and is spread into the audit, so a new member
  // that needs wrapping must be named in this list. The storage shape below also expects a
  // `totals` record, which the `Stamped` constraint doesn't demand of a report.
  const { label, storageKey, emptyLogWarning, analyze, toast, files, ...section } = declaration
  return {
    ...section,
    button: { label, busy: 'Auditing…' },
    storage: { key: storageKey, shape: { generatedAt: 'number', totals: 'record' } },
    // The log is read afresh on each call, so entries added since the last attempt count.
    // `undefined` means that there is no objection.
    refuse: () => (getAttackDecisions().length === 0 ? warning(emptyLogWarning) : undefined),
    async load(_options, run) {
      // Read before the pause, during which the user can click "Clear log".
      const entries = getAttackDecisions()
      await run.pause()
      return entries
    },
    // Passes on the entries alone, so an analysis doesn't see further arguments given to `build`,
    // such as a date.
    build: (entries) => analyze(entries),
    toast: (report) => success(toast(report)),
    files: auditFiles<Report>({
      // Exporting the same report twice gives the same name, because the time is the report's and
      // not that of the click.
      name: (report) => `${files.stem}-${report.generatedAt}`,
      csv: files.csv,
      markdown: (report) => [
        `# ${files.heading}`,
        '',
        `- Generated: ${new Date(report.generatedAt).toISOString()}`,
        files.markdown(report),
      ],
    }),
  }
}

type Sourced = Stamped & { bySource: Record<AttackDecisionEntry['source'], number> }

/**
 * With 3 solo and 12 AI attacks this gives "solo=3, ai-vs-ai=12".
 */
export const listSources = ({ bySource }: Sourced, separator = ', ') =>
  `solo=${bySource.solo}${separator}ai-vs-ai=${bySource['ai-vs-ai']}`

export const describeOrigin = (report: Sourced) =>
  `${listSources(report, ' · ')} · generated ${formatDateTime(new Date(report.generatedAt).toISOString())}`

/**
 * `slice` makes a copy, so `reverse` leaves the report's rows in order. Rows 1 to 4 with a count
 * of 2 give 4, 3. The count must be above zero, since `slice(-0)` takes every row.
 */
export const newestFirst = <Row>(rows: readonly Row[], count: number) => rows.slice(-count).reverse()

/**
 * `NoInfer` makes the rows alone decide the row type, so a column that names an absent field is a
 * type error.
 */
export function markdownTableOr<Row>(whenNone: string, rows: readonly Row[], columns: Columns<NoInfer<Row>>) {
  return rows.length === 0 ? whenNone : markdownTable(rows, columns)
}

/** A column that shows a tick, or "yes" and "no" in CSV. */
export function tick<Row>(source: Source<Row, boolean | null | undefined>) {
  // The first flag is built only for its CSV part. Handing that to the second one lets the screen
  // show a tick or a blank while the CSV says "yes" or "no".
  const { csv } = column.flag(source, ['yes', 'no'])
  return column.flag(source, ['✓', ''], { align: 'center', csv })
}
