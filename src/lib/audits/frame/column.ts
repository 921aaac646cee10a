import type { ReactNode } from 'react'
import { formatDateTime } from '@/lib/base/format-date'
import type { Tone } from './tone'

export type Cell = string | number | boolean | null | undefined

/** `place` is the row's index in the table. */
type Read<Row, Value> = (row: Row, place: number) => Value
type FieldOf<Row, Value> = { [Field in keyof Row]-?: Row[Field] extends Value ? Field : never }[keyof Row] &
  string

/** The name of a row's field, or a function of the row. */
export type Source<Row, Value = Cell> = NoInfer<FieldOf<Row, Value>> | Read<Row, Value>

/** One column of a report: how its values appear on the screen, in CSV and in Markdown. */
export interface Column<Row> {
  /**
   * How a value fits its column on the screen: "plain" and "badge" stay on one line; "name" and "prose" wrap,
   * "prose" in a wider column; "cut" is truncated, with the full text on hover.
   */
  look: 'plain' | 'name' | 'prose' | 'cut' | 'badge'
  align: 'start' | 'center' | 'end'
  csv: Read<Row, Cell>
  markdown: Read<Row, Cell>
  /** Missing values and empty texts are rendered as "—". */
  screen: Read<Row, ReactNode>
  tone?: Tone | Read<Row, Tone | undefined>
  /**
   * Shown instead of the title, which must be unique in its table. Markdown uses it only if it is a string.
   */
  heading?: ReactNode
  /** A small second line on the screen. */
  sub?: Read<Row, ReactNode>
  hover?: Read<Row, string | undefined>
  isMonospace?: boolean
  isBold?: boolean
}

/** A `Source` alone is shorthand for a plain text column. */
export type ColumnLike<Row> = Column<Row> | Source<Row>

/** A table's columns by title, in their order. */
export type Columns<Row> = Record<string, ColumnLike<Row>>

/** Overrides the defaults of a column type. */
type Changes<Row> = Partial<Column<Row>>

function reader<Row, Value>(source: Source<Row, Value>): Read<Row, Value> {
  return typeof source === 'function' ? source : (row) => row[source] as Value
}

function text<Row>(source: Source<Row>, changes?: Changes<Row>): Column<Row> {
  const read = reader(source)
  const screen: Read<Row, ReactNode> = (row, place) => read(row, place)?.toString()
  return { look: 'plain', align: 'start', csv: read, markdown: read, screen, ...changes }
}

/** Returns a column for numbers that have a sign or a unit on the screen and in Markdown, but not in CSV. */
function figure<Row>(
  source: Source<Row, number | null | undefined>,
  write: (value: number) => string,
  changes?: Changes<Row>,
): Column<Row> {
  const read = reader(source)
  const written: Read<Row, string | null> = (row, place) => {
    const value = read(row, place)
    return value === null || value === undefined ? null : write(value)
  }
  return text(written, { align: 'end', csv: read, ...changes })
}

type ListChanges<Row> = Changes<Row> & {
  /** How many items the screen and Markdown show; all by default. */
  shown?: number
  /** How many items CSV contains; all by default. */
  inCsv?: number
  separator?: string
  csvSeparator?: string
}

export const column = {
  text,
  figure,

  name: <Row>(source: Source<Row>, changes?: Changes<Row>) => text(source, { look: 'name', ...changes }),

  prose: <Row>(source: Source<Row>, changes?: Changes<Row>) => text(source, { look: 'prose', ...changes }),

  badge: <Row>(source: Source<Row>, changes?: Changes<Row>) => text(source, { look: 'badge', ...changes }),

  count: <Row>(source: Source<Row>, changes?: Changes<Row>) => text(source, { align: 'end', ...changes }),

  /** Numbers the rows: 1, 2, 3, … */
  rank: <Row>() => text<Row>((_row, place) => place + 1, { align: 'end', tone: 'neutral' }),

  percent: <Row>(source: Source<Row, number | null | undefined>, changes?: Changes<Row>) =>
    figure(source, (value) => `${value}%`, changes),

  /** Markdown shows the value in backticks. */
  code<Row>(source: Source<Row>, changes?: Changes<Row>) {
    const read = reader(source)
    const markdown: Read<Row, Cell> = (row, place) => {
      const value = read(row, place)
      return value === null || value === undefined ? null : `\`${value}\``
    }
    return text(source, { isMonospace: true, markdown, ...changes })
  },

  flag<Row>(
    source: Source<Row, boolean | null | undefined>,
    [yes, no]: [yes: string, no: string] = ['true', 'false'],
    changes?: Changes<Row>,
  ) {
    const read = reader(source)
    return text<Row>((row, place) => (read(row, place) ? yes : no), changes)
  },

  list<Row>(source: Source<Row, readonly Cell[]>, listChanges: ListChanges<Row> = {}) {
    const { shown, inCsv, separator = ', ', csvSeparator = ' | ', ...changes } = listChanges
    const read = reader(source)
    return text<Row>((row, place) => read(row, place).slice(0, shown).join(separator), {
      look: 'prose',
      csv: (row, place) => read(row, place).slice(0, inCsv).join(csvSeparator),
      ...changes,
    })
  },

  /** Shows local time on the screen and ISO 8601 in files. */
  time<Row>(source: Source<Row, number | string>, changes?: Changes<Row>) {
    const read = reader(source)
    const iso: Read<Row, string> = (row, place) => new Date(read(row, place)).toISOString()
    return text(iso, { screen: (row, place) => formatDateTime(iso(row, place)), ...changes })
  },

  /** Shows anything that React can render. Only for the screen: in files, its cells have no value. */
  view: <Row>(screen: Read<Row, ReactNode>, changes?: Changes<Row>) =>
    text<Row>(() => null, { screen, ...changes }),
}

export function toColumn<Row>(like: ColumnLike<Row>): Column<Row> {
  return typeof like === 'object' ? like : text(like)
}
