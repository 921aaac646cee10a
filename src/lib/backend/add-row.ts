import { newId } from '@/lib/base/new-id'

const REFUSED = '42501'
const EXISTS = '23505'

type Answer = PromiseLike<{
  data: unknown[] | null
  error: { code: string; message: string } | null
}>

export type Steps = {
  /** Adds the row under the id. */
  insert: () => Answer
  /**
   * Changes the row of an earlier try to what the form holds now, and asks its id back. For rows that nobody may change
   * it reads the id of the one that says the same.
   */
  correct: () => Answer
}

/** The row that a form is about to add. */
export type NewRow = {
  id: string
  /** Stores the row once, however often it is called. */
  store: (steps: Steps) => Promise<void>
}

class StoredBefore extends Error {
  override message =
    'Your first try was stored after all, as it was then. Look at it before you send this, too.'
}

/** Server functions pass on no more than the message. */
export const isStoredBefore = (error: unknown) =>
  error instanceof Error && error.message === new StoredBefore().message

/** For one try, with the id that the form has sent along. */
export async function storeOnce(steps: Steps) {
  const { error } = await steps.insert()
  if (!error) return
  if (error.code !== EXISTS || !error.message.includes('_pkey')) throw new Error(error.message)
  if (!(await isCorrected(steps))) throw new StoredBefore()
}

async function isCorrected({ correct }: Steps) {
  const { data, error } = await correct()
  if (error && error.code !== REFUSED) throw new Error(error.message)
  return Boolean(data?.length)
}

/**
 * A connection may break after a row was stored and before its answer has arrived. The page then says that it failed,
 * and the member presses again, perhaps with something corrected. All these tries share one id.
 */
export function prepareRow(): NewRow {
  let isTried = false
  return {
    id: newId(),
    async store(steps) {
      // Before the insert, whose rules may refuse what is there already: "You have a bid on this."
      if (isTried && (await isCorrected(steps))) return
      isTried = true
      await storeOnce(steps)
    },
  }
}
