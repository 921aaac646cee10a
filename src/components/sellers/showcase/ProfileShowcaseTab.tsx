import { TrustMetrics } from '@/components/sellers/trust/TrustMetrics'
import { TrustTierBadge } from '@/components/sellers/trust/TrustTierBadge'
import { UserBadges } from '@/components/sellers/trust/UserBadges'
import { ShowcaseTab } from './ShowcaseTab'

/** On the own dashboard: what the member has earned, above what they show. */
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
