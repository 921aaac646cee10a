import { type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { useRef } from 'react'
import { toast } from '@/lib/base/toast'
import { type Draft, type NewRow, pressForRow, startDraft } from './add-row'

type SaveRowOptions<Result, Values, Context> = Omit<
  UseMutationOptions<Result, Error, Values, Context>,
  'mutationFn'
> & {
  /** Stores the row with `row.store`. Reads the form from `values` alone: they tell whether it was changed since. */
  mutationFn: (values: Values, row: NewRow) => Promise<Result>
  /** The toast. */
  success?: string | ((result: Result, values: Values) => string)
  /** What makes the next press another row, and no second try: one form may serve many listings, sellers or decks. */
  about?: (values: Values) => string
  /**
   * For what there is one of, or what nobody can take back: if an earlier press was stored, the form leads there,
   * whatever it holds by now.
   */
  isFinal?: boolean
}

const STORED_BEFORE = 'Your first try was stored after all'

/**
 * `useMutation` for a form that saves a row, usually a new one. Each press has an id for it, so however often it is sent,
 * there is one. If no answer comes in the end, the next press has the same id. It changes nothing of a row that is there.
 */
export function useSaveRow<Result, Values = void, Context = unknown>({
  mutationFn,
  success,
  about,
  isFinal = false,
  ...options
}: SaveRowOptions<Result, Values, Context>) {
  const next = useRef<{ subject?: string; draft: Draft }>(null)
  return useMutation({
    ...options,
    mutationFn: async (values: Values) => {
      const subject = about?.(values)
      if (!next.current || next.current.subject !== subject) next.current = { subject, draft: startDraft() }
      const pressed = next.current
      const content = describe(values)
      const row = pressForRow(pressed.draft, content)
      const result = await mutationFn(values, row)
      if (next.current === pressed) next.current = null

      const { storedBefore } = row
      if (storedBefore === undefined) {
        if (success) toast.success(typeof success === 'string' ? success : success(result, values))
      } else if (storedBefore === content || isFinal) {
        toast.success(`${STORED_BEFORE}.`)
      } else {
        // It may well be the next post.
        throw new Error(`${STORED_BEFORE}, as it was then. To store this as well, send it once more.`)
      }
      return result
    },
  })
}

/** Files by what tells them apart. */
const describe = (values: unknown) =>
  JSON.stringify(values, (_key, value) =>
    value instanceof File ? [value.name, value.size, value.lastModified] : value,
  ) ?? ''
