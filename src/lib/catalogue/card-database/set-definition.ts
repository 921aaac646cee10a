import type { Compare, Sort } from './orders'

/** A filter with one chosen option. The first option matches every row, and is left out of the URL. */
export type ChoiceFilter<Row> = {
  key: string
  title: string
  options: readonly { value: string; label: string; keeps: (row: Row) => boolean }[]
}

/** A filter whose options are the values in the set. It keeps rows with any of the chosen values. */
export type ListFilter<Row> = {
  key: string
  title: string
  valuesOf: (row: Row) => readonly (string | null)[] | null
  order: Compare<string>
  /** Whether this row's values become options; by default, always. */
  isOffered?: (row: Row) => boolean
  /** Returns an option's label; by default, the value itself. */
  labelOf?: (value: string) => string
  /** Shown in brackets after an option's label. */
  noteOf?: (value: string, count: number) => string | number
  /** Message shown if there are no options. Without a message, the whole filter is left out. */
  none?: string
}

export type Filter<Row> = ChoiceFilter<Row> | ListFilter<Row>

/** Configures the set page of one catalogue, apart from its header and its tiles. */
export type SetDefinition<Row, SortKey extends string = string> = {
  keyOf: (row: Row) => string
  search: {
    placeholder: string
    matcher: (text: string) => (row: Row) => boolean
    /** Letter case of the text in the URL; by default, as typed. */
    letterCase?: 'lower' | 'upper'
    delay?: number
  }
  filters: readonly Filter<Row>[]
  /** Options of the sort sheet, in order. The first is the default. */
  sorts: Record<SortKey, Sort<Row>>
  /** Orders rows that the chosen sort finds equal. By default, they stay in the server's order. */
  tieOrder?: Compare<Row>
  /** The parameters that "Reset" in the filter sheet removes from the URL. */
  resets: 'filters' | 'filters and sort' | 'address'
  /** Whether the grid renders more rows as the visitor scrolls, instead of all at once. */
  isDrawnInSlices?: boolean
  texts: SetTexts
}

type SetTexts = {
  filterTitle: string
  closeFilters: string
  sortTitle: string
  /** Label of the button after two or more chips; null hides the row of chips. */
  clearChips: string | null
  failed: string
  /** Message shown if there are no cards. By default, it depends on the search and the filters. */
  noCards?: string
  /** Shown below the message for no cards, unless a filter or another sort order is active. */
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
