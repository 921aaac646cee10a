import type { SaveAttempt } from '@/lib/backend/add-row'
import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { MAX_PRICE } from '@/lib/listings/listing-price'

export type ListingForSale = Pick<
  Tables<'listings'>,
  'id' | 'seller_id' | 'title' | 'price' | 'game' | 'category' | 'shipping_available' | 'meetup_available'
>

export type SaleTerms = { buyerId: string; price: number; transactionType: string; notes: string }

/** Returns the typed price, or `null` if it isn't allowed. An empty field means 0, for a gift. */
export function readFinalPrice(text: string): number | null {
  const price = Number(text)
  return price >= 0 && price <= MAX_PRICE ? price : null
}

/**
 * Records a sale. The database copies the item's details from the listing, lowers its quantity and asks the
 * buyer to confirm the sale. Returns the sale's id if an earlier attempt had already recorded it.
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
