import type { Caller } from '@/lib/backend/caller'
import type { Tables } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { findMarketReference } from '@/lib/catalogue/market-reference/find-reference.server'
import type { MarketReference } from '@/lib/catalogue/market-reference/market-reference'
import { referenceRequest } from '@/lib/catalogue/market-reference/reference-request'
import { needsOfficialCard } from './sell/sell-form'

/** The columns that identify the card and the print whose market price a listing follows. */
export const FOLLOWED_CARD =
  'game, category, picked_game, market_reference_card_id, market_reference_variant, market_reference_variant_key'

export type FollowedCard = Pick<
  Tables<'listings'>,
  | 'game'
  | 'category'
  | 'picked_game'
  | 'market_reference_card_id'
  | 'market_reference_variant'
  | 'market_reference_variant_key'
>

/** Whether a game's prints are identified by their tiles in the shop, not by the name of a variant. */
export const isShopTile = (game: string) => game === 'one_piece' || game === 'gundam'

/**
 * Returns the current market reference of the print that a listing follows; `null` if the listing no longer
 * offers the picked card, or the print's key is malformed.
 */
export async function findListingReference(listing: FollowedCard): Promise<MarketReference | null> {
  const { game, market_reference_variant: variant, market_reference_variant_key: key } = listing
  if (listing.picked_game !== game || !needsOfficialCard(listing)) return null
  // Rejects keys such as "R|02": the price lookup would read it as "R|2", but the listing counts as the plain
  // print, which is what staff see.
  if (isShopTile(game) && key && !/^[^|]+\|[1-9]\d*$/.test(key)) return null
  const request = {
    game,
    cardId: listing.market_reference_card_id,
    variantKey: game === 'pokemon' ? variant : key,
  }
  return findMarketReference(referenceRequest.parse(request))
}

/**
 * Saves the market reference of a listing's card. Buyers trust it as Holvane's own figure, so the server
 * looks up the amount and accepts none from the client.
 */
export async function storeListingReference(listingId: string, { supabase, userId }: Caller): Promise<void> {
  await supabase.rpc('require_not_banned').throwOnError()
  const { data: listing } = await supabase
    .from('listings')
    .select(`seller_id, updated_at, ${FOLLOWED_CARD}`)
    .eq('id', listingId)
    .maybeSingle()
    .throwOnError()
  const isAllowed = listing?.seller_id === userId || (await supabase.rpc('is_admin').throwOnError()).data
  if (!listing || !isAllowed) {
    throw new Response("Only the seller can update this listing's market reference.", { status: 403 })
  }
  if (!listing.market_reference_card_id) return

  const reference = await findListingReference(listing)
  if (!reference) return
  await supabaseAdmin
    .from('listings')
    .update({
      market_reference_game: reference.game,
      market_reference_card_name: reference.card_name,
      market_reference_card_code: reference.card_code,
      market_reference_php: reference.php,
      market_reference_source_currency: reference.source_currency,
      market_reference_source_amount: reference.source_amount,
      market_reference_variant: reference.variant ?? listing.market_reference_variant,
      market_reference_condition: reference.condition,
      market_reference_type: reference.type,
      market_reference_label: reference.label,
      market_reference_snapshot_at: new Date().toISOString(),
    })
    .eq('id', listingId)
    // Skips a listing that has changed since it was read: a newly picked print has its own price.
    .eq('updated_at', listing.updated_at)
    .throwOnError()
}
