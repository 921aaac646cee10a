/*
 * Serves the grading upside page, with its tab held in the URL. The validated search has a tab in
 * every case, so the page needs no default of its own, and route errors are shown by
 * `GradingUpsideRouteError`.
 */
import { createFileRoute, type SearchSchemaInput } from '@tanstack/react-router'
import { GradingUpsidePage } from '@/components/collector/insights/GradingUpsidePage'
import { GradingUpsideRouteError } from '@/components/collector/insights/GradingUpsideRouteError'

export const Route = createFileRoute('/insights/grading-upside')({
  // `SearchSchemaInput` lets links leave `tab` out although the result always has it. 'hidden' is
  // kept, and a missing or unknown value such as 'foo' becomes 'premium' without an error.
  validateSearch: ({ tab }: { tab?: string } & SearchSchemaInput) => ({
    tab: tab === 'hidden' ? tab : 'premium',
  }),
  head: () => ({
    meta: [
      { title: 'Top Grading Upside — Holvane Insights' },
      {
        name: 'description',
        content:
          'Pokémon cards with the strongest raw-to-PSA 10 market reference gap. Estimates only — actual grading results depend on card condition, centering, grading outcome, fees, demand, and market movement.',
      },
      { property: 'og:title', content: 'Top Grading Upside — Holvane' },
      {
        property: 'og:description',
        content: 'Pokémon cards with the strongest raw-to-PSA 10 market reference gap.',
      },
    ],
  }),
  component: GradingUpsidePage,
  errorComponent: GradingUpsideRouteError,
})
