import type { Compare, Sort } from './orders'

/** One of a few; the first option keeps every row, and is left out of the address. */
export type ChoiceFilter<Row> = {
  key: string
  title: string
  options: readonly { value: string; label: string; keeps: (row: Row) => boolean }[]
}

/** Any number of the values that occur in the set; a row needs one of those that are chosen. */
export type ListFilter<Row> = {
  key: string
  title: string
  valuesOf: (row: Row) => readonly (string | null)[] | null
  order: Compare<string>
  /** Whether this row's values are among the options; absent: always. */
  isOffered?: (row: Row) => boolean
  /** Absent: the value is its own label. */
  labelOf?: (value: string) => string
  /** Stands in brackets behind an option's label. */
  noteOf?: (value: string, count: number) => string | number
  /** Stands in place of the options when there are none; without it the filter is left out. */
  none?: string
}

export type Filter<Row> = ChoiceFilter<Row> | ListFilter<Row>

/** All that tells one catalogue's set page from another's, apart from its header and its tiles. */
export type SetDefinition<Row, SortKey extends string = string> = {
  keyOf: (row: Row) => string
  search: {
    placeholder: string
    matcher: (text: string) => (row: Row) => boolean
    /** In which the address keeps the text; absent: as typed. */
    letterCase?: 'lower' | 'upper'
    delay?: number
  }
  filters: readonly Filter<Row>[]
  /** In the order of the sheet; the first is the default. */
  sorts: Record<SortKey, Sort<Row>>
  /** Decides what a sort leaves equal; absent: the server's order. */
  tieOrder?: Compare<Row>
  /** What "Reset" in the filter sheet takes out of the address. */
  resets: 'filters' | 'filters and sort' | 'address'
  /** The grid grows as it is scrolled, in place of drawing every row at once. */
  isDrawnInSlices?: boolean
  texts: SetTexts
}

type SetTexts = {
  filterTitle: string
  closeFilters: string
  sortTitle: string
  /** Follows two or more chips; null for a page without a row of chips. */
  clearChips: string | null
  failed: string
  /** One text for every reason why no card is shown. */
  noCards?: string
  /** Under the text of a set without cards. */
  emptyHint?: string
}

export const SET_TEXTS: SetTexts = {
  filterTitle: 'Filter Cards',
  closeFilters: 'Apply',
  sortTitle: 'Sort Cards',
  clearChips: 'Clear filters',
  failed: 'Unable to load cards.',
}

const MARKET_LABELS = {
  data: ['With market data', 'No market data yet'],
  reference: ['With market reference', 'No market reference yet'],
} as const

export function marketFilter<Row>(
  hasMarket: (row: Row) => boolean,
  wording: keyof typeof MARKET_LABELS,
  title = 'Market Data',
): ChoiceFilter<Row> {
  const [withMarket, withoutMarket] = MARKET_LABELS[wording]
  return {
    key: 'market',
    title,
    options: [
      { value: 'all', label: 'All cards', keeps: () => true },
      { value: 'with', label: withMarket, keeps: hasMarket },
      { value: 'without', label: withoutMarket, keeps: (row) => !hasMarket(row) },
    ],
  }
}
