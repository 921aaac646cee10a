import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'
import { controlClass } from './control-class'
import { useFieldControl } from './field-context'

/**
 * Grows with its text, or can be enlarged by hand where the browser doesn't support that. `rows` is the minimum
 * height.
 */
export function Textarea({ className, rows = 3, ...props }: ComponentProps<'textarea'>) {
  return (
    <textarea
      rows={rows}
      {...props}
      {...useFieldControl(props)}
      className={cn(
        controlClass,
        'field-sizing-content max-h-80 min-h-20 resize-none not-supports-[field-sizing:content]:resize-y px-3.5 py-3',
        className,
      )}
      style={{ minHeight: `calc(${rows}lh + 1.625rem)`, ...props.style }}
    />
  )
}
