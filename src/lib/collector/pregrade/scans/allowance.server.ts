import type { Caller } from '@/lib/backend/caller'
import { currentMonthKey, describeUsage, type PregradeUsage } from './allowance'

/** Whether the caller is an admin or super admin, not just a moderator. A failed read counts as no. */
export async function isCalibrationStaff({ supabase, userId }: Caller): Promise<boolean> {
  const { data: roles } = await supabase
    .from('user_roles')
    .select('role')
    .eq('user_id', userId)
    .in('role', ['admin', 'super_admin'])
  return Boolean(roles?.length)
}

export async function readUsage(caller: Caller, now = new Date()): Promise<PregradeUsage> {
  if (await isCalibrationStaff(caller)) return describeUsage({ used: 0, unlimited: true }, now)
  // Deleted scans count too.
  const { count } = await caller.supabase
    .from('pregrade_scans')
    .select('id', { count: 'exact', head: true })
    .match({ user_id: caller.userId, month_key: currentMonthKey(now), scan_type: 'free' })
    .throwOnError()
  return describeUsage({ used: count ?? 0, unlimited: false }, now)
}

/**
 * Reserves one scan of the allowance while it runs, so that concurrent scans can't share the last one. The
 * reservation ends with the scan, even if that fails.
 */
export async function withReservedScan<Result>(
  { supabase }: Caller,
  scan: (callId: string) => Promise<Result>,
): Promise<Result> {
  const { data: call_id } = await supabase.rpc('start_pregrade_call', { is_scan: true }).throwOnError()
  try {
    return await scan(call_id)
  } finally {
    const { error } = await supabase.rpc('end_pregrade_call', { call_id })
    if (error) console.error('[pregrade] scan_not_given_back', { error: error.message })
  }
}

export const countOneMore = (usage: PregradeUsage) =>
  describeUsage({ ...usage, used: usage.used + 1 }, new Date())

/** Uses up a free scan without running an analysis. */
export async function consumeScan(caller: Caller): Promise<PregradeUsage> {
  const usage = await readUsage(caller)
  if (usage.unlimited) return usage
  await caller.supabase.from('pregrade_scans').insert({ metadata: {} }).throwOnError()
  return countOneMore(usage)
}
