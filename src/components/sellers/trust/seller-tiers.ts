import { BadgeCheckIcon, CrownIcon, GemIcon, type LucideIcon, ShieldIcon, SparklesIcon } from 'lucide-react'

type SellerTier = { label: string; icon: LucideIcon; className: string }

/** The levels that staff give a seller, lowest first. The keys are the values of `profiles.seller_tier`. */
export const SELLER_TIERS = {
  new: { label: 'New Seller', icon: SparklesIcon, className: 'bg-ink/9 text-ink-soft' },
  verified: { label: 'Verified', icon: BadgeCheckIcon, className: 'bg-gold/16 text-gold-light' },
  trusted: { label: 'Trusted Seller', icon: ShieldIcon, className: 'bg-good/13 text-good' },
  partner: { label: 'Partner Seller', icon: CrownIcon, className: 'bg-info/13 text-info' },
  hv_verified: { label: 'Holvane Verified', icon: GemIcon, className: 'bg-gold-sheen text-on-gold' },
} as const satisfies Record<string, SellerTier>

/** Returns a seller's level. A missing or unknown one counts as new. */
export function findSellerTier(key: string | null | undefined): SellerTier {
  return new Map<string, SellerTier>(Object.entries(SELLER_TIERS)).get(key ?? '') ?? SELLER_TIERS.new
}
