import { readChoice, readFlag, readNumber, readText } from '@/lib/app/router/search-values'

export const VIEWS = [
  { value: 'active', label: 'Active Listings' },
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

/** What the address of the browse page holds. The views and sorts that open without a word have none here. */
export type BrowseSearch = {
  q?: string
  seller?: string
  category?: string
  game?: string
  condition?: string
  language?: string
  min?: number
  max?: number
  loc?: string
  verified?: boolean
  meetup?: boolean
  /** "all" has no tab: links from elsewhere lead to it. */
  view?: 'active' | 'sold' | 'all'
  sort?: BrowseSort
}

/** Links come from everywhere: what makes no sense counts as not there, and the rest of the search still works. */
export function readBrowseSearch(search: Record<string, unknown>): BrowseSearch {
  return {
    q: readText(search.q),
    seller: readText(search.seller),
    category: readText(search.category),
    game: readText(search.game),
    condition: readText(search.condition),
    language: readText(search.language),
    min: readNumber(search.min),
    max: readNumber(search.max),
    loc: readText(search.loc),
    verified: readFlag(search.verified),
    meetup: readFlag(search.meetup),
    view: readChoice(search.view, ['active', 'sold', 'all']),
    sort: readChoice(
      search.sort,
      SORTS.map(({ value }) => value),
    ),
  }
}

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

/** How many filters narrow the list down; the search text, the view and the order are none. */
export function countActiveFilters(search: BrowseSearch): number {
  return FILTERS.filter((filter) => search[filter] !== undefined).length
}
