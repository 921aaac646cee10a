/*
 * Renders a small pill with the flag and the name of a card's language, looked up in the
 * marketplace's language list. The short code is shown by default, while the tooltip and the
 * accessible name carry the full label.
 */
import { LANGUAGES } from '@/data/marketplace'
import { cn } from '@/lib/base/cn'

const sizes = {
  xs: 'px-1.5 text-[0.625rem]',
  sm: 'px-2 py-0.5 text-2xs',
  md: 'px-2.5 py-1 text-xs',
}

const variants = {
  /** Stays readable on any picture. */
  solid: 'bg-black/75 text-gold-light inset-ring inset-ring-gold/55',
  subtle: 'bg-ink/9 text-ink-soft',
}

type LanguageBadgeProps = {
  language: string | null | undefined
  size?: keyof typeof sizes
  variant?: keyof typeof variants
  /** Shows the whole name instead of the short code. */
  showLabel?: boolean
  className?: string
}

/** The language a card is printed in. */
export function LanguageBadge({
  language,
  size = 'sm',
  variant = 'solid',
  showLabel = false,
  className,
}: LanguageBadgeProps) {
  const known = LANGUAGES.find(({ value }) => value === language)
  // A null, undefined or unlisted language renders nothing, so callers can pass the value
  // unchecked. The match is exact, including upper and lower case.
  if (!known) return null
  return (
    <span
      role="img"
      aria-label={`Language: ${known.label}`}
      title={known.label}
      className={cn(
        'inline-flex shrink-0 items-center gap-1 whitespace-nowrap rounded-full font-semibold leading-normal',
        sizes[size],
        variants[variant],
        className,
      )}
    >
      <span aria-hidden>{known.flag}</span>
      {showLabel ? known.label : known.short}
    </span>
  )
}
