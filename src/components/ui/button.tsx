import { cva, type VariantProps } from 'class-variance-authority'
import { Slot } from 'radix-ui/slot'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import { Spinner } from './spinner'

const buttonClass = cva(
  'relative inline-flex shrink-0 select-none items-center justify-center gap-2 rounded-md text-center font-[650] transition-[color,background-color] duration-150 disabled:opacity-50 aria-disabled:cursor-default forced-colors:border [&_svg]:shrink-0',
  {
    variants: {
      variant: {
        main: 'bg-gold text-on-gold not-disabled:hover:bg-gold-light',
        plain: 'bg-ink/9 text-ink not-disabled:hover:bg-ink/14',
        ghost: 'text-gold inset-ring inset-ring-gold/45 not-disabled:hover:bg-gold/10',
        danger: 'bg-bad text-on-bad not-disabled:hover:bg-bad/85',
        quiet: 'text-ink-soft not-disabled:hover:bg-ink/9 not-disabled:hover:text-ink',
      },
      size: {
        sm: 'touch-target h-9 px-3.5 text-sm [&_svg]:size-4',
        md: 'min-h-12 px-5 py-2 text-base [&_svg]:size-5',
        icon: 'size-11 [&_svg]:size-5.25',
      },
    },
    defaultVariants: { variant: 'plain', size: 'md' },
  },
)

export type ButtonProps = ComponentProps<'button'> &
  VariantProps<typeof buttonClass> & {
    /**
     * Whether the action is running. The button then ignores clicks and submits. Without a `busyLabel`, it
     * keeps its width.
     */
    busy?: boolean
    /** The button's label while it is busy, such as "Saving…". Without it, only a spinner shows. */
    busyLabel?: ReactNode
    /** Styles its only child, such as a link, instead of rendering a button. */
    asChild?: boolean
  }

export function Button({
  variant,
  size,
  busy = false,
  busyLabel,
  asChild = false,
  type = 'button',
  className,
  children,
  onClick,
  ...props
}: ButtonProps) {
  const classes = cn(buttonClass({ variant, size }), className)
  if (asChild) {
    return (
      <Slot className={classes} onClick={onClick} {...props}>
        {children}
      </Slot>
    )
  }
  // A disabled button would lose keyboard focus, so a busy one stays enabled and cancels the click. That also
  // stops the submit when the user presses Enter in a field.
  return (
    <button
      type={type}
      className={classes}
      aria-busy={busy || undefined}
      aria-disabled={busy || undefined}
      onClick={busy ? (event) => event.preventDefault() : onClick}
      {...props}
    >
      {busy && busyLabel ? (
        <>
          <Spinner />
          {busyLabel}
        </>
      ) : busy ? (
        <>
          <span className="inline-flex items-center gap-2 opacity-0">{children}</span>
          <span className="absolute inset-0 grid place-items-center">
            <Spinner />
          </span>
        </>
      ) : (
        children
      )}
    </button>
  )
}
