import type { JsonRecord } from '../../lenient-readers'
import type { JobPatch } from '../jobs.server'

/**
 * The result for one expansion of a batch: the columns for its job row, and its entry in the batch's result.
 */
export type BatchStep = { job: JobPatch; message: string; imported?: number; raw_summary?: JsonRecord }

export type BatchEntry = Omit<BatchStep, 'job'> & { expansion_id: string; ok: boolean }
