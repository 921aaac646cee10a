import { parseCommaList } from '@/lib/app/router/search-values'
import { ownValue } from '@/lib/base/own-keys'
import { combineComparators } from './orders'
import type { ChoiceFilter, ListFilter, SetDefinition } from './set-definition'

/** The search parameters of a page, or a change to them. In a change, `undefined` removes a parameter. */
export type UrlSearch = Record<string, string | undefined>

/** A chosen filter value or sort order. Removing the chip sets the search parameter `key` to `rest`. */
export type ActiveChip = { key: string; label: string; rest?: string }

export type FilterGroup = {
  key: string
  title: string
  isSingle: boolean
  options: { value: string; label: string }[]
  chosen: string[]
  none?: string
}

/**
 * Filters and sorts the rows by the search parameters. Also returns the state of the filters, chips and sort
 * options.
 */
export function arrangeSet<Row>(rows: readonly Row[], address: UrlSearch, definition: SetDefinition<Row>) {
  const filters = definition.filters.map((filter) =>
    'options' in filter
      ? applyChoice(filter, address[filter.key])
      : applyList(filter, address[filter.key], rows),
  )
  const text = address.q?.trim() ?? ''
  const matches = text ? definition.search.matcher(text) : () => true
  const { sort, sortChip, sorts } = applySort(definition, address.sort, rows)
  const filterChips = filters.flatMap(({ chips }) => chips)
  return {
    shown: rows
      .filter((row) => matches(row) && filters.every(({ keeps }) => keeps(row)))
      .sort(definition.tieOrder ? combineComparators(sort.compare, definition.tieOrder) : sort.compare),
    text,
    groups: filters.map(({ group }) => group).filter(({ options, none }) => options.length > 0 || none),
    sorts,
    sortChip,
    chips: sortChip ? [...filterChips, sortChip] : filterChips,
    filterCount: filterChips.length,
  }
}

export type ArrangedSet<Row> = ReturnType<typeof arrangeSet<Row>>

type Applied<Row> = { group: FilterGroup; chips: ActiveChip[]; keeps: (row: Row) => boolean }

function applyChoice<Row>(
  { key, title, options }: ChoiceFilter<Row>,
  stored: string | undefined,
): Applied<Row> {
  const chosen = options.find(({ value }) => value === stored) ?? options[0]!
  return {
    group: { key, title, isSingle: true, options: [...options], chosen: [chosen.value] },
    chips: chosen === options[0] ? [] : [{ key, label: chosen.label }],
    keeps: chosen.keeps,
  }
}

function applyList<Row>(
  filter: ListFilter<Row>,
  stored: string | undefined,
  rows: readonly Row[],
): Applied<Row> {
  const { key, title, none, labelOf = (value) => value, isOffered = () => true, noteOf } = filter
  const valuesOf = (row: Row) => (filter.valuesOf(row) ?? []).flatMap((value) => value || [])
  const chosen = [...new Set(parseCommaList(stored))]

  const counts = new Map<string, number>()
  for (const value of rows.filter(isOffered).flatMap(valuesOf))
    counts.set(value, (counts.get(value) ?? 0) + 1)
  const options = [...counts.keys()].sort(filter.order).map((value) => ({
    value,
    label: labelOf(value) + (noteOf ? ` (${noteOf(value, counts.get(value)!)})` : ''),
  }))

  return {
    group: { key, title, isSingle: false, options, chosen, none },
    chips: chosen.map((value) => ({ key, label: labelOf(value), rest: toggleValue(chosen, value) })),
    keeps: (row) => chosen.length === 0 || valuesOf(row).some((value) => chosen.includes(value)),
  }
}

function applySort<Row>({ sorts }: SetDefinition<Row>, stored: string | undefined, rows: readonly Row[]) {
  const standard = Object.values(sorts)[0]!
  const sort = ownValue(sorts, stored ?? '') ?? standard
  const sortChip: ActiveChip | null = sort === standard ? null : { key: 'sort', label: sort.label }
  const offered = Object.entries(sorts).filter(([, { isOffered }]) => isOffered?.(rows) ?? true)
  return {
    sort,
    sortChip,
    sorts: offered.map(([key, option]) => ({
      label: option.label,
      stored: option === standard ? undefined : key,
      isChosen: option === sort,
    })),
  }
}

/** Appends the value to the list or removes it, and returns the new value of the search parameter. */
export function toggleValue(chosen: readonly string[], value: string): string | undefined {
  const next = chosen.includes(value) ? chosen.filter((other) => other !== value) : [...chosen, value]
  return next.join(',') || undefined
}

/** Returns a change that removes all these parameters. */
export const without = (keys: readonly string[]): UrlSearch =>
  Object.fromEntries(keys.map((key) => [key, undefined]))

/** Returns the change that "Reset" in the filter sheet makes. */
export function resetChange<Row>({ filters, resets }: SetDefinition<Row>, address: UrlSearch): UrlSearch {
  const filterKeys = filters.map(({ key }) => key)
  if (resets === 'address') return without(Object.keys(address))
  return without(resets === 'filters' ? filterKeys : [...filterKeys, 'sort'])
}
