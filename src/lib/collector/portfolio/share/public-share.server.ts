import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { type ShareRecord, toShareRecord } from './share-record'
import type { ShareSnapshot } from './snapshot'
import { buildShareSnapshot, toSnapshotColumns } from './snapshot.server'

export type PublicShare = ReturnType<typeof toPublicShare>
export type PublicShareAnswer = PublicShare | { ok: false; reason: 'not_found' | 'expired' }

/**
 * Returns a share from its saved snapshot, which is built if it is missing. A disabled link looks like one
 * that never existed.
 */
export async function readPublicShare(token: string, now: number): Promise<PublicShareAnswer> {
  const { data: row } = await supabaseAdmin
    .from('portfolio_shares')
    .select('*, profiles(verified)')
    .match({ share_token: token, is_active: true })
    .maybeSingle()
    .throwOnError()
  if (!row) return { ok: false, reason: 'not_found' }
  if (row.expires_at && Date.parse(row.expires_at) < now) return { ok: false, reason: 'expired' }

  const share = toShareRecord(row)
  const snapshot = (row.snapshot_json as ShareSnapshot | null) ?? (await buildMissingSnapshot(share))
  // Uses the current value of the verified badge: staff may have revoked it since the snapshot was saved.
  const owner = snapshot.owner && { ...snapshot.owner, verified: row.profiles.verified }
  return toPublicShare(share, { ...snapshot, owner })
}

async function buildMissingSnapshot(share: ShareRecord) {
  const snapshot = await buildShareSnapshot(share.userId, share)
  const { error } = await supabaseAdmin
    .from('portfolio_shares')
    .update(toSnapshotColumns(snapshot))
    .eq('id', share.id)
    // Doesn't overwrite a snapshot that the owner has saved in the meantime.
    .is('snapshot_json', null)
  if (error) console.error('[portfolio] a snapshot was not stored; the next visit builds it again', error)
  return snapshot
}

/**
 * Returns what visitors may see. Leaves out totals that the owner hides and, unless the cards are for sale,
 * the asking price and the contact note.
 */
function toPublicShare(share: ShareRecord, { owner, items, totals, byGame, generatedAt }: ShareSnapshot) {
  const isSellout = share.mode === 'sellout'
  const whereTotalsShow = (totalPhp: number | null) => (share.settings.showTotalValue ? totalPhp : null)
  return {
    ok: true as const,
    share: {
      mode: share.mode,
      title: share.title,
      sellerNote: share.sellerNote,
      askingPricePhp: isSellout ? share.askingPricePhp : null,
      sellIndividually: share.sellIndividually,
      sellAsBundle: share.sellAsBundle,
      contactEnabled: share.contactEnabled,
      contactNote: isSellout && share.contactEnabled ? share.contactNote : null,
      settings: share.settings,
    },
    owner: owner && { ...owner, id: share.settings.showUsernameLink ? share.userId : null },
    items,
    totals: {
      itemCount: totals.totalCards,
      uniqueCount: totals.uniqueCards,
      pricedCount: totals.pricedCount,
      unpricedCount: totals.unpricedCount,
      totalReferencePhp: whereTotalsShow(totals.totalReferencePhp),
      lastUpdated: share.lastSnapshotAt ?? generatedAt,
    },
    // Restores the order of the games: the database reorders the keys of an object.
    byGame: Object.fromEntries(
      items.flatMap(({ game }) => {
        const totals = byGame[game]
        return totals ? [[game, { ...totals, totalPhp: whereTotalsShow(totals.totalPhp) }] as const] : []
      }),
    ),
  }
}
