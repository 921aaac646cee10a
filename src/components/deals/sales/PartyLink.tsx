import { Link } from '@tanstack/react-router'
import type { Sale } from '@/lib/deals/sales/sale-queries'

/** A link to the other party of a sale, or plain text if their account no longer exists. */
export function PartyLink({ party }: { party: Sale['seller'] }) {
  if (!party) return '@User'
  return (
    <Link to="/seller/$id" params={{ id: party.id }} className="link wrap-anywhere">
      @{party.username}
    </Link>
  )
}
