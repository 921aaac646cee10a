import { createFileRoute } from '@tanstack/react-router'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

// The hub is the index route; the pages of sets and cards inherit this check.
export const Route = createFileRoute('/pokemon-db')({
  validateSearch: strictSearch({
    tab: strict.oneOf(['sets', 'search']),
    q: strict.text({ max: 120 }),
    // Empty means all languages, absent English.
    language: strict.text({ max: 8, keepsEmpty: true }),
    showAll: strict.oneOf(['true']),
    searchQ: strict.text({ max: 120 }),
    searchLanguage: strict.text({ max: 8 }),
  }),
})
