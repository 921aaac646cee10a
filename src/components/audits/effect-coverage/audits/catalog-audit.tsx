/*
 * Turns a short description of a catalog audit into a full audit definition, supplying the
 * loading, storage check, progress text, toast and export files. A run loads the selected source,
 * hands the catalog and elapsed time to the build step, and that step prepares the catalog before
 * the audit's own build function sees it. The helpers format the run details, Markdown heading and
 * rough percentages that the audits share.
 */
import {
  type AuditedCatalog,
  type AuditReport,
  auditCatalog,
} from '@/lib/audits/effect-coverage/audited-cards'
import { SOURCE_LABEL } from '@/lib/audits/effect-coverage/catalog'
import { type CoverageOptions, loadCatalog } from '@/lib/audits/effect-coverage/load-catalog'
import { type Audit, defineAudit, success } from '@/lib/audits/frame/audit'
import { auditFiles } from '@/lib/audits/frame/audit-files'
import type { Cell } from '@/lib/audits/frame/column'
import { type MarkdownLines, markdownFacts } from '@/lib/audits/frame/markdown'
import type { StoredAs } from '@/lib/audits/frame/report-store'
import { formatDateTime } from '@/lib/base/format-date'
import type { CsvLine } from '@/lib/base/write-csv'

/**
 * These properties are left out of what an audit passes through unchanged: load is fixed by the
 * factory, and the others are built from the simpler fields below.
 */
type Shared = 'load' | 'build' | 'toast' | 'storage' | 'progressText' | 'files'

type CatalogAudit<Report> = Omit<Audit<CoverageOptions, unknown, Report>, Shared> & {
  storageKey: string
  /** The report's properties that are lists. A saved report without them is ignored. */
  lists: (keyof Report & string)[]
  /** The start of the progress text, before "over <source>…". */
  progressPhrase: string
  build: (catalog: AuditedCatalog) => Report
  toast: (report: Report) => string
  files: {
    stem: string
    labelPrefix?: string
    csv: (report: Report) => CsvLine[]
    markdown: (report: Report) => MarkdownLines
  }
}

/** Defines an audit of the effect texts in the source that is selected on the tab. */
export function defineCatalogAudit<Report extends AuditReport>(audit: CatalogAudit<Report>) {
  const { storageKey, lists, progressPhrase, build, toast, files, ...rest } = audit
  // Describes what a stored report must look like. The three fixed fields are joined by one 'list'
  // entry for each name in lists, so lists: ['rows'] adds rows: 'list'.
  const shape: StoredAs['shape'] = { scannedAt: 'string', source: 'string', cardsScanned: 'number' }
  for (const list of lists) shape[list] = 'list'
  return defineAudit({
    storage: { key: storageKey, shape },
    progressText: ({ source }: CoverageOptions) => `${progressPhrase} over ${SOURCE_LABEL[source]}…`,
    async load({ source }: CoverageOptions, run) {
      run.setProgress(5)
      const catalog = await loadCatalog(source)
      run.setProgress(60)
      await run.pause()
      // The time is read before the build step starts, so durationMs covers loading and the pause
      // but not the analysis itself.
      return { catalog, durationMs: run.elapsedMs() }
    },
    build: ({ catalog, durationMs }, now): Report => build(auditCatalog(catalog, durationMs, now)),
    toast: (report) => success(toast(report)),
    description: describeRun,
    files: auditFiles<Report>({
      // The defaults come before the spread, so an audit can replace labelPrefix, even with an
      // empty string. In the same way, the spread of rest at the end lets an audit replace
      // describeRun with its own description.
      name: (report) => `${files.stem}-${report.scannedAt}`,
      labelPrefix: 'Export ',
      ...files,
    }),
    ...rest,
  })
}

export function describeRun({ cardsScanned, source, scannedAt, durationMs }: AuditReport) {
  return `${cardsScanned} cards scanned · ${SOURCE_LABEL[source]} · ${formatDateTime(scannedAt)} · ${durationMs} ms`
}

/**
 * Source and scan time come first, then the audit's own facts. The closing empty string leaves a
 * blank line, which a following Markdown table or heading needs to stand apart from the facts.
 */
export function markdownHead(title: string, report: AuditReport, facts: Record<string, Cell>): MarkdownLines {
  const source = SOURCE_LABEL[report.source]
  return [`# ${title}`, '', markdownFacts({ Source: source, 'Scanned at': report.scannedAt, ...facts }), '']
}

/** Formats a share as a rounded percentage, such as "~42%". */
export const roughShare = (count: number, total: number) =>
  `~${Math.round((count / Math.max(1, total)) * 100)}%`
