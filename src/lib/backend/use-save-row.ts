import { type UseMutationOptions, useMutation } from '@tanstack/react-query'
import { useRef } from 'react'
import { toast } from '@/lib/base/toast'
import { type Draft, type SaveAttempt, startDraft, startSaveAttempt } from './add-row'

type SaveRowOptions<Result, Values, Context> = Omit<
  UseMutationOptions<Result, Error, Values, Context>,
  'mutationFn'
> & {
  /**
   * Must save a new row with `row.store`, and read the form only from `values`, which are compared to detect
   * changes.
   */
  mutationFn: (values: Values, row: SaveAttempt) => Promise<Result>
  /** The toast's text after saving. */
  success?: string | ((result: Result, values: Values) => string)
  /**
   * Returns what the form is about, if it serves many listings, sellers or decks. A different value means
   * another row, not a retry.
   */
  about?: (values: Values) => string
  /**
   * For rows that can exist only once or can't be undone: if an earlier attempt was saved, the form counts as
   * saved, even if the user has changed it in the meantime.
   */
  isFinal?: boolean
}

const WITHOUT_CHANGES = 'Your first attempt went through, without your later changes.'

/**
 * `useMutation` for a form that saves a row, usually a new one. The row's id is generated here, so retries
 * can't add it twice. If no response ever arrives, the next submit uses the same id. If the new row turns out
 * to be saved already, that submit doesn't change it.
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
      const current = next.current
      const content = describe(values)
      const row = startSaveAttempt(current.draft, content)
      const result = await mutationFn(values, row)
      if (next.current === current) next.current = null

      const { storedBefore } = row
      if (storedBefore === undefined) {
        if (success) toast.success(typeof success === 'string' ? success : success(result, values))
      } else if (storedBefore === content) {
        toast.success('Your first attempt went through.')
      } else if (isFinal) {
        toast.success(WITHOUT_CHANGES)
      } else {
        // The user may mean the changed form as a second post.
        throw new Error(`${WITHOUT_CHANGES} Submit again to send this version.`)
      }
      return result
    },
  })
}

/** Returns a form's values as text, files included, to compare them. */
const describe = (values: unknown) =>
  JSON.stringify(values, (_key, value) =>
    value instanceof File ? [value.name, value.size, value.lastModified] : value,
  ) ?? ''
