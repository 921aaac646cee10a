import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { isUuid } from '@/lib/base/is-uuid'
import { COVER_COLUMNS } from '@/lib/deals/listing-cover'
import { SALE_COLUMNS } from './sale-columns'

/** A sale with its item and both parties. Any of these may be gone. */
export type Sale = NonNullable<Awaited<ReturnType<typeof fetchSale>>>

const selectSales = () =>
  supabase.from('verified_sales').select(
    `${SALE_COLUMNS},
    listing:listings(id, title, game, category, ${COVER_COLUMNS}),
    auction:auctions(id, title, game, category, thumbnail_url, image_url),
    seller:profiles!verified_sales_seller_id_fkey(id, username, display_name),
    buyer:profiles!verified_sales_buyer_id_fkey(id, username, display_name)`,
  )

/** Returns `null` if the sale doesn't exist or the caller may not read it. */
export async function fetchSale(id: string) {
  if (!isUuid(id)) return null
  return (await selectSales().eq('id', id).maybeSingle().throwOnError()).data
}

// Only members can read sales. Each key ends with the viewer's id, since the cache survives a visitor's
// sign-in. Nothing invalidates this cache when the other party changes a sale, so sales are refetched
// whenever they are opened.

export const saleQuery = (id: string, userId: string) =>
  queryOptions({ queryKey: ['sale-confirmation', id, userId], queryFn: () => fetchSale(id), staleTime: 0 })

/** The listing's sale that waits for this user's answer, or else the newest one that they may read. */
export const listingSaleQuery = (listingId: string, userId: string) =>
  queryOptions({
    queryKey: ['verified-sale', listingId, userId],
    staleTime: 0,
    queryFn: async () => {
      const { data: sales } = await supabase
        .from('verified_sales')
        .select(SALE_COLUMNS)
        .eq('listing_id', listingId)
        .order('created_at', { ascending: false })
        .limit(100)
        .throwOnError()
      const isWaiting = (sale: (typeof sales)[number]) =>
        sale.buyer_id === userId && !sale.buyer_confirmed && !sale.buyer_rejected
      return sales.find(isWaiting) ?? sales[0] ?? null
    },
  })

export const pendingSalesQuery = (userId: string, role: 'buyer' | 'seller') =>
  queryOptions({
    queryKey: [`pending-confirmations-${role}`, userId],
    queryFn: () => fetchPendingSales(userId, role),
    staleTime: 0,
  })

async function fetchPendingSales(userId: string, role: 'buyer' | 'seller') {
  const sales = await readAll(() =>
    selectSales()
      .eq(`${role}_id`, userId)
      .match({ buyer_confirmed: false, buyer_rejected: false })
      .order('created_at', { ascending: false })
      .order('id'),
  )
  if (role === 'seller' || sales.length === 0) return sales
  const blocks = await readAll(() => supabase.from('blocked_users').select('blocked_id').order('id'))
  const blocked = new Set(blocks.map(({ blocked_id }) => blocked_id))
  return sales.filter(({ seller_id }) => !seller_id || !blocked.has(seller_id))
}

/** Every confirmed sale of the user, on either side. */
export const transactionsQuery = (userId: string) =>
  queryOptions({
    queryKey: ['transactions-history', userId],
    staleTime: 0,
    queryFn: () =>
      readAll(() =>
        selectSales()
          .or(`buyer_id.eq.${userId},seller_id.eq.${userId}`)
          .eq('buyer_confirmed', true)
          .order('verified_at', { ascending: false })
          .order('id'),
      ),
  })
