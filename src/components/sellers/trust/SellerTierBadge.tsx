/*
 * Shows a seller's tier as a pill with text or, with `iconOnly`, as a round chip. `findSellerTier`
 * supplies the label, icon and colors, while `sizes` supplies the dimensions for both forms.
 */
import { cn } from '@/lib/base/cn'
import { findSellerTier } from './seller-tiers'

const sizes = {
  xs: { text: 'px-1.5 text-[0.5625rem]', chip: 'size-5', icon: 'size-3' },
  sm: { text: 'px-2 text-[0.625rem]', chip: 'size-6', icon: 'size-3.5' },
  md: { text: 'px-2.5 text-xs', chip: 'size-7', icon: 'size-4' },
}

type SellerTierBadgeProps = {
  tier?: string | null
  size?: keyof typeof sizes
  iconOnly?: boolean
  className?: string
}

/** The badge of a seller's level. New sellers have none, except with `iconOnly`. */
export function SellerTierBadge({ tier, size = 'sm', iconOnly = false, className }: SellerTierBadgeProps) {
  // Hides only a missing tier or "new". An unrecognized name passes and gets the lookup's
  // fallback, which the test expects to be "New Seller".
  if (!iconOnly && (!tier || tier === 'new')) return null
  const { label, icon: Icon, className: tierClass } = findSellerTier(tier)
  // This form has no visible text, so `role="img"` and `aria-label` give it a name for screen
  // readers.
  if (iconOnly) {
    return (
      <span
        role="img"
        aria-label={label}
        title={label}
        className={cn(
          'grid shrink-0 place-items-center rounded-full',
          sizes[size].chip,
          tierClass,
          className,
        )}
      >
        <Icon aria-hidden className={sizes[size].icon} />
      </span>
    )
  }
  return (
    <span
      title={label}
      className={cn(
        'inline-flex items-center gap-1 whitespace-nowrap rounded-full py-0.5 font-bold uppercase tracking-wider',
        sizes[size].text,
        tierClass,
        className,
      )}
    >
      <Icon aria-hidden className={sizes[size].icon} />
      {label}
    </span>
  )
}
