import { isDeepStrictEqual } from 'node:util'

/**
 * Whether a row contains these values. A save that is refused because the row has changed can then count as
 * done: it was the same save before, whose response got lost.
 */
export const isSavedAlready = <Row extends object>(row: Row, values: Partial<Row>) =>
  Object.entries(values).every(([column, value]) => isDeepStrictEqual(row[column as keyof Row], value))
