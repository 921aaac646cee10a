import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import type { Sale } from '@/lib/deals/sales/sale-queries'

type SoldItemLinkProps = { sale: Sale; className?: string; 'aria-label'?: string; children: ReactNode }

/** A link to the listing or the auction that was sold, or to the sale itself if that is gone. */
export function SoldItemLink({ sale, ...props }: SoldItemLinkProps) {
  if (sale.listing) return <Link to="/listing/$id" params={{ id: sale.listing.id }} {...props} />
  if (sale.auction) return <Link to="/auctions/$id" params={{ id: sale.auction.id }} {...props} />
  return <Link to="/sale-confirmation/$id" params={{ id: sale.id }} {...props} />
}
