import type { Caller } from '@/lib/backend/caller'
import type { Tables } from '@/lib/backend/database-types'
import { asRecord } from '@/lib/providers/lenient-readers'
import { normalizeAnalysis } from '../analysis/normalize-analysis'
import { normalizeCenteringSide } from '../borders/detection'
import { guidesToCalibratedSpace } from '../borders/spaces'
import { perSide } from '../card-sides'
import type { PregradeScanRecord } from './scan-record'

const LISTED = 50

const selectScans = ({ supabase, userId }: Caller) =>
  supabase
    .from('pregrade_scans')
    .select('id, created_at, scan_type, month_key, listed_metadata, review_status, reviewed_at, reviewed_by')
    .eq('user_id', userId)
    .is('deleted_at', null)

export async function readHistory(caller: Caller): Promise<PregradeScanRecord[]> {
  const { data: rows } = await selectScans(caller)
    .order('created_at', { ascending: false })
    .limit(LISTED)
    .throwOnError()
  return rows.map(rowToRecord)
}

export async function readScan(id: string, caller: Caller): Promise<PregradeScanRecord | null> {
  const { data: row } = await selectScans(caller).eq('id', id).maybeSingle().throwOnError()
  return row && rowToRecord(row)
}

/** Deletes a scan. If it belongs to another member, nothing happens, but the response is the same. */
export async function removeScan(id: string, { supabase }: Caller) {
  await supabase.rpc('delete_pregrade_scan', { scan_id: id }).throwOnError()
  return { ok: true }
}

/** Converts a row. Normalises the analysis again, so that it shows the borders as last saved. */
function rowToRecord(
  row: Omit<Tables<'pregrade_scans'>, 'call_id' | 'user_id' | 'metadata' | 'deleted_at'>,
): PregradeScanRecord {
  const {
    analysis: stored,
    centeringRefinements,
    overallRisk,
    thumbnail,
    issueCount,
    tier,
  } = asRecord(row.listed_metadata)
  const refined = perSide((side) => normalizeCenteringSide<'photo'>(asRecord(centeringRefinements)[side]))
  const calibrated = perSide((side) => guidesToCalibratedSpace(refined[side]))
  const analysis = stored ? normalizeAnalysis(stored, { refined, calibrated }) : null
  return {
    id: row.id,
    createdAt: row.created_at,
    scanType: row.scan_type,
    monthKey: row.month_key,
    overallRisk: typeof overallRisk === 'string' ? overallRisk : (analysis?.overallRisk ?? null),
    thumbnail: typeof thumbnail === 'string' ? thumbnail : null,
    analysis,
    issueCount: typeof issueCount === 'number' ? issueCount : (analysis?.issues.length ?? 0),
    tier: typeof tier === 'string' ? tier : 'basic',
    reviewStatus: row.review_status,
    reviewedAt: row.reviewed_at,
    reviewedBy: row.reviewed_by,
  }
}
