import type { Tables } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import type { MarketReference } from '@/lib/catalogue/market-reference/market-reference'
import {
  FOLLOWED_CARD,
  type FollowedCard,
  findListingReference,
  isShopTile,
} from './listing-reference.server'
import { computeMarketLinkedPrice } from './market-linked-pricing'

/** Largest price change, as a fraction of the price, that doesn't need the seller's approval. */
export const SWING_GUARD = 0.3

const PAGE_SIZE = 200
const COLUMNS =
  `id, updated_at, price, market_link_percentage, market_link_min_floor, market_link_max_ceiling,
  ${FOLLOWED_CARD}` as const

type LinkedListing = FollowedCard &
  Pick<
    Tables<'listings'>,
    | 'id'
    | 'updated_at'
    | 'price'
    | 'market_link_percentage'
    | 'market_link_min_floor'
    | 'market_link_max_ceiling'
  >

type Outcome = 'updated' | 'unchanged' | 'paused'
export type RepricingResult = Record<'considered' | Outcome | 'errors', number>

let running: Promise<RepricingResult> | null = null

/**
 * Updates the prices that follow the market. A call during a pass returns that pass's result. Concurrent
 * passes of two servers are harmless, since a listing is only written if it has not changed since it was
 * read.
 */
export function runRepricingPass(): Promise<RepricingResult> {
  running ??= repriceAll().finally(() => {
    running = null
  })
  return running
}

async function repriceAll(): Promise<RepricingResult> {
  const result = { considered: 0, updated: 0, unchanged: 0, paused: 0, errors: 0 }
  for await (const listing of readLinkedListings()) {
    result.considered += 1
    try {
      result[await reprice(listing)] += 1
    } catch (error) {
      // The listing's automatic pricing stays active, so the next pass retries it.
      console.error('[reprice] listing', listing.id, error)
      result.errors += 1
    }
  }
  return result
}

async function* readLinkedListings(): AsyncGenerator<LinkedListing> {
  let lastId = '00000000-0000-0000-0000-000000000000'
  while (true) {
    const { data } = await supabaseAdmin
      .from('listings')
      .select(COLUMNS)
      .eq('status', 'approved')
      .eq('pricing_mode', 'market_linked')
      .eq('market_link_update_mode', 'live_auto_update')
      .eq('auto_pricing_status', 'active')
      .not('market_reference_card_id', 'is', null)
      .gt('id', lastId)
      .order('id')
      .limit(PAGE_SIZE)
      .throwOnError()
    yield* data
    if (data.length < PAGE_SIZE) return
    lastId = data.at(-1)!.id
  }
}

async function reprice(listing: LinkedListing): Promise<Outcome> {
  const isFollowed = ['pokemon', 'one_piece', 'gundam', 'riftbound'].includes(listing.game)
  if (!isFollowed) return pause(listing, 'disabled', 'Unsupported game for live auto-update.')

  const minFloor = readPositive(listing.market_link_min_floor)
  if (minFloor === null) {
    return pause(listing, 'disabled', 'Minimum floor missing — live auto-update disabled.')
  }
  const percentage = readPositive(listing.market_link_percentage)
  if (percentage === null) return pause(listing, 'disabled', 'Invalid percentage rule.')

  const reference = await findExactReference(listing)
  const referencePhp = readPositive(reference?.php)
  const price = computeMarketLinkedPrice({
    referencePhp,
    percentage,
    minFloor,
    maxCeiling: listing.market_link_max_ceiling,
  })
  if (referencePhp === null || price === null) {
    return pause(
      listing,
      'paused_no_reference',
      'No reliable Holvane Market Reference for this item right now.',
    )
  }

  const swing = listing.price > 0 ? Math.abs(price - listing.price) / listing.price : 0
  if (swing > SWING_GUARD) {
    const percent = Math.round(swing * 100)
    const reason = `Computed price would change by ${percent}% — paused for seller review.`
    return pause(listing, 'price_swing_review', reason, referencePhp)
  }

  const isWritten = await write(listing, { _new_price: price, _new_reference: referencePhp })
  return isWritten && price !== listing.price ? 'updated' : 'unchanged'
}

/**
 * Returns the reference of exactly this print: another print of the card may cost a hundred times as much.
 */
async function findExactReference(listing: LinkedListing): Promise<MarketReference | null> {
  const { game, market_reference_variant: variant, market_reference_variant_key: shopKey } = listing
  if (isShopTile(game) && !shopKey) return null

  const reference = await findListingReference(listing)
  // For Riftbound, the reference is the card's main price, which may belong to a different print each day.
  const isOtherPrint = game === 'riftbound' && variant !== null && reference?.variant !== variant
  return isOtherPrint ? null : reference
}

async function pause(
  listing: LinkedListing,
  status: 'disabled' | 'paused_no_reference' | 'price_swing_review',
  reason: string,
  newReference?: number,
): Promise<Outcome> {
  const isWritten = await write(listing, {
    _pause_status: status,
    _pause_reason: reason,
    _new_reference: newReference,
  })
  return isWritten ? 'paused' : 'unchanged'
}

/**
 * Saves the outcome. Returns `false` if the listing has changed since it was read; the next pass then handles
 * it.
 */
async function write(
  { id, updated_at }: LinkedListing,
  outcome: { _new_price?: number; _new_reference?: number; _pause_status?: string; _pause_reason?: string },
): Promise<boolean> {
  const { data } = await supabaseAdmin
    .rpc('apply_repricing', { _listing_id: id, _read_at: updated_at, ...outcome })
    .throwOnError()
  return data
}
