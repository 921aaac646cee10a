import { type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { useRef } from 'react'
import { isStoredBefore, type NewRow, prepareRow } from './add-row'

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
        if (isStoredBefore(error) && next.current === tried) next.current = null
        throw error
      }
    },
  })
}
