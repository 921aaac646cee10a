import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'
import { useFieldGroup } from './field-context'

/** Chips in one line that scrolls sideways; with `wrap` they take as many lines as they need. */
export function ChipRow({ wrap = false, className, ...props }: ComponentProps<'div'> & { wrap?: boolean }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would not scroll sideways
    <div
      role="group"
      {...props}
      {...useFieldGroup()}
      className={cn(
        'flex gap-2',
        // The padding keeps touch areas and focus rings from being cut off at the edge.
        wrap ? 'flex-wrap gap-y-2.5' : 'no-scrollbar -mx-4 overflow-x-auto scroll-px-4 px-4 py-1.5',
        className,
      )}
    />
  )
}
