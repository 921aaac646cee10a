import { createFileRoute } from '@tanstack/react-router'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

// The hub is the index route. The set and card pages inherit this validation.
export const Route = createFileRoute('/one-piece-db')({
  validateSearch: strictSearch({
    lang: strict.oneOf(['JP', 'EN']),
    tab: strict.oneOf(['sets', 'search']),
    searchQ: strict.text({ max: 120 }),
  }),
})
