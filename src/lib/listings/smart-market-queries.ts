import { queryOptions } from '@tanstack/react-query'
import { supabase } from '@/lib/backend/supabase'
import { MINUTE } from '@/lib/base/time-units'
import { type CardReference, summarizeMarket } from './smart-market'

export const smartMarketQuery = ({ setName, cardNumber, game }: CardReference) =>
  queryOptions({
    queryKey: ['smart-market', setName.toLowerCase(), cardNumber.toLowerCase(), game],
    queryFn: () => fetchSmartMarket({ setName, cardNumber, game }),
    staleTime: 5 * MINUTE,
  })

async function fetchSmartMarket({ setName, cardNumber, game }: CardReference) {
  const listings = supabase
    .from('listings')
    .select('price, status, sold_at, sale_confirmation_status')
    .filter('set_name', 'imatch', exactly(setName))
    .filter('card_number', 'imatch', exactly(cardNumber))
    .or('status.eq.approved,and(status.eq.sold,sale_confirmation_status.eq.verified,show_sold_price.is.true)')
  if (game) listings.eq('game', game)
  const { data } = await listings
    .order('sold_at', { ascending: false, nullsFirst: false })
    .limit(120)
    .throwOnError()
  return summarizeMarket(data)
}

/** A pattern for the whole text in any case. `ilike` would not do: there a "*" can't be escaped. */
function exactly(text: string): string {
  return `^${text.replace(/[^\p{L}\p{N}\s]/gu, '\\$&')}$`
}
