import { newId } from '@/lib/base/new-id'
import type { Database } from './database-types'
import { isOutcomeUnknown, sendWithRetries } from './send-with-retries'
import { supabase } from './supabase'

type Table = keyof Database['public']['Tables']

/** Matches the database's error for a second row with the same id, even if a server function passes it on. */
const STANDS_ALREADY = /violates unique constraint "\w+_pkey"/

/** A row that a form is about to add. It keeps its id until the page knows that the row is stored. */
export type Draft = {
  readonly id: string
  /** The form's content when it was last sent. Only set while the row may have been stored. */
  sent?: string
}

export const startDraft = (): Draft => ({ id: newId() })

/** One attempt to save a new row. */
export type SaveAttempt = {
  id: string
  /**
   * Sends the request that inserts the row under its id, and throws its errors. The request is retried while
   * no response arrives, so finish uploads and other work first. Returns `undefined` if the row turns out to
   * be stored already.
   */
  store: <Answer>(table: Table, insert: () => PromiseLike<Answer>) => Promise<Answer | undefined>
  /** The content that an earlier attempt has stored. Only set if this attempt therefore changed nothing. */
  storedBefore?: string
}

export function startSaveAttempt(draft: Draft, content: string): SaveAttempt {
  const { id } = draft
  const row: SaveAttempt = { id, store }

  async function store<Answer>(table: Table, insert: () => PromiseLike<Answer>) {
    const before = draft.sent
    if (before !== undefined && (await isStored(table, id))) {
      row.storedBefore = before
      return
    }
    draft.sent = content
    let tries = 0
    try {
      return await sendWithRetries(() => {
        tries++
        return insert()
      })
    } catch (error) {
      if (isOutcomeUnknown(error)) throw error
      // The row may exist already: an earlier response got lost, or the first attempt was still running.
      if (STANDS_ALREADY.test((error as Error).message)) {
        if (tries === 1) draft.sent = row.storedBefore = before
        return
      }
      if (tries > 1 && (await isStored(table, id))) return
      draft.sent = undefined
      throw error
    }
  }

  return row
}

/** Whether the caller can find the row. Some tables, such as that of reports, can only be read by staff. */
async function isStored(table: Table, id: string) {
  const { data } = await sendWithRetries(() =>
    supabase
      .from(table as 'events')
      .select('id')
      .eq('id', id)
      .throwOnError(),
  )
  return data.length > 0
}
