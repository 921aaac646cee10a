import { supabase } from '@/lib/backend/supabase'

type Row = { id: string | null; status: string | null; price: number | null }

/** Replaces the price of sold listings with the price that was paid, if their sellers make it public. */
export async function withPaidPrices<Listing extends Row>(
  listings: Listing[],
  signal = new AbortController().signal,
): Promise<Listing[]> {
  const sold = listings.flatMap(({ id, status }) => (id && status === 'sold' ? id : []))
  if (sold.length === 0) return listings
  const { data: sales } = await supabase
    .from('verified_sales_public')
    .select('listing_id, final_price')
    .in('listing_id', sold)
    .order('verified_at')
    .abortSignal(signal)
    .throwOnError()
  const paid = new Map(sales.map((sale) => [sale.listing_id, sale.final_price]))
  return listings.map((listing) => ({ ...listing, price: paid.get(listing.id) ?? listing.price }))
}
