/*
 * Stores what people add to a scan: moved centering lines, staff feedback and a review status.
 * Moved lines go to the scan first and are then recorded next to the AI's lines for comparison.
 * The feedback functions check for staff themselves, while reviewing leaves that to the database.
 * Database errors are thrown, except in `recordCorrections`, which only logs them.
 */
import type { Caller } from '@/lib/backend/caller'
import type { Json, Tables } from '@/lib/backend/database-types'
import { clampGuides, computeCentering, type PhotoGuides } from '../borders/centering'
import type { CardSide } from '../card-sides'
import type { FeedbackInput, RefinementInput, ReviewStatusInput } from '../pregrade-schema'
import { isCalibrationStaff } from './allowance.server'
import type { Accuracy, PregradeFeedbackRecord } from './feedback'

/**
 * The AI's lines are stored as plain JSON, just as they come. The user's lines are typed, because
 * the ratios are computed from them.
 */
type Correction = { side: CardSide; aiGuides: Json; userGuides: PhotoGuides }

/** Saves where the user has moved the AI's lines. The scan works without this, so errors are only logged. */
export async function recordCorrections(
  scanId: string,
  corrections: Correction[],
  { supabase, userId }: Caller,
) {
  if (corrections.length === 0) return
  const rows = corrections.map(({ side, aiGuides, userGuides }) => ({
    scan_id: scanId,
    user_id: userId,
    side,
    ai_guides: aiGuides,
    user_guides: userGuides,
    ratios: computeCentering(userGuides),
  }))
  // One insert for all rows, so they are saved together or not at all. Without `throwOnError`, the
  // client returns a database error instead of throwing it.
  const { error } = await supabase.from('pregrade_centering_calibration').insert(rows)
  if (error) console.warn('[pregrade] centering_calibration_insert_failed', { error: error.message })
}

export async function refineCentering({ scanId, side, guides }: RefinementInput, caller: Caller) {
  // Clamped once at the start, so the scan, the recorded correction and the returned metrics use
  // the same lines.
  const userGuides = clampGuides<'photo'>(guides)
  // Comes before the recording, which needs the AI's lines that this call returns. If it throws,
  // no correction is recorded.
  const { data: aiGuides } = await caller.supabase
    .rpc('refine_pregrade_centering', { scan_id: scanId, side, guides: userGuides })
    .throwOnError()
  await recordCorrections(scanId, [{ side, aiGuides, userGuides }], caller)
  return { ok: true, side, metrics: computeCentering(userGuides), source: 'manual' }
}

export async function storeFeedback(
  feedback: FeedbackInput,
  caller: Caller,
): Promise<PregradeFeedbackRecord> {
  // A failed read of the roles counts as no, so it ends in this error too.
  if (!(await isCalibrationStaff(caller))) throw new Error('Calibration feedback is restricted to staff.')
  const { data: row } = await caller.supabase
    .from('pregrade_feedback')
    .insert({
      id: feedback.id,
      scan_id: feedback.scanId,
      reviewer_id: caller.userId,
      accuracy: feedback.accuracy,
      missed_flags: feedback.missedFlags,
      false_positive_flags: feedback.falsePositiveFlags,
      notes: feedback.notes?.trim() || null,
    })
    .select()
    .single()
    .throwOnError()
  // Built from the inserted row, so the record has the creation time that the database stored.
  return toFeedbackRecord(row)
}

export async function readFeedback(scanId: string, caller: Caller): Promise<PregradeFeedbackRecord[]> {
  if (!(await isCalibrationStaff(caller))) throw new Error('Calibration data is restricted to staff.')
  // Newest first. A scan without feedback gives an empty list.
  const { data: rows } = await caller.supabase
    .from('pregrade_feedback')
    .select()
    .eq('scan_id', scanId)
    .order('created_at', { ascending: false })
    .throwOnError()
  return rows.map(toFeedbackRecord)
}

/** The database rejects callers who aren't admins. */
export async function reviewScan({ scanId, status }: ReviewStatusInput, { supabase }: Caller) {
  // An undefined value is dropped from the JSON body, so clearing the status calls the database
  // function without that argument.
  await supabase.rpc('review_pregrade_scan', { scan_id: scanId, status: status ?? undefined }).throwOnError()
  return { ok: true, status }
}

/**
 * Maps column names to the app's names. The table types `accuracy` more loosely than the app, and
 * the cast checks nothing at run time, so the column must hold only values of `Accuracy`.
 */
const toFeedbackRecord = (row: Tables<'pregrade_feedback'>): PregradeFeedbackRecord => ({
  id: row.id,
  scanId: row.scan_id,
  reviewerId: row.reviewer_id,
  accuracy: row.accuracy as Accuracy,
  missedFlags: row.missed_flags,
  falsePositiveFlags: row.false_positive_flags,
  notes: row.notes,
  createdAt: row.created_at,
})
