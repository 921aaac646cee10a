import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/**
 * A table of plain `<thead>`, `<tbody>` and their rows. Numbers get "text-end". Scrolls if it is too wide.
 */
export function Table({ className, ...props }: ComponentProps<'table'>) {
  return (
    <div className="overflow-x-auto">
      <table className={cn('data-table', className)} {...props} />
    </div>
  )
}
