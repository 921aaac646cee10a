import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type Change, requireRow } from '@/lib/backend/require-row'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'

/** What stands behind one button of the staff's pages. */
export type StaffAction<Result = unknown> = {
  /** Throws when it is refused. */
  write: () => PromiseLike<Result>
  success: string | ((result: Result) => string)
  /** The reads that it makes stale, each by the first word of its key. */
  stale: readonly string[]
}

/** `run` says how an action went and answers whether it was done. Null is an action that staff have called off. */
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
      // Also after a refusal: most often somebody else was faster, and the list still shows what they have changed.
      // Not awaited: meanwhile, staff go on with the next row.
      for (const key of stale) void queryClient.invalidateQueries({ queryKey: [key] })
    }
    return true
  }

  return { run, isRunning: running > 0 }
}

/** A decision also filters by the status that staff saw, so that it leaves out a row decided by somebody else since. */
export const requireChange = (thing: string, change: Change) =>
  requireRow(change, `This ${thing} has changed since you saw it, or you may not change it.`)

/** For after a write, which stands whether or not the log takes it: the answer is not looked at. */
export async function logAdminAction(action: string, targetType: string, targetId: string) {
  await supabase.rpc('log_admin_action', { _action: action, _target_type: targetType, _target_id: targetId })
}
