import { createFileRoute } from '@tanstack/react-router'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

// The hub is the index route; the pages of sets and cards inherit this check.
export const Route = createFileRoute('/one-piece-db')({
  validateSearch: strictSearch({
    lang: strict.oneOf(['JP', 'EN']),
    tab: strict.oneOf(['sets', 'search']),
    searchQ: strict.text({ max: 120 }),
  }),
})
