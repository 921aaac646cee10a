export type Change = { throwOnError(): PromiseLike<{ data: unknown[] }> }

/** Throws if a write returned no row: RLS skips a row that the caller may not change, without an error. */
export async function requireRow(change: Change, refusal: string) {
  const { data } = await change.throwOnError()
  if (data.length === 0) throw new Error(refusal)
}

/**
 * Returns a clear error for an insert that refers to another row: RLS rejects it if that row is gone or
 * hidden.
 */
export function explainRefusal(error: { message: string }, whenGone: string): Error {
  if (error.message.includes('row-level security')) return new Error(whenGone)
  return error instanceof Error ? error : new Error(error.message)
}
