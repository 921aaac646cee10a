import { createServerFn } from '@tanstack/react-start'
import { findMarketReference } from '@/lib/catalogue/market-reference/find-reference.server'
import { toMarketReference, withoutPrice } from '@/lib/catalogue/market-reference/market-reference'
import { referenceRequest } from '@/lib/catalogue/market-reference/reference-request'

/** Returns a card's market price. If the price can't be read, the card is treated as one without a price. */
export const getMarketReference = createServerFn({ method: 'GET' })
  .validator(referenceRequest)
  .handler(async ({ data }) => {
    try {
      return await findMarketReference(data)
    } catch (error) {
      console.error('[market-reference] lookup failed:', error)
      return toMarketReference(data, withoutPrice(null, null), null)
    }
  })
