import type { SaveAttempt } from '@/lib/backend/add-row'
import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { MAX_PRICE } from '@/lib/listings/listing-price'

export type ListingForSale = Pick<
  Tables<'listings'>,
  'id' | 'seller_id' | 'title' | 'price' | 'game' | 'category'
>

export type SaleTerms = { buyerId: string; price: number; transactionType: string; notes: string }

/** The typed price, or `null` when no sale can have it. An empty field is a gift. */
export function readFinalPrice(text: string): number | null {
  const price = Number(text)
  return price >= 0 && price <= MAX_PRICE ? price : null
}

/**
 * Records a sale. The database copies the item's facts from the listing, lowers its quantity and asks the
 * buyer to confirm. Returns the sale's id if an earlier attempt has recorded it.
 */
export async function recordSale(
  row: SaveAttempt,
  listing: ListingForSale,
  { buyerId, price, transactionType, notes }: SaleTerms,
) {
  const { id, seller_id, title, game, category } = listing
  const sale = {
    id: row.id,
    listing_id: id,
    seller_id,
    title,
    game,
    category,
    buyer_id: buyerId,
    final_price: price,
    transaction_type: transactionType,
    notes: notes.trim() || null,
  }
  await row.store('verified_sales', () => supabase.from('verified_sales').insert(sale).throwOnError())
  return row.storedBefore === undefined ? null : row.id
}
