import { z } from 'zod'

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

// Links come from everywhere: what makes no sense counts as not there, and the rest of the search still works.
const text = z.string().min(1).optional().catch(undefined)
const amount = z
  .union([z.number(), z.string().trim().min(1).transform(Number)])
  .pipe(z.number())
  .optional()
  .catch(undefined)
const flag = z
  .unknown()
  .transform((value) => (value && value !== 'false' && value !== '0' ? true : undefined))
  .optional()

/** What the address of the browse page holds. The views and sorts that open without a word have none here. */
export const browseSearchSchema = z.object({
  q: text,
  seller: text,
  category: text,
  game: text,
  condition: text,
  language: text,
  min: amount,
  max: amount,
  loc: text,
  verified: flag,
  meetup: flag,
  /** "all" has no tab: links from elsewhere lead to it. */
  view: z.enum(['active', 'sold', 'all']).optional().catch(undefined),
  sort: z
    .enum(SORTS.map(({ value }) => value))
    .optional()
    .catch(undefined),
})

export type BrowseSearch = z.infer<typeof browseSearchSchema>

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
