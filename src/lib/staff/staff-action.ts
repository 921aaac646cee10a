import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type Change, requireRow } from '@/lib/backend/require-row'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'

/** What a button on the staff's pages does. */
export type StaffAction<Result = unknown> = {
  /** Throws when the change is refused. */
  write: () => PromiseLike<Result>
  success: string | ((result: Result) => string)
  /** The queries to refetch afterwards, each by the first part of its key. */
  stale: readonly string[]
}

/**
 * `run` shows an action's outcome in a toast and returns whether it succeeded. Null is an action that staff
 * have cancelled.
 */
export function useStaffAction() {
  const queryClient = useQueryClient()
  const [running, setRunning] = useState(0)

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
      // Also after a refusal: most often a colleague was faster, and the list does not show their change yet.
      // Not awaited, so that staff can go on with the next row.
      for (const key of stale) void queryClient.invalidateQueries({ queryKey: [key] })
    }
    return true
  }

  return { run, isRunning: running > 0 }
}

/** Throws if no row matches. Decisions also filter by the status seen, so as not to overrule a colleague. */
export const requireChange = (thing: string, change: Change) =>
  requireRow(change, `This ${thing} has changed since you saw it, or you may not change it.`)

/** Logs a change after it was saved. Errors are ignored, since the change stands without its log entry. */
export async function logAdminAction(action: string, targetType: string, targetId: string) {
  await supabase.rpc('log_admin_action', { _action: action, _target_type: targetType, _target_id: targetId })
}
