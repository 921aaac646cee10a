import { TrustMetrics } from '@/components/sellers/trust/TrustMetrics'
import { TrustTierBadge } from '@/components/sellers/trust/TrustTierBadge'
import { UserBadges } from '@/components/sellers/trust/UserBadges'
import { ShowcaseTab } from './ShowcaseTab'

/** The tab of a member's own dashboard: the badges and figures they have earned, above their showcase. */
export function ProfileShowcaseTab({ userId }: { userId: string }) {
  return (
    <div className="grid grid-cols-1 gap-4">
      <div className="flex flex-wrap items-center gap-1.5 empty:hidden [&>div]:contents">
        <TrustTierBadge userId={userId} />
        <UserBadges userId={userId} />
      </div>
      <TrustMetrics userId={userId} />
      <ShowcaseTab userId={userId} editable />
    </div>
  )
}
