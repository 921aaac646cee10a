/*
 * Stores coverage scans as rows of one table and reads back the row with the latest `scanned_at`.
 */
import type { BackendClient } from '@/lib/backend/supabase'
import type { ScanRow, ScanToSave } from './scan-schema'

/**
 * Returns null while the table is empty; a failed query throws instead.
 */
export async function readLatestScan(supabase: BackendClient): Promise<ScanRow | null> {
  const { data } = await supabase
    .from('dozad_effect_coverage_scans')
    .select()
    .order('scanned_at', { ascending: false })
    .limit(1)
    .maybeSingle()
    .throwOnError()
  return data
}

/**
 * Returns the inserted row, with columns such as `id` that `scan` lacks.
 */
export async function storeScan(scan: ScanToSave, supabase: BackendClient, userId: string): Promise<ScanRow> {
  const { data } = await supabase
    .from('dozad_effect_coverage_scans')
    .insert({ ...scan, created_by: userId })
    .select()
    .single()
    .throwOnError()
  return data
}
