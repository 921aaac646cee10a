/*
 * Turns a database row into the record that the share code works with, filling gaps in its
 * settings.
 */
import type { Database } from '@/lib/backend/database-types'
import {
  DEFAULT_SETTINGS,
  normalizeIncludedGames,
  type ShareMode,
  type ShareSettings,
} from './share-settings'

export type ShareRecord = ReturnType<typeof toShareRecord>

/** Converts a row to the owner's view of their link. */
export function toShareRecord(row: Database['public']['Tables']['portfolio_shares']['Row']) {
  // Saved settings override the defaults, and missing ones fall back: a row with only showSlabs
  // set to false still gets showUnpriced as true. An empty list of games becomes null, which means
  // every game.
  return {
    id: row.id,
    userId: row.user_id,
    shareToken: row.share_token,
    mode: row.mode as ShareMode,
    title: row.title,
    sellerNote: row.seller_note,
    askingPricePhp: row.asking_price_php,
    sellIndividually: row.sell_individually,
    sellAsBundle: row.sell_as_bundle,
    contactEnabled: row.contact_enabled,
    contactNote: row.contact_note,
    settings: { ...DEFAULT_SETTINGS, ...(row.settings as Partial<ShareSettings>) },
    isActive: row.is_active,
    expiresAt: row.expires_at,
    createdAt: row.created_at,
    updatedAt: row.updated_at,
    lastSnapshotAt: row.last_snapshot_at,
    includedGames: normalizeIncludedGames(row.included_games),
    excludedItemIds: row.excluded_item_ids,
  }
}
