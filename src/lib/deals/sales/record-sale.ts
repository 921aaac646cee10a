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

/**
 * The database copies the item's facts from the listing, takes one copy off it and asks the buyer. Tried again under the
 * same id, it takes no second one. Answers the terms on record if these are others, from before the form was changed.
 */
export async function recordSale(
  saleId: string,
  listing: ListingForSale,
  { buyerId, price, transactionType, notes }: SaleTerms,
) {
  const { id, seller_id, title, game, category } = listing
  const terms = {
    buyer_id: buyerId,
    final_price: price,
    transaction_type: transactionType,
    notes: notes.trim() || null,
  }
  const { error } = await supabase
    .from('verified_sales')
    .insert({ id: saleId, listing_id: id, seller_id, title, game, category, ...terms })
  if (!error) return null
  // Without a code, no answer came.
  if (!error.code) throw error

  // Refused, perhaps because it is on record, and only the answer to an earlier try was lost.
  const { data: stored } = await supabase
    .from('verified_sales')
    .select(
      'buyer_id, final_price, transaction_type, notes, buyer:profiles!verified_sales_buyer_id_fkey(username)',
    )
    .eq('id', saleId)
    .maybeSingle()
  if (!stored) throw error
  const isSame = Object.entries(terms).every(
    ([column, value]) => stored[column as keyof typeof terms] === value,
  )
  return isSame ? null : stored
}
