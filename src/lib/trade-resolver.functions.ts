import { createServerFn } from '@tanstack/react-start'
import { findTradeReference } from '@/lib/collector/trade/resolve-reference.server'
import { findTradeCards } from '@/lib/collector/trade/search-cards.server'
import { TradeReferenceInput, TradeSearchInput } from '@/lib/collector/trade/trade-schema'

export const searchTradeCards = createServerFn({ method: 'GET' })
  .validator(TradeSearchInput)
  .handler(async ({ data }) => ({ hits: await findTradeCards(data) }))

export const resolveTradeReference = createServerFn({ method: 'POST' })
  .validator(TradeReferenceInput)
  .handler(({ data }) => findTradeReference(data))
