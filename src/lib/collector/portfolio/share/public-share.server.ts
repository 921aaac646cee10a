import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { type ShareRecord, toShareRecord } from './share-record'
import type { ShareSnapshot } from './snapshot'
import { buildShareSnapshot, toSnapshotColumns } from './snapshot.server'

export type PublicShare = ReturnType<typeof toPublicShare>
export type PublicShareAnswer = PublicShare | { ok: false; reason: 'not_found' | 'expired' }

/** One read, at any size. A disabled link cannot be told from one that never was. */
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
  // The badge is Holvane's word, not the owner's: one that staff took away must not live on in a snapshot.
  const owner = snapshot.owner && { ...snapshot.owner, verified: row.profiles.verified }
  return toPublicShare(share, { ...snapshot, owner })
}

async function buildMissingSnapshot(share: ShareRecord) {
  const snapshot = await buildShareSnapshot(share.userId, share)
  const { error } = await supabaseAdmin
    .from('portfolio_shares')
    .update(toSnapshotColumns(snapshot))
    .eq('id', share.id)
    // What the owner has saved in the meantime stays.
    .is('snapshot_json', null)
  if (error) console.error('[portfolio] a snapshot was not stored; the next visit builds it again', error)
  return snapshot
}

/** Carries nothing that the page would not show. */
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
    owner,
    items,
    totals: {
      itemCount: totals.totalCards,
      uniqueCount: totals.uniqueCards,
      pricedCount: totals.pricedCount,
      unpricedCount: totals.unpricedCount,
      totalReferencePhp: whereTotalsShow(totals.totalReferencePhp),
      lastUpdated: share.lastSnapshotAt ?? generatedAt,
    },
    // The database stores the keys of an object in an order of its own.
    byGame: Object.fromEntries(
      items.flatMap(({ game }) => {
        const totals = byGame[game]
        return totals ? [[game, { ...totals, totalPhp: whereTotalsShow(totals.totalPhp) }] as const] : []
      }),
    ),
  }
}
