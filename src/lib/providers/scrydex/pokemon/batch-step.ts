import type { JsonRecord } from '../../lenient-readers'
import type { JobPatch } from '../jobs.server'

/** What a batch did for one expansion: the row of its job, and its entry in the run's result. */
export type BatchStep = { job: JobPatch; message: string; imported?: number; raw_summary?: JsonRecord }

export type BatchEntry = Omit<BatchStep, 'job'> & { expansion_id: string; ok: boolean }
