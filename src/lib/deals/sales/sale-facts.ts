import { coverOf } from '@/lib/deals/listing-cover'
import type { Sale } from './sale-queries'

export type SaleState = 'pending' | 'verified' | 'rejected'

export const MAX_SALE_NOTE = 500

export const TRANSACTION_TYPES = [
  { value: 'meetup', label: 'Meetup' },
  { value: 'shipped', label: 'Shipped' },
  { value: 'other', label: 'Other' },
]

export function saleStateOf(sale: Pick<Sale, 'buyer_confirmed' | 'buyer_rejected'>): SaleState {
  if (sale.buyer_confirmed) return 'verified'
  return sale.buyer_rejected ? 'rejected' : 'pending'
}

/** Whether the price of a confirmed sale is public. */
export const isPricePublic = (sale: Pick<Sale, 'excluded_from_market' | 'show_sold_price'>) =>
  !sale.excluded_from_market && sale.show_sold_price

/** A party's role in a sale, and who the other party is. */
export function sideOf(sale: Sale, userId: string) {
  return sale.buyer_id === userId
    ? { role: 'buyer' as const, other: sale.seller }
    : { role: 'seller' as const, other: sale.buyer }
}

/** The listing or the auction that was sold; `null` when it is gone or hidden from this viewer. */
export function itemOf({ listing, auction }: Sale) {
  if (listing) return { kind: 'listing' as const, ...listing, picture: coverOf(listing) }
  return (
    auction && { kind: 'auction' as const, ...auction, picture: auction.thumbnail_url ?? auction.image_url }
  )
}
