/*
 * Lists sellers who need staff's attention, each as a panel that leads to the seller's page.
 * `asChild` lends the panel's look to the link itself, so the whole surface can be clicked. The
 * list has no actions of its own. The badges don't depend on one another, so a seller can have
 * several at once.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { ShieldAlertIcon } from 'lucide-react'
import { CardRow } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { suspiciousSellersQuery } from '@/lib/sellers/trust/trust-signal-queries'
import { displayNameOf } from '@/lib/staff/display-name-of'

export function SuspiciousSellers() {
  const sellers = useQuery(suspiciousSellersQuery())
  // The strike badge tests `> 0` because React would print a bare 0 if the count itself stood
  // before `&&`.
  return (
    <StaffList query={sellers} keyOf={byId} empty="No suspicious sellers.">
      {(seller) => (
        <Panel
          asChild
          className="flex flex-wrap items-center gap-x-3 gap-y-2 transition-colors duration-150 hover:bg-raised"
        >
          <Link to="/seller/$id" params={{ id: seller.id }}>
            <ShieldAlertIcon aria-hidden className="size-5 shrink-0 text-bad" />
            <div className="min-w-32 flex-1">
              <p className="truncate font-semibold">{displayNameOf(seller, seller.id)}</p>
              <p className="truncate text-ink-faint text-sm">@{seller.username}</p>
            </div>
            <CardRow className="gap-1.5">
              {seller.banned && <Badge tone="bad">Banned</Badge>}
              {seller.reputation_flagged && <Badge tone="warn">Flagged</Badge>}
              {seller.strike_count > 0 && <Badge tone="bad">{seller.strike_count} strikes</Badge>}
            </CardRow>
          </Link>
        </Panel>
      )}
    </StaffList>
  )
}
