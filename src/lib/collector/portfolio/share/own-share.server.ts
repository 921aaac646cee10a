/*
 * Lets collectors create, change, disable and refresh their one share link. Saving and refreshing
 * both build a snapshot of the selected cards and store it in the share's row, while replacing the
 * token leaves the snapshot alone. The row's updated_at serves as its version: writes that depend
 * on what was read earlier match on it, so a change in between makes them find no row instead of
 * overwriting it.
 */
import { randomBytes } from 'node:crypto'
import type { z } from 'zod'
import type { Caller } from '@/lib/backend/caller'
import { isDuplicate } from '@/lib/backend/is-duplicate'
import { isSavedAlready } from '@/lib/backend/is-saved-already.server'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { toShareRecord } from './share-record'
import type { ShareInput } from './share-schema'
import { NOTHING_TO_SHARE, normalizeIncludedGames, SHARE_HAS_CHANGED } from './share-settings'
import { buildShareSnapshot, loadAllItems, toSnapshotColumns } from './snapshot.server'

// Tokens and snapshots are written with the service role, always on the caller's own row.

export type ShareableItem = Awaited<ReturnType<typeof listShareableItems>>[number]

/**
 * 18 random bytes give 24 base64url characters, which need no escaping in a URL.
 */
const makeToken = () => randomBytes(18).toString('base64url')
const shares = () => supabaseAdmin.from('portfolio_shares')

export async function readOwnShare({ supabase, userId }: Caller) {
  const { data } = await supabase
    .from('portfolio_shares')
    .select('*')
    .eq('user_id', userId)
    .maybeSingle()
    .throwOnError()
  return data && toShareRecord(data)
}

/**
 * Picks the fields that the selection form needs. The items are read with the service role, so the
 * user id alone limits them to the caller's cards.
 */
export async function listShareableItems({ userId }: Caller) {
  return (await loadAllItems(userId)).map((item) => {
    const { id, game, cardName, imageUrl, quantity, referencePricePhp, totalReferencePhp, itemType } = item
    return { id, game, cardName, imageUrl, quantity, referencePricePhp, totalReferencePhp, itemType }
  })
}

/** Creates or updates the caller's share. This enables a disabled link again, and never changes its token. */
export async function saveShare(
  share: z.output<typeof ShareInput>,
  { supabase, userId }: Caller,
): Promise<{ ok: true; shareToken: string }> {
  // A refused check throws here, before a snapshot is built or anything is written.
  await supabase.rpc('require_not_banned').throwOnError()
  const includedGames = normalizeIncludedGames(share.includedGames)
  const excludedItemIds = [...new Set(share.excludedItemIds)]
  const snapshot = await buildShareSnapshot(userId, {
    settings: share.settings,
    includedGames,
    excludedItemIds,
  })
  if (snapshot.items.length === 0) throw new Error(NOTHING_TO_SHARE)

  // Kept apart from the snapshot columns because the comparison with the saved row further down
  // covers only what the form decides. A snapshot also carries its time of creation, so it would
  // differ on each save.
  const columns = {
    mode: share.mode,
    title: share.title,
    seller_note: share.sellerNote,
    asking_price_php: share.askingPricePhp,
    sell_individually: share.sellIndividually,
    sell_as_bundle: share.sellAsBundle,
    contact_enabled: share.contactEnabled,
    contact_note: share.contactNote,
    settings: share.settings,
    included_games: includedGames,
    excluded_item_ids: excludedItemIds,
    is_active: true,
  }
  // Contains no token, so that the update below keeps the existing link.
  const row = { ...columns, ...toSnapshotColumns(snapshot) }
  // Inserts first, and updates if the row exists, so that concurrent first saves end up with the same link.
  const shareToken = makeToken()
  const { error } = await shares().insert({ ...row, user_id: userId, share_token: shareToken })
  if (!error) return { ok: true, shareToken }
  // A duplicate means that the user already has a share, and the save goes on as an update. The
  // token made above is then discarded.
  if (!isDuplicate(error)) throw new Error(error.message)

  // The version is matched only if the form sent one. No matching row gives null here, not an
  // error.
  const { data } = await shares()
    .update(row)
    .match({ user_id: userId, ...(share.updatedAt && { updated_at: share.updatedAt }) })
    .select('share_token')
    .maybeSingle()
    .throwOnError()
  if (data) return { ok: true, shareToken: data.share_token }
  // Reached when the version no longer matches. If the saved choices equal the submitted ones, as
  // after a repeated request, the save runs again with the version just read. That attempt matches
  // on the version too, so another change in between is noticed again.
  const { data: saved } = await shares().select('*').eq('user_id', userId).single().throwOnError()
  // An outdated form would publish cards that were hidden since.
  if (!isSavedAlready(saved, columns)) throw new Error(SHARE_HAS_CHANGED)
  // Saves again, since the snapshot may be outdated.
  return saveShare({ ...share, updatedAt: saved.updated_at }, { supabase, userId })
}

/**
 * Writes through the caller's own client, and changes only the flag: the token and the snapshot
 * stay for when the link is enabled again.
 */
export async function switchShare(isActive: boolean, { supabase, userId }: Caller) {
  await supabase.from('portfolio_shares').update({ is_active: isActive }).eq('user_id', userId).throwOnError()
  return { ok: true }
}

/**
 * Overwrites the token in place, so the old link stops working while the settings and the snapshot
 * stay as they are.
 */
export async function replaceToken({ supabase, userId }: Caller) {
  await supabase.rpc('require_not_banned').throwOnError()
  const shareToken = makeToken()
  const { data } = await shares()
    .update({ share_token: shareToken })
    .eq('user_id', userId)
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error('No share link to regenerate')
  return { ok: true, shareToken }
}

/**
 * Rebuilds the snapshot from the saved settings, so that the link shows current cards and prices
 * without a change to the owner's choices.
 */
export async function refreshSnapshot(caller: Caller) {
  await caller.supabase.rpc('require_not_banned').throwOnError()
  const share = await readOwnShare(caller)
  if (!share) throw new Error('No share link to refresh')
  const snapshot = await buildShareSnapshot(caller.userId, share)
  const { data } = await shares()
    .update(toSnapshotColumns(snapshot))
    // Updates only an unchanged share: a save in the meantime may have hidden cards that this snapshot still
    // shows.
    .match({ id: share.id, updated_at: share.updatedAt })
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error('The share link has just changed. Please try again.')
  return { ok: true, generatedAt: snapshot.generatedAt }
}
