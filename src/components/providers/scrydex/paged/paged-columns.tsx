/*
 * Defines columns and badge tones for expansion and coverage tables, so that different games can
 * show the same facts alike. Each cell turns missing values into a readable fallback.
 */
import type { PagedCoverageRow, PagedExpansion } from '@/lib/providers/scrydex/paged-queries'
import type { Column } from '../../ColumnTable'
import { Code, formatCardCount } from '../../cells'

/**
 * Asks only for the two language fields, so it fits any row type that has them. The code wins over
 * the name, and EN is assumed when both are null.
 */
export const LANGUAGE: Column<{ language_code: string | null; language: string | null }> = {
  title: 'Lang',
  cell: (row) => row.language_code ?? row.language ?? 'EN',
}

/**
 * The card count prefers total to printed_total; a total of 0 is still shown.
 */
export const EXPANSION_FACTS: Column<PagedExpansion>[] = [
  { title: 'Type', kind: 'prose', cell: (row) => row.type ?? '—' },
  { title: 'Cards', kind: 'figure', cell: (row) => row.total ?? row.printed_total ?? '?' },
  { title: 'Release', cell: (row) => row.release_date ?? '—' },
]

export const EXPANSION: Column<PagedCoverageRow> = {
  title: 'Expansion',
  kind: 'prose',
  cell: (row) => (
    <>
      <Code>{row.expansion_id}</Code>
      <div className="text-ink-soft">{row.expansion_name}</div>
    </>
  ),
}

export const COVERAGE_COUNTS: Column<PagedCoverageRow>[] = [
  LANGUAGE,
  { title: 'Cards', kind: 'figure', cell: formatCardCount },
  { title: 'Raw', kind: 'figure', cell: (row) => row.raw_price_rows ?? 0 },
  { title: 'Graded', kind: 'figure', cell: (row) => row.graded_price_rows ?? 0 },
  { title: 'Priced', kind: 'figure', cell: (row) => row.cards_with_prices ?? 0 },
]

/**
 * PagedCoverage looks up its badge tone here by status, so a new status needs an entry.
 */
export const COVERAGE_TONES = {
  not_started: 'neutral',
  cards_partial: 'warn',
  cards_synced_no_prices: 'warn',
  prices_partial: 'warn',
  ready: 'good',
} as const
