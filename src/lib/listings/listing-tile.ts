import { LANGUAGE_REQUIRED_CATEGORIES } from '@/data/marketplace'
import { formatPrice } from '@/lib/base/format-price'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { DAY, HOUR } from '@/lib/base/time-units'
import type { ListingCardData } from './listing-card-data'

export const TRENDING_VIEWS = 30

/** The labels and badges of a tile. Those that are `null` are not rendered. */
export type ListingTile = {
  picture: string | null
  /** Top left: the grade of a slab, for example "PSA 10". */
  grade: string | null
  /** Top left: for example "−15%". */
  priceDrop: string | null
  /** Bottom left. */
  mark: 'trending' | 'bumped' | null
  /** Over the whole picture, in one line or two. */
  sold: { isVerified: boolean; lines: string[] } | null
  /** Top right. */
  sellerTier: string | null
  /** Top right. */
  quantity: string | null
  /** Bottom right. */
  language: string | null
  price: string
  /** Struck through below the price. */
  previousPrice: string | null
  views: number | null
  time: string | null
}

/**
 * Decides what a tile shows. `now` is `null` in the first render, which must be the same on the server and in
 * the browser. Labels that depend on the time follow in the next render.
 */
export function describeTile(card: ListingCardData, now: number | null): ListingTile {
  const isSold = card.status === 'sold'
  const drop = findDropPercent(card)
  return {
    picture: card.thumbnail_url || card.image_url || null,
    grade:
      card.category === 'slabs' && card.grade ? `${card.grading_company ?? ''} ${card.grade}`.trim() : null,
    priceDrop: drop !== null && !isSold ? `\u2212${drop}%` : null,
    mark: isSold ? null : chooseMark(card, now),
    sold: isSold ? describeSale(card) : null,
    sellerTier: chooseSellerTier(card),
    quantity: (card.quantity_available ?? 0) > 1 && !isSold ? `${card.quantity_available}× Available` : null,
    language: LANGUAGE_REQUIRED_CATEGORIES.includes(card.category) ? card.language || null : null,
    price: card.hide_price ? '—' : formatPrice(card.price),
    previousPrice: drop !== null && !card.hide_price ? formatPrice(card.previous_price) : null,
    views: card.view_count || null,
    time: card.timestampLabel ?? (now === null ? null : describeTime(card, now)),
  }
}

/**
 * Returns the price drop in percent. Converts the prices to numbers, since the database may return strings.
 */
function findDropPercent(card: ListingCardData): number | null {
  const before = Number(card.previous_price)
  const price = Number(card.price)
  if (!card.price_dropped_at || !(before > price)) return null
  return Math.round(((before - price) / before) * 100)
}

function isRecentlyBumped(card: ListingCardData, now: number): boolean {
  return now - Date.parse(card.bumped_at ?? '') < DAY
}

function chooseMark(card: ListingCardData, now: number | null): ListingTile['mark'] {
  if (card.bumped_at && now === null) return null
  if (now !== null && isRecentlyBumped(card, now)) return 'bumped'
  const isTrending = card.is_trending || (card.view_count ?? 0) >= TRENDING_VIEWS
  return isTrending && findDropPercent(card) === null ? 'trending' : null
}

function describeSale(card: ListingCardData): ListingTile['sold'] {
  switch (card.sale_confirmation_status) {
    case 'verified':
      return { isVerified: true, lines: ['Verified Sold'] }
    case 'rejected':
      return { isVerified: false, lines: ['Disputed'] }
    case 'pending':
      return { isVerified: false, lines: ['Sold · Pending', 'Buyer Confirmation'] }
    default:
      return { isVerified: false, lines: ['Sold'] }
  }
}

/** New sellers get no badge, unless they are verified. */
function chooseSellerTier({ seller_tier, seller_verified }: ListingCardData): string | null {
  if (seller_tier && (seller_tier !== 'new' || seller_verified)) return seller_tier
  return seller_verified ? 'verified' : null
}

function describeTime(card: ListingCardData, now: number): string | null {
  if (card.status === 'sold') return describeSoldTime(card.sold_at, now)
  if (isRecentlyBumped(card, now)) return since('Bumped', card.bumped_at, now)
  if (findDropPercent(card) !== null) return since('Price lowered', card.price_dropped_at, now)
  return since('Listed', card.created_at, now)
}

/** Counts hours, not calendar days: 30 hours ago is "yesterday" at any time of day. */
function describeSoldTime(soldAt: string | null, now: number): string | null {
  if (!soldAt) return null
  const age = now - Date.parse(soldAt)
  if (age < HOUR) return 'Just sold!'
  if (age < DAY) return 'Sold today'
  if (age < 2 * DAY) return 'Sold yesterday'
  if (age < 7 * DAY) return 'Found buyer this week'
  return since('Sold', soldAt, now)
}

function since(event: string, timestamp: string | null, now: number): string | null {
  const time = formatRelativeTime(timestamp, now)
  return time && `${event} ${time}`
}
