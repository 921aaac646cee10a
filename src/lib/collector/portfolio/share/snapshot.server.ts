import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readJpyToPhp } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { listCardCodes, readHoldingRows } from '../holdings.server'
import { readMultiHoldings } from '../multi-holdings.server'
import { readCatalogue } from '../variant-market.server'
import { TOO_MUCH_TO_SHARE } from './share-settings'
import {
  makeSnapshot,
  multiShareItem,
  onePieceShareItem,
  type ShareChoice,
  type ShareSnapshot,
} from './snapshot'

/**
 * Maximum size of a snapshot, which each visitor downloads in full. 5,000 different cards whose names have a
 * normal length take 2.2 MB. Much larger portfolios can only be shared in part.
 */
const MAX_SNAPSHOT_BYTES = 2_500_000

/**
 * Returns all holdings, One Piece prints first. Reads with the service role, since a visitor's request may
 * have to build a snapshot.
 */
export async function loadAllItems(userId: string) {
  const owner = { supabase: supabaseAdmin, userId }
  const [rows, multiHoldings] = await Promise.all([readHoldingRows(owner), readMultiHoldings(owner)])
  const multiItems = multiHoldings.map(multiShareItem)
  if (rows.length === 0) return multiItems

  const [catalogue, rate] = await Promise.all([readCatalogue(listCardCodes(rows)), readJpyToPhp()])
  return [...rows.map((row) => onePieceShareItem(row, catalogue, rate)), ...multiItems]
}

export async function buildShareSnapshot(userId: string, choice: ShareChoice) {
  const [items, { data: profile }] = await Promise.all([
    loadAllItems(userId),
    supabaseAdmin
      .from('profiles')
      .select('username, display_name, verified')
      .eq('id', userId)
      .maybeSingle()
      .throwOnError(),
  ])
  const snapshot = makeSnapshot(items, profile, choice, Date.now())
  if (Buffer.byteLength(JSON.stringify(snapshot)) > MAX_SNAPSHOT_BYTES) throw new Error(TOO_MUCH_TO_SHARE)
  return snapshot
}

export const toSnapshotColumns = (snapshot: ShareSnapshot) => ({
  snapshot_json: snapshot,
  last_snapshot_at: snapshot.generatedAt,
})
