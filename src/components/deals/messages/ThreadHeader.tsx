import { Link } from '@tanstack/react-router'
import { ChevronLeftIcon } from 'lucide-react'
import { SafeBackLink } from '@/components/app/shell/BackNavigation'
import { TrustIndicators } from '@/components/sellers/trust/TrustIndicators'
import { TrustTierBadge } from '@/components/sellers/trust/TrustTierBadge'
import { UserBadges } from '@/components/sellers/trust/UserBadges'
import { VerifiedBadge } from '@/components/sellers/trust/VerifiedBadge'
import { Avatar } from '@/components/ui/avatar'
import type { Pair } from '@/lib/deals/messages/message-queries'

type ThreadHeaderProps = {
  pair: Pair
  name: string
  peer: { avatar_url: string | null; verified: boolean } | null | undefined
}

/** The other member of the conversation. */
export function ThreadHeader({ pair: { userId, peerId }, name, peer }: ThreadHeaderProps) {
  return (
    <header className="flex min-h-14 shrink-0 items-center gap-1 border-line/60 border-b pr-4 pl-1">
      <SafeBackLink
        fallback="/messages"
        ariaLabel="Back"
        className="grid size-11 shrink-0 place-items-center rounded-md text-ink-soft hover:text-ink"
      >
        <ChevronLeftIcon aria-hidden className="size-6" />
      </SafeBackLink>
      <div className="relative flex min-w-0 flex-1 items-center gap-2.5 py-1.5">
        <Avatar name={name} src={peer?.avatar_url} />
        <div className="min-w-0">
          <div className="flex items-center gap-1.5 *:not-first:shrink-0">
            <h1 className="truncate text-base">
              {/* The link covers the row instead of wrapping it: a link can't contain the badges' button. */}
              <Link
                to="/seller/$id"
                params={{ id: peerId }}
                className="outline-none after:absolute after:inset-0 after:rounded-sm focus-visible:after:outline-2 focus-visible:after:outline-gold"
              >
                {name}
              </Link>
            </h1>
            {peer?.verified && <VerifiedBadge />}
          </div>
          {/* Shows one line of badges; the member's page has all. The padding keeps touch areas whole. */}
          <div className="-mt-2.5 -mb-3 flex max-h-11 flex-wrap items-start gap-x-1 gap-y-3.5 overflow-y-clip py-3 empty:hidden [&>div]:contents">
            <TrustTierBadge userId={peerId} />
            <UserBadges userId={peerId} compact />
            <TrustIndicators userId={peerId} peerId={userId} />
          </div>
        </div>
      </div>
    </header>
  )
}
