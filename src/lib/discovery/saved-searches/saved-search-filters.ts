/** The filters that are set on a page. A price of 0 counts as set, but a switch that is off doesn't. */
export type SavedSearchFilters = Record<string, string | number | true>

export type PageFilters = Record<string, string | number | boolean | null | undefined>

export function keepSetFilters(filters: PageFilters): SavedSearchFilters {
  const isSet = ([, value]: [string, PageFilters[string]]) =>
    value !== undefined && value !== null && value !== '' && value !== false
  return Object.fromEntries(Object.entries(filters).filter(isSet)) as SavedSearchFilters
}

/** Compares filters regardless of the order of their keys, which the database changes. */
export function isSameFilters(a: SavedSearchFilters, b: SavedSearchFilters): boolean {
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every((key) => a[key] === b[key])
}
