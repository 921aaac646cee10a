import { strict, strictSearch } from '@/lib/app/router/strict-search'

export const LF_SECTIONS = [
  { value: 'recent', label: 'Recent' },
  { value: 'cash', label: 'Cash Ready' },
  { value: 'urgent', label: 'Urgent' },
  { value: 'found', label: 'Found' },
] as const

export const readLfSearch = strictSearch({
  q: strict.text(),
  game: strict.text(),
  category: strict.text(),
  language: strict.text(),
  location: strict.text(),
  status: strict.text(),
  budget: strict.number(),
  urgent: strict.boolean(),
  cash: strict.boolean(),
  bounty: strict.boolean(),
  section: strict.oneOf(LF_SECTIONS.map(({ value }) => value)),
})

/** The search parameters in the board's URL. */
export type LfSearch = ReturnType<typeof readLfSearch>
