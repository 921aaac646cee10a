/**
 * Many rows for one write, all with the same columns and none of them undefined.
 *
 * Given a list, the client collects its columns in quadratic time, and a thousand rows hold up the whole server for
 * seconds. Anything else it sends as it is, and the backend takes the columns from the first row.
 */
export const uniformRows = <Row>(rows: Row[]) => ({ toJSON: () => rows }) as unknown as Row[]
