/*
 * Renders `InsightsHubPage` at `/insights` itself. As the index child of the `/insights` route it
 * fills that route's `Outlet`, and `/insights/grading-upside` takes the same place on the longer
 * path. The head is fixed text.
 */
import { createFileRoute } from '@tanstack/react-router'
import { InsightsHubPage } from '@/components/collector/insights/InsightsHubPage'

export const Route = createFileRoute('/insights/')({
  head: () => ({
    meta: [
      { title: 'Holvane Insights — Grading & Market Signals' },
      {
        name: 'description',
        content:
          'Holvane Insights surfaces grading opportunities and market signals for TCG collectors in the Philippines. Estimates only — not financial advice.',
      },
      { property: 'og:title', content: 'Holvane Insights' },
      {
        property: 'og:description',
        content: 'Grading upside, market movers, and signals for Filipino TCG collectors.',
      },
    ],
  }),
  component: InsightsHubPage,
})
