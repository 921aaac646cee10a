import type { Caller } from '@/lib/backend/caller'
import { MONTHLY_LIMIT_REACHED } from '../failure-messages'
import { currentMonthKey, describeUsage, type PregradeUsage } from './allowance'

/** Admins and super admins, not moderators. Whoever cannot be shown to be one is none. */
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

/** Saves asking the AI for a scan that the database would refuse. */
export async function requireAllowance(caller: Caller): Promise<PregradeUsage> {
  const usage = await readUsage(caller)
  if (usage.remaining === 0) throw new Error(MONTHLY_LIMIT_REACHED)
  return usage
}

export const countOneMore = (usage: PregradeUsage) =>
  describeUsage({ ...usage, used: usage.used + 1 }, new Date())

/** Spends a free scan without an analysis. */
export async function consumeScan(caller: Caller): Promise<PregradeUsage> {
  const usage = await requireAllowance(caller)
  if (usage.unlimited) return usage
  await caller.supabase.from('pregrade_scans').insert({ metadata: {} }).throwOnError()
  return countOneMore(usage)
}
