export type CsvLine = (string | number | boolean | null | undefined)[]

/** Which cells are quoted. Users' scripts read these files, so each file keeps its rule. */
const NEEDS_QUOTES = {
  always: /^/,
  'quote-comma-lf': /[",\n]/,
  'quote-comma-lf-cr': /[",\n\r]/,
}

export type CsvStyle = {
  quoting?: keyof typeof NEEDS_QUOTES
  /** Indexes of columns whose cells are always quoted. */
  quotedColumns?: readonly number[]
  endsWithLineFeed?: boolean
}

/**
 * Matches a cell that a spreadsheet would run as a formula: members can enter one as a name. Signed numbers
 * don't match. Japanese spreadsheets accept the full-width signs, too.
 */
const FORMULA = /^\s*(?![+-][\d.,]+%?$)[=+\-@＝＋－＠]./s

/** Some spreadsheets start a new cell at these separators, unless the text is quoted. */
const FORMULA_IN_NEXT_CELL = /[\t\r;]\s*[=+\-@＝＋－＠]/

/**
 * Returns the text of a CSV file; all of the app's CSV files are written with this. A line without cells
 * becomes an empty line, such as between two tables.
 */
export function writeCsv(
  lines: CsvLine[],
  { quoting = 'always', quotedColumns = [], endsWithLineFeed = false }: CsvStyle = {},
): string {
  const writeCell = (cell: CsvLine[number], column: number) => {
    const text = typeof cell === 'string' ? cell.replace(FORMULA, "'$&") : String(cell ?? '')
    const isQuoted =
      quotedColumns.includes(column) || NEEDS_QUOTES[quoting].test(text) || FORMULA_IN_NEXT_CELL.test(text)
    return isQuoted ? `"${text.replaceAll('"', '""')}"` : text
  }
  return lines.map((cells) => cells.map(writeCell).join(',')).join('\n') + (endsWithLineFeed ? '\n' : '')
}
