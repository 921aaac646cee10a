import { createFileRoute } from '@tanstack/react-router'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

// The hub is the index route. The set and card pages inherit this validation.
export const Route = createFileRoute('/pokemon-db')({
  validateSearch: strictSearch({
    tab: strict.oneOf(['sets', 'search']),
    q: strict.text({ max: 120 }),
    // An empty value means all languages, a missing one means English.
    language: strict.text({ max: 8, keepsEmpty: true }),
    showAll: strict.oneOf(['true']),
    searchQ: strict.text({ max: 120 }),
    searchLanguage: strict.text({ max: 8 }),
  }),
})
