/**
 * Wraps many rows for one write. They must all have the same columns, and none undefined.
 *
 * The client collects the columns of an array in quadratic time, and a thousand rows block the whole server
 * for seconds. Anything else it sends as it is, and the backend takes the columns from the first row.
 */
export const uniformRows = <Row>(rows: Row[]) => ({ toJSON: () => rows }) as unknown as Row[]
