/*
 * Renders `BreakerProfile` for the `$id` path segment, with the same title and description for
 * every breaker.
 */
import { createFileRoute } from '@tanstack/react-router'
import { BreakerProfile } from '@/components/community/breaks/BreakerProfile'

export const Route = createFileRoute('/breakers/$id')({
  // The router hands over path params decoded, so the id is encoded again: a `/` inside it would
  // otherwise split the canonical path.
  head: ({ params }) => ({
    meta: [
      { title: 'Breaker Profile — Holvane' },
      {
        name: 'description',
        content: 'Verified Holvane breaker profile, live breaks, listings, and reviews.',
      },
      { property: 'og:title', content: 'Breaker on Holvane' },
    ],
    links: [{ rel: 'canonical', href: `/breakers/${encodeURIComponent(params.id)}` }],
  }),
  component: BreakerProfile,
})
