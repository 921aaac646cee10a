import { Link } from '@tanstack/react-router'
import type { Sale } from '@/lib/deals/sales/sale-queries'

/** The other party of a sale, who may have left since. */
export function PartyLink({ party }: { party: Sale['seller'] }) {
  if (!party) return '@User'
  return (
    <Link to="/seller/$id" params={{ id: party.id }} className="link wrap-anywhere">
      @{party.username}
    </Link>
  )
}
