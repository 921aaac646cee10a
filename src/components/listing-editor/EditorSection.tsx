/*
 * Gives the shared section the editor's spacing and small uppercase headings. The caller's classes
 * are added, not swapped in.
 */
import type { ComponentProps } from 'react'
import { Section } from '@/components/ui/section'
import { cn } from '@/lib/cn'

export function EditorSection({ className, ...props }: ComponentProps<typeof Section>) {
  return (
    <Section
      className={cn('mt-7 [&_h2]:text-md [&_h2]:uppercase [&_h2]:tracking-wide', className)}
      {...props}
    />
  )
}
