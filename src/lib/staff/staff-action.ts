import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type Change, requireRow } from '@/lib/backend/require-row'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'

/** An action that a button on the staff's pages runs. */
export type StaffAction<Result = unknown> = {
  /** Throws if the change fails. */
  write: () => PromiseLike<Result>
  success: string | ((result: Result) => string)
  /** The queries to refetch afterwards, each by the first part of its key. */
  stale: readonly string[]
}

/**
 * `run` performs an action, shows its outcome in a toast and returns whether it succeeded. It ignores null,
 * which stands for an action that staff have cancelled. `isOutdated` lasts until the page shows the result:
 * before that, another click would repeat the action.
 */
export function useStaffAction() {
  const queryClient = useQueryClient()
  const [running, setRunning] = useState(0)
  const [refetching, setRefetching] = useState(0)

  async function run<Result>(action: StaffAction<Result> | null): Promise<boolean> {
    if (!action) return false
    const { write, success, stale } = action
    setRunning((count) => count + 1)
    try {
      const result = await write()
      toast.success(typeof success === 'string' ? success : success(result))
    } catch (error) {
      toast.error((error as Error).message)
      return false
    } finally {
      setRunning((count) => count - 1)
      // Refetches after errors, too: usually a colleague was faster, and the list doesn't show their change
      // yet. Not awaited, so that staff can go on with the next row.
      setRefetching((count) => count + 1)
      void Promise.all(stale.map((key) => queryClient.invalidateQueries({ queryKey: [key] }))).then(() =>
        setRefetching((count) => count - 1),
      )
    }
    return true
  }

  return { run, isRunning: running > 0, isOutdated: running + refetching > 0 }
}

/**
 * Throws if no row matches. Decisions also filter by the status that staff saw, so that they don't overwrite
 * a colleague's decision.
 */
export const requireChange = (thing: string, change: Change) =>
  requireRow(change, `This ${thing} has changed since you saw it, or you may not change it.`)

/**
 * Throws if a colleague has changed the notes since they were shown, unless an earlier attempt has saved the
 * new ones already. A condition of the write can't check this, since no client may read the column.
 */
export function requireSameNotes(seen: string, saved: string | null | undefined, next: string) {
  if (![seen, next].includes(saved ?? ''))
    throw new Error('These notes have changed since you opened them. Copy your text and open them again.')
}

/** Logs a change after it was saved. Errors are ignored, since the change stands without its log entry. */
export async function logAdminAction(action: string, targetType: string, targetId: string) {
  await supabase.rpc('log_admin_action', { _action: action, _target_type: targetType, _target_id: targetId })
}
