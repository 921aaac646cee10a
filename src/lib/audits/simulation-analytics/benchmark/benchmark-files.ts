/*
 * Describes the files that a benchmark report can be saved as, and copies the report to the
 * clipboard. Each description pairs a writer with its file name, type and message, so saving needs
 * no knowledge of the format. The clipboard copy falls back on the full report's download.
 */
import { type AuditFile, saveAuditFile } from '@/lib/audits/frame/audit-files'
import { toast } from '@/lib/base/toast'
import { buildCsv } from './benchmark-csv'
import { buildJson } from './benchmark-json'
import { buildMarkdown } from './benchmark-markdown'
import { type BenchmarkReport, getRunId } from './benchmark-report'

type BenchmarkFile = AuditFile<BenchmarkReport>

const name = (report: BenchmarkReport) => `benchmark-${getRunId(report)}`

const MARKDOWN = { extension: 'md', mimeType: 'text/markdown;charset=utf-8', write: buildMarkdown } as const

export const FULL_REPORT: BenchmarkFile = {
  ...MARKDOWN,
  label: 'Download Full Report',
  hint: 'Download full report as Markdown',
  // The suffix keeps this name apart from that of the plain Markdown export, which has the same
  // run id and extension.
  name: (report) => `${name(report)}.report`,
  savedText: 'Downloaded full Markdown report',
}

export const EXPORTS: BenchmarkFile[] = [
  {
    label: 'Export CSV',
    name,
    extension: 'csv',
    mimeType: 'text/csv;charset=utf-8',
    write: buildCsv,
    savedText: 'Exported CSV',
  },
  { ...MARKDOWN, label: 'Export Markdown', name, savedText: 'Exported Markdown' },
  { label: 'Export JSON', name, extension: 'json', write: buildJson, savedText: 'Exported JSON' },
]

export async function copyMarkdownReport(report: BenchmarkReport) {
  try {
    // Browsers leave `navigator.clipboard` undefined outside secure contexts; the resulting
    // TypeError ends in the catch just as a denied permission does.
    await navigator.clipboard.writeText(buildMarkdown(report))
    toast.success('Markdown report copied to clipboard')
  } catch {
    // Drops the usual saved text, as the message below already tells of the download.
    saveAuditFile({ ...FULL_REPORT, savedText: undefined }, report)
    toast.message('Clipboard unavailable — downloaded instead')
  }
}
