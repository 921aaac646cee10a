import type { ComponentProps, MouseEvent, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { controlClass } from './control-class'
import { useFieldControl } from './field-context'

type InputProps = ComponentProps<'input'> & {
  /** Shown before the text: "₱", an icon. */
  leading?: ReactNode
  /** Shown after the text: a unit, an icon button. */
  trailing?: ReactNode
}

export function Input({ leading, trailing, className, ...props }: InputProps) {
  const field = useFieldControl(props)
  // Only `undefined` counts as missing: an adornment that comes and goes must not remount the focused field.
  if (leading === undefined && trailing === undefined) {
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
      {leading && (
        // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: it only widens the area that a thumb can hit; the keyboard reaches the field itself
        <span className={cn(adornmentClass, 'h-full pl-3.5')} onClick={focusField}>
          {leading}
        </span>
      )}
      <input
        {...props}
        {...field}
        className={cn(
          'h-full min-w-0 flex-1 text-ellipsis bg-transparent outline-none',
          leading ? 'pl-2' : 'pl-3.5',
          trailing ? 'pr-2' : 'pr-3.5',
        )}
      />
      {trailing && <span className={cn(adornmentClass, 'pr-3.5 has-[button]:pr-0.5')}>{trailing}</span>}
    </div>
  )
}

const adornmentClass = 'flex shrink-0 items-center text-[1rem] text-ink-soft'

function focusField(event: MouseEvent<HTMLElement>) {
  event.currentTarget.parentElement?.querySelector('input')?.focus()
}
