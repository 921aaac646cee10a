import { ChevronRightIcon, type LucideIcon } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { type Column, type Columns, toColumn } from '@/lib/audits/frame/column'
import { TONE_TEXT } from '@/lib/audits/frame/tone'
import { cn } from '@/lib/base/cn'
import { Block } from './blocks'

type TableOptions<Row> = {
  /** A heading above the table, with a small note. */
  title?: string
  icon?: LucideIcon
  note?: ReactNode
  /** The table's name for screen readers, when it has no title. */
  label?: string
  /** The maximum number of rows to show. */
  cap?: number
  /** Shown instead of the rows when there are none. */
  empty?: ReactNode
  /** Makes rows expandable. Returns the content that is shown below an open row. */
  details?: (row: Row) => ReactNode
  /**
   * The title of an extra last column, with buttons that open the rows. Without this column, a click anywhere
   * in a row opens that row.
   */
  detailsColumn?: string
  /** Opening a row closes the others. */
  opensOne?: boolean
  /** Identifies a row, so that it stays open when a new report lists it in another position. */
  keyOf?: (row: Row) => string
  /** Whether a row is tinted red. One of its cells has to say why. */
  isFlagged?: (row: Row) => boolean
}

type ReportTableProps<Row> = TableOptions<Row> & { rows: readonly Row[]; columns: Columns<Row> }

/** Renders a table. It is a function, not a component, so that TypeScript infers the columns' row type. */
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
  name: 'min-w-20 whitespace-normal',
  prose: 'min-w-44 whitespace-normal',
  cut: 'max-w-72 truncate',
}

const STICKY_FIRST = 'first:sticky first:left-0 first:bg-surface'
const STICKY_LAST = 'sticky right-0 bg-surface'

/** A gradient instead of a background colour, so that it also covers the sticky cell's own background. */
const FLAGGED_ROW = '*:bg-linear-to-r *:from-bad/10 *:to-bad/10'

/**
 * Classes that turn each row into a small card on phones: its values are side by side under their titles, its
 * texts fill the whole width, and a bold text that names the row comes first. As a normal table, it would
 * have tall rows that look empty, with the text out of sight to the right.
 */
const STACKED = {
  table: 'max-sm:block max-sm:[&>tbody]:block max-sm:[&>thead]:sr-only',
  row: 'max-sm:flex max-sm:flex-wrap max-sm:gap-x-4 max-sm:gap-y-1.5 max-sm:py-2.5',
  headline: 'max-sm:-order-1 max-sm:w-full',
  text: 'max-sm:order-1 max-sm:w-full',
  cell: `max-sm:max-w-full max-sm:p-0 max-sm:text-start max-sm:**:max-w-full max-sm:**:whitespace-normal
    max-sm:before:text-2xs max-sm:before:text-ink-faint max-sm:before:uppercase
    max-sm:before:content-[attr(data-title)_/_'']`,
}
const MAX_STACKED_COLUMNS = 9

/** Tables with up to this many rows are shown in full: scrolling for the last row or two isn't worth it. */
const MAX_UNSCROLLED_ROWS = 12

const isText = ({ look }: Pick<Column<unknown>, 'look'>) => look === 'prose' || look === 'cut'

/** A table that scrolls both ways inside its card, with a sticky header and a sticky first column. */
function ReportTable<Row>(props: ReportTableProps<Row>) {
  const { rows, title, icon, note, label = title, cap, empty, details, detailsColumn, isFlagged } = props
  const [openKeys, setOpenKeys] = useState<string[]>([])
  const columns = Object.entries(props.columns).map(([name, like]) => ({ name, ...toColumn(like) }))
  const isStacked = columns.some(isText) && columns.length > 2 && columns.length <= MAX_STACKED_COLUMNS
  const keyOf = (row: Row, place: number) => props.keyOf?.(row) ?? String(place)

  function toggle(key: string) {
    const others = props.opensOne ? [] : openKeys.filter((open) => open !== key)
    setOpenKeys(openKeys.includes(key) ? others : [...others, key])
  }

  if (rows.length === 0 && empty) {
    return (
      <Block title={title} icon={icon} note={note}>
        <p className="py-3 text-center text-ink-soft text-sm">{empty}</p>
      </Block>
    )
  }
  return (
    <Block title={title} icon={icon} note={note}>
      <div
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it
        tabIndex={0}
        className={cn(
          '@container scrollbar-thin relative isolate overflow-auto',
          rows.length > MAX_UNSCROLLED_ROWS && 'max-h-[min(32rem,70dvh)]',
        )}
      >
        <table aria-label={label} className={cn('data-table text-sm', isStacked && STACKED.table)}>
          <thead className="sticky top-0 z-1 bg-surface">
            <tr>
              {columns.map(({ name, heading, align }) => (
                <th key={name} scope="col" className={cn(STICKY_FIRST, ALIGN_CLASSES[align])}>
                  {heading ?? name}
                </th>
              ))}
              {detailsColumn && (
                <th scope="col" className={STICKY_LAST}>
                  {detailsColumn}
                </th>
              )}
            </tr>
          </thead>
          <tbody>
            {rows.slice(0, cap).map((row, place) => (
              <TableRow
                key={keyOf(row, place)}
                row={row}
                place={place}
                columns={columns}
                details={details}
                hasDetailsColumn={detailsColumn !== undefined}
                isFlagged={isFlagged?.(row) ?? false}
                isStacked={isStacked}
                isOpen={openKeys.includes(keyOf(row, place))}
                onToggle={() => toggle(keyOf(row, place))}
              />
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
  isStacked: boolean
  isFlagged: boolean
  isOpen: boolean
  onToggle: () => void
  hasDetailsColumn: boolean
  columns: (Column<Row> & { name: string })[]
}

function TableRow<Row>(props: TableRowProps<Row>) {
  const { row, place, columns, details, hasDetailsColumn, isStacked, isFlagged, isOpen, onToggle } = props
  // For the keyboard, the first cell has a button, whose click bubbles up to the row.
  const opensOnClick = details !== undefined && !hasDetailsColumn
  return (
    <>
      <tr
        className={cn(isStacked && STACKED.row, isFlagged && FLAGGED_ROW, opensOnClick && 'cursor-pointer')}
        onClick={opensOnClick ? onToggle : undefined}
      >
        {columns.map((column, columnPlace) => (
          <td
            key={column.name}
            data-title={column.name}
            className={cn(
              'py-2 align-baseline',
              STICKY_FIRST,
              ALIGN_CLASSES[column.align],
              isStacked && [
                STACKED.cell,
                isText(column) && (column.isBold ? STACKED.headline : STACKED.text),
              ],
            )}
          >
            {opensOnClick && columnPlace === 0 ? (
              <button
                type="button"
                aria-expanded={isOpen}
                className="touch-target relative flex items-center gap-1 text-start"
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
        {hasDetailsColumn && (
          <td className={cn('py-1.5 align-baseline', STICKY_LAST, isStacked && 'max-sm:order-2 max-sm:p-0')}>
            <Button variant="ghost" size="sm" aria-expanded={isOpen} onClick={onToggle}>
              {isOpen ? 'Hide' : 'Show'}
            </Button>
          </td>
        )}
      </tr>
      {isOpen && (
        <tr className="border-t-0">
          <td colSpan={columns.length + Number(hasDetailsColumn)} className="pt-0">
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
  if (value === null || value === undefined || value === '') return <div className="text-ink-faint">—</div>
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
