import { linkOptions } from '@tanstack/react-router'
import type { Tables } from '@/lib/backend/database-types'
import { containsText } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'

/**
 * A sale that its buyer has confirmed, without names. The fields below are never `null`, although the view's
 * generated types allow it.
 */
export type PublicSale = Omit<Tables<'verified_sales_public'>, 'search_text'> & {
  id: string
  title: string
  final_price: number
}

/** The product whose sales are read. Fields that are left out set no condition. */
export type Product = {
  game: string
  category?: string | null
  language?: string | null
  /** Prices are compared by card and `print`. Only sales of auctions have no card. */
  card_id?: string | null
  print?: string | null
  set_name?: string | null
  card_number?: string | null
  /** Used only if card, set and number are all missing. */
  title?: string | null
}

type SalesFilter = {
  product?: Product
  since?: string
  /** By default the newest sales come first; with `final_price`, the highest prices. */
  orderBy?: 'verified_at' | 'final_price'
  limit: number
}

export async function fetchPublicSales({ product, since, orderBy = 'verified_at', limit }: SalesFilter) {
  let query = supabase.from('verified_sales_public').select(
    `id, listing_id, auction_id, source, final_price, currency, verified_at, transaction_type, title, set_name,
      card_number, language, category, condition, game, card_id, print`,
  )
  if (since) query = query.gte('verified_at', since)
  if (product) {
    for (const column of ['game', 'category', 'language'] as const) {
      const value = product[column]
      if (value) query = query.eq(column, value)
    }
    const { card_id, print, set_name, card_number, title } = product
    if (card_id) {
      query = query.eq('card_id', card_id)
      if (typeof print === 'string') query = query.eq('print', print)
    } else {
      if (set_name) query = query.eq('set_name', set_name)
      if (card_number) query = query.eq('card_number', card_number)
      if (title && !set_name && !card_number)
        query = query.or(containsText('title', title, { atStart: true, atEnd: true }))
    }
  }
  const { data } = await query.order(orderBy, { ascending: false }).limit(limit).throwOnError()
  return data as PublicSale[]
}

/** Returns a link to the listing or auction that was sold, or else to the page of sold items. */
export function linkToSale({ listing_id, auction_id }: Pick<PublicSale, 'listing_id' | 'auction_id'>) {
  if (listing_id) return linkOptions({ to: '/listing/$id', params: { id: listing_id } })
  if (auction_id) return linkOptions({ to: '/auctions/$id', params: { id: auction_id } })
  return linkOptions({ to: '/sold' })
}
