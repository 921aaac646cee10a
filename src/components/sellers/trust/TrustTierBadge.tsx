import { useQuery } from '@tanstack/react-query'
import { CrownIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { trustStatsQuery } from '@/lib/sellers/trust/trust-queries'
import { TIER_META } from './trust-meta'

/** The tier that a member has earned, if any. If `tier` is passed, nothing is fetched. */
export function TrustTierBadge({ userId, tier }: { userId: string; tier?: string }) {
  const { data: stats } = useQuery(trustStatsQuery(tier ? '' : userId))
  const meta = TIER_META[tier ?? stats?.trust_tier ?? '']
  if (!meta) return null
  return (
    <Badge className={`whitespace-nowrap ${meta.className}`}>
      <CrownIcon aria-hidden />
      {meta.label}
    </Badge>
  )
}
