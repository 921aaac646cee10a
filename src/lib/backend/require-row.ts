export type Change = { throwOnError(): PromiseLike<{ data: unknown[] }> }

/** For a write that asks its rows back: row-level security refuses one by leaving the row out, without an error. */
export async function requireRow(change: Change, refusal: string) {
  const { data } = await change.throwOnError()
  if (data.length === 0) throw new Error(refusal)
}

/** For an insert that names another row: row-level security refuses it when that one is gone or hidden. */
export function explainRefusal(error: { message: string }, whenGone: string): Error {
  if (error.message.includes('row-level security')) return new Error(whenGone)
  return error instanceof Error ? error : new Error(error.message)
}
