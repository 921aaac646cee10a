import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'

type ListPlaceholderProps = { rows: number; rowClassName: string; label?: string }

/** Rows of the height that the list's own will have. */
export function ListPlaceholder({ rows, rowClassName, label = 'Loading…' }: ListPlaceholderProps) {
  return (
    <div role="status" className="grid gap-2.5">
      <span className="sr-only">{label}</span>
      {Array.from({ length: rows }, (_, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows are all alike
        <Skeleton key={row} className={cn('rounded-md', rowClassName)} />
      ))}
    </div>
  )
}
