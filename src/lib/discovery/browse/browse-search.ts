import { strict, strictSearch } from '@/lib/app/router/strict-search'

export const VIEWS = [
  { value: 'active', label: 'Active Listings' },
  { value: 'lf', label: 'Looking For' },
  { value: 'auctions', label: 'Auctions' },
  { value: 'sold', label: 'Sold / Price History' },
] as const

export const SORTS = [
  { value: 'newest', label: 'Newest' },
  { value: 'price_asc', label: 'Lowest price' },
  { value: 'price_desc', label: 'Highest price' },
  { value: 'most_viewed', label: 'Most viewed' },
  { value: 'featured', label: 'Featured' },
  { value: 'language', label: 'Language' },
] as const

export type BrowseSort = (typeof SORTS)[number]['value']

export const readBrowseSearch = strictSearch({
  q: strict.text(),
  seller: strict.text(),
  category: strict.text(),
  game: strict.text(),
  condition: strict.text(),
  language: strict.text(),
  min: strict.number(),
  max: strict.number(),
  loc: strict.text(),
  verified: strict.flag(),
  meetup: strict.flag(),
  // "all" has no tab, but other pages link to it.
  view: strict.oneOf(['active', 'lf', 'auctions', 'sold', 'all']),
  sort: strict.oneOf(SORTS.map(({ value }) => value)),
})

/** The search parameters in the browse page's URL. The default view and sort are left out. */
export type BrowseSearch = ReturnType<typeof readBrowseSearch>

const FILTERS = [
  'seller',
  'category',
  'game',
  'condition',
  'language',
  'min',
  'max',
  'loc',
  'verified',
  'meetup',
] as const satisfies readonly (keyof BrowseSearch)[]

/** Counts the active filters. The search text, the view and the order are not among them. */
export function countActiveFilters(search: BrowseSearch): number {
  return FILTERS.filter((filter) => search[filter] !== undefined).length
}
