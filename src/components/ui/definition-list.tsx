import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'

/** Terms and their values in two columns. Contains `Definition`s. */
export function DefinitionList({ className, ...props }: ComponentProps<'dl'>) {
  return <dl className={cn('grid gap-2 text-md', className)} {...props} />
}

export function Definition({ term, children }: { term: ReactNode; children: ReactNode }) {
  return (
    <div className="flex justify-between gap-4">
      <dt className="shrink-0 text-ink-faint">{term}</dt>
      <dd className="min-w-0 text-end font-medium">{children}</dd>
    </div>
  )
}
