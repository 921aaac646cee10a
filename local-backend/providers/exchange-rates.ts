/*
 * Answers requests for the yen and dollar rates with fixed peso amounts, and any other path with
 * 404.
 */
import type { MockProvider } from './mock-provider.ts'

const PESOS = new Map([
  ['/v6/latest/JPY', 0.384217],
  ['/v6/latest/USD', 57.850031],
])

export const exchangeRatesMock: MockProvider = {
  settings: (url) => ({ FOREX_BASE_URL: url }),
  answer(request) {
    const pesos = PESOS.get(new URL(request.url).pathname)
    return pesos ? Response.json({ rates: { PHP: pesos } }) : new Response(null, { status: 404 })
  },
}
