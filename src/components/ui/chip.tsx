import { XIcon } from 'lucide-react'
import { Slot } from 'radix-ui/slot'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

const chipClass =
  'touch-target inline-flex h-8.5 shrink-0 cursor-pointer items-center gap-1.5 whitespace-nowrap rounded-full border px-3.25 font-medium text-sm transition-[color,background-color,border-color] duration-150 disabled:opacity-50 [&_svg]:size-4 [&_svg]:shrink-0'
const offClass = 'border-line text-ink-soft not-disabled:hover:border-ink-faint not-disabled:hover:text-ink'
const onClass = 'border-gold/55 bg-gold/16 text-gold-light'

type ChipProps = ComponentProps<'button'> & {
  selected?: boolean
  /**
   * Styles its only child, a link, instead of rendering a button. The link itself marks whether it is the
   * current one.
   */
  asChild?: boolean
}

/** Switches a filter or an option on and off. */
export function Chip({ selected = false, asChild = false, className, ...props }: ChipProps) {
  const classes = cn(chipClass, selected ? onClass : offClass, className)
  if (asChild) return <Slot className={classes} {...props} />
  return <button type="button" aria-pressed={selected} className={classes} {...props} />
}

/** A chosen value. A click removes it. */
export function RemovableChip({
  onRemove,
  className,
  children,
  ...props
}: ComponentProps<'button'> & { onRemove: () => void }) {
  return (
    <button
      type="button"
      className={cn(chipClass, onClass, 'pr-2.5', className)}
      onClick={onRemove}
      {...props}
    >
      <span className="sr-only">Remove </span>
      {children}
      <XIcon aria-hidden />
    </button>
  )
}
