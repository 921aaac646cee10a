import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/**
 * A table that scrolls sideways if it is too wide. Takes plain `<thead>` and `<tbody>` elements. Cells with
 * numbers need the class "text-end".
 */
export function Table({ className, ...props }: ComponentProps<'table'>) {
  return (
    <div className="overflow-x-auto">
      <table className={cn('data-table', className)} {...props} />
    </div>
  )
}
