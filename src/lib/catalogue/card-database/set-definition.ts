import type { Compare, Sort } from './orders'

/** A filter with one chosen option. The first option matches every row, and is left out of the URL. */
export type ChoiceFilter<Row> = {
  key: string
  title: string
  options: readonly { value: string; label: string; keeps: (row: Row) => boolean }[]
}

/** A filter by any of the values that occur in the set. A row must have at least one of the chosen values. */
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
  /** Shown if there are no options; without it, the filter is then left out. */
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
  /** In the order of the sheet; the first is the default. */
  sorts: Record<SortKey, Sort<Row>>
  /** Orders rows that a sort finds equal; by default, as the server does. */
  tieOrder?: Compare<Row>
  /** The parameters that "Reset" in the filter sheet removes from the URL. */
  resets: 'filters' | 'filters and sort' | 'address'
  /** Whether the grid renders more rows on scrolling, instead of all at once. */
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
  /** Shown whenever there are no cards, whatever the reason. */
  noCards?: string
  /** Shown below the text of a set without cards. */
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
