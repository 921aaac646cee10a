import { type Cell, type Columns, toColumn } from './column'

/** A line, a nested list of lines, or `false` for lines that a condition left out. */
export type MarkdownLines = string | false | readonly MarkdownLines[]

const ALIGNMENTS = { start: '---', center: ':---:', end: '---:' }

export function writeMarkdown(lines: MarkdownLines): string {
  return flatten(lines).join('\n')
}

function flatten(lines: MarkdownLines): string[] {
  if (lines === false) return []
  return typeof lines === 'string' ? [lines] : lines.flatMap(flatten)
}

/** Returns a line "- Label: value" for each entry. */
export function markdownFacts(facts: Record<string, Cell>): string[] {
  return Object.entries(facts).map(([label, value]) => `- ${label}: ${value ?? '—'}`)
}

/** Writes a table without escaping its cells. Missing values become "—". */
export function markdownTable<Row>(rows: readonly Row[], titled: Columns<NoInfer<Row>>): string[] {
  const columns = Object.values(titled).map(toColumn)
  const titles = Object.keys(titled).map((title, place) => {
    const heading = columns[place]?.heading
    return typeof heading === 'string' ? heading : title
  })
  const line = (cells: Cell[]) => `| ${cells.map((cell) => cell ?? '—').join(' | ')} |`
  return [
    line(titles),
    `|${columns.map(({ align }) => ALIGNMENTS[align]).join('|')}|`,
    ...rows.map((row, place) => line(columns.map(({ markdown }) => markdown(row, place)))),
  ]
}
