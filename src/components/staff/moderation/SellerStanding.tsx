import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon } from 'lucide-react'
import { Avatar } from '@/components/ui/avatar'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import type { AdminListing } from '@/lib/staff/moderation/moderation-queries'

export function SellerStanding({ seller }: Pick<AdminListing, 'seller'>) {
  return (
    <Section title="Seller">
      {seller ? (
        <Panel asChild className="flex items-center gap-3 transition-colors duration-150 hover:bg-raised">
          <Link to="/seller/$id" params={{ id: seller.id }}>
            <Avatar name={seller.display_name} src={seller.avatar_url} />
            <div className="min-w-0 flex-1">
              <p className="flex flex-wrap items-center gap-1.5 font-semibold">
                <span className="truncate">{seller.display_name}</span>
                {seller.verified && <BadgeCheckIcon aria-label="Verified" className="size-4 text-good" />}
                {seller.banned && <Badge tone="bad">Banned</Badge>}
                {seller.shadow_banned && <Badge tone="bad">Shadow</Badge>}
                {seller.strike_count > 0 && (
                  <Badge tone="bad">
                    {seller.strike_count} {seller.strike_count === 1 ? 'strike' : 'strikes'}
                  </Badge>
                )}
              </p>
              <p className="truncate text-ink-soft text-sm">@{seller.username}</p>
            </div>
          </Link>
        </Panel>
      ) : (
        <p className="text-ink-soft">Seller profile unavailable</p>
      )}
    </Section>
  )
}
