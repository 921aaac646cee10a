/** The backend's limit of rows per response. The response doesn't tell whether rows were left out. */
const ROWS_PER_READ = 1000

/** Ids are sent in the URL, whose length is limited. */
const IDS_PER_READ = 100

/** The error code of a counted read that starts after the last row. */
const BEHIND_THE_END = 'PGRST103'

/** A read that lacks only its range. Its order must end with a unique key, or pages repeat and skip rows. */
type OrderedRead<Row> = {
  range(first: number, last: number): { throwOnError(): PromiseLike<{ data: Row[]; count: number | null }> }
}

type Window = { offset?: number; limit?: number }

/** Returns all rows of a read, or those of a window, in as many requests as needed. Throws if one fails. */
export async function readAll<Row>(read: () => OrderedRead<Row>, window?: Window): Promise<Row[]> {
  return (await readCounted(read, window)).rows
}

/**
 * Like `readAll`, but for a read with `{ count: 'exact' }`: `total` also counts the rows outside the window.
 * It may be 0 if the window starts after the last row.
 */
export async function readCounted<Row>(
  read: () => OrderedRead<Row>,
  { offset = 0, limit = Infinity }: Window = {},
): Promise<{ rows: Row[]; total: number }> {
  const rows: Row[] = []
  for (;;) {
    const first = offset + rows.length
    const wanted = Math.min(ROWS_PER_READ, limit - rows.length)
    const { data, count } = await readRange(read(), first, first + wanted - 1)
    rows.push(...data)
    if (data.length < wanted || rows.length === limit || offset + rows.length === count) {
      return { rows, total: count ?? rows.length }
    }
  }
}

/**
 * Returns every row that belongs to one of the ids. The read's order applies to the rows of each id, but not
 * to the whole list.
 */
export async function readAllByIds<Row>(
  ids: readonly string[],
  read: (ids: string[]) => OrderedRead<Row>,
): Promise<Row[]> {
  const distinct = [...new Set(ids)]
  const batches: Row[][] = []
  for (let start = 0; start < distinct.length; start += IDS_PER_READ) {
    batches.push(await readAll(() => read(distinct.slice(start, start + IDS_PER_READ))))
  }
  return batches.flat()
}

async function readRange<Row>(read: OrderedRead<Row>, first: number, last: number) {
  try {
    return await read.range(first, last).throwOnError()
  } catch (error) {
    if ((error as { code?: string }).code === BEHIND_THE_END) return { data: [], count: null }
    throw error
  }
}
