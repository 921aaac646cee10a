/**
 * Wraps many rows for one write. They must all have the same columns, and no undefined values.
 *
 * The client collects the columns of an array in quadratic time, and a thousand rows block the whole server
 * for seconds. It sends any other value as it is, and the backend takes the columns from the first row.
 */
export const uniformRows = <Row>(rows: Row[]) => ({ toJSON: () => rows }) as unknown as Row[]
