import { download } from '@/lib/base/download'
import { toast } from '@/lib/base/toast'
import { type CsvLine, type CsvStyle, writeCsv } from '@/lib/base/write-csv'
import { type MarkdownLines, writeMarkdown } from './markdown'

const MIME_TYPES = { csv: 'text/csv', md: 'text/markdown', json: 'application/json', txt: 'text/plain' }

/** A file that a report can be downloaded as. */
export interface AuditFile<Report> {
  /** The download button's label. */
  label: string
  /** The download button's tooltip. */
  hint?: string
  extension: keyof typeof MIME_TYPES
  /** Returns the file's name without the extension. Called on click. */
  name(report: Report): string
  write(report: Report): string
  isDisabled?(report: Report): boolean
  /** Replaces the extension's default MIME type. */
  mimeType?: string
  /** Shown in a toast once the file is saved. */
  savedText?: string
}

export function saveAuditFile<Report>(file: AuditFile<Report>, report: Report) {
  const { extension, mimeType = MIME_TYPES[extension], savedText } = file
  download(`${file.name(report)}.${extension}`, file.write(report), mimeType)
  if (savedText) toast.success(savedText)
}

type Formats<Report> = {
  name(report: Report): string
  csv?(report: Report): CsvLine[]
  csvStyle?: CsvStyle
  markdown?(report: Report): MarkdownLines
  json?(report: Report): unknown
  /** Precedes "CSV", "Markdown" and "JSON" on the buttons, for example "Export ". */
  labelPrefix?: string
}

/** Returns a report's usual files: one for each format that is given, all with the same name. */
export function auditFiles<Report>({
  name,
  csv,
  csvStyle,
  markdown,
  json,
  labelPrefix = '',
}: Formats<Report>) {
  const files: AuditFile<Report>[] = []
  const add = (label: string, extension: AuditFile<Report>['extension'], write: (report: Report) => string) =>
    files.push({ label: labelPrefix + label, extension, name, write })
  if (csv) add('CSV', 'csv', (report) => writeCsv(csv(report), csvStyle))
  if (markdown) add('Markdown', 'md', (report) => writeMarkdown(markdown(report)))
  if (json) add('JSON', 'json', (report) => JSON.stringify(json(report), null, 2))
  return files
}
