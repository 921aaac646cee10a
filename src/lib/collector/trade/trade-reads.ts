// A trade can always be priced by hand, so a failed read is logged and counts as nothing found.

export async function rowsOf<Row>(read: PromiseLike<{ data: Row[] | null; error: unknown }>): Promise<Row[]> {
  const { data, error } = await read
  if (error) logFailedRead(error)
  return data ?? []
}

export async function countOf(read: PromiseLike<{ count: number | null; error: unknown }>): Promise<number> {
  const { count, error } = await read
  if (error) logFailedRead(error)
  return count ?? 0
}

export function logFailedRead(error: unknown): null {
  console.error('[trade] a read failed:', error)
  return null
}

export const HEAD_COUNT = { count: 'exact', head: true } as const
