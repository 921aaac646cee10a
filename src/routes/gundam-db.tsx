import { createFileRoute } from '@tanstack/react-router'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

// The hub is the index route; the pages of sets and cards inherit this check.
export const Route = createFileRoute('/gundam-db')({
  validateSearch: strictSearch({
    tab: strict.oneOf(['sets', 'search']),
    q: strict.text({ max: 120 }),
    searchQ: strict.text({ max: 120 }),
  }),
})
