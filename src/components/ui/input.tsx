import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/cn'
import { controlClass } from './control-class'
import { useFieldControl } from './field-context'

type InputProps = ComponentProps<'input'> & {
  /** Stands in front of the text: "₱", an icon. */
  leading?: ReactNode
  /** Stands behind it: a unit, an icon button. */
  trailing?: ReactNode
}

export function Input({ leading, trailing, className, ...props }: InputProps) {
  const field = useFieldControl(props)
  if (!leading && !trailing) {
    return <input {...props} {...field} className={cn(controlClass, 'h-12 px-3.5', className)} />
  }
  return (
    <div
      className={cn(
        controlClass,
        'flex h-12 items-center focus-within:outline-2 focus-within:outline-gold',
        className,
      )}
    >
      {leading && <Adornment className="pl-3.5">{leading}</Adornment>}
      <input
        {...props}
        {...field}
        className={cn(
          'h-full min-w-0 flex-1 bg-transparent outline-none',
          leading ? 'pl-2' : 'pl-3.5',
          trailing ? 'pr-2' : 'pr-3.5',
        )}
      />
      {trailing && <Adornment className="pr-3.5 has-[button]:pr-0.5">{trailing}</Adornment>}
    </div>
  )
}

function Adornment({ className, children }: { className: string; children: ReactNode }) {
  return (
    <span className={cn('flex shrink-0 items-center text-[1rem] text-ink-soft', className)}>{children}</span>
  )
}
