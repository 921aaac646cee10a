import { type ReactNode, useSyncExternalStore } from 'react'
import { cn } from '@/lib/base/cn'
import { MOBILE_BREAKPOINT } from '@/lib/base/use-is-mobile'

export type Column<Row> = {
  title: string
  cell: (row: Row) => ReactNode
  /** Figures are aligned right, prose and times wrap, and controls stay visible at the right edge. */
  kind?: 'figure' | 'prose' | 'time' | 'controls'
  hidesTitle?: boolean
}

export type ColumnTableProps<Row> = {
  label: string
  columns: Column<Row>[]
  rows: Row[]
  keyOf: (row: Row) => string | null
  /** Shown if there are no rows. Without it, an empty table only shows its header. */
  empty?: ReactNode
  /** Renders a row as a small card on phones, where a table would have its buttons far to the right. */
  renderCard?: (row: Row) => ReactNode
  className?: string
}

const KIND_CLASSES = {
  figure: 'text-end',
  prose: 'whitespace-normal max-md:min-w-28',
  time: 'min-w-26 whitespace-normal',
  controls: 'md:sticky md:right-0 bg-surface',
}

const classOf = <Row,>({ kind }: Column<Row>, place: number) =>
  cn(
    // Adds space after a figure, which would otherwise be too close to the next column.
    'px-1.5 text-start [.text-end+&]:ps-6',
    kind && KIND_CLASSES[kind],
    place === 0 ? 'sticky left-0 bg-surface ps-0' : 'last:pe-0',
  )

function watchWidth(onChange: () => void) {
  window.addEventListener('resize', onChange)
  return () => window.removeEventListener('resize', onChange)
}

/** A table that scrolls inside its card, with a sticky first column. */
export function ColumnTable<Row>({
  label,
  columns,
  rows,
  keyOf,
  empty,
  renderCard,
  className,
}: ColumnTableProps<Row>) {
  const isNarrow = useSyncExternalStore(
    watchWidth,
    () => window.innerWidth < MOBILE_BREAKPOINT,
    () => false,
  )
  if (rows.length === 0 && empty)
    return <div className="text-pretty py-6 text-center text-ink-soft text-md">{empty}</div>
  if (renderCard && isNarrow && rows.length > 0) {
    return (
      <ul aria-label={label} className="grid grid-cols-1 gap-2">
        {rows.map((row) => (
          <li key={keyOf(row)} className="grid grid-cols-1 gap-2.5 rounded-sm bg-ground p-3 text-sm">
            {renderCard(row)}
          </li>
        ))}
      </ul>
    )
  }
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it
    <div tabIndex={0} className={cn('scrollbar-thin relative overflow-auto', className)}>
      <table aria-label={label} className="data-table whitespace-nowrap text-sm">
        <thead>
          <tr>
            {columns.map((column, place) => (
              <th key={column.title} scope="col" className={classOf(column, place)}>
                <span className={cn(column.hidesTitle && 'sr-only')}>{column.title}</span>
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <tr key={keyOf(row)}>
              {columns.map((column, place) => (
                <td key={column.title} className={classOf(column, place)}>
                  {column.cell(row)}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}

/** Some columns of a row, as labelled values for the row's card. */
export function RowFacts<Row>({ columns, row }: { columns: Column<Row>[]; row: Row }) {
  // A date with its time needs half of a phone's width.
  const fitsThree = columns.length % 2 === 1 && !columns.some(({ kind }) => kind === 'time')
  return (
    <dl className={cn('grid grid-cols-2 gap-x-3 gap-y-1.5', fitsThree && 'min-[24rem]:grid-cols-3')}>
      {columns.map(({ title, cell }) => (
        <div key={title} className="wrap-anywhere min-w-0">
          <dt className="text-2xs text-ink-faint uppercase tracking-wide">{title}</dt>
          <dd>{cell(row)}</dd>
        </div>
      ))}
    </dl>
  )
}
