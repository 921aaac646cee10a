/*
 * Serves the portfolio home as the index of `/portfolio`, which renders it through its outlet.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PortfolioPage } from '@/components/collector/portfolio/PortfolioPage'

export const Route = createFileRoute('/portfolio/')({
  // `noindex,nofollow` asks search engines to keep the page out of results.
  head: () => ({
    meta: [
      { title: 'Portfolio — Holvane' },
      {
        name: 'description',
        content:
          'Track your TCG collection — One Piece, Pokémon, Gundam, and Riftbound — with value, gains, and price intelligence.',
      },
      { name: 'robots', content: 'noindex,nofollow' },
    ],
  }),
  component: PortfolioPage,
})
