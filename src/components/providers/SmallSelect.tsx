import type { ComponentProps } from 'react'
import { Select } from '@/components/ui/select'
import { cn } from '@/lib/base/cn'

/** A select that fits into a table's row. On phones, it stays large enough for a thumb. */
export function SmallSelect({ className, ...props }: ComponentProps<typeof Select>) {
  return (
    <Select
      className={cn(
        'shrink-0 [&>select]:h-11 [&>select]:pr-7 [&>select]:pl-2.5 [&>svg]:top-1/2 [&>svg]:right-2 [&>svg]:size-4 [&>svg]:-translate-y-1/2 md:[&>select]:h-9 md:[&>select]:text-sm',
        className,
      )}
      {...props}
    />
  )
}
