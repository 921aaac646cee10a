import { newId } from '@/lib/base/new-id'
import type { Database } from './database-types'
import { isUnanswered, sendUntilAnswered } from './send-until-answered'
import { supabase } from './supabase'

type Table = keyof Database['public']['Tables']

/** What the database says of a second row with the same id, also through a server function. */
const STANDS_ALREADY = /violates unique constraint "\w+_pkey"/

/** A row that a form is about to add. It keeps its id until the page knows that it is stored. */
export type Draft = {
  readonly id: string
  /** What the form held when it was sent last, if the row may be stored since. */
  sent?: string
}

export const startDraft = (): Draft => ({ id: newId() })

/** One press on a form that adds a row. */
export type NewRow = {
  id: string
  /**
   * Sends the request that inserts the row under its id, and throws what goes wrong. While no answer comes, it is sent
   * again, so uploads and other work belong before it. Answers nothing when the row turns out to be stored.
   */
  store: <Answer>(table: Table, insert: () => PromiseLike<Answer>) => Promise<Answer | undefined>
  /** What an earlier press has stored, if that is why this one has changed nothing. */
  storedBefore?: string
}

/** `content` is what the form holds. */
export function pressForRow(draft: Draft, content: string): NewRow {
  const { id } = draft
  const row: NewRow = { id, store }

  async function store<Answer>(table: Table, insert: () => PromiseLike<Answer>) {
    const before = draft.sent
    if (before !== undefined && (await isStored(table, id))) {
      row.storedBefore = before
      return
    }
    draft.sent = content
    let tries = 0
    try {
      return await sendUntilAnswered(() => {
        tries++
        return insert()
      })
    } catch (error) {
      if (isUnanswered(error)) throw error
      // Perhaps refused because it is there: an answer got lost, or the first try was still under way.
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

/** Some tables, such as that of reports, show nobody but staff what is stored. */
async function isStored(table: Table, id: string) {
  const { data } = await sendUntilAnswered(() =>
    supabase
      .from(table as 'events')
      .select('id')
      .eq('id', id)
      .throwOnError(),
  )
  return data.length > 0
}
