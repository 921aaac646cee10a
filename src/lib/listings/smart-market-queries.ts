import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'
import { findOrdinaryPrint } from '@/lib/catalogue/cards/find-card'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'
import { type CardReference, NEWEST_SALES, summarizeMarket } from './smart-market'

/** Prices for the ordinary print of the card that is described in a form. */
export const smartMarketQuery = (card: CardReference & { language?: string }) =>
  queryOptions({
    queryKey: ['smart-market', card],
    queryFn: () => fetchSmartMarket(card),
    staleTime: 5 * MINUTE,
  })

async function fetchSmartMarket(reference: CardReference & { language?: string }) {
  const { game, language, setName: set_name, cardNumber: card_number } = reference
  const card = await findOrdinaryPrint({ game, language, set_name, card_number })
  if (!card) return null
  const listings = supabase
    .from('browse_listings')
    .select('price')
    .match({ ...card, status: 'approved' })
  if (game) listings.eq('game', game)
  const [active, sales] = await Promise.all([
    listings.limit(120).throwOnError(),
    fetchPublicSales({ product: { game, ...card }, limit: NEWEST_SALES }),
  ])
  return summarizeMarket(
    active.data.flatMap(({ price }) => price ?? []),
    sales.map((sale) => sale.final_price),
  )
}
