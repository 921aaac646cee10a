/*
 * Turns a listing row into the short texts and flags that describe it to a buyer: details, terms,
 * shipping, advice, popularity and price drop. The functions only read the listing passed to them
 * and keep no state. Where a list is returned, its order is that of the table or constant it is
 * built from, and entries that don't apply are left out.
 */
import {
  CATEGORIES,
  CONDITIONS,
  COURIERS,
  FOIL_TYPES,
  GAMES,
  LANGUAGE_REQUIRED_CATEGORIES,
  LANGUAGES,
  PAYMENT_METHODS,
  SEAL_CONDITIONS,
  SEALED_PRODUCT_TYPES,
  SLAB_CONDITIONS,
} from '@/data/marketplace'
import type { Tables } from '@/lib/backend/database-types'
import { labelOf } from '@/lib/listings/labels'
import { TRENDING_VIEWS } from '@/lib/listings/listing-tile'

/**
 * Leaving these columns out lets callers pass a row that was read without them, and makes any use
 * of them here a type error.
 */
type Listing = Omit<
  Tables<'listings'>,
  | 'admin_notes'
  | 'past_rejection_reason'
  | 'price_raised_at'
  | 'search_text'
  | keyof Tables<'listing_price_limits'>
>

export type Fact = { label: string; value: string }

/** Lists the details of the item that apply to its category. */
export function listProductDetails(listing: Listing): Fact[] {
  const { category } = listing
  const isSlab = category === 'slabs'
  const isSingle = category === 'singles'
  const isSealed = category === 'sealed'
  // Every row is built for every listing, and the flag decides whether it counts. The stock row
  // needs more than one item left and no sale date, so a quantity of 1 adds nothing.
  const lines: [isShown: boolean, label: string, value: string | null][] = [
    [true, 'Game', labelOf(GAMES, listing.game)],
    [true, 'Category', labelOf(CATEGORIES, category)],
    [true, 'Condition', labelOf(CONDITIONS, listing.condition)],
    [LANGUAGE_REQUIRED_CATEGORIES.includes(category), 'Language', labelOf(LANGUAGES, listing.language)],
    [isSlab, 'Grading Co.', listing.grading_company],
    [isSlab, 'Grade', listing.grade],
    [isSlab, 'Cert #', listing.cert_number],
    [isSlab, 'Label', listing.label_type],
    [isSlab, 'Slab Condition', labelOf(SLAB_CONDITIONS, listing.slab_condition)],
    [isSingle || isSealed, 'Set', listing.set_name],
    [isSingle, 'Set Code', listing.set_code],
    [isSingle, 'Card #', listing.card_number],
    [isSingle, 'Rarity', listing.rarity],
    [isSingle, 'Foil', labelOf(FOIL_TYPES, listing.foil_type)],
    [isSealed, 'Type', labelOf(SEALED_PRODUCT_TYPES, listing.sealed_product_type)],
    [isSealed, 'Seal', labelOf(SEAL_CONDITIONS, listing.seal_condition)],
    [
      listing.quantity_available > 1 && !listing.sold_at,
      'Available',
      `${listing.quantity_available}× in stock`,
    ],
  ]
  // A row that applies but has a null or empty value is dropped too: a single without a rarity
  // gets no Rarity line.
  return lines.flatMap(([isShown, label, value]) => (isShown && value ? [{ label, value }] : []))
}

/** A listing that was moved to "sealed" in the editor has no seal condition. It counts as factory sealed. */
export const isFactorySealed = ({ seal_condition }: Listing) =>
  !seal_condition || seal_condition === 'factory_sealed'

export function adviseOnCondition(listing: Listing): string {
  const { category, grading_company } = listing
  if (category === 'sealed')
    return `${isFactorySealed(listing) ? 'Item is described as factory sealed. ' : ''}Inspect packaging on arrival.`
  if (category === 'slabs') {
    return `Encapsulated by ${grading_company || 'grading company'}. Verify cert number on the grader's website.`
  }
  return 'Verify condition with seller via photos before payment.'
}

/** Returns a short label for each of the seller's terms. */
export function listTerms(listing: Listing): string[] {
  // Each entry is either a text or `false`, and the filter removes only `false`. The columns must
  // therefore be real booleans, since a null would stay in the list.
  return [
    ...PAYMENT_METHODS.map(({ key, label }) => listing[key] && `${label} accepted`),
    ...listCouriers(listing),
    listing.same_day_delivery && SAME_DAY,
    listing.reservation_available && 'Reservation OK',
    listing.downpayment_accepted && 'Downpayment OK',
  ].filter((term) => term !== false)
}

/**
 * `listTerms` can use this constant from above its declaration because it reads it only when
 * called, after the module has loaded.
 */
export const SAME_DAY = 'Same-day delivery'

const listCouriers = (listing: Listing) =>
  COURIERS.filter(({ key }) => listing[key]).map(({ label }): string => label)

export function listPaymentTerms(listing: Listing): Fact[] {
  const lines: [isOffered: boolean, label: string, value: string][] = [
    [listing.gcash_accepted, 'GCash', 'Accepted'],
    [listing.maya_accepted, 'Maya', 'Accepted'],
    [listing.downpayment_accepted, 'Downpayment', 'Accepted — confirm % with seller'],
    [listing.reservation_available, 'Reservation', 'Available — message to reserve'],
  ]
  return lines.flatMap(([isOffered, label, value]) => (isOffered ? [{ label, value }] : []))
}

export function describeShipping(listing: Listing): string {
  const ways = [...listCouriers(listing), ...(listing.same_day_delivery ? [SAME_DAY] : [])]
  // Without couriers or same-day delivery, the join gives an empty string, which selects the
  // fallback.
  return ways.join(' · ') || 'Available — confirm rates with seller'
}

const TRENDING_SAVES = 5

/**
 * One signal is enough, and both thresholds are inclusive: 5 saves make a listing trending
 * whatever its views.
 */
export function isTrending({ is_trending, view_count }: Listing, saves: number): boolean {
  return is_trending || view_count >= TRENDING_VIEWS || saves >= TRENDING_SAVES
}

/**
 * Returns the price drop in whole percent; `null` if the price hasn't dropped. The price of a sold listing is
 * what the buyer paid, which says nothing about a drop.
 */
export function findPriceDrop({ price, previous_price, sold_at }: Listing): number | null {
  // Past this line the old price is above the current one, so the result can't be negative. From
  // 1000 to 850 it is 15, but from 1000 to 996 it rounds to 0, which is not `null`.
  if (previous_price === null || previous_price <= price || sold_at) return null
  return Math.round(((previous_price - price) / previous_price) * 100)
}
