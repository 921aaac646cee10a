/*
 * Turns the codes of trader tiers, deal indicators and badges into labels, colours and icons. The
 * two records accept any string as a key, so an unknown code passes the type check but gives
 * `undefined` at run time. The two functions, in contrast, have a fallback for names they don't
 * know.
 */
import {
  AwardIcon,
  BadgeCheckIcon,
  FlaskConicalIcon,
  GavelIcon,
  HandshakeIcon,
  type LucideIcon,
  ShieldCheckIcon,
  SparklesIcon,
  TrendingUpIcon,
  ZapIcon,
} from 'lucide-react'

type Meta = { label: string; className: string }

/**
 * The tiers that the database computes from a member's deals and rating, lowest first. `SELLER_TIERS` are
 * separate levels, which staff assign.
 */
export const TIER_META: Record<string, Meta> = {
  bronze: {
    label: 'Bronze Trader',
    className: 'bg-gold-dark/16 text-gold inset-ring inset-ring-gold-dark/45',
  },
  silver: { label: 'Silver Trader', className: 'bg-ink/13 text-ink inset-ring inset-ring-ink/35' },
  gold: { label: 'Gold Trader', className: 'bg-gold-sheen text-on-gold' },
  black_label: { label: 'Black Label', className: 'bg-black text-gold inset-ring inset-ring-gold/55' },
}

export const INDICATOR_META: Record<string, { label: string; tone: 'good' | 'gold' | 'info' | 'neutral' }> = {
  repeat_partner: { label: 'Repeat partner', tone: 'good' },
  meetup_verified: { label: 'Meetup verified', tone: 'gold' },
  smooth_transactions: { label: 'Smooth transactions', tone: 'good' },
  fast_payer: { label: 'Fast payer', tone: 'info' },
  secure_packaging: { label: 'Secure packaging', tone: 'neutral' },
}

/**
 * Icons are looked up by name, so a new name needs an entry here before it shows its own icon. A
 * `Map` finds only these entries, whereas a plain object would also answer to inherited names such
 * as `constructor`.
 */
const BADGE_ICONS = new Map([
  ['BadgeCheck', BadgeCheckIcon],
  ['ShieldCheck', ShieldCheckIcon],
  ['Zap', ZapIcon],
  ['TrendingUp', TrendingUpIcon],
  ['Gavel', GavelIcon],
  ['Handshake', HandshakeIcon],
  ['Sparkles', SparklesIcon],
  ['FlaskConical', FlaskConicalIcon],
])

/**
 * A null or unlisted name gives `AwardIcon`.
 */
export const findBadgeIcon = (name: string | null): LucideIcon => BADGE_ICONS.get(name ?? '') ?? AwardIcon

/**
 * Any tier but gold and silver gets the plain look.
 */
export function findBadgeClass(tier: string): string {
  if (tier === 'gold') return 'bg-gold-sheen text-on-gold'
  return tier === 'silver'
    ? 'bg-transparent text-ink inset-ring inset-ring-ink/35'
    : 'bg-raised text-ink-soft'
}
