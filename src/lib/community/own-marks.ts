import { explainRefusal } from '@/lib/backend/require-row'

const UNIQUE_VIOLATION = '23505'

/** Waits for the insert of a save, watch or follow. One that another tab or tile has made already is no error. */
export async function addMark(insert: PromiseLike<{ error: { code: string; message: string } | null }>) {
  const { error } = await insert
  if (error && error.code !== UNIQUE_VIOLATION) throw explainRefusal(error, 'This is no longer available.')
}
