// The reads that the bench of the home page and the market measures. The bench loads this file through Vite,
// which resolves the app's imports.
import { QueryClient } from '@tanstack/react-query'
import { DAY } from '@/lib/base/time-units'
import { ACTIVITY_READS } from '@/lib/discovery/activity/activity-queries'
import { biggestSaleQuery, grailQuery, hottestAuctionQuery } from '@/lib/discovery/home/highlight-queries'
import { marketPulseQuery, mostViewedQuery } from '@/lib/discovery/home/pulse-queries'
import { marketSalesQuery, soldArchiveQuery } from '@/lib/discovery/market/market-queries'
import { searchEcosystem } from '@/lib/discovery/search/ecosystem-search'

export { evaluateAllPriceAlerts } from '@/lib/discovery/price-alerts/price-alerts.server'

const uncached = () => new QueryClient()
const cutOff = new Date(Date.now() - DAY).toISOString()

export const READS: Record<string, () => Promise<unknown>> = {
  ...Object.fromEntries(
    Object.entries(ACTIVITY_READS).map(([kind, read]) => [`feed, ${kind}`, () => read(cutOff)]),
  ),
  'the grail': () => uncached().fetchQuery(grailQuery()),
  'the biggest sale': () => uncached().fetchQuery(biggestSaleQuery()),
  'the hottest auction': () => uncached().fetchQuery(hottestAuctionQuery()),
  'the pulse': () => uncached().fetchQuery(marketPulseQuery()),
  'the most viewed': () => uncached().fetchQuery(mostViewedQuery()),
  '/market by number': () =>
    uncached().fetchQuery(marketSalesQuery('pokemon', '', { set: 'Set number 10', num: '010' })),
  '/market by title': () =>
    uncached().fetchQuery(marketSalesQuery('pokemon', '', { title: 'Lugia gold 12/250' })),
  '/sold': () => uncached().fetchQuery(soldArchiveQuery({})),
  '/sold, a common word': () => uncached().fetchQuery(soldArchiveQuery({ q: 'umbreon' })),
  '/sold, an unknown word': () => uncached().fetchQuery(soldArchiveQuery({ q: 'zygarde' })),
  'search, a common word': () => searchEcosystem('umbreon'),
  'search, a rare word': () => searchEcosystem('blastoise'),
  'search, an unknown word': () => searchEcosystem('zygarde'),
}
