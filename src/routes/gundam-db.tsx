import { createFileRoute } from '@tanstack/react-router'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

// The hub is the index route. The set and card pages inherit this validation.
export const Route = createFileRoute('/gundam-db')({
  validateSearch: strictSearch({
    tab: strict.oneOf(['sets', 'search']),
    q: strict.text({ max: 120 }),
    searchQ: strict.text({ max: 120 }),
  }),
})
