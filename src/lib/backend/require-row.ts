export type Change = { throwOnError(): PromiseLike<{ data: unknown[] }> }

/** For a write that asks its rows back: row-level security refuses one by leaving the row out, without an error. */
export async function requireRow(change: Change, refusal: string) {
  const { data } = await change.throwOnError()
  if (data.length === 0) throw new Error(refusal)
}
