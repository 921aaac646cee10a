/*
 * Shows how many scans a user has left this month, or that the account is unlimited, and provides
 * the notice for a used-up allowance. The caller decides who is unlimited and passes it in; the
 * auth context is read just to choose between the two admin badges.
 */
import { CrownIcon, InfinityIcon, LockIcon, ShieldIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { FREE_SCANS_PER_MONTH, type PregradeUsage } from '@/lib/collector/pregrade/scans/allowance'

export const RESET_NOTE = 'Monthly AI Pre-Grade scans reset every month.'

type UsageBoxProps = { usage: PregradeUsage | undefined; isLoading: boolean; isUnlimited: boolean }

export function UsageBox(props: UsageBoxProps) {
  const { isSuperAdmin } = useAuth()
  return (
    <Panel className="flex items-center justify-between gap-3">
      <div>
        <p className="text-ink-faint text-sm">
          {props.isUnlimited ? 'Calibration access' : 'Free scans this month'}
        </p>
        <p className="price flex items-center gap-1.5 text-xl">
          <ScansLeft {...props} />
        </p>
      </div>
      {props.isUnlimited ? (
        <Badge tone="gold">
          {isSuperAdmin ? <CrownIcon aria-hidden /> : <ShieldIcon aria-hidden />}
          {isSuperAdmin ? 'Super Admin' : 'Admin'}
        </Badge>
      ) : (
        <div className="text-end">
          <p className="text-ink-faint text-sm">Resets</p>
          <p className="font-semibold">Monthly</p>
        </div>
      )}
    </Panel>
  )
}

function ScansLeft({ usage, isLoading, isUnlimited }: UsageBoxProps) {
  // Checked first, so even an unlimited account shows the ellipsis until loading ends.
  if (isLoading) return '…'
  if (isUnlimited)
    return (
      <>
        <InfinityIcon aria-hidden className="size-5" />
        Unlimited
      </>
    )
  // Without usage data, as after a failed request, this shows the full free allowance. `??` keeps
  // a remaining count of 0, so a used-up limit of 5 reads "0 / 5".
  return `${usage?.remaining ?? FREE_SCANS_PER_MONTH} / ${usage?.limit ?? FREE_SCANS_PER_MONTH}`
}

export function LimitNotice({ limit }: { limit: number }) {
  return (
    <Notice tone="warn" icon={LockIcon}>
      <p className="font-semibold">You've used your {limit} free AI Pre-Grade scans this month.</p>
      <p>{RESET_NOTE}</p>
    </Notice>
  )
}
