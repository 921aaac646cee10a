import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/** The small heading above a zone or a group of buttons. */
export function Caption({ className, ...props }: ComponentProps<'p'>) {
  return (
    <p className={cn('font-semibold text-2xs text-ink-soft uppercase tracking-wide', className)} {...props} />
  )
}
