import { type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { useRef } from 'react'
import { newId } from '@/lib/base/new-id'

const REFUSED = '42501'
const EXISTS = '23505'

type Answer = PromiseLike<{
  data: unknown[] | null
  error: { code: string; message: string } | null
}>

type Steps = {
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

/**
 * A connection may break after a row was stored and before its answer has arrived. The page then says that it failed,
 * and the member presses again, perhaps with something corrected. All these tries share one id.
 */
export function prepareRow(): NewRow {
  const id = newId()
  let isTried = false
  const isCorrected = async ({ correct }: Steps) => {
    const { data, error } = await correct()
    if (error && error.code !== REFUSED) throw new Error(error.message)
    return Boolean(data?.length)
  }
  return {
    id,
    async store(steps) {
      // Before the insert, whose rules may refuse what is there already: "You have a bid on this."
      if (isTried && (await isCorrected(steps))) return
      isTried = true
      const { error } = await steps.insert()
      if (!error) return
      if (error.code !== EXISTS || !error.message.includes('_pkey')) throw new Error(error.message)
      // An earlier try has arrived only now.
      if (!(await isCorrected(steps))) throw new StoredBefore()
    },
  }
}

type AddRowOptions<Result, Values, Context> = Omit<
  UseMutationOptions<Result, Error, Values, Context>,
  'mutationFn'
> & {
  mutationFn: (values: Values, row: NewRow) => Promise<Result>
  /** What makes the next press another row, and no second try: a form may stay open while its listing changes. */
  about?: (values: Values) => string
}

/** `useMutation` for a form that adds a row: it keeps the row's id until everything is stored. */
export function useAddRow<Result, Values = void, Context = unknown>({
  mutationFn,
  about,
  ...options
}: AddRowOptions<Result, Values, Context>) {
  const next = useRef<{ subject?: string; row: NewRow }>(null)
  return useMutation({
    ...options,
    mutationFn: async (values: Values) => {
      const subject = about?.(values)
      if (!next.current || next.current.subject !== subject) next.current = { subject, row: prepareRow() }
      const tried = next.current
      try {
        const result = await mutationFn(values, tried.row)
        if (next.current === tried) next.current = null
        return result
      } catch (error) {
        if (error instanceof StoredBefore && next.current === tried) next.current = null
        throw error
      }
    },
  })
}
