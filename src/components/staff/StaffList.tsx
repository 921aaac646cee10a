import type { UseQueryResult } from '@tanstack/react-query'
import { ClipboardCheckIcon, type LucideIcon } from 'lucide-react'
import { type ReactNode, useEffect, useRef } from 'react'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Spinner } from '@/components/ui/spinner'
import { cn } from '@/lib/base/cn'
import { DialogHost } from './dialog-host'

type RowsProps<Row> = {
  keyOf: (row: Row) => string
  className?: string
  children: (row: Row, index: number) => ReactNode
}

type StaffListProps<Row> = RowsProps<Row> & {
  query: UseQueryResult<Row[]>
  loading?: string
  /** Shown before the message of an error. */
  failure?: string
  empty: string
  emptyIcon?: LucideIcon
  /** The query's row limit. A list that has reached it says that these are only the newest rows. */
  limit?: number
}

/**
 * A list of the console in its four states: loading, failed, empty, or with rows. If a refetch fails, the
 * rows stay below the error: somebody may be typing in one.
 */
export const StaffList = <Row,>(props: StaffListProps<Row>) => (
  <DialogHost>
    <ListInItsState {...props} />
  </DialogHost>
)

function ListInItsState<Row>({
  query,
  loading = 'Loading…',
  failure,
  empty,
  emptyIcon = ClipboardCheckIcon,
  limit,
  ...rows
}: StaffListProps<Row>) {
  const { data = [], error } = query
  if (query.isPending) return <ListWaiting text={loading} />
  if (!error && data.length === 0) return <EmptyState icon={emptyIcon} title={empty} />
  return (
    <>
      {error && (
        <QueryError
          {...(failure ? { message: failure + error.message } : { detail: error.message })}
          onRetry={query.refetch}
          replacesRouteContent={false}
        />
      )}
      {data.length > 0 && <Rows rows={data} {...rows} />}
      {data.length > 0 && data.length === limit && (
        <p className="mt-4 text-center text-ink-faint text-sm">These are the newest {limit}.</p>
      )}
    </>
  )
}

export function ListWaiting({ text }: { text: string }) {
  return (
    <div className="grid h-40 place-items-center rounded-md bg-surface">
      <Spinner label={text} />
    </div>
  )
}

/** The list's cards. A decision often removes its card; the next one then gets keyboard focus. */
function Rows<Row>({ rows, keyOf, className, children }: RowsProps<Row> & { rows: Row[] }) {
  const list = useRef<HTMLUListElement>(null)
  const place = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever the list has changed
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
          {children(row, index)}
        </li>
      ))}
    </ul>
  )
}

export const byId = ({ id }: { id: string }) => id
