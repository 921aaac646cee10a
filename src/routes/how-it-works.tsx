/*
 * Renders `HowItWorksPage`, the guide to the marketplace, with fixed head text. The canonical link
 * is built from `CANONICAL_SITE_URL` and not from the request, so the page names the same address
 * whichever host serves it.
 */
import { createFileRoute } from '@tanstack/react-router'
import { HowItWorksPage } from '@/components/app/text-pages/HowItWorksPage'
import { CANONICAL_SITE_URL } from '@/lib/app/site'

export const Route = createFileRoute('/how-it-works')({
  head: () => ({
    meta: [
      { title: 'How Holvane Works — Buy, Sell & Trade TCG Cards' },
      {
        name: 'description',
        content:
          'Learn how Holvane works: browse listings, post LF requests, bid in live auctions, watch live breaks, and sell to verified Philippine collectors.',
      },
      { property: 'og:title', content: 'How Holvane Works' },
      {
        property: 'og:description',
        content: 'The collector-first marketplace for trading cards in the Philippines.',
      },
    ],
    links: [{ rel: 'canonical', href: `${CANONICAL_SITE_URL}/how-it-works` }],
  }),
  component: HowItWorksPage,
})
