/*
 * Gathers counts that help to explain a collector's portfolio figures: how many holdings are
 * priced, and how much price history exists for their One Piece cards. Holdings are read with the
 * caller's own client, the price history with the admin client.
 */
import type { Caller } from '@/lib/backend/caller'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { inChunks } from '@/lib/base/in-chunks'
import { listCardCodes, readHoldingRows } from './holdings.server'
import { totalHoldings } from './multi-holding'
import { readMultiHoldings } from './multi-holdings.server'

/** Maximum number of codes in a request, which sends them in its URL. */
const CODES_PER_READ = 100

/** Counts the data behind a collector's figures. A failed read is logged and counts as empty. */
export async function readDiagnostics(caller: Caller) {
  // Each read has its own catch, so a failure of one still leaves the counts of the other.
  const [multiHoldings, rows] = await Promise.all([
    readMultiHoldings(caller).catch(logFailure),
    readHoldingRows(caller).catch(logFailure),
  ])
  const totals = totalHoldings(multiHoldings)
  const codes = listCardCodes(rows)
  return {
    multi: {
      total: totals.count,
      priced: totals.pricedItems,
      unpriced: totals.unpricedItems,
      raw: totals.rawCount,
      graded: totals.gradedCount,
      latestReferenceCapturedAt: totals.latestReferenceCapturedAt,
    },
    onePiece: { holdings: rows.length, uniqueCards: codes.length, ...(await measureHistory(codes)) },
  }
}

async function measureHistory(codes: string[]) {
  let priceHistoryPoints = 0
  const newestTimes: string[] = []
  for (const some of inChunks(codes, CODES_PER_READ)) {
    // The exact count covers all matching rows despite the limit, so each request returns the
    // total and just the newest row. A failed chunk adds nothing, which makes the sum too low
    // rather than failing the whole read.
    const { data, count, error } = await supabaseAdmin
      .from('op_yuyutei_price_history')
      .select('captured_at', { count: 'exact' })
      .in('card_code', some)
      .order('captured_at', { ascending: false })
      .limit(1)
    if (error) logFailure(error)
    priceHistoryPoints += count ?? 0
    if (data?.[0]) newestTimes.push(data[0].captured_at)
  }
  // Each chunk gives its own newest time; sorting them as text and taking the last gives the
  // overall one, or null without history.
  return { priceHistoryPoints, latestSnapshotAt: newestTimes.sort().at(-1) ?? null }
}

function logFailure(error: unknown) {
  console.error('[portfolio] diagnostics read failed', error)
  return []
}
