import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'

const MAX_PRICE = 100_000_000

export type ListingForSale = Pick<
  Tables<'listings'>,
  'id' | 'seller_id' | 'title' | 'price' | 'game' | 'category'
>

type SaleTerms = { buyerId: string; price: number; transactionType: string; notes: string }

/** The typed price, or `null` when no sale can have it. An empty field is a gift. */
export function readFinalPrice(text: string): number | null {
  const price = Number(text)
  return price >= 0 && price <= MAX_PRICE ? price : null
}

/** The database copies the item's facts from the listing, marks that as sold and asks the buyer. */
export async function recordSale(
  listing: ListingForSale,
  { buyerId, price, transactionType, notes }: SaleTerms,
) {
  const { id, seller_id, title, game, category } = listing
  await supabase
    .from('verified_sales')
    .insert({
      listing_id: id,
      seller_id,
      buyer_id: buyerId,
      title,
      game,
      category,
      final_price: price,
      transaction_type: transactionType,
      notes: notes.trim() || null,
    })
    .throwOnError()
}
