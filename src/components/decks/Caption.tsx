import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/** The small heading of a part of a panel. */
export function Caption({ className, ...props }: ComponentProps<'h3'>) {
  return (
    <h3 className={cn('font-sans text-2xs text-ink-faint uppercase tracking-wider', className)} {...props} />
  )
}
