import type { CsvLine } from '@/lib/base/write-csv'
import { type ColumnLike, type Columns, toColumn } from './column'

/** Returns the header, then a line for each row. */
export function csvTable<Row>(rows: readonly Row[], columns: Columns<NoInfer<Row>>): CsvLine[] {
  return [Object.keys(columns), ...csvRows(rows, Object.values(columns))]
}

/** Returns lines without a header, for lists that share a header. */
export function csvRows<Row>(rows: readonly Row[], columns: ColumnLike<NoInfer<Row>>[]): CsvLine[] {
  const readers = columns.map((like) => toColumn(like).csv)
  return rows.map((row, place) => readers.map((read) => read(row, place)))
}
