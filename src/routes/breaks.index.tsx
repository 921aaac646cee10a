/*
 * Renders `BreaksIndex` at `/breaks`. The trailing slash in the route id marks an index route,
 * which matches that exact path and leaves `/breaks/new` and `/breaks/apply` to their own routes.
 */
import { createFileRoute } from '@tanstack/react-router'
import { BreaksIndex } from '@/components/community/breaks/BreaksIndex'

export const Route = createFileRoute('/breaks/')({
  head: () => ({
    meta: [
      { title: 'Breaks — Live Now on Holvane' },
      {
        name: 'description',
        content: 'Watch live TCG breaks from approved Holvane breakers — Pokémon, One Piece, MTG and more.',
      },
      { property: 'og:title', content: 'Live Breaks — Holvane' },
      { property: 'og:description', content: 'Discover live trading card breaks happening now.' },
    ],
  }),
  component: BreaksIndex,
})
