import { ChevronRightIcon } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { type Column, type Columns, toColumn } from '@/lib/audits/frame/column'
import { TONE_TEXT } from '@/lib/audits/frame/tone'
import { cn } from '@/lib/base/cn'
import { Block } from './blocks'

type TableOptions<Row> = {
  /** A heading above it, with a small note. */
  title?: string
  note?: ReactNode
  /** Its name for screen readers, when it has no title. */
  label?: string
  /** How many of the rows are drawn. */
  cap?: number
  /** Said in place of the rows when there are none. */
  empty?: ReactNode
  /** Makes rows open; drawn only while its row is open. */
  details?: (row: Row) => ReactNode
}

type ReportTableProps<Row> = TableOptions<Row> & { rows: readonly Row[]; columns: Columns<Row> }

/** A function and no tag: only so do the columns learn the type of the rows. */
export function table<Row>(
  rows: readonly Row[],
  columns: Columns<NoInfer<Row>>,
  options: TableOptions<NoInfer<Row>>,
) {
  return <ReportTable<Row> rows={rows} columns={columns} {...options} />
}

const ALIGN_CLASSES = { start: 'text-start', center: 'text-center', end: 'text-end' }

const LOOK_CLASSES = {
  plain: 'whitespace-nowrap',
  badge: 'whitespace-nowrap',
  prose: 'w-max min-w-full max-w-56 whitespace-normal',
  cut: 'max-w-72 truncate',
}

const STICKY_FIRST = 'first:sticky first:left-0 first:bg-surface'

/** Scrolls both ways inside its card, with its header and its first column in sight. */
function ReportTable<Row>(props: ReportTableProps<Row>) {
  const { rows, title, note, label = title, cap, empty, details } = props
  const columns = Object.entries(props.columns).map(([name, like]) => ({ name, ...toColumn(like) }))
  if (rows.length === 0 && empty) {
    return (
      <Block title={title} note={note}>
        <p className="py-3 text-center text-ink-soft text-sm">{empty}</p>
      </Block>
    )
  }
  return (
    <Block title={title} note={note}>
      <div
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it
        tabIndex={0}
        className="@container scrollbar-thin relative isolate max-h-[min(32rem,70dvh)] overflow-auto"
      >
        <table aria-label={label} className="data-table text-sm">
          <thead className="sticky top-0 z-1 bg-surface">
            <tr>
              {columns.map(({ name, align }) => (
                <th key={name} scope="col" className={cn(STICKY_FIRST, ALIGN_CLASSES[align])}>
                  {name}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {rows.slice(0, cap).map((row, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: rows have no identity but their place
              <TableRow key={place} row={row} place={place} columns={columns} details={details} />
            ))}
          </tbody>
        </table>
      </div>
    </Block>
  )
}

type TableRowProps<Row> = Pick<ReportTableProps<Row>, 'details'> & {
  row: Row
  place: number
  columns: (Column<Row> & { name: string })[]
}

function TableRow<Row>({ row, place, columns, details }: TableRowProps<Row>) {
  const [isOpen, setIsOpen] = useState(false)
  return (
    <>
      <tr>
        {columns.map((column, columnPlace) => (
          <td key={column.name} className={cn('py-2 align-top', STICKY_FIRST, ALIGN_CLASSES[column.align])}>
            {details && columnPlace === 0 ? (
              <button
                type="button"
                aria-expanded={isOpen}
                className="touch-target relative flex items-center gap-1 text-start"
                onClick={() => setIsOpen(!isOpen)}
              >
                <ChevronRightIcon
                  aria-hidden
                  className={cn('size-4 shrink-0 text-gold', isOpen && 'rotate-90')}
                />
                <CellContent column={column} row={row} place={place} />
              </button>
            ) : (
              <CellContent column={column} row={row} place={place} />
            )}
          </td>
        ))}
      </tr>
      {isOpen && (
        <tr className="border-t-0">
          <td colSpan={columns.length} className="pt-0">
            <div className="sticky left-0 grid w-[100cqw] grid-cols-1 gap-2">{details?.(row)}</div>
          </td>
        </tr>
      )}
    </>
  )
}

function CellContent<Row>({ column, row, place }: { column: Column<Row>; row: Row; place: number }) {
  const { look, isMonospace, isBold } = column
  const value = column.screen(row, place)
  if (value === null || value === undefined || value === '') return <span className="text-ink-faint">—</span>
  const tone = typeof column.tone === 'function' ? column.tone(row, place) : column.tone
  const sub = column.sub?.(row, place)
  const hover =
    column.hover?.(row, place) ?? (look === 'cut' && typeof value === 'string' ? value : undefined)
  return (
    <div title={hover}>
      <div
        className={cn(
          LOOK_CLASSES[look],
          isMonospace && 'font-mono text-xs leading-5',
          isBold && 'font-semibold',
          tone && TONE_TEXT[tone],
        )}
      >
        {look === 'badge' ? <Badge tone={tone}>{value}</Badge> : value}
      </div>
      {sub && <div className={cn(LOOK_CLASSES[look], 'text-ink-faint text-xs')}>{sub}</div>}
    </div>
  )
}
