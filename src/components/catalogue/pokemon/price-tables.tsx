/*
 * Draws price tables whose columns are plain data: each column pairs a title with a draw function
 * that turns a row into a cell. PriceTable knows nothing of prices. It walks rows and columns,
 * calls draw for each pair, and can hold back the rows past a limit behind a button. priceColumns
 * supplies the market and low price columns, and hands the rates it was given to the cells that
 * show the amounts.
 */
import { type ReactNode, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { Table } from '@/components/ui/table'
import type { PokemonPublicPrice } from '@/lib/catalogue/pokemon/pokemon-card'
import { displayPrice, type PokemonRates } from '@/lib/catalogue/pokemon/pokemon-prices'

/** A price in pesos, with the source's price below it. */
export function PriceCell({
  value,
  currency,
  rates,
}: {
  value: number | null
  currency: string
  rates: PokemonRates
}) {
  const { primary, secondary } = displayPrice(value, currency, rates)
  return (
    <span className="grid whitespace-nowrap">
      <span className="price">{primary ?? '—'}</span>
      {secondary && <span className="text-2xs text-ink-faint">{secondary}</span>}
    </span>
  )
}

/**
 * The title is also the React key of the header cell and of the column's cell in a row, so two
 * columns of one table must not share a title.
 */
export type Column<Row> = { title: string; isFigure?: boolean; draw: (row: Row) => ReactNode }

export const priceColumns = (rates: PokemonRates): Column<PokemonPublicPrice>[] => [
  {
    title: 'Market',
    isFigure: true,
    // The currency is read from the row, so rows in different currencies can stand in the same
    // table.
    draw: (row) => <PriceCell value={row.market_price} currency={row.currency} rates={rates} />,
  },
  {
    title: 'Low',
    isFigure: true,
    draw: (row) => <PriceCell value={row.low_price} currency={row.currency} rates={rates} />,
  },
]

type PriceTableProps<Row> = {
  label: string
  rows: readonly Row[]
  columns: readonly Column<Row>[]
  /** Shows only `after` rows until the user clicks the button, whose label is `more`. */
  fold?: { after: number; more: string }
}

export function PriceTable<Row>({ label, rows, columns, fold }: PriceTableProps<Row>) {
  const [isUnfolded, setIsUnfolded] = useState(false)
  // With 12 rows and an `after` of 5 this is 7, and the button ends in "(7 more)". With 4 rows it
  // is -1, so no button appears and slice returns the 4 rows it has. Without a fold, the end
  // passed to slice is undefined, which keeps the whole list.
  const folded = fold ? rows.length - fold.after : 0
  const cellClass = ({ isFigure }: Column<Row>) => (isFigure ? 'text-end' : undefined)
  return (
    <>
      <Panel className="py-1">
        <Table
          aria-label={label}
          tabIndex={0}
          className="max-sm:text-xs max-sm:[&_tr>*+*]:pl-0 [&_tr>:first-child]:sticky [&_tr>:first-child]:left-0 [&_tr>:first-child]:bg-surface"
        >
          <thead>
            <tr>
              {columns.map((column) => (
                <th key={column.title} className={cellClass(column)}>
                  {column.title}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.slice(0, isUnfolded ? undefined : fold?.after).map((row, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a price has no id, and its row no state
              <tr key={place}>
                {columns.map((column) => (
                  <td key={column.title} className={cellClass(column)}>
                    {column.draw(row)}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </Table>
      </Panel>
      {fold && folded > 0 && (
        <Button size="sm" aria-expanded={isUnfolded} onClick={() => setIsUnfolded(!isUnfolded)}>
          {isUnfolded ? 'Show less' : `${fold.more} (${folded} more)`}
        </Button>
      )}
    </>
  )
}

export const tabClass = 'grid grid-cols-1 gap-3'
