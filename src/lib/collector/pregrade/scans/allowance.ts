/** The database functions for `pregrade_scans` contain the same number, to limit direct API calls. */
export const FREE_SCANS_PER_MONTH = 5

export type PregradeUsage = {
  used: number
  /** Infinite for admins, like `limit`. */
  remaining: number
  limit: number
  monthKey: string
  resetsAt: string
  unlimited: boolean
}

/** Returns the month in UTC, such as "2025-07". */
export const currentMonthKey = (now: Date) => now.toISOString().slice(0, 7)

export const nextMonthResetIso = (now: Date) =>
  new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + 1)).toISOString()

export function describeUsage(
  { used, unlimited }: Pick<PregradeUsage, 'used' | 'unlimited'>,
  now: Date,
): PregradeUsage {
  const limit = unlimited ? Number.POSITIVE_INFINITY : FREE_SCANS_PER_MONTH
  return {
    used,
    remaining: Math.max(0, limit - used),
    limit,
    monthKey: currentMonthKey(now),
    resetsAt: nextMonthResetIso(now),
    unlimited,
  }
}
