/*
 * Publishes the pre-grading of cards as server functions: usage, border detection, analysis, scan
 * history, centering refinements and feedback. Each one passes through `requireSupabaseAuth`, and
 * its handler hands on the `context` from there, so the server code learns who is calling from the
 * middleware and not from the input. Input, where there is any, is parsed against a schema before
 * the handler sees it. The handlers only delegate, so limits and storage are dealt with in the
 * functions they call.
 */
import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { parseInput } from '@/lib/base/parse-input'
import { detectBorders } from '@/lib/collector/pregrade/ai/ai-requests.server'
import {
  analyzeInputSchema,
  deleteScanSchema,
  detectInputSchema,
  feedbackInputSchema,
  refinementInputSchema,
  reviewStatusSchema,
  scanIdSchema,
} from '@/lib/collector/pregrade/pregrade-schema'
import { consumeScan, readUsage } from '@/lib/collector/pregrade/scans/allowance.server'
import {
  readFeedback,
  refineCentering,
  reviewScan,
  storeFeedback,
} from '@/lib/collector/pregrade/scans/calibration.server'
import { readHistory, removeScan } from '@/lib/collector/pregrade/scans/history.server'
import { runScan } from '@/lib/collector/pregrade/scans/run-scan.server'

export const getPregradeUsage = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readUsage(context))

/**
 * Takes no input, so a client can't state here how much to consume or for whom.
 */
export const consumePregradeScan = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => consumeScan(context))

export const detectCardBorders = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(detectInputSchema))
  .handler(({ data, context }) => detectBorders(data, context))

/**
 * Passes on the whole parsed input, so a field added to `analyzeInputSchema` reaches `runScan`
 * without a change here.
 */
export const analyzePregrade = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(analyzeInputSchema))
  .handler(({ data, context }) => runScan(data, context))

/**
 * There is no validator, so a client can't pass a filter or a page. `readHistory` alone decides
 * what is returned.
 */
export const listPregradeScans = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => readHistory(context))

export const deletePregradeScan = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(deleteScanSchema))
  .handler(({ data, context }) => removeScan(data.id, context))

export const saveCenteringRefinement = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(refinementInputSchema))
  .handler(({ data, context }) => refineCentering(data, context))

export const submitPregradeFeedback = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(feedbackInputSchema))
  .handler(({ data, context }) => storeFeedback(data, context))

/**
 * As a POST function it sends the scan's id in the request body, not in the URL.
 */
export const listPregradeFeedback = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(scanIdSchema))
  .handler(({ data, context }) => readFeedback(data.scanId, context))

export const setPregradeReviewStatus = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(reviewStatusSchema))
  .handler(({ data, context }) => reviewScan(data, context))
