/*
 * Renders `LFNewPage`, which can be given a `q` through the URL.
 */
import { createFileRoute } from '@tanstack/react-router'
import { LFNewPage } from '@/components/community/lf/LFNewPage'
import { readText } from '@/lib/app/router/search-values'

export const Route = createFileRoute('/lf/new')({
  // The router parses search values as JSON, so `?q=151` arrives as a number; `readText` settles
  // what reaches `q`.
  validateSearch: (search): { q?: string } => ({ q: readText(search.q) }),
  component: LFNewPage,
})
