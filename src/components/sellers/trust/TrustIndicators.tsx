/*
 * Fetches the keys of a member's indicators and shows each as a badge.
 */
import { useQuery } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { trustIndicatorsQuery } from '@/lib/sellers/trust/trust-queries'
import { INDICATOR_META } from './trust-meta'

/** Badges from a member's deals and reviews. `peerId` is the signed-in viewer. */
export function TrustIndicators({ userId, peerId }: { userId: string; peerId?: string }) {
  // The empty default also covers loading and failure, so nothing is shown until there are keys.
  const { data: keys = [] } = useQuery(trustIndicatorsQuery(userId, peerId))
  if (keys.length === 0) return null
  // A key without an entry in `INDICATOR_META` still gets a badge, with the raw key as its text.
  return (
    <div className="flex flex-wrap gap-1.5">
      {keys.map((key) => (
        <Badge key={key} tone={INDICATOR_META[key]?.tone}>
          {INDICATOR_META[key]?.label ?? key}
        </Badge>
      ))}
    </div>
  )
}
