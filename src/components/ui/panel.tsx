import { Slot } from 'radix-ui/slot'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/**
 * A plain box around related content. With `asChild`, the child is the box: a section, an article or a link.
 */
export function Panel({
  asChild = false,
  className,
  ...props
}: ComponentProps<'div'> & { asChild?: boolean }) {
  const Box = asChild ? Slot : 'div'
  return (
    <Box className={cn('rounded-md bg-surface p-3.5 inset-ring inset-ring-line/50', className)} {...props} />
  )
}
