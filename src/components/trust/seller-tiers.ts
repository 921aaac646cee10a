import { BadgeCheck, Crown, Gem, type LucideIcon, Shield, Sparkles } from 'lucide-react'

type SellerTier = { label: string; icon: LucideIcon; className: string }

/** The programme levels that staff give a seller, lowest first; the keys are what `profiles.seller_tier` stores. */
export const SELLER_TIERS = {
  new: { label: 'New Seller', icon: Sparkles, className: 'bg-ink/9 text-ink-soft' },
  verified: { label: 'Verified', icon: BadgeCheck, className: 'bg-gold/16 text-gold-light' },
  trusted: { label: 'Trusted Seller', icon: Shield, className: 'bg-good/13 text-good' },
  partner: { label: 'Partner Seller', icon: Crown, className: 'bg-info/13 text-info' },
  hv_verified: { label: 'Holvane Verified', icon: Gem, className: 'bg-gold-sheen text-on-gold' },
} as const satisfies Record<string, SellerTier>

/** A missing or unknown level counts as new. */
export function findSellerTier(key: string | null | undefined): SellerTier {
  return new Map<string, SellerTier>(Object.entries(SELLER_TIERS)).get(key ?? '') ?? SELLER_TIERS.new
}
