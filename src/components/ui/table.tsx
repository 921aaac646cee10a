import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/** Takes plain `<thead>`, `<tbody>`, `<tr>`, `<th>` and `<td>`; figures get "text-end". Scrolls when too wide. */
export function Table({ className, ...props }: ComponentProps<'table'>) {
  return (
    <div className="overflow-x-auto">
      <table className={cn('data-table', className)} {...props} />
    </div>
  )
}
