import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import type { Sale } from '@/lib/deals/sales/sale-queries'

type SoldItemLinkProps = { sale: Sale; className?: string; 'aria-label'?: string; children: ReactNode }

/** Leads to the listing or the auction that was sold; when that is gone, to the sale itself. */
export function SoldItemLink({ sale, ...props }: SoldItemLinkProps) {
  if (sale.listing) return <Link to="/listing/$id" params={{ id: sale.listing.id }} {...props} />
  if (sale.auction) return <Link to="/auctions/$id" params={{ id: sale.auction.id }} {...props} />
  return <Link to="/sale-confirmation/$id" params={{ id: sale.id }} {...props} />
}
