import type { UseQueryResult } from '@tanstack/react-query'
import { ClipboardCheckIcon, type LucideIcon } from 'lucide-react'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Spinner } from '@/components/ui/spinner'
import { cn } from '@/lib/base/cn'
import { KeepRow } from '@/lib/staff/kept-row'

type RowsProps<Row> = {
  keyOf: (row: Row) => string
  className?: string
  children: (row: Row, index: number) => ReactNode
}

type StaffListProps<Row> = RowsProps<Row> & {
  query: UseQueryResult<Row[]>
  loading?: string
  /** Stands before the message of a failure. */
  failure?: string
  empty: string
  emptyIcon?: LucideIcon
  /** At how many rows the read stops, the newest first. A list that has reached it says so. */
  limit?: number
}

/**
 * Every list of the console in its four states: loading, failed, empty, and the rows. Rows that could not be read again
 * stay below the failure, and a row that is gone stays while somebody is typing in it.
 */
export function StaffList<Row>({ query, keyOf, limit, className, children, ...texts }: StaffListProps<Row>) {
  const read = query.data ?? []
  const { rows, keep } = useKeptRows(read, keyOf)
  return (
    <>
      {(!query.isSuccess || rows.length === 0) && <ListState query={query} {...texts} />}
      {rows.length > 0 && (
        <Rows rows={rows} keyOf={keyOf} keep={keep} className={className}>
          {children}
        </Rows>
      )}
      {read.length > 0 && read.length === limit && (
        <p className="mt-4 text-center text-ink-faint text-sm">These are the newest {limit}.</p>
      )}
    </>
  )
}

type ListStateProps<Row> = Omit<StaffListProps<Row>, 'limit' | keyof RowsProps<Row>>

function ListState<Row>({
  query,
  loading = 'Loading…',
  failure,
  empty,
  emptyIcon = ClipboardCheckIcon,
}: ListStateProps<Row>) {
  if (query.isPending) return <ListWaiting text={loading} />
  if (query.isError) {
    const { message } = query.error
    const texts = failure ? { message: failure + message } : { detail: message }
    return <QueryError {...texts} onRetry={query.refetch} replacesRouteContent={false} />
  }
  return <EmptyState icon={emptyIcon} title={empty} />
}

/** The rows that were read, with those in their old places that must not go yet. */
function useKeptRows<Row>(read: Row[], keyOf: (row: Row) => string) {
  const [kept, setKept] = useState<readonly { row: Row; place: number }[]>([])
  const missing = kept.filter(({ row }) => !read.some((other) => keyOf(other) === keyOf(row)))
  const rows = missing.reduce((all, { row, place }) => all.toSpliced(place, 0, row), read)

  function keep(row: Row, place: number, isKept: boolean) {
    const isOther = (entry: { row: Row }) => keyOf(entry.row) !== keyOf(row)
    setKept((all) => (isKept ? [...all.filter(isOther), { row, place }] : all.filter(isOther)))
  }
  return { rows, keep }
}

export function ListWaiting({ text }: { text: string }) {
  return (
    <div className="grid h-40 place-items-center rounded-md bg-surface">
      <Spinner label={text} />
    </div>
  )
}

type ShownRowsProps<Row> = RowsProps<Row> & {
  rows: Row[]
  keep: (row: Row, place: number, isKept: boolean) => void
}

/** A decision often takes its card off the list. The next one then takes over the keyboard's focus. */
function Rows<Row>({ rows, keyOf, keep, className, children }: ShownRowsProps<Row>) {
  const list = useRef<HTMLUListElement>(null)
  const place = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: looks whenever the list has changed
  useEffect(() => {
    const cards = list.current?.querySelectorAll<HTMLElement>(':scope > li')
    const isLost = place.current > 0 && document.activeElement === document.body
    if (isLost && cards) cards[Math.min(place.current, cards.length) - 1]?.focus({ preventScroll: true })
  }, [rows])
  return (
    <ul ref={list} className={cn('grid grid-cols-1 gap-3', className)}>
      {rows.map((row, index) => (
        <li
          key={keyOf(row)}
          tabIndex={-1}
          onFocus={() => {
            place.current = index + 1
          }}
          className="min-w-0 rounded-md"
        >
          <KeepRow value={(isKept) => keep(row, index, isKept)}>{children(row, index)}</KeepRow>
        </li>
      ))}
    </ul>
  )
}

export const byId = ({ id }: { id: string }) => id
