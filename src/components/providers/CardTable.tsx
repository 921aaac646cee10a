import { ColumnTable, type ColumnTableProps, RowFacts } from './ColumnTable'

type CardTableProps<Row> = Omit<ColumnTableProps<Row>, 'renderCard'> & {
  /** How many of the first columns identify a row. */
  headColumns?: number
  /** The title of a column of long text, which gets the card's whole width. */
  wideColumn?: string
}

/**
 * A table whose rows become cards on phones: first the columns that identify the row, then its other values
 * and its buttons.
 */
export function CardTable<Row>({ headColumns = 1, wideColumn, ...table }: CardTableProps<Row>) {
  const rest = table.columns.slice(headColumns)
  const facts = rest.filter(({ kind, title }) => kind !== 'controls' && title !== wideColumn)
  const renderCard = (row: Row) => (
    <>
      <div className="flex items-center gap-2.5 font-semibold">
        {table.columns.slice(0, headColumns).map(({ title, cell }) => (
          <div key={title} className="wrap-anywhere shrink-0 last:min-w-0 last:shrink">
            {cell(row)}
          </div>
        ))}
      </div>
      {rest.find(({ title }) => title === wideColumn)?.cell(row)}
      <RowFacts columns={facts} row={row} />
      {rest.find(({ kind }) => kind === 'controls')?.cell(row)}
    </>
  )
  return <ColumnTable {...table} renderCard={renderCard} />
}
