import { Link } from '@tanstack/react-router'
import { MessageCircleIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { php } from '@/lib/collector/portfolio/figures'
import type { PublicShare } from '@/lib/collector/portfolio/share/public-share.server'
import { BadgeRow } from '../CardSummary'

/** Hidden if contact is enabled, but the owner has neither said how to reach them nor how they sell. */
export function ContactSellerCard({ share, owner }: PublicShare) {
  return (
    <Panel className="grid grid-cols-1 gap-2.5 has-[>:only-child:empty]:hidden">
      {!share.contactEnabled ? (
        <Button variant="ghost" asChild>
          <Link to="/login">
            <MessageCircleIcon aria-hidden />
            Sign in to contact seller on Holvane
          </Link>
        </Button>
      ) : owner?.id ? (
        <Button variant="main" asChild>
          <Link to="/messages/$peerId" params={{ peerId: owner.id }}>
            <MessageCircleIcon aria-hidden />
            Contact Seller
          </Link>
        </Button>
      ) : (
        // Not a button: the owner hides their profile, so only their note can say how to reach them.
        share.contactNote && (
          <h2 className="flex items-center gap-2 text-base">
            <MessageCircleIcon aria-hidden className="size-5 text-ink-soft" />
            Contact Seller
          </h2>
        )
      )}
      <BadgeRow className="empty:hidden">
        {share.askingPricePhp !== null && <Badge tone="gold">Asking {php(share.askingPricePhp)}</Badge>}
        {share.sellIndividually && <Badge>Sells individually</Badge>}
        {share.sellAsBundle && <Badge>Sells as bundle</Badge>}
      </BadgeRow>
      {share.contactNote && <p className="wrap-anywhere whitespace-pre-line text-md">{share.contactNote}</p>}
    </Panel>
  )
}
