import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/** A log of limited height. */
export function ScrollList({ className, ...props }: ComponentProps<'ol'> & { 'aria-label': string }) {
  return (
    <ol
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
      tabIndex={0}
      className={cn('scrollbar-thin flex max-h-56 flex-col gap-1 overflow-y-auto text-xs', className)}
      {...props}
    />
  )
}
