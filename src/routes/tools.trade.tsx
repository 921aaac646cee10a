/*
 * Connects `/tools/trade` to the trade analyzer page with fixed head tags. Reference prices are
 * not prefetched here, as the route has no loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { TradeAnalyzerPage } from '@/components/collector/trade/TradeAnalyzerPage'

export const Route = createFileRoute('/tools/trade')({
  head: () => ({
    meta: [
      { title: 'Smart Trade Analyzer — Holvane' },
      {
        name: 'description',
        content:
          'Build multi-item trade baskets, auto-fill source-aware reference prices, and check fairness.',
      },
    ],
  }),
  component: TradeAnalyzerPage,
})
