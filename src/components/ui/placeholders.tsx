import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'

type PlaceholdersProps = {
  count: number
  /** The height of one tile. */
  className: string
  label?: string
}

/** Placeholders for a column of tiles, or for a page's blocks, while they load. */
export function Placeholders({ count, className, label = 'Loading…' }: PlaceholdersProps) {
  return (
    <div role="status" className="grid gap-3">
      <span className="sr-only">{label}</span>
      {Array.from({ length: count }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: placeholders are all alike
        <Skeleton key={place} className={cn('rounded-md', className)} />
      ))}
    </div>
  )
}
