/*
 * Holds the showcase's rules as functions without side effects. `passesQuality` decides whether a
 * listing may appear, `scoreRow` ranks it by attention, standing, recency and rarity, and
 * `badgeFor` picks its label. The caller passes in the time and the engagement counts.
 */
import type { Tables } from '@/lib/backend/database-types'
import { DAY } from '@/lib/base/time-units'

/** The columns by which the showcase rates a listing. */
export type Candidate = Partial<Tables<'browse_listings'>>

export type Engagement = { saves: number; liveOffers: number }

/**
 * Compared as parts of the lower-case title and rarity, so entries must be in lower case.
 */
const RARE_KEYWORDS = [
  'secret',
  'rainbow',
  'alt art',
  'alternate art',
  'full art',
  'special art',
  '1st edition',
  'first edition',
  'promo',
  'vmax',
  'ex full',
]

const LEAST_PRICE = 200

const isSlab = (row: Candidate) => row.category === 'slabs' || Boolean(row.grading_company)

export function passesQuality(row: Candidate): boolean {
  if (row.is_suspicious || row.is_duplicate_of || !(row.image_url || row.thumbnail_url)) return false
  // Any one of these lifts the price minimum. Otherwise a missing price counts as 0 and fails.
  const isPremium = isSlab(row) || row.is_featured || row.is_trending || row.seller_verified
  return Boolean(isPremium) || (row.price ?? 0) >= LEAST_PRICE
}

export function scoreRow(row: Candidate, { saves, liveOffers }: Engagement, now: number): number {
  // Views count logarithmically, so 99 give about 11.5 points and 999 only 17.3, while each save
  // or offer adds a fixed amount.
  const attention = 2.5 * Math.log1p(row.view_count ?? 0) + 3.5 * saves + 3 * liveOffers
  const standing = (isSlab(row) ? 30 : 0) + (row.seller_verified ? 15 : 0) + (row.is_trending ? 12 : 0)
  return attention + standing + 0.15 * recencyScore(row, now) + rarityBoost(row)
}

/** Returns 30 for a new listing, falling to 0 after 15 days. */
function recencyScore({ bumped_at, created_at }: Candidate, now: number): number {
  // A bump replaces the creation date, so it makes an old listing count as new again.
  const since = bumped_at ?? created_at
  if (!since) return 0
  const days = Math.max(0, (now - Date.parse(since)) / DAY)
  return Math.max(0, 30 - 2 * days)
}

function rarityBoost({ title, rarity }: Candidate): number {
  const text = `${title} ${rarity ?? ''}`.toLowerCase()
  // Several keywords still give only one boost.
  return RARE_KEYWORDS.some((keyword) => text.includes(keyword)) ? 25 : 0
}

export function badgeFor(row: Candidate, tier: 'admin' | 'smart'): string {
  if (tier === 'admin') return 'Curated'
  // The order matters: a graded listing shows its grade even if it is also featured or trending.
  if (row.grading_company) return [row.grading_company, row.grade].filter(Boolean).join(' ')
  if (row.is_featured) return 'Featured Grail'
  if (row.is_trending) return 'Trending'
  return row.seller_verified ? 'Verified' : 'Spotlight'
}
