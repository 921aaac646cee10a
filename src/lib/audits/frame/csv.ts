import { type Cell, type ColumnLike, type Columns, toColumn } from './column'

export type CsvLine = Cell[]

/** Which cells are put in quotes. People's scripts read these files, so each keeps the rule that it has. */
const NEEDS_QUOTES = {
  always: /^/,
  'quote-comma-lf': /[",\n]/,
  'quote-comma-lf-cr': /[",\n\r]/,
}

export type CsvStyle = { quoting?: keyof typeof NEEDS_QUOTES; endsWithLineFeed?: boolean }

export const quoteCell = (text: string) => `"${text.replaceAll('"', '""')}"`

/** A line without cells is written as an empty line, such as stands between two tables. */
export function writeCsv(lines: CsvLine[], { quoting = 'always', endsWithLineFeed = false }: CsvStyle = {}) {
  const writeCell = (cell: Cell) => {
    const text = String(cell ?? '')
    return NEEDS_QUOTES[quoting].test(text) ? quoteCell(text) : text
  }
  return lines.map((cells) => cells.map(writeCell).join(',')).join('\n') + (endsWithLineFeed ? '\n' : '')
}

/** The header, then a line for each row. */
export function csvTable<Row>(rows: readonly Row[], columns: Columns<NoInfer<Row>>): CsvLine[] {
  return [Object.keys(columns), ...csvRows(rows, Object.values(columns))]
}

/** Lines without a header, for lists that share one. */
export function csvRows<Row>(rows: readonly Row[], columns: ColumnLike<NoInfer<Row>>[]): CsvLine[] {
  const readers = columns.map((like) => toColumn(like).csv)
  return rows.map((row, place) => readers.map((read) => read(row, place)))
}
