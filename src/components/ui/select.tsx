import { ChevronDownIcon } from 'lucide-react'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'
import { controlClass } from './control-class'
import { useFieldControl } from './field-context'

/** The browser's own select, since phones show its options in their native picker. Takes `<option>`s. */
export function Select({ className, ...props }: ComponentProps<'select'>) {
  return (
    <div className={cn('relative min-w-0', className)}>
      <select
        {...props}
        {...useFieldControl(props)}
        className={cn(controlClass, 'h-12 appearance-none truncate pr-11 pl-3.5')}
      />
      <ChevronDownIcon
        aria-hidden
        className="pointer-events-none absolute top-3.5 right-3.5 size-5 text-ink-soft"
      />
    </div>
  )
}
