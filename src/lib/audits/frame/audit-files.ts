import { download } from '@/lib/base/download'
import { toast } from '@/lib/base/toast'
import { type CsvLine, type CsvStyle, writeCsv } from '@/lib/base/write-csv'
import { type MarkdownLines, writeMarkdown } from './markdown'

const MIME_TYPES = { csv: 'text/csv', md: 'text/markdown', json: 'application/json', txt: 'text/plain' }

/** One download of a report. */
export interface AuditFile<Report> {
  /** The text of its button. */
  label: string
  /** Its button's tooltip. */
  hint?: string
  extension: keyof typeof MIME_TYPES
  /** The file's name without the extension. Called on click. */
  name(report: Report): string
  write(report: Report): string
  isDisabled?(report: Report): boolean
  /** In place of the extension's usual type. */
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
  /** Before "CSV", "Markdown" and "JSON" on the buttons, such as "Export ". */
  labelPrefix?: string
}

/** The usual files of a report, under one name: one for each format that is given. */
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
