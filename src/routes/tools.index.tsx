/*
 * Serves the overview of trader tools at `/tools`, with fixed head tags and no loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { TraderToolsPage } from '@/components/collector/tools/TraderToolsPage'

export const Route = createFileRoute('/tools/')({
  // The `og:` tags feed link previews, and their description names single tools where the plain
  // one describes the suite.
  head: () => ({
    meta: [
      { title: 'Trader Tools Beta — Holvane' },
      {
        name: 'description',
        content:
          'A utility suite for serious collectors, players, sellers, breakers, and traders on Holvane.',
      },
      { property: 'og:title', content: 'Trader Tools Beta — Holvane' },
      {
        property: 'og:description',
        content:
          'AI Pre-Grade, Trade Analyzer, Allocation Calculator and Profit Calculator — built for the Holvane trader.',
      },
    ],
  }),
  component: TraderToolsPage,
})
