import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'
import { findCard } from '@/lib/catalogue/cards/find-card'
import { fetchPublicSales } from '@/lib/discovery/market/public-sales'
import { type CardReference, NEWEST_SALES, summarizeMarket } from './smart-market'

/** The card and the print that a form names. The last ones stay while the next title is looked up. */
export const namedCardQuery = (
  reference: CardReference & { title: string; language?: string; category?: string },
) =>
  queryOptions({
    queryKey: ['named-card', reference],
    queryFn: async () => {
      const { setName: set_name, cardNumber: card_number, ...facts } = reference
      return { ...(await findCard({ ...facts, set_name, card_number })), game: reference.game }
    },
    staleTime: 5 * MINUTE,
    placeholderData: keepPreviousData,
  })

type NamedCard = { game: string; card_id: string | null; print: string }

export const smartMarketQuery = (card: NamedCard | undefined) =>
  queryOptions({
    queryKey: ['smart-market', card],
    queryFn: () => fetchSmartMarket(card!),
    staleTime: 5 * MINUTE,
    enabled: Boolean(card?.card_id),
  })

async function fetchSmartMarket({ game, card_id, print }: NamedCard) {
  const listings = supabase
    .from('browse_listings')
    .select('price')
    .match({ card_id, print, status: 'approved' })
  if (game) listings.eq('game', game)
  const [active, sales] = await Promise.all([
    listings.limit(120).throwOnError(),
    fetchPublicSales({ product: { game, card_id, print }, limit: NEWEST_SALES }),
  ])
  return summarizeMarket(
    active.data.flatMap(({ price }) => price ?? []),
    sales.map((sale) => sale.final_price),
  )
}
