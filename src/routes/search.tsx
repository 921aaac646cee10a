/*
 * Connects `/search` to the search page and repeats the query in the title.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SearchPage } from '@/components/discovery/search/SearchPage'

export const Route = createFileRoute('/search')({
  // A missing or non-string `q` becomes '', which selects the plain title in `head`.
  validateSearch: ({ q }) => ({ q: typeof q === 'string' ? q : '' }),
  head: ({ match: { search } }) => ({
    meta: [
      { title: search.q ? `Search: ${search.q} — Holvane` : 'Search — Holvane' },
      {
        name: 'description',
        content: 'Search cards, decks, archetypes, and marketplace listings across the Holvane ecosystem.',
      },
    ],
  }),
  component: SearchPage,
})
