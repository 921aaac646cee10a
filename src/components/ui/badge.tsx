import { cva, type VariantProps } from 'class-variance-authority'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

const badgeClass = cva(
  'inline-flex max-w-full items-center gap-1 font-semibold [&_svg]:size-3.5 [&_svg]:shrink-0',
  {
    variants: {
      tone: {
        neutral: '[--tone:var(--color-ink-soft)]',
        gold: '[--tone:var(--color-gold-light)]',
        good: '[--tone:var(--color-good)]',
        warn: '[--tone:var(--color-warn)]',
        bad: '[--tone:var(--color-bad)]',
        info: '[--tone:var(--color-info)]',
        violet: '[--tone:var(--color-violet)]',
        teal: '[--tone:var(--color-teal)]',
      },
      variant: {
        pill: 'rounded-full bg-(--tone)/13 px-2 py-0.5 text-(--tone) text-2xs',
        text: 'text-(--tone) text-xs',
        /** For badges on pictures: readable on any colour. */
        overlay: 'rounded-full bg-black/75 px-2 py-0.5 text-(--tone) text-2xs',
      },
    },
    defaultVariants: { tone: 'neutral', variant: 'pill' },
  },
)

/** A short label, such as a status. Its text must say everything, since not everybody sees the colour. */
export function Badge({
  tone,
  variant,
  className,
  ...props
}: ComponentProps<'span'> & VariantProps<typeof badgeClass>) {
  return <span className={cn(badgeClass({ tone, variant }), className)} {...props} />
}
