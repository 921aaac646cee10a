export type CsvLine = (string | number | boolean | null | undefined)[]

/** Which cells are put in quotes. People's scripts read these files, so each keeps the rule that it has. */
const NEEDS_QUOTES = {
  always: /^/,
  'quote-comma-lf': /[",\n]/,
  'quote-comma-lf-cr': /[",\n\r]/,
}

export type CsvStyle = {
  quoting?: keyof typeof NEEDS_QUOTES
  /** The places of columns that are quoted whatever they hold. */
  quotedColumns?: readonly number[]
  endsWithLineFeed?: boolean
}

/**
 * Names are anybody's text, and a spreadsheet runs a cell that starts like a formula. A signed number is none.
 * Japanese spreadsheets take the wide signs too.
 */
const FORMULA = /^\s*(?![+-][\d.,]+%?$)[=+\-@＝＋－＠]./s

/** Some spreadsheets start a new cell here, unless the text is quoted. */
const FORMULA_IN_NEXT_CELL = /[\t\r;]\s*[=+\-@＝＋－＠]/

/** Every CSV file is written here. A line without cells is written as an empty line, such as stands between two tables. */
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
