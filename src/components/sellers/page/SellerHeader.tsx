/*
 * Builds the top of a seller's page: avatar, names, badges, a line of facts and the follow button.
 * The profile row is passed down from `SellerHeader`, while the avatar and the fact line fetch
 * what changes more often, each through its own hooks. Those parts can therefore appear later than
 * the names without holding them back. Who is looking decides whether the trust indicators and the
 * follow button are rendered.
 */
import { useQuery } from '@tanstack/react-query'
import { ClockIcon, MapPinIcon, StarIcon } from 'lucide-react'
import { SellerTierBadge } from '@/components/sellers/trust/SellerTierBadge'
import { TrustIndicators } from '@/components/sellers/trust/TrustIndicators'
import { TrustTierBadge } from '@/components/sellers/trust/TrustTierBadge'
import { UserBadges } from '@/components/sellers/trust/UserBadges'
import { VerifiedBadge } from '@/components/sellers/trust/VerifiedBadge'
import { Avatar } from '@/components/ui/avatar'
import { Panel } from '@/components/ui/panel'
import type { Tables } from '@/lib/backend/database-types'
import { MINUTE } from '@/lib/base/time-units'
import { useSellerActivity, useSellerViewer } from '@/lib/sellers/page/use-seller-viewer'
import { timeAgo } from '@/lib/sellers/short-times'
import { trustStatsQuery } from '@/lib/sellers/trust/trust-queries'
import { FollowSellerButton } from './FollowSellerButton'

type Props = { seller: Tables<'profiles'> }

/**
 * The verified badge is added only for the tier `new`; a verified seller of another tier shows the
 * tier badge without it. The badge rows use `empty:hidden`, so they take no space when their
 * components render nothing.
 */
export function SellerHeader({ seller }: Props) {
  // `peerId` is needed to compare the seller with the viewer, so the trust indicators are left out
  // without it. The follow button depends on `isOwn` alone, and so stays visible to visitors who
  // aren't signed in.
  const { isOwn, peerId } = useSellerViewer(seller.id)
  return (
    <Panel asChild className="grid grid-cols-1 gap-3 rounded-lg p-4">
      <header>
        <div className="flex items-center gap-3.5">
          <SellerAvatar seller={seller} />
          <div className="grid min-w-0 grid-cols-1 gap-1">
            <h1 className="wrap-anywhere">{seller.display_name}</h1>
            <p className="truncate text-ink-soft text-md">@{seller.username}</p>
            <div className="flex flex-wrap items-center gap-1.5 empty:hidden">
              <TrustTierBadge userId={seller.id} />
              <SellerTierBadge tier={seller.seller_tier} size="md" />
              {seller.verified && seller.seller_tier === 'new' && <VerifiedBadge />}
            </div>
          </div>
        </div>
        <div className="flex flex-wrap items-center gap-1.5 empty:hidden *:contents">
          <UserBadges userId={seller.id} />
          {peerId && <TrustIndicators userId={seller.id} peerId={peerId} />}
        </div>
        <InfoLine seller={seller} />
        {!isOwn && <FollowSellerButton sellerId={seller.id} />}
      </header>
    </Panel>
  )
}

/**
 * The dot marks activity within the last 30 minutes: 29 minutes ago shows it, exactly 30 doesn't.
 * The age is worked out during rendering and no timer runs here, so the dot changes only when the
 * component renders again. `||` makes an empty display name fall back to the username as well.
 */
function SellerAvatar({ seller }: Props) {
  const lastActiveAt = useSellerActivity(seller.id)?.lastActiveAt
  return (
    <span className="relative flex shrink-0">
      <Avatar size="lg" name={seller.display_name || seller.username} src={seller.avatar_url} />
      {lastActiveAt && Date.now() - Date.parse(lastActiveAt) < 30 * MINUTE && (
        <span
          role="img"
          aria-label="Active now"
          title="Active now"
          className="absolute right-0.5 bottom-0.5 size-4 rounded-full bg-good ring-3 ring-surface"
        />
      )}
    </span>
  )
}

/**
 * The minimum height keeps room for one line, so the header doesn't grow when the first facts
 * arrive.
 */
function InfoLine({ seller }: Props) {
  // The same query as in `SellerFigures`, so both share one cache entry. Loaded stats without an
  // average show a dash in front of the review count, such as "— (0)".
  const { data: stats } = useQuery(trustStatsQuery(seller.id))
  // Missing activity leaves the entry out, whereas loaded activity without a `lastActiveAt` reads
  // "New seller".
  const activity = useSellerActivity(seller.id)
  return (
    <p className="flex min-h-5 flex-wrap gap-x-3.5 gap-y-1 text-ink-soft text-sm *:flex *:items-center *:gap-1 [&_svg]:size-3.5 [&_svg]:shrink-0">
      {stats && (
        <span className="tabular-nums">
          <StarIcon aria-label="Rating" className="fill-current text-gold" />
          {stats.avg_rating ? stats.avg_rating.toFixed(1) : '—'} ({stats.reviews_count})
        </span>
      )}
      {seller.location && (
        <span className="wrap-anywhere">
          <MapPinIcon aria-hidden />
          {seller.location}
        </span>
      )}
      {activity && (
        <span>
          <ClockIcon aria-hidden />
          {activity.lastActiveAt ? timeAgo(activity.lastActiveAt, Date.now()) : 'New seller'}
        </span>
      )}
    </p>
  )
}
