import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'
import { findCard } from '@/lib/catalogue/cards/find-card'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'
import { type CardReference, NEWEST_SALES, summarizeMarket } from './smart-market'

/** What the ordinary print costs of the card that a form names. */
export const smartMarketQuery = (card: CardReference & { language?: string }) =>
  queryOptions({
    queryKey: ['smart-market', card],
    queryFn: () => fetchSmartMarket(card),
    staleTime: 5 * MINUTE,
  })

async function fetchSmartMarket({
  game,
  language,
  setName,
  cardNumber,
}: CardReference & { language?: string }) {
  const card_id = await findCard({ game, language, set_name: setName, card_number: cardNumber })
  if (!card_id) return null
  const listings = supabase
    .from('browse_listings')
    .select('price')
    .match({ card_id, print: '', status: 'approved' })
  if (game) listings.eq('game', game)
  const [active, sales] = await Promise.all([
    listings.limit(120).throwOnError(),
    fetchPublicSales({ product: { game, card_id }, limit: NEWEST_SALES }),
  ])
  return summarizeMarket(
    active.data.flatMap(({ price }) => price ?? []),
    sales.map((sale) => sale.final_price),
  )
}
